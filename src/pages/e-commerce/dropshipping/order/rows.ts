/** Prepares the server's rows for the platform order list. */
import { round, times } from '@/common/money'
import type { Id } from '@/project/records/common'
import {
  linesOf,
  type BoundGoodsItem,
  type PtOrderGoodsItem,
  type PtOrderItem,
} from '@/project/records/platformOrder'
import { platformCode } from '@/project/records/platforms'
import type { SiteItem } from '@/project/records/site'
import { outerSkuCode } from './outerSkuCode'

/** A permanent binding is saved on the server, a temporary one only changes one order in the list. */
export const bindType = { permanent: 0, temporary: 1 } as const
export type BindType = (typeof bindType)[keyof typeof bindType]

/** Identifies a platform order. Shops of two platforms can have the same order number. */
export const orderKey = (shop: Id, order_sn: string): string => `${shop}/${order_sn}`

/** Sets the goods that a line ships, with their pieces for the whole line. */
export function setBinding(line: PtOrderGoodsItem, goods: BoundGoodsItem[]): void {
  line.gl_info.gl_info = goods.map((one) => ({ ...one, total_count: one.product_count * line.goods_count }))
  line.gl_info.bind_items = [...line.gl_info.gl_info]
}

/** Sets a row's `key` and order numbers, and the pieces that each line ships. TikTok's prices are converted to yuan. */
export function prepareRow(row: PtOrderItem, platform: number): PtOrderItem {
  const rate = row.convert_order_money?.forexEnum?.oneMyToRmb
  const inYuan = (amount: PtOrderGoodsItem['goods_price']) => round(times(amount, rate))
  for (const line of linesOf(row)) {
    setBinding(line, line.gl_info.gl_info)
    if (platform !== platformCode.tiktok) continue
    line.goods_price = inYuan(line.goods_price)
    line.goods_amount = inYuan(line.goods_amount)
  }
  const orders = row.orders.length ? row.orders : row.orders_info.map(({ order_sn }) => order_sn)
  return { ...row, key: orderKey(row.s_id, orders[0] ?? row.one_order_sn ?? ''), orders }
}

/** The site to search when a line is bound automatically. Without a result it is the current site. */
export function bindingSiteCode(
  line: Pick<PtOrderGoodsItem, 'outer_sku_id' | 'gl_info_site_code'>,
  sites: SiteItem[],
): string | undefined {
  const code = outerSkuCode.parse(line.outer_sku_id)
  const named =
    code?.type === 2 ? sites.find(({ site_id }) => site_id === code.siteId)?.site_code : code?.siteCode
  return named || line.gl_info_site_code || undefined
}
