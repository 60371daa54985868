/**
 * Added services and hang tags. All orders of a page draw on one stock of tags; what is reserved is always counted
 * from the orders' own choices, so no counter can run out of step.
 */
import type { AddedGoods, AddedSku, HangTag } from '@/project/records/addedGoods'
import { isSameId } from '@/project/records/common'
import type { SkuRef } from '@/project/records/orderConfig'
import type { ChosenSku } from './submission'

const HANG_TAG_TYPE = 4
const LOW_STOCK = 20

export const isHangTag = (goods: AddedGoods): boolean => goods.goods_type === HANG_TAG_TYPE

/** The goods with the user's own stock as `store_count` of every hang tag. */
export function withTagStock(list: AddedGoods[], tags: HangTag[]): AddedGoods[] {
  const stocked = (sku: AddedSku): AddedSku => ({
    ...sku,
    store_count: tags.find(({ sku_id }) => isSameId(sku_id, sku.sku_id))?.num ?? 0,
  })
  return list.map((goods) => (isHangTag(goods) ? { ...goods, sku_list: goods.sku_list.map(stocked) } : goods))
}

/** The site's line of the stock tip; empty while it has enough of every tag. */
export function lowStockText(site_name: string, list: AddedGoods[]): string {
  const names = list
    .filter(isHangTag)
    .flatMap((goods) => goods.sku_list)
    .filter((sku) => sku.store_count < LOW_STOCK)
    .map((sku) => `【${sku.key_name}】`)
    .join('')
  return names && `${site_name}站吊牌${names}库存数量过少，为保证能正常使用，请及时补充库存！\n`
}

/** How many of a hang tag are left beside those that `reserved` holds. */
export const freeTags = (tag: AddedSku, reserved: ChosenSku[]): number =>
  reserved.reduce(
    (free, sku) => (isSameId(sku.sku_id, tag.sku_id) ? free - sku.count : free),
    tag.store_count,
  )

export const findChosen = (chosen: ChosenSku[], goods: AddedGoods, sku: AddedSku): ChosenSku | undefined =>
  chosen.find((one) => isSameId(one.goods_id, goods.goods_id) && isSameId(one.sku_id, sku.sku_id))

export interface AddedChoice {
  /** What the order's site offers. */
  list: AddedGoods[]
  /** Pieces of the order. */
  pieces: number
  /** What the page's other orders have chosen. */
  others: ChosenSku[]
}

/** Why the order can't have the SKU, in words for the user; empty when it can. */
export function addedRefusal({ pieces, others }: AddedChoice, goods: AddedGoods, sku: AddedSku): string {
  if (!isHangTag(goods)) return ''
  if (!sku.store_count) return '非常抱歉，您所选的吊牌库存不足！'
  return freeTags(sku, others) < pieces ? '您所选的吊牌可用数量不足，无法满足订单商品数量！' : ''
}

/** A tag for each piece; one unit of another service serves several. */
const chosenSku = (goods: AddedGoods, sku: AddedSku, pieces: number): ChosenSku => ({
  ...sku,
  goods_id: goods.goods_id,
  count: isHangTag(goods) ? pieces : Math.ceil(pieces / (sku.store_count || 1)),
})

/** Those of the user's defaults that the site offers and the stock covers. */
export function defaultAddedSkus(choice: AddedChoice, defaults: SkuRef[]): ChosenSku[] {
  const chosen = new Map<AddedGoods, ChosenSku>()
  for (const { goods_id, sku_id } of defaults) {
    const goods = choice.list.find((one) => isSameId(one.goods_id, goods_id))
    const sku = goods?.sku_list.find((one) => isSameId(one.sku_id, sku_id))
    if (goods && sku && !chosen.has(goods) && !addedRefusal(choice, goods, sku))
      chosen.set(goods, chosenSku(goods, sku, choice.pieces))
  }
  return [...chosen.values()]
}

/** The choice after a tap on a SKU, in the order of the list: each goods item has one SKU at most. */
export function toggleAddedSku(
  { list, pieces }: AddedChoice,
  chosen: ChosenSku[],
  tapped: AddedGoods,
  sku: AddedSku,
): ChosenSku[] {
  return list.flatMap((goods) => {
    if (goods !== tapped) return chosen.filter((one) => isSameId(one.goods_id, goods.goods_id))
    return findChosen(chosen, goods, sku) ? [] : [chosenSku(goods, sku, pieces)]
  })
}
