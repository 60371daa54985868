/*
 * Keeps two kinds of history on the phone: the searches, in one list for each kind of search page,
 * and the goods that the user has looked at. Goods are cut down to a few fields plus the shop's
 * name, checked against a shape when they are read back, and listed newest first. Adding goods
 * reads the stored list, changes it and writes it back whole; no copy stays in memory, so storage
 * is the only state.
 */
import { storageKey } from '@/common/config'
import { having, type Fields } from '@/common/shape'
import { storedList } from '@/common/stored'
import { storage } from '@/platform'
import { siteInfoShape } from '../records/common'
import type { GoodsItem } from '../records/goods'

/** The fields of goods that the browsing history stores. */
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

const MAX_HISTORY = 20

const historyKey = storageKey('history_goods')
/** The search pages number them: 0 goods, 1 stalls, 2 factories. */
const searchKeys = ['goods', 'shop', 'factory'].map((kind) => storageKey(`searchHistory_${kind}`))

function saveSearchHistory(list: unknown[], type: number): void {
  const key = searchKeys[type]
  // A type without a key, such as 3, is ignored here and gives an empty list when read.
  if (key) storage.set(key, list)
}

function getSearchHistory(type: number): unknown[] {
  const key = searchKeys[type]
  return key ? storedList(key, 'asIs') : []
}

const readHistory = (): HistoryGoods[] => storedList(historyKey, having<HistoryGoods>('id', historyShape))

/** Adds goods to the top of the browsing history. Each is in it only once. */
function saveHistoryGoods(goods: GoodsItem): void {
  if (!goods.shop_info?.shop_name) {
    console.error('history: goods without shop_info', goods.id)
    return
  }
  const { shop_name } = goods.shop_info
  const kept = Object.fromEntries(historyFields.map((field) => [field, goods[field]]))
  // Ids are compared as text, so 5 and '5' are the same goods. The old entry goes before the list
  // is cut: with 20 stored, new goods push out the last one, while goods already listed only move
  // to the top.
  const others = readHistory().filter((other) => String(other.id) !== String(goods.id))
  storage.set(historyKey, [{ ...kept, shop_name }, ...others].slice(0, MAX_HISTORY))
}

async function getHistoryGoods(): Promise<{ data: HistoryGoods[] }> {
  try {
    return { data: readHistory() }
  } catch (data) {
    throw { status: -100, msg: '获取失败，请重试！', data }
  }
}

/**
 * Replaces the whole list, without the limit or the check for duplicates that adding goods has.
 */
const updateHistoryGoods = (list: HistoryGoods[]): void => storage.set(historyKey, list)
const clearHistoryGoods = (): void => storage.remove(historyKey)

export const histories = {
  saveSearchHistory,
  getSearchHistory,
  saveHistoryGoods,
  getHistoryGoods,
  updateHistoryGoods,
  clearHistoryGoods,
}
