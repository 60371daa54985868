import { storageKey } from '@/common/config'
import { keyed } from '@/common/shape'
import { stored, storedList } from '@/common/stored'
import { utils } from '@/common/utils'
import { storage } from '@/platform'
import { $api } from '../api'
import { categoryShape, type CategoryNode, type Region } from '../records/site'
import { store, type SearchImage, type SizeGroup } from '../store'

interface CategoryCache {
  categorys: CategoryNode[]
  timestamp: number
}

/** A picture to search for. Without `base64` it is read from `path`. */
interface PictureFile {
  path: string
  size?: number
  base64?: string
}

const CATEGORY_FRESH_MS = 6 * 60 * 60 * 1000
/** Larger pictures are compressed before a search. */
const MAX_SEARCH_IMAGE_KB = 1024

const menusKey = storageKey('orderMenus')
const mutedPromptsKey = storageKey('cache_Time')
const categoryKey = (siteCode: string): string => storageKey(`${siteCode}_category`)

const saveOrderMenus = (list: unknown[]): void => storage.set(menusKey, list)
const loadOrderMenus = (): unknown[] => storedList(menusKey, 'asIs')

function isFresh(cache: CategoryCache): boolean {
  const age = Date.now() - cache.timestamp
  return age >= 0 && age < CATEGORY_FRESH_MS
}

const readCategory = (siteCode: string): CategoryCache | undefined => {
  const cache = stored<CategoryCache>(categoryKey(siteCode), {
    categorys: [categoryShape],
    timestamp: 'number',
  })
  return cache.categorys.length ? cache : undefined
}

/** Stores a site's categories, unless there are some less than six hours old. `refresh` replaces those too. */
function saveCategroy(categorys: CategoryNode[], siteCode: string, refresh = false): void {
  const cache = readCategory(siteCode)
  if (!categorys.length || (!refresh && cache && isFresh(cache))) return
  storage.set(categoryKey(siteCode), { categorys, timestamp: Date.now() })
}

async function loadCategory(siteCode: string): Promise<CategoryNode[]> {
  const cache = readCategory(siteCode)
  if (cache && isFresh(cache)) return cache.categorys
  try {
    const { data } = await $api.base.loadSiteCategory(siteCode)
    saveCategroy(data, siteCode, true)
    return data
  } catch (error) {
    if (cache) return cache.categorys
    throw error
  }
}

/** Callers that come while a request is under way share its result. */
function shared<T>(load: () => Promise<T>): () => Promise<T> {
  let pending: Promise<T> | undefined
  return () => (pending ??= load().finally(() => (pending = undefined)))
}

const requestSizeGroups = shared(async () => {
  const { data } = await $api.base.loadSizeGroups()
  store.saveSizeGroups(data)
})

async function loadSizeGroups(): Promise<SizeGroup[]> {
  if (!store.state.sizeGroups.length) await requestSizeGroups()
  return store.state.sizeGroups
}

const requestRegions = shared(async () => {
  const { data } = await $api.base.loadRegion()
  store.saveAddressRegion(data)
})

async function loadAddressRegion(): Promise<Region[]> {
  if (!store.state.addressRegions.length) await requestRegions()
  return store.state.addressRegions
}

/** Keeps the picture for the image search page, until the app closes. */
async function saveSearchSameImage(file?: PictureFile): Promise<void> {
  if (!file) return storage.remove(storageKey('temp_searchImageUrl'))
  const { path: url, size = 0, base64 } = file
  const tooLarge = Math.ceil(size / 1024) > MAX_SEARCH_IMAGE_KB
  const base64Data =
    base64 || (await (tooLarge ? utils.compressImage(file, 0.5, 400, 400) : utils.imagePathToBase64(url)))
  store.searchImageUrl({ url, base64Data })
}

const getSearchSameImage = (): SearchImage => store.getSearchImageDatas

const readMutedPrompts = (): Record<string, number> =>
  stored<Record<string, number>>(mutedPromptsKey, keyed('number'))

/** Keeps the prompt `name` from being shown for this many seconds. */
const saveCacheTime = (name: string, seconds: number): void =>
  storage.set(mutedPromptsKey, { ...readMutedPrompts(), [name]: Date.now() + seconds * 1000 })

/** Whether the prompt is still kept from being shown. */
const getCacheTime = (name: string): boolean => (readMutedPrompts()[name] ?? 0) > Date.now()

export const caches = {
  saveOrderMenus,
  loadOrderMenus,
  saveCategroy,
  loadCategory,
  loadSizeGroups,
  loadAddressRegion,
  saveSearchSameImage,
  getSearchSameImage,
  saveCacheTime,
  getCacheTime,
}
