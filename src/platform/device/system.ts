import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { Device } from '@capacitor/device'
import { version } from '../../../phone/version'
import { storage } from './storage'

const platform = Capacitor.getPlatform()
let brand = ''
if (Capacitor.isNativePlatform()) {
  void Device.getInfo().then((info) => (brand = info.manufacturer))
}

export const system = {
  /** '' in a browser. */
  platform: (platform === 'ios' || platform === 'android' ? platform : '') as 'ios' | 'android' | '',
  get brand(): string {
    return brand
  },
  native: Capacitor.isNativePlatform(),
}

interface Version {
  name: string
  code: string
}

const INSTALLED_UPDATE = 'takenUpdate'

/** For browsers, whose pages keep their own version number: without this the same update would be offered at every start. */
export const storeInstalledUpdate = (update: Version): void => storage.set(INSTALLED_UPDATE, update)

/** The version of the pages, which an update can replace without a new app package. */
export const appVersion = async (): Promise<Version> => {
  const update = system.native ? undefined : storage.get<Version>(INSTALLED_UPDATE)
  return update && Number(update.code) > Number(version.code) ? update : { ...version }
}

/** Does nothing on iPhones, where an app can't close itself. */
export const exitApp = (): void => {
  if (system.platform === 'android') void App.exitApp()
}
