/**
 * What the seller has changed in the platform order list, by shop and order number. The server's rows come anew with
 * every refresh, so his changes are kept apart from them, and `layOver` puts them on whatever rows are there.
 */
import type { asOrderReceiver } from '@/components/address/receiver'
import type { Id } from '@/project/records/common'
import type { Binding, PtOrderGoodsItem, PtOrderInfo, PtOrderItem } from '@/project/records/platformOrder'
import { orderKey } from './rows'

type OrderReceiver = ReturnType<typeof asOrderReceiver>
type TemporaryBinding = Pick<Binding, 'bind_items' | 'goods_site_info'>

/** The lines of one platform order that go into the same parcel. */
interface Piece {
  /** `key` of the row that shows it. The pieces of a merged order share a row. */
  row: string
  /** Ids of the lines; missing: all of them. */
  lines?: Id[]
  /** Replaces the buyer's own address. */
  receiver?: OrderReceiver
  /** Ordered or suspended. A reply that is still under way can list it once more. */
  hasLeft?: boolean
  /** Its order got no reply, so it may have been made. */
  isUnanswered?: boolean
}

interface OrderChanges {
  /** Missing: the order goes out as the server has merged it. */
  pieces?: Piece[]
  /** Temporary bindings, by what was sold. */
  goods?: Record<string, TemporaryBinding | undefined>
  /** The order's row before it was split. */
  unsplit?: PtOrderItem
}

export type SellerChanges = Readonly<Record<string, OrderChanges>>

type RowId = Pick<PtOrderItem, 'key' | 's_id' | 'orders'>

/** `key` of a row that shows nothing but this piece. */
const keyAlone = (order: string, lines: Id[] = []): string => `${order}/${lines.join()}`

/** Changes the row's pieces, or all pieces of its orders. */
function changePieces(
  changes: SellerChanges,
  { key, s_id, orders }: RowId,
  change: (piece: Piece, order_sn: string) => Piece | Piece[],
  { everywhere = false } = {},
): SellerChanges {
  const changed = orders.map((order_sn) => {
    const order = orderKey(s_id, order_sn)
    const { pieces = [{ row: key }], ...others } = changes[order] ?? {}
    const isInRow = ({ row, lines }: Piece) => row === key || keyAlone(order, lines) === key
    const next = pieces.flatMap((piece) => (everywhere || isInRow(piece) ? change(piece, order_sn) : piece))
    return [order, { ...others, pieces: next }]
  })
  return { ...changes, ...Object.fromEntries(changed) }
}

export const changeReceiver = (changes: SellerChanges, row: RowId, receiver: OrderReceiver): SellerChanges =>
  changePieces(changes, row, (piece) => ({ ...piece, receiver }))

/** Gives each order of a merged row a row of its own. */
export const unmerge = (changes: SellerChanges, row: RowId): SellerChanges =>
  changePieces(changes, row, (piece, order_sn) => ({ ...piece, row: orderKey(row.s_id, order_sn) }))

/** Gives each group of lines but the first a row of its own. */
export function splitOrder(
  changes: SellerChanges,
  row: PtOrderItem,
  order: PtOrderInfo,
  groups: Id[][],
): SellerChanges {
  if (groups.length < 2) return changes
  const { order_sn } = order
  const key = orderKey(row.s_id, order_sn)
  const changed = changePieces(changes, row, (piece, number) => {
    if (number !== order_sn) return piece
    return groups.map((lines, at) => ({ ...piece, lines, row: at ? keyAlone(key, lines) : piece.row }))
  })
  const unsplit = changes[key]?.unsplit ?? { ...row, key, orders: [order_sn], orders_info: [order] }
  return { ...changed, [key]: { ...changed[key], unsplit } }
}

/** Its buyer can change the SKU and the count of a line: what was bound for the former ones doesn't fit then. */
const soldKey = ({ id, sku_id, goods_count }: PtOrderGoodsItem): string => [id, sku_id, goods_count].join()

/** Without `goods` the line ships what is permanently bound. */
export function changeGoods(
  changes: SellerChanges,
  { s_id }: RowId,
  { order_sn }: PtOrderInfo,
  line: PtOrderGoodsItem,
  goods?: TemporaryBinding,
): SellerChanges {
  const key = orderKey(s_id, order_sn)
  return { ...changes, [key]: { ...changes[key], goods: { ...changes[key]?.goods, [soldKey(line)]: goods } } }
}

/** A market order was made for the row. */
export const markOrdered = (changes: SellerChanges, row: RowId): SellerChanges =>
  changePieces(changes, row, (piece) => ({ ...piece, hasLeft: true }))

/** The row's order got no reply. That matters for split orders alone: the server's list tells of all others. */
export function markUnanswered(changes: SellerChanges, { key, s_id, orders }: RowId): SellerChanges {
  const split = orders.filter((order_sn) => changes[orderKey(s_id, order_sn)]?.unsplit)
  return changePieces(changes, { key, s_id, orders: split }, (piece) => ({ ...piece, isUnanswered: true }))
}

/** These orders of the row were suspended or resumed. The server does so with all their pieces. */
export const markMoved = (changes: SellerChanges, row: RowId, numbers: string[]): SellerChanges =>
  changePieces(
    changes,
    row,
    (piece, order_sn) => (numbers.includes(order_sn) ? { ...piece, hasLeft: true } : piece),
    { everywhere: true },
  )

