/**
 * What the seller changes in the platform order list: receivers, split orders, goods to ship. A refresh replaces the
 * server's rows, so the changes are kept apart from them, and `applyChanges` returns the rows to show.
 */
import type { toOrderReceiver } from '@/components/address/receiver'
import type { Id } from '@/project/records/common'
import type { Binding, PtOrderGoodsItem, PtOrderInfo, PtOrderItem } from '@/project/records/platformOrder'
import { orderKey, orderNumberOf } from './rows'

type OrderReceiver = ReturnType<typeof toOrderReceiver>
export type TemporaryBinding = Pick<Binding, 'bind_items' | 'goods_site_info'>

/** Lines of one platform order that ship together: all of them until the seller splits the order. */
interface OrderPart {
  /** `key` of the row that shows it. Merged orders share a row. */
  rowKey: string
  /** Missing: all lines. */
  lineIds?: Id[]
  /** Replaces the buyer's own address. */
  receiver?: OrderReceiver
  /** Ordered, suspended or resumed: no longer shown, even if a late reply still lists it. */
  isDone?: boolean
  /** The request that orders it got no reply, so the order may exist. */
  isUnanswered?: boolean
}

interface OrderChanges {
  /** Missing: the order ships as the server has merged it. */
  parts?: OrderPart[]
  /** Goods for this order only, by `soldKey` of the line. */
  bindings?: Record<string, TemporaryBinding | undefined>
  /** Still shown when the server no longer lists the order, but the seller has parts left to order. */
  rowBeforeSplit?: PtOrderItem
}

/** By `orderKey`. */
export type SellerChanges = Readonly<Record<string, OrderChanges>>

type RowId = Pick<PtOrderItem, 'key' | 's_id' | 'orders'>

/** Key of a row that shows only this part. */
const ownRowKey = (order: string, lineIds: Id[] = []): string => `${order}/${lineIds.join()}`

/** Updates the parts of the row's orders, also those that other rows show. */
function updateOrders(
  changes: SellerChanges,
  { key, s_id, orders }: RowId,
  update: (parts: OrderPart[], order_sn: string) => OrderPart[],
): SellerChanges {
  const updated = orders.map((order_sn) => {
    const order = orderKey(s_id, order_sn)
    const { parts = [{ rowKey: key }], ...others } = changes[order] ?? {}
    return [order, { ...others, parts: update(parts, order_sn) }]
  })
  return { ...changes, ...Object.fromEntries(updated) }
}

/** Updates the parts that this row shows. */
function updateRow(
  changes: SellerChanges,
  row: RowId,
  update: (part: OrderPart, order_sn: string) => OrderPart | OrderPart[],
): SellerChanges {
  return updateOrders(changes, row, (parts, order_sn) => {
    const isInRow = ({ rowKey, lineIds }: OrderPart) =>
      rowKey === row.key || ownRowKey(orderKey(row.s_id, order_sn), lineIds) === row.key
    return parts.flatMap((part) => (isInRow(part) ? update(part, order_sn) : part))
  })
}

export const changeReceiver = (changes: SellerChanges, row: RowId, receiver: OrderReceiver): SellerChanges =>
  updateRow(changes, row, (part) => ({ ...part, receiver }))

/** Gives each order of a merged row its own row. */
export const unmerge = (changes: SellerChanges, row: RowId): SellerChanges =>
  updateRow(changes, row, (part, order_sn) => ({ ...part, rowKey: orderKey(row.s_id, order_sn) }))

/** The first group of lines stays in the row, each other group gets its own. */
export function splitOrder(
  changes: SellerChanges,
  row: PtOrderItem,
  order: PtOrderInfo,
  groups: Id[][],
): SellerChanges {
  if (groups.length < 2) return changes
  const { order_sn } = order
  const key = orderKey(row.s_id, order_sn)
  const split = (part: OrderPart): OrderPart[] =>
    groups.map((lineIds, index) => ({
      ...part,
      lineIds,
      rowKey: index === 0 ? part.rowKey : ownRowKey(key, lineIds),
    }))
  const changed = updateRow(changes, row, (part, number) => (number === order_sn ? split(part) : part))
  const rowBeforeSplit = changes[key]?.rowBeforeSplit ?? {
    ...row,
    key,
    orders: [order_sn],
    orders_info: [order],
  }
  return { ...changed, [key]: { ...changed[key], rowBeforeSplit } }
}

