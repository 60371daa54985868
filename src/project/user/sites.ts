import { config } from '@/common/config'
import { today } from '@/common/date'
import { having, read } from '@/common/shape'
import { stored } from '@/common/stored'
import { appEvents, storage } from '@/platform'
import { isSameId } from '../records/common'
import { siteGroupShape, siteShape, type SiteGroup, type SiteItem } from '../records/site'

/** Data from the server, stored on the phone until it expires. */
interface CacheDatas<T> {
  /** The day on which it was stored, "yyyy-MM-dd". */
  updateTime: string
  /** When it expires, in ms. */
  outtime: number
  data: T
}

const FRESH_MS = 2 * 60 * 60 * 1000
const keys = config.loginInfo()

const wrap = <T>(data: T): CacheDatas<T> => ({ updateTime: today(), outtime: Date.now() + FRESH_MS, data })

const toSites = (sites: unknown): SiteItem[] => read<SiteItem[]>(sites, [siteShape])

const getSiteGroups = (): CacheDatas<SiteGroup[]> | undefined =>
  stored(
    keys.siteGroups,
    having<CacheDatas<SiteGroup[]>>('outtime', {
      updateTime: 'text',
      outtime: 'number',
      data: [siteGroupShape],
    }),
  )

/** The sites in the order that the user has given them. Undefined until the start page has loaded them. */
const getSites = (): SiteItem[] | undefined => getSiteGroups()?.data[0]?.site

const getSiteById = (siteId: number | string): Partial<SiteItem> =>
  getSites()?.find((site) => isSameId(site.site_id, siteId)) ?? {}

const currentSite = (): SiteItem | undefined => stored(keys.site, siteShape)

/** Puts the sites into the order that the user knows. New ones come last. */
function inUserOrder(sites: SiteItem[]): SiteItem[] {
  const rest = [...sites]
  const known = (getSites() ?? []).flatMap((old) => {
    const index = rest.findIndex((site) => isSameId(site.site_id, old.site_id))
    return index < 0 ? [] : rest.splice(index, 1)
  })
  return [...known, ...rest]
}

/** If the user hasn't chosen a site yet, the first one becomes the current site. */
function ensureCurrentSite(sites: SiteItem[]): void {
  if (!currentSite() && sites[0]) storage.set(keys.site, sites[0])
}

/** Stores the groups, unless the first one has no site: then the stored groups stay. */
function saveSiteGroups(groups: SiteGroup[]): void {
  const [first, ...others] = read<SiteGroup[]>(groups, [siteGroupShape])
  if (!first?.site.length) return console.error('site groups: the first one is empty')
  const sites = inUserOrder(first.site)
  storage.set(keys.siteGroups, wrap([{ ...first, site: sites }, ...others]))
  ensureCurrentSite(sites)
}

function saveSites(list: SiteItem[]): void {
  const sites = inUserOrder(toSites(list))
  storage.set(keys.sites, wrap(sites))
  ensureCurrentSite(sites)
}

/** Stores the sites in the new order that the user has chosen. */
function updateSites(list: SiteItem[]): void {
  const cache = getSiteGroups()
  const first = cache?.data[0]
  if (!cache || !first) return
  const sites = toSites(list)
  const data = [{ ...first, site: sites }, ...cache.data.slice(1)]
  storage.set(keys.siteGroups, { ...cache, updateTime: today(), data })
  appEvents.emit('updateSites', sites)
}

function changeCurrentSite(site?: Partial<SiteItem>): void {
  if (!site?.site_code) return
  storage.set(keys.site, site)
  appEvents.emit('changeCurrentSite')
}

/** Whether the stored site groups are recent enough to be used without loading them again. */
function isLoadOver(): boolean {
  if (!((getSiteGroups()?.outtime ?? 0) > Date.now())) return false
  config.updateProjectTheme()
  return true
}

export const sites = {
  saveSiteGroups,
  getSiteGroups,
  saveSites,
  updateSites,
  getSites,
  getSiteById,
  changeCurrentSite,
  currentSite,
  isLoadOver,
}
