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
  /** Empty in a browser. */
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

const TAKEN_UPDATE = 'takenUpdate'

/** A browser runs what its server has, so an update that it took would be offered again at every start. */
export const noteTakenUpdate = (taken: Version): void => storage.set(TAKEN_UPDATE, taken)

/** Of the pages that run: an update of the pages brings its own. */
export const appVersion = async (): Promise<Version> => {
  const taken = system.native ? undefined : storage.get<Version>(TAKEN_UPDATE)
  return taken && Number(taken.code) > Number(version.code) ? taken : { ...version }
}

/** Only Android lets an app close itself. */
export const exitApp = (): void => {
  if (system.platform === 'android') void App.exitApp()
}