/** The buyer can change a line's SKU and count. Goods bound for the former ones don't fit then. */
const soldKey = ({ id, sku_id, goods_count }: PtOrderGoodsItem): string => [id, sku_id, goods_count].join()

/** Without `binding` the line ships its permanently bound goods. */
export function setTemporaryBinding(
  changes: SellerChanges,
  { s_id }: RowId,
  { order_sn }: PtOrderInfo,
  line: PtOrderGoodsItem,
  binding?: TemporaryBinding,
): SellerChanges {
  const key = orderKey(s_id, order_sn)
  const bindings = { ...changes[key]?.bindings, [soldKey(line)]: binding }
  return { ...changes, [key]: { ...changes[key], bindings } }
}

export const markOrdered = (changes: SellerChanges, row: RowId): SellerChanges =>
  updateRow(changes, row, (part) => ({ ...part, isDone: true }))

/** Only split orders need this mark: for all others the server's list shows whether they were ordered. */
export function markUnanswered(changes: SellerChanges, row: RowId): SellerChanges {
  const orders = row.orders.filter((order_sn) => changes[orderKey(row.s_id, order_sn)]?.rowBeforeSplit)
  return updateRow(changes, { ...row, orders }, (part) => ({ ...part, isUnanswered: true }))
}

/** For suspended and resumed orders: the server always moves the whole order, with all its parts. */
export const removeOrders = (changes: SellerChanges, row: RowId, numbers: string[]): SellerChanges =>
  updateOrders(changes, row, (parts, order_sn) =>
    parts.map((part) => (numbers.includes(order_sn) ? { ...part, isDone: true } : part)),
  )

/**
 * The parts that the seller still has to order. The server stops listing an order once any part is ordered. If it did
 * so and no part is known to be ordered, the one without a reply was.
 */
function partsToOrder(parts: OrderPart[], isListed: boolean): OrderPart[] {
  const open = parts.filter(({ isDone }) => !isDone)
  const isExplained = isListed || open.length < parts.length
  return isExplained ? open : open.filter(({ isUnanswered }) => !isUnanswered)
}

/** Rows for split orders with some parts ordered and some not, unless `listed` (the server's rows) has them. */
export function partlyOrderedRows(changes: SellerChanges, listed: PtOrderItem[]): PtOrderItem[] {
  const listedKeys = new Set(
    listed.flatMap(({ s_id, orders }) => orders.map((order_sn) => orderKey(s_id, order_sn))),
  )
  return Object.values(changes).flatMap(({ rowBeforeSplit, parts = [] }) => {
    const open = partsToOrder(parts, false).length
    const isPartlyOrdered = open > 0 && open < parts.length
    return rowBeforeSplit && isPartlyOrdered && !listedKeys.has(rowBeforeSplit.key) ? rowBeforeSplit : []
  })
}

function changesSince(changes: SellerChanges, before: SellerChanges): [string, OrderChanges][] {
  return Object.entries(changes).flatMap(([key, { parts, bindings, rowBeforeSplit }]) => {
    const changed: OrderChanges = {
      ...(parts !== before[key]?.parts && { parts, rowBeforeSplit }),
      ...(bindings !== before[key]?.bindings && { bindings }),
    }
    return Object.keys(changed).length ? [[key, changed]] : []
  })
}

/**
 * After a reload: drops the changes from before it. Newer ones stay, and so do all changes of orders that are partly
 * ordered or being ordered.
 */
export function discardChanges(
  changes: SellerChanges,
  beforeReload: SellerChanges,
  listed: PtOrderItem[],
  isBeingOrdered: (order_sn: string) => boolean,
): SellerChanges {
  const partlyOrdered = partlyOrderedRows(changes, listed).map(({ key }) => [key, changes[key]])
  const beingOrdered = Object.entries(changes).filter(([key]) => isBeingOrdered(orderNumberOf(key)))
  return Object.fromEntries([...changesSince(changes, beforeReload), ...partlyOrdered, ...beingOrdered])
}

