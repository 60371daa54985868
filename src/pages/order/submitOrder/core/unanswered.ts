/** Looks among the unpaid orders for those whose creation got no reply. */
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import type { ManualOrderBody, PlatformOrderBody } from '@/project/records/newOrder'
import { orderStatus, type OrderItem, type OrderRow } from '@/project/records/order'
import { typedFields, type Receiver } from '@/project/records/receiver'

export type SentOrder = ManualOrderBody | PlatformOrderBody

/** The newest first. */
const loadUnpaid = async (limit: number): Promise<OrderRow[]> =>
  (await $api.order.loadOrderList({ page: 1, limit, order_status: orderStatus.unpaid })).rows

/** Orders listed before this one were created later. */
export const newestUnpaidId = async (): Promise<Id | undefined> => (await loadUnpaid(1))[0]?.id

/** The number of pieces by SKU, to compare orders: the server may split a line or merge two. */
function piecesOf(lines: { sku_id: Id; product_count: number }[]): string {
  const pieces = new Map<string, number>()
  for (const { sku_id, product_count } of lines)
    pieces.set(String(sku_id), (pieces.get(String(sku_id)) ?? 0) + Number(product_count))
  return JSON.stringify([...pieces].sort(([one], [other]) => one.localeCompare(other)))
}

const linesSent = ({ items }: SentOrder) =>
  items.flatMap((item) => ('sku_list' in item ? item.sku_list : [item]))

const contentOf = (receiver: Receiver, lines: { sku_id: Id; product_count: number }[]): string =>
  JSON.stringify([typedFields.map((field) => receiver[field].trim()), piecesOf(lines)])

/** The receiver and the goods, as a text to compare. The same for all versions of an order that differ in their options. */
export const contentSent = (sent: SentOrder): string => contentOf(sent, linesSent(sent))

const numbersSent = (sent: SentOrder): string[] =>
  'order_sns' in sent ? sent.order_sns : [sent.pt_order_sn.trim()]

/** Whether the request has created this order: receiver, goods, courier and source number are the same. */
export const isCreatedFrom = (sent: SentOrder, order: OrderItem): boolean =>
  contentOf(order, order.item) === contentSent(sent) &&
  isSameId(order.wp_id, sent.wp_id) &&
  numbersSent(sent).every((number) => order.pt_order_sn.includes(number))

/** How many unpaid orders from elsewhere, such as the web site, are looked through beside those of this app. */
const OTHER_ORDERS = 60

/**
 * For each request the order that it has created, or undefined. Only orders newer than `before` are considered, the
 * newest unpaid one when the page opened, and none of `known`, which other requests have created.
 */
export async function findCreatedOrders(
  sent: SentOrder[],
  before: Id | undefined,
  known: Id[],
): Promise<(OrderItem | undefined)[]> {
  const rows = await loadUnpaid(OTHER_ORDERS + sent.length + known.length)
  const end = before === undefined ? rows.length : rows.findIndex(({ id }) => isSameId(id, before))
  const newer = rows.slice(0, Math.max(0, end)).filter(({ id }) => !known.some((one) => isSameId(one, id)))
  const candidates = await Promise.all(
    newer.map(async ({ id }) => (await $api.order.loadOrderDetails({ order_id: id })).data),
  )
  return sent.map((body) => {
    const at = candidates.findIndex((order) => isCreatedFrom(body, order))
    return at < 0 ? undefined : candidates.splice(at, 1)[0]
  })
}
