/** Finding the orders whose creation got no reply: the server may have made them. */
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import type { ManualOrderBody, PlatformOrderBody } from '@/project/records/newOrder'
import { orderStatus, type OrderItem, type OrderRow } from '@/project/records/order'

export type SentOrder = ManualOrderBody | PlatformOrderBody

/** The newest first. */
const loadUnpaid = async (limit: number): Promise<OrderRow[]> =>
  (await $api.order.loadOrderList({ page: 1, limit, order_status: orderStatus.unpaid })).data

/** What stands before this order in the list is made later; without any, nothing does. */
export const newestUnpaid = async (): Promise<Id | undefined> => (await loadUnpaid(1))[0]?.id

/** Pieces by SKU: the server may split a line or join two. */
function piecesOf(lines: { sku_id: Id; product_count: number }[]): string {
  const pieces = new Map<string, number>()
  for (const { sku_id, product_count } of lines)
    pieces.set(String(sku_id), (pieces.get(String(sku_id)) ?? 0) + Number(product_count))
  return JSON.stringify([...pieces].sort(([one], [other]) => one.localeCompare(other)))
}

const linesSent = ({ items }: SentOrder) =>
  items.flatMap((item) => ('sku_list' in item ? item.sku_list : [item]))

const numbersSent = (sent: SentOrder): string[] =>
  'order_sns' in sent ? sent.order_sns : [sent.pt_order_sn.trim()]

/** Same buyer, same goods, same courier, same source: of what was made since then, that is the order. */
export const isMadeFrom = (sent: SentOrder, order: OrderItem): boolean =>
  (['shipping_name', 'mobile', 'address'] as const).every((field) => order[field] === sent[field].trim()) &&
  isSameId(order.wp_id, sent.wp_id) &&
  piecesOf(order.item) === piecesOf(linesSent(sent)) &&
  numbersSent(sent).every((number) => order.pt_order_sn.includes(number))

const ROWS = 60

/**
 * For each of `sent` the order that was made from it, if there is one. `before` was the newest unpaid order when the
 * page opened, `known` are those that are known to be others.
 */
export async function findMade(
  sent: SentOrder[],
  before: Id | undefined,
  known: Id[],
): Promise<(OrderItem | undefined)[]> {
  const rows = await loadUnpaid(ROWS)
  const end = before === undefined ? rows.length : rows.findIndex(({ id }) => isSameId(id, before))
  const later = rows.slice(0, Math.max(0, end)).filter(({ id }) => !known.some((one) => isSameId(one, id)))
  const left = await Promise.all(
    later.map(async ({ id }) => (await $api.order.loadOrderDetails({ order_id: id })).data),
  )
  return sent.map((body) => {
    const at = left.findIndex((order) => isMadeFrom(body, order))
    return at < 0 ? undefined : left.splice(at, 1)[0]
  })
}