/**
 * The pieces that the seller has still to order. When the server lists an order no longer though none of its pieces is
 * known to be ordered, the one without a reply was.
 */
function waitingPieces(pieces: Piece[], isListed: boolean): Piece[] {
  const waiting = pieces.filter(({ hasLeft }) => !hasLeft)
  const isExplained = isListed || waiting.length < pieces.length
  return isExplained ? waiting : waiting.filter(({ isUnanswered }) => !isUnanswered)
}

/**
 * Orders of which one piece is ordered and another is not, if they are missing in the rows that have arrived: the server
 * lists them no longer, but their buyers still wait for the rest.
 */
export function halfOrdered(changes: SellerChanges, arrived: PtOrderItem[]): PtOrderItem[] {
  const listed = new Set(
    arrived.flatMap(({ s_id, orders }) => orders.map((order_sn) => orderKey(s_id, order_sn))),
  )
  return Object.values(changes).flatMap(({ unsplit, pieces = [] }) => {
    const waiting = waitingPieces(pieces, false).length
    return unsplit && waiting > 0 && waiting < pieces.length && !listed.has(unsplit.key) ? unsplit : []
  })
}

/**
 * The seller has asked for the server's rows, and they have come: drops what he had changed `before` he asked. What he
 * has changed since stays, and so do orders that are half ordered or being ordered.
 */
export function forget(
  changes: SellerChanges,
  before: SellerChanges,
  arrived: PtOrderItem[],
  isBeingOrdered: (order_sn: string) => boolean,
): SellerChanges {
  const since = Object.entries(changes).flatMap(([key, { pieces, goods, unsplit }]) => {
    const own = {
      ...(pieces !== before[key]?.pieces && { pieces, unsplit }),
      ...(goods !== before[key]?.goods && { goods }),
    }
    return Object.keys(own).length ? [[key, own]] : []
  })
  const waiting = halfOrdered(changes, arrived).map(({ key }) => [key, changes[key]])
  const underWay = Object.entries(changes).filter(([key]) => isBeingOrdered(key.slice(key.indexOf('/') + 1)))
  return Object.fromEntries([...since, ...waiting, ...underWay])
}

const withGoods = (order: PtOrderInfo, goods: OrderChanges['goods'] = {}): PtOrderInfo => ({
  ...order,
  items: order.items.map((line) => {
    const temporary = goods[soldKey(line)]
    return temporary ? { ...line, gl_info: { ...line.gl_info, ...temporary } } : line
  }),
})

const pieceOf = (order: PtOrderInfo, lines?: Id[]): PtOrderInfo =>
  lines
    ? { ...order, is_split: 1, items: order.items.filter(({ id }) => lines.map(String).includes(String(id))) }
    : order

/** The rows as the seller has arranged them. Those that he has left alone stay the records they are. */
export function layOver(rows: PtOrderItem[], changes: SellerChanges): PtOrderItem[] {
  const shown = new Map<string, PtOrderItem>()
  /** By the key of a row: the server's row or the seller's change that says who gets it. */
  const sources = new Map<string, PtOrderItem | OrderReceiver>()
  const seen = new Set<string>()

  function show(row: PtOrderItem, order_sn: string, piece: Piece, order?: PtOrderInfo): void {
    const source = piece.receiver ?? row
    // The server has parted merged orders once one of their buyers moves: they share a row no longer.
    const isFree = !shown.has(piece.row) || sources.get(piece.row) === source
    const key = isFree ? piece.row : keyAlone(orderKey(row.s_id, order_sn), piece.lines)
    const former = shown.get(key)
    sources.set(key, source)
    shown.set(key, {
      ...(former ?? { ...row, ...piece.receiver, ...(piece.receiver && { is_temp_address: 1 }) }),
      key,
      one_order_sn: former ? undefined : order_sn,
      orders: [...(former?.orders ?? []), order_sn],
      orders_info: [...(former?.orders_info ?? []), ...(order ? [pieceOf(order, piece.lines)] : [])],
    })
  }

  for (const row of rows) {
    const keyOf = (order_sn: string) => orderKey(row.s_id, order_sn)
    const isPlain = (order_sn: string) => !changes[keyOf(order_sn)] && !seen.has(keyOf(order_sn))
    if (row.orders.every(isPlain) && !shown.has(row.key)) shown.set(row.key, row)
    else {
      // An order can come twice: the server's list may have moved on between two pages.
      const orders = row.orders.filter((order_sn) => !seen.has(keyOf(order_sn)))
      const untouched = orders.find((order_sn) => !changes[keyOf(order_sn)]?.pieces) ?? ''
      for (const order_sn of orders) {
        const { pieces = [{ row: keyOf(untouched) }], goods, unsplit } = changes[keyOf(order_sn)] ?? {}
        const order = row.orders_info.find((one) => one.order_sn === order_sn)
        // A row that the server lists no longer is the one kept from before the split.
        for (const piece of waitingPieces(pieces, row !== unsplit))
          show(row, order_sn, piece, order && withGoods(order, goods))
      }
    }
    for (const order_sn of row.orders) seen.add(keyOf(order_sn))
  }
  return [...shown.values()]
}
