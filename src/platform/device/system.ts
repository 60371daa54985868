import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { Device } from '@capacitor/device'
import { version } from '../../../phone/version'

const platform = Capacitor.getPlatform()
let brand = ''
if (Capacitor.isNativePlatform()) {
  void Device.getInfo().then((info) => (brand = info.manufacturer))
}

export const system = {
  /** Empty in a browser. */
  platform: (platform === 'ios' || platform === 'android' ? platform : '') as 'ios' | 'android' | '',
  get brand(): string {
    return brand
  },
  native: Capacitor.isNativePlatform(),
}

/** Of the pages that run: an update of the pages brings its own. */
export const appVersion = async (): Promise<{ name: string; code: string }> => ({ ...version })

/** Only Android lets an app close itself. */
export const exitApp = (): void => {
  if (system.platform === 'android') void App.exitApp()
}
