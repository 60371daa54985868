import { config } from '@/common/config'
import { Format } from '@/common/date'
import { appEvents, storage } from '@/platform'
import type { SiteGroup, SiteItem } from '../records/site'

/** A server table kept on the phone. */
export interface CacheDatas<T> {
  /** The day of the save, "yyyy-MM-dd". */
  updateTime: string
  /** When it expires, in ms. */
  outtime: number
  data: T
}

const FRESH_MS = 2 * 60 * 60 * 1000
const keys = config.loginInfo()
const today = (): string => Format(new Date(), 'yyyy-MM-dd')

const wrap = <T>(data: T): CacheDatas<T> => ({ updateTime: today(), outtime: Date.now() + FRESH_MS, data })

const toSites = (sites: SiteGroup['site'] | undefined): SiteItem[] =>
  Array.isArray(sites) ? sites : Object.values(sites ?? {})

const isSame = (a: unknown, b: unknown): boolean => String(a) === String(b)

const getSiteGroups = (): CacheDatas<SiteGroup[]> | undefined => storage.get(keys.siteGroups)

/** The markets in the user's order; nothing before the start page has stored them. */
function getSites(): SiteItem[] | undefined {
  const group = getSiteGroups()?.data[0]
  return group && toSites(group.site)
}

const getSiteById = (siteId: number | string): Partial<SiteItem> =>
  getSites()?.find((site) => isSame(site.site_id, siteId)) ?? {}

const currentSite = (): SiteItem | undefined => storage.get(keys.site)

/** The user's own order holds for the sites that he had; new ones come last. */
function inUserOrder(sites: SiteItem[]): SiteItem[] {
  const rest = [...sites]
  const known = (getSites() ?? []).flatMap((old) => {
    const index = rest.findIndex((site) => isSame(site.site_id, old.site_id))
    return index < 0 ? [] : rest.splice(index, 1)
  })
  return [...known, ...rest]
}

function keepCurrentSite(sites: SiteItem[]): void {
  if (!currentSite() && sites[0]) storage.set(keys.site, sites[0])
}

/** An answer without the first group is worth nothing: what is stored stays. */
function saveSiteGroups(groups: SiteGroup[]): void {
  const first = groups?.[0]
  if (!first) return console.error('site groups: none came')
  const sites = inUserOrder(toSites(first.site))
  storage.set(keys.siteGroups, wrap([{ ...first, site: sites }, ...groups.slice(1)]))
  keepCurrentSite(sites)
}

function saveSites(list: SiteItem[]): void {
  const sites = inUserOrder(list)
  storage.set(keys.sites, wrap(sites))
  keepCurrentSite(sites)
}

/** The user has put the markets in a new order. */
function updateSites(list: SiteItem[]): void {
  const cache = getSiteGroups()
  const first = cache?.data[0]
  if (!cache || !first) return
  const data = [{ ...first, site: list }, ...cache.data.slice(1)]
  storage.set(keys.siteGroups, { ...cache, updateTime: today(), data })
  appEvents.emit('updateSites', list)
}

function changeCurrentSite(site?: Partial<SiteItem>): void {
  if (!site || !Object.keys(site).length) return
  storage.set(keys.site, site)
  appEvents.emit('changeCurrentSite')
}

/** Are the stored site groups still fresh? */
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
