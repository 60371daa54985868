/**
 * The phone's plugins that no start needs. Take them with `await import('./plugins')`: each one that is imported with
 * the app has to be read and set up before its first page shows.
 */
export { SecureStorage } from '@aparajita/capacitor-secure-storage'
export { FileOpener } from '@capacitor-community/file-opener'
export { Clipboard } from '@capacitor/clipboard'
export { FileTransfer } from '@capacitor/file-transfer'
export { Directory, Filesystem } from '@capacitor/filesystem'
export { Share } from '@capacitor/share'
export { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
