/**
 * What the seller does in the platform order list: receivers, split orders, goods to ship, what was ordered. A refresh
 * replaces the server's rows, so this is kept apart from them, and `applyChanges` returns the rows to show.
 */
import { toRaw } from 'vue'
import type { Id } from '@/project/records/common'
import type { Binding, PtOrderGoodsItem, PtOrderInfo, PtOrderItem } from '@/project/records/platformOrder'
import type { PlatformReceiver } from '@/project/records/receiver'
import { orderKey } from './rows'

export type TemporaryBinding = Pick<Binding, 'bind_items' | 'goods_site_info'>

interface Change {
  /** `key` of the row that shows the line. */
  rowKey?: string
  /** `key` of the row under which that row stands, if it was split off. */
  below?: string
  /** Replaces the buyer's own address. */
  receiver?: PlatformReceiver
  /** Goods for this order only. Without `goods` the line ships its permanently bound ones. */
  binding?: { sold: string; goods?: TemporaryBinding }
  /** `done`: ordered, suspended or resumed. `uncertain`: it may have been ordered. Later replies of the list decide. */
  mark?: 'done' | 'uncertain'
}

/** In the order in which the seller made them. `target` is the key of a line, or of an order with all its lines. */
export type SellerChanges = readonly (Change & { target: string })[]

type OrderRow = Pick<PtOrderItem, 's_id' | 'orders' | 'orders_info'>

/** A line of an order. An order that the server sent without its lines counts as one. */
interface Piece {
  key: string
  /** The key of its order. */
  ofOrder: string
  order_sn: string
  order?: PtOrderInfo
  line?: PtOrderGoodsItem
}

const lineKey = (ofOrder: string, id: Id): string => `${ofOrder}/${id}`

const piecesOf = ({ s_id, orders, orders_info }: OrderRow): Piece[] =>
  orders.flatMap((order_sn): Piece[] => {
    const order = orders_info.find((one) => one.order_sn === order_sn)
    const ofOrder = orderKey(s_id, order_sn)
    if (!order?.items.length) return [{ key: ofOrder, ofOrder, order_sn, order }]
    return order.items.map((line) => ({ key: lineKey(ofOrder, line.id), ofOrder, order_sn, order, line }))
  })

/** Read from the raw record, so that a row doesn't vanish as soon as its switch is turned off. */
const isDropShipped = ({ line }: Piece): boolean => !line || Boolean(toRaw(line).is_set_df)

export const changeReceiver = (row: PtOrderItem, receiver: PlatformReceiver): SellerChanges =>
  piecesOf(row).map(({ key }) => ({ target: key, rowKey: row.key, receiver }))

/** Gives each order of a merged row its own row. */
export const unmerge = (row: OrderRow): SellerChanges =>
  piecesOf(row).map(({ key, ofOrder }) => ({ target: key, rowKey: ofOrder }))

/** The first group of lines stays in the row, each other group gets its own below. */
export function splitOrder(
  { s_id, key }: PtOrderItem,
  { order_sn }: PtOrderInfo,
  [, ...groups]: Id[][],
): SellerChanges {
  const keyOf = (id: Id) => lineKey(orderKey(s_id, order_sn), id)
  const rowKeys = groups.map((ids) => keyOf(ids.join()))
  return groups.flatMap((ids, at) =>
    ids.map((id) => ({ target: keyOf(id), rowKey: rowKeys[at], below: rowKeys[at - 1] ?? key })),
  )
}

/** The buyer can change a line's SKU and count. Goods bound for the former ones don't fit then. */
const soldText = ({ sku_id, goods_count }: PtOrderGoodsItem): string => [sku_id, goods_count].join()

export const setTemporaryBinding = (
  { s_id }: OrderRow,
  { order_sn }: PtOrderInfo,
  line: PtOrderGoodsItem,
  goods?: TemporaryBinding,
): SellerChanges => [
  { target: lineKey(orderKey(s_id, order_sn), line.id), binding: { sold: soldText(line), goods } },
]

/** Of a split order only the row's lines were sent, of others all, even those that are not drop-shipped. */
export const markSent = (row: OrderRow, mark: Change['mark']): SellerChanges =>
  piecesOf(row).map(({ key, ofOrder, order }) => ({ target: order?.is_split ? key : ofOrder, mark }))

/** For suspended and resumed orders: the server always moves the whole order. */
export const removeOrders = ({ s_id }: OrderRow, numbers: string[]): SellerChanges =>
  numbers.map((order_sn) => ({ target: orderKey(s_id, order_sn), mark: 'done' }))

/**
 * The changes that outlast a reply with these rows. `before` are those from before its request: marks end when the order
 * is listed all the same, and a reload ends all others.
 */
export function changesAfter(
  { rows, before, isReload }: { rows: PtOrderItem[]; before: SellerChanges; isReload: boolean },
  changes: SellerChanges,
): SellerChanges {
  const former = new Set(before)
  const listed = new Set(rows.flatMap(piecesOf).flatMap(({ key, ofOrder }) => [key, ofOrder]))
  return changes.filter(
    (change) => !former.has(change) || (change.mark ? !listed.has(change.target) : !isReload),
  )
}

