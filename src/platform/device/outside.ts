import { Capacitor } from '@capacitor/core'
import { notice } from './notice'

/** Browsers offer the clipboard only to secure pages; the old way works on the others. */
const copyInBrowser = async (text: string): Promise<void> => {
  if (navigator.clipboard) {
    const copied = await navigator.clipboard.writeText(text).then(
      () => true,
      () => false,
    )
    if (copied) return
  }
  const box = document.createElement('textarea')
  box.value = text
  box.readOnly = true
  box.style.cssText = 'position: fixed; top: 0; opacity: 0'
  document.body.append(box)
  box.select()
  const copied = document.execCommand('copy')
  box.remove()
  if (!copied) throw new Error('复制失败')
}

const copyOnPhone = async (text: string): Promise<void> => {
  const { Clipboard } = await import('./plugins')
  await Clipboard.write({ string: text })
}

export const copyText = async (text: string, { silent = false } = {}): Promise<void> => {
  await (Capacitor.isNativePlatform() ? copyOnPhone(text) : copyInBrowser(text))
  if (!silent) notice('内容已复制')
}

/** Opens the dialer with the number; the user makes the call. */
export const dialPhone = (phone: string): void => {
  const number = phone.replace(/[^\d+*#,;]/g, '')
  if (number) location.href = `tel:${encodeURIComponent(number)}`
}

/** Web addresses only: others could start anything on the phone. */
export const openBrowser = (url: string): void => {
  if (!/^https?:\/\//i.test(url)) return
  // On phones the web view hands foreign addresses to the system.
  if (Capacitor.isNativePlatform()) location.href = url
  else window.open(url, '_blank', 'noopener')
}

/** The app's own page in the system settings. A browser has none. */
export const openAppSettings = (): void => {
  if (!Capacitor.isNativePlatform()) return
  void import('./plugins').then(({ AndroidSettings, IOSSettings, NativeSettings }) =>
    NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App }),
  )
}
