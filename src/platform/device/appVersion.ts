import { version } from '../../../phone/version'
import { device } from './device'
import { storage } from './storage'

interface Version {
  name: string
  code: string
}

const INSTALLED_UPDATE = 'takenUpdate'

/** For browsers, whose pages keep their own version number: without this the same update would be offered at every start. */
export const storeInstalledUpdate = (update: Version): void => storage.set(INSTALLED_UPDATE, update)

/** The version of the pages, which an update can replace without a new app package. */
export const appVersion = async (): Promise<Version> => {
  const update = device.native ? undefined : storage.get<Version>(INSTALLED_UPDATE)
  return update && Number(update.code) > Number(version.code) ? update : { ...version }
}
