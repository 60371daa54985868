import { Capacitor } from '@capacitor/core'

/** Opens the phone's dialer with the number. */
export const dialPhone = (phone: string): void => {
  const number = phone.replace(/[^\d+*#,;]/g, '')
  if (number) location.href = `tel:${encodeURIComponent(number)}`
}

/** Only for web addresses, as others could start any app on the phone. */
export const openBrowser = (url: string): void => {
  if (!/^https?:\/\//i.test(url)) return
  // On phones the web view opens addresses of other sites in the system's browser.
  if (Capacitor.isNativePlatform()) location.href = url
  else window.open(url, '_blank', 'noopener')
}

/** Opens the app's page in the system settings. Does nothing in a browser. */
export const openAppSettings = (): void => {
  if (!Capacitor.isNativePlatform()) return
  void import('./plugins').then(({ AndroidSettings, IOSSettings, NativeSettings }) =>
    NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App }),
  )
}