/** Drops orders that are listed twice: the server's list can move on between the requests for two pages. */
function withoutRepeats(rows: PtOrderItem[]): PtOrderItem[] {
  const seen = new Set<string>()
  return rows.flatMap((row) => {
    const keyOf = (order_sn: string) => orderKey(row.s_id, order_sn)
    const orders = row.orders.filter((order_sn) => !seen.has(keyOf(order_sn)))
    for (const order_sn of orders) seen.add(keyOf(order_sn))
    if (orders.length === row.orders.length) return row
    if (!orders.length) return []
    return {
      ...row,
      key: keyOf(orders[0]),
      one_order_sn: orders.length === 1 ? orders[0] : undefined,
      orders,
      orders_info: row.orders_info.filter(({ order_sn }) => orders.includes(order_sn)),
    }
  })
}

const withBindings = (order: PtOrderInfo, bindings: OrderChanges['bindings'] = {}): PtOrderInfo => ({
  ...order,
  items: order.items.map((line) => {
    const binding = bindings[soldKey(line)]
    return binding ? { ...line, gl_info: { ...line.gl_info, ...binding } } : line
  }),
})

const withLines = (order: PtOrderInfo, lineIds?: Id[]): PtOrderInfo =>
  lineIds
    ? {
        ...order,
        is_split: 1,
        items: order.items.filter(({ id }) => lineIds.map(String).includes(String(id))),
      }
    : order

interface ShownPart {
  part: OrderPart
  order_sn: string
  /** Missing when the server sent the order's number only. */
  order?: PtOrderInfo
}

/** What the seller still has to order of this row. */
function partsOf(row: PtOrderItem, changes: SellerChanges): ShownPart[] {
  const keyOf = (order_sn: string) => orderKey(row.s_id, order_sn)
  const firstUnchanged = row.orders.find((order_sn) => !changes[keyOf(order_sn)]?.parts) ?? ''
  return row.orders.flatMap((order_sn) => {
    const {
      parts = [{ rowKey: keyOf(firstUnchanged) }],
      bindings,
      rowBeforeSplit,
    } = changes[keyOf(order_sn)] ?? {}
    const sent = row.orders_info.find((one) => one.order_sn === order_sn)
    const order = sent && withBindings(sent, bindings)
    return partsToOrder(parts, row !== rowBeforeSplit).map((part) => ({
      part,
      order_sn,
      order: order && withLines(order, part.lineIds),
    }))
  })
}

interface ShownRow {
  row: PtOrderItem
  /** The server's row or the seller's change that names the receiver. */
  receiverFrom: PtOrderItem | OrderReceiver
}

/** Adds a part to the row that it shares, or starts a new row. */
function addPart(shown: Map<string, ShownRow>, row: PtOrderItem, { part, order_sn, order }: ShownPart): void {
  const { rowKey, receiver, lineIds } = part
  const receiverFrom = receiver ?? row
  const sharedRow = shown.get(rowKey)
  // When a buyer changes the address, the server separates merged orders. They can't share a row any more.
  const fits = !sharedRow || sharedRow.receiverFrom === receiverFrom
  const key = fits ? rowKey : ownRowKey(orderKey(row.s_id, order_sn), lineIds)
  const former = shown.get(key)?.row
  const changed: PtOrderItem = {
    ...(former ?? { ...row, ...receiver, ...(receiver && { is_temp_address: 1 }) }),
    key,
    one_order_sn: former ? undefined : order_sn,
    orders: [...(former?.orders ?? []), order_sn],
    orders_info: [...(former?.orders_info ?? []), ...(order ? [order] : [])],
  }
  shown.set(key, { row: changed, receiverFrom })
}

/** The server's rows with the seller's changes. Rows without changes stay the same objects. */
export function applyChanges(rows: PtOrderItem[], changes: SellerChanges): PtOrderItem[] {
  const shown = new Map<string, ShownRow>()
  for (const row of withoutRepeats(rows)) {
    const isChanged = row.orders.some((order_sn) => changes[orderKey(row.s_id, order_sn)])
    if (!isChanged && !shown.has(row.key)) shown.set(row.key, { row, receiverFrom: row })
    else for (const part of partsOf(row, changes)) addPart(shown, row, part)
  }
  return [...shown.values()].map(({ row }) => row)
}
