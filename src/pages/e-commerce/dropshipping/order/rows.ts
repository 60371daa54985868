/** What the list does to its own copies of the rows. None of it reaches the server before an order is submitted. */
import { round, times } from '@/common/money'
import { platformCode } from '@/common/platformHelper'
import { isSameId } from '@/project/records/common'
import {
  linesOf,
  type BoundGoodsItem,
  type PtOrderGoodsItem,
  type PtOrderInfo,
  type PtOrderItem,
} from '@/project/records/platformOrder'
import type { SiteItem } from '@/project/records/site'
import { outerSkuCode } from './outerSkuCode'

/** A permanent binding is saved on the server, a temporary one holds for one row. */
export const bindType = { permanent: 0, temporary: 1 } as const

let lastKey = 0

/** Makes the server's binding the line's, with the pieces that the whole line needs. */
export function takeBinding(line: PtOrderGoodsItem, goods: BoundGoodsItem[]): void {
  line.gl_info.gl_info = goods.map((one) => ({ ...one, total_count: one.product_count * line.goods_count }))
  line.gl_info.bind_items = [...line.gl_info.gl_info]
}

/** A row as it has come, made ready to show. */
export function prepare(row: PtOrderItem, platform: number): PtOrderItem {
  const rate = row.convert_order_money?.forexEnum?.oneMyToRmb
  const inYuan = (amount: PtOrderGoodsItem['goods_price']) => round(times(amount, rate))
  for (const line of linesOf(row)) {
    takeBinding(line, line.gl_info.gl_info)
    if (platform !== platformCode.tiktok) continue
    line.goods_price = inYuan(line.goods_price)
    line.goods_amount = inYuan(line.goods_amount)
  }
  return { ...row, key: ++lastKey }
}

/** The site whose goods a line is automatically bound to; none means the current one. */
export function bindingSiteCode(
  line: Pick<PtOrderGoodsItem, 'outer_sku_id' | 'gl_info_site_code'>,
  sites: SiteItem[],
): string | undefined {
  const code = outerSkuCode.parse(line.outer_sku_id)
  const named =
    code?.type === 2 ? sites.find(({ site_id }) => site_id === code.siteId)?.site_code : code?.siteCode
  return named || line.gl_info_site_code || undefined
}

const rowFor = (row: PtOrderItem, order: PtOrderInfo): PtOrderItem => ({
  ...row,
  key: ++lastKey,
  one_order_sn: order.order_sn,
  orders: [order.order_sn],
  orders_info: [order],
})

/** The rows that take the place of a merged one. */
export const breakUp = (row: PtOrderItem): PtOrderItem[] => row.orders_info.map((order) => rowFor(row, order))

/** The rows that take the place of one whose order was divided into groups of lines. */
export function split(row: PtOrderItem, order: PtOrderInfo, groups: PtOrderGoodsItem[][]): PtOrderItem[] {
  if (groups.length < 2) return [row]
  const [first, ...others] = groups.map((items) => ({ ...order, is_split: 1, items }))
  const orders_info = row.orders_info.map((one) => (one.order_sn === order.order_sn ? first : one))
  return [{ ...row, orders_info }, ...others.map((piece) => rowFor(row, piece))]
}

/** Whether suspending or resuming `acted` has moved this row too: it is that row, or a piece of one of its orders. */
export function movesWith(acted: PtOrderItem, row: PtOrderItem): boolean {
  const numbers = acted.orders_info.map(({ order_sn }) => order_sn)
  const holdsOnlyThose =
    row.orders_info.length > 0 && row.orders_info.every(({ order_sn }) => numbers.includes(order_sn))
  return row.key === acted.key || (isSameId(row.s_id, acted.s_id) && holdsOnlyThose)
}
