/** Checks the selected rows before they are ordered, and prepares them for the order form. */
import {
  DISTRIBUTION_GOODS,
  linesOf,
  type BindingSite,
  type DropShippingRow,
  type PtOrderGoodsItem,
  type PtOrderItem,
} from '@/project/records/platformOrder'
import { platformCode } from '@/project/records/platforms'

const SUSPENDED = '当前选中下挂起订单，无法下单！'
const DISTRIBUTED = '检测到订单商品存在经销商品，无法代发！'
const NOTHING_TO_SHIP =
  '选中的订单存在无法代发的内容，订单必须可代发并设置好代发商品的内容，请先检查并设置好内容再进行代发！'

const shippedLines = (lines: PtOrderGoodsItem[]) => lines.filter((line) => line.is_set_df)
const siteOf = (row: PtOrderItem): BindingSite | undefined =>
  shippedLines(linesOf(row))[0]?.gl_info.goods_site_info

function validateLine({ inventory_type, gl_info }: PtOrderGoodsItem, site?: BindingSite): string {
  if (inventory_type === DISTRIBUTION_GOODS) return DISTRIBUTED
  if (!gl_info.bind_items.length || !gl_info.goods_site_info)
    return '检测到有订单的商品未绑定代发商品，请绑定好后再下单！'
  if (gl_info.goods_site_info.site_code !== site?.site_code)
    return '检测到有同个订单绑定了不同站点的代发商品，请重新绑定同一个站点商品再下单！'
  return gl_info.bind_items.some((sku) => !sku.store_count || sku.xj_time)
    ? '检测到代发商品存在下架或者无库存的情况！'
    : ''
}

function validateRow(row: PtOrderItem, platform: number): string {
  if (row.is_gq) return SUSPENDED
  if (!row.orders_info.length) return '选中的订单异常，存在数据丢失的订单！'
  if (platform === platformCode.tiktok && row.is_multiple_packages)
    return '选中的订单存在多包裹无法进行代发的情况！'
  const errors = row.orders_info.flatMap(({ items }) =>
    shippedLines(items).length
      ? shippedLines(items).map((line) => validateLine(line, siteOf(row)))
      : NOTHING_TO_SHIP,
  )
  return errors.find(Boolean) ?? ''
}

/** The first error text, or ''. */
export const validateDropShipping = (rows: PtOrderItem[], platform: number): string =>
  rows.length ? (rows.map((row) => validateRow(row, platform)).find(Boolean) ?? '') : '请选择要代发的订单！'

/** A question for the user about problems that don't prevent the order, or ''. */
export function dropShippingWarning(rows: PtOrderItem[]): string {
  const warnings = shippedLines(rows.flatMap(linesOf)).flatMap((line) => [
    ...(line.refundStatus === 1 ? ['’正在申请售后‘'] : []),
    ...(line.gl_info.bind_items.some((sku) => sku.today_lack) ? ['’缺货中‘'] : []),
  ])
  return warnings.length
    ? `您当前选中的订单存在${[...new Set(warnings)].join('、')}的商品，请问是否忽略继续下单？`
    : ''
}

/** What the order form needs. The rows must have passed `validateDropShipping`. */
export const dropShippingRows = (rows: PtOrderItem[]): DropShippingRow[] =>
  rows.map((row) => {
    const { site_id, site_code, site_name } = siteOf(row)!
    const orders_info = row.orders_info.map((order) => ({ ...order, items: shippedLines(order.items) }))
    return { ...row, orders_info, site_id, site_code, site_name }
  })

export function validateGifts(rows: PtOrderItem[]): string {
  if (!rows.length) return '请选择要礼品代发的订单！'
  const validateGiftRow = (row: PtOrderItem) =>
    row.is_gq
      ? SUSPENDED
      : linesOf(row).some((line) => line.inventory_type === DISTRIBUTION_GOODS) && DISTRIBUTED
  return rows.map(validateGiftRow).find(Boolean) || ''
}

/** A question for the user, or ''. A gift names no goods, so the server takes the whole order for shipped. */
export const giftWarning = (rows: PtOrderItem[]): string =>
  rows.some((row) => row.orders_info.some((order) => order.is_split))
    ? '您当前选中的订单已拆分，礼品代发后该订单的其他商品可能不再显示，建议先代发这些商品，请问是否忽略继续下单？'
    : ''
