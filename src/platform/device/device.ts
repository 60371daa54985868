import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { Device } from '@capacitor/device'

const platform = Capacitor.getPlatform()
let brand = ''
if (Capacitor.isNativePlatform()) {
  void Device.getInfo().then((info) => (brand = info.manufacturer))
}

export const device = {
  /** '' in a browser. */
  platform: (platform === 'ios' || platform === 'android' ? platform : '') as 'ios' | 'android' | '',
  get brand(): string {
    return brand
  },
  native: Capacitor.isNativePlatform(),
}

/** Does nothing on iPhones, where an app can't close itself. */
export const exitApp = (): void => {
  if (device.platform === 'android') void App.exitApp()
}
