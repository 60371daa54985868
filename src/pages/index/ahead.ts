import { config, storageKey } from '@/common/config'
import { storage, system } from '@/platform'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { askFirstGoods } from '../tabbar/home/firstGoods'

type SiteGroups = ReturnType<typeof $api.base.loadSiteGroups>

const privacyKey = storageKey('privacyAgreed')

/** Before the agreements are accepted nothing may be sent. */
export const asksPrivacy = (): boolean => system.platform === 'android' && !storage.get(privacyKey)
export const keepPrivacy = (): void => storage.set(privacyKey, true)

export const hasSites = (): boolean => $user.isLoadOver() && Boolean($user.getSites()?.length)

let ahead: SiteGroups | undefined
const askSites = (): SiteGroups =>
  $api.base.loadSiteGroups({ site_code: storage.get<string>(config.appSiteProjectKey) ?? '' })

/** At the launch: what the first screens show is on its way while the app is still being made. */
export function askAhead(): void {
  if (asksPrivacy()) return
  askFirstGoods()
  if (hasSites()) return
  ahead = askSites()
  // Whoever takes the answer hears of a failure.
  ahead.catch(() => {})
}

/** The answer that was asked for ahead, once. */
export function loadSites(): SiteGroups {
  const sites = ahead ?? askSites()
  ahead = undefined
  return sites
}
