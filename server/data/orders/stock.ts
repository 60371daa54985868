import { goodsType } from '../../../src/project/records/goodsRules'
import { refuse } from '../../reply'
import { becameUnfinished, cartOf, wentOffSale, soldOut } from '../cart'
import { couponsOf } from '../coupons'
import { findSku } from '../goodsRecords'
import { hangTagsOf, skuIdOfTag } from '../hangTags'
import { sumOf } from '../lists'
import type { Owner } from '../owner'
import type { Order, OrderLine } from './order'

/** Finds goods or a gift by `sku_id`. Refuses if they can't be ordered now. */
export function orderableSku(owner: Owner, skuId: number, goodsId?: number) {
  const found = findSku(skuId)
  if (found?.sku.sku_id !== skuId || found.goods.type > goodsType.gift) return refuse('商品规格不存在')
  const { goods, sku } = found
  if (goodsId !== undefined && goods.id !== goodsId) refuse('商品与规格不符')
  const isInCart = cartOf(owner).lines.some((line) => line.goods === goods)
  const name = `货号${goods.number}`
  if (!goods.isOnSale || (isInCart && wentOffSale(goods))) refuse(`${name}已下架`)
  if (!goods.isOrderable) refuse(`${name}的档口不支持下单`)
  if (goods.isUnfinished || (isInCart && becameUnfinished(goods))) refuse(`${name}信息未完善，请联系客服修改`)
  if (!sku.store_count || (isInCart && soldOut(goods))) refuse(`${name}（${sku.key_name}）已售罄`)
  return found
}

/** Every hang tag of the user, and how many of it the services take. */
function tagCounts(owner: Owner, services: OrderLine[]) {
  return hangTagsOf(owner).map((tag) => {
    const own = services.filter(({ sku }) => sku.sku_id === skuIdOfTag(tag))
    return { tag, count: sumOf(own, ({ count }) => count) }
  })
}

function moveCoupon(owner: Owner, order: Order, by: number) {
  const coupon = couponsOf(owner).find(({ id }) => id === order.coupon?.id)
  if (coupon) coupon.count += by
}

/** Deducts the order's hang tags and coupon from the user's stock. Refuses and deducts nothing if a tag is short. */
export function reserve(owner: Owner, order: Order) {
  const tags = tagCounts(owner, order.services)
  for (const { tag, count } of tags) if (count > tag.stock) refuse(`吊牌【${tag.name}】库存不足`)
  for (const { tag, count } of tags) tag.stock -= count
  moveCoupon(owner, order, -1)
}

export function returnTags(owner: Owner, services: OrderLine[]) {
  for (const { tag, count } of tagCounts(owner, services)) tag.stock += count
}

/** Undoes `reserve`. */
export function release(owner: Owner, order: Order) {
  returnTags(owner, order.services)
  moveCoupon(owner, order, 1)
}
