import { storageKey } from '@/common/config'
import { having, keyed, type Fields } from '@/common/shape'
import { stored, storedList } from '@/common/stored'
import { utils } from '@/common/utils'
import { storage } from '@/platform'
import { $api } from '../api'
import { siteInfoShape } from '../records/common'
import type { GoodsItem } from '../records/goods'
import { categoryShape, type CategoryNode, type Region } from '../records/site'
import { store, type SearchImage, type SizeGroup } from '../store'

/** What the browsing history keeps of goods. */
const historyFields = [
  'id',
  'title',
  'goods_type',
  'price',
  'xj_time',
  'create_time',
  'image_url',
  'goods_site_info',
  'goods_sn',
  'seller_id',
] as const

export type HistoryGoods = Pick<GoodsItem, (typeof historyFields)[number]> & { shop_name: string }

const historyShape: Fields<HistoryGoods> = {
  title: 'text',
  goods_type: 'number',
  create_time: 'text',
  image_url: 'text',
  goods_site_info: siteInfoShape,
  goods_sn: 'text',
  shop_name: 'text',
}

interface CategoryCache {
  categorys: CategoryNode[]
  timestamp: number
}

/** A picked or taken picture; one cropped on the page brings its `base64`. */
export interface PictureFile {
  path: string
  size?: number
  base64?: string
}

const CATEGORY_FRESH_MS = 6 * 60 * 60 * 1000
const HISTORY_MOST = 20
const SEARCH_IMAGE_KB = 1024

const historyKey = storageKey('history_goods')
const menusKey = storageKey('orderMenus')
const silenceKey = storageKey('cache_Time')
/** By search type: goods, stalls, factories. */
const searchKeys = ['goods', 'shop', 'factory'].map((kind) => storageKey(`searchHistory_${kind}`))
const categoryKey = (siteCode: string): string => storageKey(`${siteCode}_category`)

function saveSearchHistory(list: unknown[], type: number): void {
  const key = searchKeys[type]
  if (key) storage.set(key, list)
}

function getSearchHistory(type: number): unknown[] {
  const key = searchKeys[type]
  return key ? storedList(key, 'asIs') : []
}

const readHistory = (): HistoryGoods[] => storedList(historyKey, having<HistoryGoods>('id', historyShape))

/** Goods just looked at, newest first, each once. */
function saveHistoryGoods(goods: GoodsItem): void {
  if (!goods.shop_info?.shop_name) {
    console.error('history: goods without shop_info', goods.id)
    return
  }
  const { shop_name } = goods.shop_info
  const kept = Object.fromEntries(historyFields.map((field) => [field, goods[field]]))
  const others = readHistory().filter((other) => String(other.id) !== String(goods.id))
  storage.set(historyKey, [{ ...kept, shop_name }, ...others].slice(0, HISTORY_MOST))
}

async function getHistoryGoods(): Promise<{ data: HistoryGoods[] }> {
  try {
    return { data: readHistory() }
  } catch (data) {
    throw { status: -100, msg: '获取失败，请重试！', data }
  }
}

const updateHistoryGoods = (list: HistoryGoods[]): void => storage.set(historyKey, list)
const clearHistoryGoods = (): void => storage.remove(historyKey)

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

/** A tree younger than six hours stays, unless `refresh` says that this one has just come. An empty one isn't kept. */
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

/** One request for all who ask while it is under way. */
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

/** The picture that the image search page looks for. */
async function saveSearchSameImage(file?: PictureFile): Promise<void> {
  if (!file) return storage.remove(storageKey('temp_searchImageUrl'))
  const { path: url, size = 0, base64 } = file
  const tooLarge = Math.ceil(size / 1024) > SEARCH_IMAGE_KB
  const base64Data =
    base64 || (await (tooLarge ? utils.compressImage(file, 0.5, 400, 400) : utils.imagePathToBase64(url)))
  store.searchImageUrl({ url, base64Data })
}

const getSearchSameImage = (): SearchImage => store.getSearchImageDatas

const readSilences = (): Record<string, number> => stored<Record<string, number>>(silenceKey, keyed('number'))

/** The prompt `name` stays silent for so many seconds. */
const saveCacheTime = (name: string, seconds: number): void =>
  storage.set(silenceKey, { ...readSilences(), [name]: Date.now() + seconds * 1000 })

const getCacheTime = (name: string): boolean => (readSilences()[name] ?? 0) > Date.now()

export const caches = {
  saveSearchHistory,
  getSearchHistory,
  saveHistoryGoods,
  getHistoryGoods,
  updateHistoryGoods,
  clearHistoryGoods,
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
