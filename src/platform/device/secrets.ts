import { Capacitor } from '@capacitor/core'

/**
 * Texts in the phone's encrypted storage (keychain or keystore). In browsers nothing is stored, since there the plugin
 * would write plain text.
 */
export const secrets = {
  async get(name: string): Promise<string> {
    if (!Capacitor.isNativePlatform()) return ''
    const { SecureStorage } = await import('./plugins')
    return (await SecureStorage.getItem(name)) ?? ''
  },
  async set(name: string, value: string): Promise<void> {
    if (!Capacitor.isNativePlatform()) return
    const { SecureStorage } = await import('./plugins')
    await SecureStorage.setItem(name, value)
  },
  async remove(name: string): Promise<void> {
    if (!Capacitor.isNativePlatform()) return
    const { SecureStorage } = await import('./plugins')
    await SecureStorage.removeItem(name)
  },
}
