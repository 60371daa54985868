import { DAY, now } from './clock'
import { findGoods, type Goods } from './goods'
import { ownList } from './owner'

/** Market goods that were listed in an outside shop. */
export interface UploadRecord {
  id: number
  goods: Goods
  /** `id` of the outside shop. */
  shopId: number
  createdAt: number
}

const record = (id: number, goodsId: number, shopId: number, days: number): UploadRecord => ({
  id,
  goods: findGoods(goodsId)!,
  shopId,
  createdAt: now() - days * DAY,
})

export const uploadRecordsOf = ownList(() => [record(9002, 10010, 41, 3), record(9001, 10007, 11, 9)])
