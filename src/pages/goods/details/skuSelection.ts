import type { GoodsDetails, SkuItem } from '@/project/records/goods'
import { specPictures, startSkuChoice, type SkuChoice } from '@/project/records/skuChoice'

/** What the SKU popup is opened for: to add to the cart, or to order at once. */
export const buyType = { cart: 1, now: 2 } as const
export type BuyType = (typeof buyType)[keyof typeof buyType]

export interface SkuConfirmation {
  type: BuyType
  item: SkuItem
  count: number
}

/** The state of the SKU popup: choice, count and look. The page keeps it while the popup is closed. */
export interface SkuSelection {
  /** The record that `choice` is taken from. */
  goods: GoodsDetails
  choice: SkuChoice
  selectSkuCount: number
  /** 1: the values of the first spec are shown as a grid of pictures. */
  showSpecStyle: 0 | 1
}

/** The first selection, or the last one carried over to a record that has been loaded again. */
export function selectionFor(goods: GoodsDetails, last?: SkuSelection): SkuSelection {
  const choice = startSkuChoice(goods, last?.choice.selectSkuItem)
  if (last) return { ...last, goods, choice }
  return { goods, choice, selectSkuCount: 1, showSpecStyle: specPictures(choice).startsAsGrid ? 1 : 0 }
}
