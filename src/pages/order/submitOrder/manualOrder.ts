/** Manual orders: the user has chosen the goods in the cart or on a goods page. */
import type { Id } from '@/project/records/common'
import { goodsType } from '@/project/records/goodsRules'
import type { ManualOrderBody } from '@/project/records/newOrder'
import { deliverType } from '@/project/records/order'
import type { ConfigInfo, OrderSource } from '@/project/records/orderConfig'
import { sourceCode } from '@/project/records/orderConfigOptions'
import { platformCode } from '@/project/records/platforms'
import type { SubmitGoods, SubmitShop, SubmitSite } from '@/project/records/submitOrder'
import { goodsFigures } from './core/amounts'
import { newOrderBody } from './core/orderConfig'
import type { OrderDraft, SubmissionOrder } from './core/submission'

export interface ManualDraft extends OrderDraft {
  shop_list: SubmitShop[]
  /** The user's shop in which the buyer has ordered, and the order's number there. */
  s_id: Id
  s_name: string
  one_order_sn: string
  /** An order number that has been used before, and that the user has confirmed to use again. */
  repeated_sn?: string
}

export type ManualOrder = ManualDraft & SubmissionOrder

export const goodsOf = ({ shop_list }: Pick<SubmitSite, 'shop_list'>): SubmitGoods[] =>
  shop_list.flatMap((shop) => shop.goods_list)

/** One order for each site, with the user's default source. */
export function manualDrafts(
  sites: SubmitSite[],
  sources: OrderSource[],
  defaults: Partial<ConfigInfo>,
): ManualDraft[] {
  const source = sources.find(({ paitai }) => paitai === sourceCode(defaults)) ?? sources[0]
  return sites.map((site) => {
    const goods = goodsOf(site)
    const isGift = goods.every(({ goods_type }) => goods_type === goodsType.gift)
    return {
      site_id: site.site_id ?? '',
      site_name: site.site_name ?? '',
      site_code: site.site_code,
      shop_list: site.shop_list,
      ...goodsFigures(goods.flatMap(({ sku }) => sku)),
      deliver_type: isGift ? deliverType.gift : deliverType.normal,
      paitai: source?.paitai ?? platformCode.market,
      paitai_name: source?.name ?? '',
      s_id: defaults.def_pt_shop_id ?? '',
      s_name: defaults.def_pt_shop_name ?? '',
      one_order_sn: '',
    }
  })
}

/**
 * The order's source number, if other orders of the page have it too. The server must not take those for repeats: a
 * buyer's order becomes one order for each site.
 */
export function sharedNumbers({ pt_order_sn }: ManualOrderBody, orders: ManualOrder[]): string[] {
  const number = pt_order_sn.trim()
  const sameNumber = orders.filter(({ one_order_sn }) => one_order_sn.trim() === number)
  return number && sameNumber.length > 1 ? [pt_order_sn] : []
}

export const manualOrderBody = (order: ManualOrder): ManualOrderBody => ({
  ...newOrderBody(order),
  remark: order.config_info.remark,
  paitai: order.paitai,
  pt_shop_name: order.s_name,
  pt_shop_id: order.s_id,
  pt_order_sn: order.one_order_sn,
  is_ignore_repeat: order.repeated_sn === order.one_order_sn ? 1 : 0,
  items: goodsOf(order).map(({ id, sku }) => ({
    goods_id: id,
    sku_list: sku.map(({ sku_id, key_name, count }) => ({ sku_id, key_name, product_count: count })),
  })),
})

export const cartLineIds = (order: ManualOrder): Id[] =>
  goodsOf(order).flatMap(({ sku }) => sku.flatMap(({ id }) => id || []))
