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
}

interface OrderChanges {
  /** Missing: the order goes out as the server has merged it. */
  pieces?: Piece[]
  /** Temporary bindings, by the id of their line. */
  goods?: Record<string, TemporaryBinding | undefined>
  /** The order's row before it was split. */
  unsplit?: PtOrderItem
}

export type SellerChanges = Readonly<Record<string, OrderChanges>>

type RowId = Pick<PtOrderItem, 'key' | 's_id' | 'orders'>

/** Changes the row's pieces, or all pieces of its orders. */
function changePieces(
  changes: SellerChanges,
  { key, s_id, orders }: RowId,
  change: (piece: Piece, order_sn: string) => Piece | Piece[],
  { everywhere = false } = {},
): SellerChanges {
  const changed = orders.map((order_sn) => {
    const { pieces = [{ row: key }], ...others } = changes[orderKey(s_id, order_sn)] ?? {}
    const next = pieces.flatMap((piece) =>
      everywhere || piece.row === key ? change(piece, order_sn) : piece,
    )
    return [orderKey(s_id, order_sn), { ...others, pieces: next }]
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
    return groups.map((lines, at) => ({ ...piece, lines, row: at ? `${key}/${lines.join()}` : piece.row }))
  })
  const unsplit = changes[key]?.unsplit ?? { ...row, key, orders: [order_sn], orders_info: [order] }
  return { ...changed, [key]: { ...changed[key], unsplit } }
}

/** Without `goods` the line ships what is permanently bound. */
export function changeGoods(
  changes: SellerChanges,
  { s_id }: RowId,
  { order_sn }: PtOrderInfo,
  line: PtOrderGoodsItem,
  goods?: TemporaryBinding,
): SellerChanges {
  const key = orderKey(s_id, order_sn)
  return { ...changes, [key]: { ...changes[key], goods: { ...changes[key]?.goods, [line.id]: goods } } }
}

/** A market order was made for the row. */
export const markOrdered = (changes: SellerChanges, row: RowId): SellerChanges =>
  changePieces(changes, row, (piece) => ({ ...piece, hasLeft: true }))

/** These orders of the row were suspended or resumed. The server does so with all their pieces. */
export const markMoved = (changes: SellerChanges, row: RowId, numbers: string[]): SellerChanges =>
  changePieces(
    changes,
    row,
    (piece, order_sn) => (numbers.includes(order_sn) ? { ...piece, hasLeft: true } : piece),
    { everywhere: true },
  )

/**
 * Orders of which one piece is ordered and another is not, if they are missing in the rows that have arrived: the server
 * lists them no longer, but their buyers still wait for the rest.
 */
export function halfOrdered(changes: SellerChanges, arrived: PtOrderItem[]): PtOrderItem[] {
  const listed = new Set(
    arrived.flatMap(({ s_id, orders }) => orders.map((order_sn) => orderKey(s_id, order_sn))),
  )
  return Object.values(changes).flatMap(({ unsplit, pieces = [] }) => {
    const left = pieces.filter(({ hasLeft }) => hasLeft).length
    return unsplit && left > 0 && left < pieces.length && !listed.has(unsplit.key) ? unsplit : []
  })
}

/**
 * The seller has asked for the server's rows, and they have come: drops what he had changed `before` he asked. What he
 * has changed since stays, and so do half ordered ones.
 */
export function forget(changes: SellerChanges, before: SellerChanges, arrived: PtOrderItem[]): SellerChanges {
  const since = Object.entries(changes).flatMap(([key, { pieces, goods, unsplit }]) => {
    const own = {
      ...(pieces !== before[key]?.pieces && { pieces, unsplit }),
      ...(goods !== before[key]?.goods && { goods }),
    }
    return Object.keys(own).length ? [[key, own]] : []
  })
  const waiting = halfOrdered(changes, arrived).map(({ key }) => [key, changes[key]])
  return Object.fromEntries([...since, ...waiting])
}

const withGoods = (order: PtOrderInfo, goods: OrderChanges['goods'] = {}): PtOrderInfo => ({
  ...order,
  items: order.items.map((line) => {
    const temporary = goods[line.id]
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
  const seen = new Set<string>()

  function show(row: PtOrderItem, order_sn: string, piece: Piece, order?: PtOrderInfo): void {
    const former = shown.get(piece.row)
    shown.set(piece.row, {
      ...(former ?? { ...row, ...piece.receiver, ...(piece.receiver && { is_temp_address: 1 }) }),
      key: piece.row,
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
        const { pieces = [{ row: keyOf(untouched) }], goods } = changes[keyOf(order_sn)] ?? {}
        const order = row.orders_info.find((one) => one.order_sn === order_sn)
        for (const piece of pieces.filter(({ hasLeft }) => !hasLeft))
          show(row, order_sn, piece, order && withGoods(order, goods))
      }
    }
    for (const order_sn of row.orders) seen.add(keyOf(order_sn))
  }
  return [...shown.values()]
}
