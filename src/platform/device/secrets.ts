import { Capacitor } from '@capacitor/core'

/**
 * One text a name in the phone's keychain or keystore. A browser has neither, and the plugin's browser form would
 * write plain text: there nothing is kept.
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