function latestChanges(changes: SellerChanges): Map<string, Change> {
  const latest = new Map<string, Change>()
  for (const { target, ...change } of changes) latest.set(target, { ...latest.get(target), ...change })
  return latest
}

/**
 * Orders that the server no longer lists although some of their lines were never sent. `lastListed` has the latest row of
 * each order by its key.
 */
export function partlyOrderedRows(
  changes: SellerChanges,
  listed: PtOrderItem[],
  lastListed: ReadonlyMap<string, PtOrderItem>,
): PtOrderItem[] {
  const latest = latestChanges(changes)
  const listedOrders = new Set(listed.flatMap(piecesOf).map(({ ofOrder }) => ofOrder))
  const wasSent = ({ key, ofOrder }: Piece) => [key, ofOrder].some((target) => latest.get(target)?.mark)

  return [...lastListed].flatMap(([order, row]) => {
    if (listedOrders.has(order)) return []
    const pieces = piecesOf(row).filter(({ ofOrder }) => ofOrder === order)
    const open = pieces.filter((piece) => !wasSent(piece))
    const isPartlyOrdered = open.length < pieces.length && open.some(isDropShipped)
    return isPartlyOrdered ? toRow([order, { row, pieces: open }]) : []
  })
}

/** A row to show. All its pieces go to the same receiver: the seller's, or that of the server's row. */
interface ShownRow {
  row: PtOrderItem
  receiver?: PlatformReceiver
  /** Missing: those of the server's row, unchanged. */
  pieces?: Piece[]
}

function withBinding(line: PtOrderGoodsItem, binding: Change['binding']): PtOrderGoodsItem {
  if (!binding?.goods || binding.sold !== soldText(line)) return line
  return { ...line, gl_info: { ...line.gl_info, ...binding.goods } }
}

function toRow([key, { row, receiver, pieces }]: [string, ShownRow]): PtOrderItem {
  if (!pieces) return row
  const orders = [...new Set(pieces.map(({ order_sn }) => order_sn))]
  const orders_info = [...new Set(pieces.flatMap(({ order }) => order ?? []))].map((order) => {
    const items = pieces.flatMap((piece) => (piece.order === order && piece.line) || [])
    return { ...order, items, ...(items.length < order.items.length && { is_split: 1 }) }
  })
  const one_order_sn = orders.length === 1 ? orders[0] : undefined
  return {
    ...row,
    ...receiver,
    ...(receiver && { is_temp_address: 1 }),
    key,
    one_order_sn,
    orders,
    orders_info,
  }
}

/** Adds a piece to the row with this key. If that one goes to another receiver, the piece starts a new row. */
function addPiece(
  shown: Map<string, ShownRow>,
  row: PtOrderItem,
  piece: Piece,
  { rowKey, receiver, binding }: Change & { rowKey: string },
): void {
  const fits = (one?: ShownRow) => !one || (one.receiver === receiver && (receiver || one.row === row))
  let key = rowKey
  while (!fits(shown.get(key))) key += "'"
  const line = piece.line && withBinding(piece.line, binding)
  const pieces = [...(shown.get(key)?.pieces ?? []), { ...piece, line }]
  shown.set(key, { row, receiver, pieces })
}

/** Keys of the rows that were split off, from top to bottom. */
function splitRowKeys(changes: SellerChanges): string[] {
  const keys: string[] = []
  for (const { rowKey, below } of changes)
    if (rowKey && below && !keys.includes(rowKey)) keys.splice(keys.indexOf(below) + 1, 0, rowKey)
  return keys
}

/** The server's rows with the seller's changes. Rows without changes stay the same objects. */
export function applyChanges(rows: PtOrderItem[], changes: SellerChanges): PtOrderItem[] {
  const latest = latestChanges(changes)
  const isDone = ({ key, ofOrder }: Piece) =>
    [key, ofOrder].some((target) => latest.get(target)?.mark === 'done')
  const splitRows = splitRowKeys(changes)
  /** Pieces that stay in their order's row come first. */
  const placeOf = ({ key }: Piece) => splitRows.indexOf(latest.get(key)?.rowKey ?? '')
  const shown = new Map<string, ShownRow>()
  /** The server's list can move on between the requests for two pages. Then it has an order twice. */
  const seen = new Set<string>()

  for (const row of rows) {
    const pieces = piecesOf(row)
    const open = pieces.filter((piece) => !seen.has(piece.key) && !isDone(piece))
    for (const { key } of pieces) seen.add(key)
    const isChanged = open.length < pieces.length || pieces.some(({ key }) => latest.has(key))
    if (!isChanged && !shown.has(row.key)) {
      shown.set(row.key, { row })
      continue
    }
    // Pieces without a row of their own share one. It gets the key of the server's next reply, so that it stays ticked.
    const rowKey = open.find(({ key }) => !latest.get(key)?.rowKey)?.ofOrder ?? row.key
    open.sort((one, other) => placeOf(one) - placeOf(other))
    for (const piece of open) addPiece(shown, row, piece, { rowKey, ...latest.get(piece.key) })
  }
  return [...shown].map(toRow)
}
