/**
 * Added services, such as hang tags. All orders of a page share the user's stock of hang tags. How many are reserved is
 * counted from the orders' choices each time instead of being stored.
 */
import type { AddedGoods, AddedSku, HangTag } from '@/project/records/addedGoods'
import { isSameId } from '@/project/records/common'
import { goodsType } from '@/project/records/goodsRules'
import type { SkuRef } from '@/project/records/orderConfig'
import type { ChosenSku } from './submission'

const LOW_STOCK = 20

export const isHangTag = (goods: AddedGoods): boolean => goods.goods_type === goodsType.hangTag

/** The added services, where `store_count` of each hang tag is the user's own stock of it. */
export function withTagStock(list: AddedGoods[], tags: HangTag[]): AddedGoods[] {
  const stocked = (sku: AddedSku): AddedSku => ({
    ...sku,
    store_count: tags.find(({ sku_id }) => isSameId(sku_id, sku.sku_id))?.num ?? 0,
  })
  return list.map((goods) => (isHangTag(goods) ? { ...goods, sku_list: goods.sku_list.map(stocked) } : goods))
}

/** Tells which hang tags of a site are running out; '' when none is. */
export function lowStockText(site_name: string, list: AddedGoods[]): string {
  const names = list
    .filter(isHangTag)
    .flatMap((goods) => goods.sku_list)
    .filter((sku) => sku.store_count < LOW_STOCK)
    .map((sku) => `【${sku.key_name}】`)
    .join('')
  return names && `${site_name}站吊牌${names}库存数量过少，为保证能正常使用，请及时补充库存！\n`
}

/** How many of a hang tag are left when those in `reserved` are taken. */
export const freeTags = (tag: AddedSku, reserved: ChosenSku[]): number =>
  reserved.reduce(
    (free, sku) => (isSameId(sku.sku_id, tag.sku_id) ? free - sku.count : free),
    tag.store_count,
  )

export const findChosen = (chosen: ChosenSku[], goods: AddedGoods, sku: AddedSku): ChosenSku | undefined =>
  chosen.find((one) => isSameId(one.goods_id, goods.goods_id) && isSameId(one.sku_id, sku.sku_id))

export interface AddedChoice {
  /** The added services of the order's site. */
  list: AddedGoods[]
  /** The number of pieces in the order. */
  pieces: number
  /** The SKUs chosen for the page's other orders. */
  others: ChosenSku[]
}

/** The toast that tells why the SKU can't be chosen for the order; '' when it can. */
export function addedRefusal({ pieces, others }: AddedChoice, goods: AddedGoods, sku: AddedSku): string {
  if (!isHangTag(goods)) return ''
  if (!sku.store_count) return '非常抱歉，您所选的吊牌库存不足！'
  return freeTags(sku, others) < pieces ? '您所选的吊牌可用数量不足，无法满足订单商品数量！' : ''
}

/** A hang tag is needed for each piece. Of other services, one unit is enough for `store_count` pieces. */
const chosenSku = (goods: AddedGoods, sku: AddedSku, pieces: number): ChosenSku => ({
  ...sku,
  goods_id: goods.goods_id,
  count: isHangTag(goods) ? pieces : Math.ceil(pieces / (sku.store_count || 1)),
})

/** The user's default SKUs, as far as the site offers them and the stock is sufficient. */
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

/** The chosen SKUs after a tap on one, in the order of the list. Of each service only one SKU can be chosen. */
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
