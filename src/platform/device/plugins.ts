/**
 * Plugins that the app doesn't need at its start. Always import them by `await import('./plugins')`: a static import
 * would delay the first page.
 */
export { SecureStorage } from '@aparajita/capacitor-secure-storage'
export { FileOpener } from '@capacitor-community/file-opener'
export { Clipboard } from '@capacitor/clipboard'
export { FileTransfer } from '@capacitor/file-transfer'
export { Directory, Filesystem } from '@capacitor/filesystem'
export { Share } from '@capacitor/share'
export { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
