import { expect, test } from 'vitest'
import {
  linesOf,
  type BoundGoodsItem,
  type PtOrderInfo,
  type PtOrderItem,
} from '@/project/records/platformOrder'
import { emptyReceiver, toPlatformReceiver } from '@/project/records/receiver'
import { orderKey, prepareRow } from './rows'
import {
  applyChanges,
  changeReceiver,
  changesAfter,
  markSent,
  partlyOrderedRows,
  removeOrders,
  setTemporaryBinding,
  splitOrder,
  unmerge,
  type SellerChanges,
} from './sellerChanges'

/** An order with two lines: A1 and A2. Order G has a third one, G3, which is not to be drop-shipped. */
const orderOf = (order_sn: string) =>
  ({
    order_sn,
    items: (order_sn === 'G' ? ['1', '2', '3'] : ['1', '2']).map((line) => ({
      id: order_sn + line,
      is_set_df: line === '3' ? 0 : 1,
      gl_info: { gl_info: [], bind_items: [] },
    })),
  }) as unknown as PtOrderInfo

/** The server's rows: "A+B C" is a merged row of two orders and a row of one. */
const rowsOf = (rows: string): PtOrderItem[] =>
  rows
    .split(' ')
    .filter(Boolean)
    .map((row) => {
      const orders = row.split('+')
      return prepareRow({ s_id: 41, orders, orders_info: orders.map(orderOf) } as PtOrderItem, 1)
    })

const orderText = ({ order_sn, items, is_split }: PtOrderInfo) =>
  (is_split ? items.map(({ id }) => id).join() : order_sn) +
  (items.some(({ gl_info }) => gl_info.bind_items.length) ? '*' : '')

/** The rows as a text, as above. "A1" is one line, "*" means other goods, "@name" another receiver. */
const textOf = (rows: PtOrderItem[]): string =>
  rows
    .map(
      ({ orders_info, receiver_name1, is_temp_address }) =>
        orders_info.map(orderText).join('+') + (is_temp_address ? `@${receiver_name1}` : ''),
    )
    .join(' ')

const sendTo = (row: PtOrderItem, shipping_name: string) =>
  changeReceiver(row, toPlatformReceiver({ ...emptyReceiver(), shipping_name }))

const steps = {
  'to Li': (row) => sendTo(row, 'Li'),
  'to Wu': (row) => sendTo(row, 'Wu'),
  'other goods': (row) =>
    setTemporaryBinding(row, row.orders_info[0], row.orders_info[0].items[0], {
      bind_items: [{} as BoundGoodsItem],
    }),
  unmerge,
  split: (row) =>
    splitOrder(
      row,
      row.orders_info[0],
      row.orders_info[0].items.map(({ id }) => [id]),
    ),
  order: (row) => markSent(row, 'done'),
  'lose the reply': (row) => markSent(row, 'uncertain'),
  'suspend A': (row) => removeOrders(row, ['A']),
} satisfies Record<string, (row: PtOrderItem) => SellerChanges>

/** Applies steps like "A split, A2 order". Each names an order or line of the row to change, then one of `steps`. */
const applySteps = (rows: PtOrderItem[], todo: string, start: SellerChanges = []): SellerChanges =>
  todo
    .split(', ')
    .filter(Boolean)
    .reduce((changes, text) => {
      const [, where, step] = /^(\S+) (.+)$/.exec(text)!
      const row = applyChanges(rows, changes).find((one) => textOf([one]).includes(where))!
      return [...changes, ...steps[step as keyof typeof steps](row)]
    }, start)

/** What shows after a reply with the rows `next`, whose request was sent after the changes `before`. */
function shownAfter(
  first: string,
  next: string,
  changes: SellerChanges,
  { before = [], isReload = false }: { before?: SellerChanges; isReload?: boolean },
): string {
  const rows = rowsOf(next)
  const left = changesAfter({ rows, before, isReload }, changes)
  const lastListed = new Map(
    [...rowsOf(first), ...rows].flatMap((row) =>
      row.orders.map((order_sn) => [orderKey(row.s_id, order_sn), row]),
    ),
  )
  return textOf(applyChanges([...partlyOrderedRows(left, rows, lastListed), ...rows], left))
}

test.each([
  ['A B', 'A to Li', 'B A', 'B A@Li'],
  ['A B', 'A other goods', 'A B', 'A* B'],
  ['A+B C', 'A to Li', 'A+B+D C', 'A+B@Li D C'],
  ['A+B C', 'A other goods', 'A+B+D C', 'A*+B+D C'],
  ['A+B C', 'A unmerge', 'A+B+D C', 'A B D C'],
  ['A+B', 'A to Li, A unmerge, B to Wu', 'A+B', 'A@Li B@Wu'],
  ['A+B C', 'A split', 'A+B C', 'A1+B A2 C'],
  ['A B', 'A split, A2 to Li', 'A B', 'A1 A2@Li B'],
  // A late reply still lists orders that were ordered or suspended meanwhile.
  ['A B', 'A order', 'A B', 'B'],
  ['A B', 'A split, A2 order', 'A B', 'A1 B'],
  ['A+B C', 'A suspend A', 'A+B C', 'B C'],
  ['A+B C', 'A split, A2 suspend A', 'A+B C', 'B C'],
  ['A B', 'A split, A2 lose the reply', 'A B', 'A1 A2 B'],
  // If the server drops a split order once a part is ordered, the others stay.
  ['B A', 'A split, A2 order', 'B', 'A1 B'],
  ['A+B', 'A split, A2 order', 'B', 'A1 B'],
  ['B A', 'A split, A2 order, A1 order', 'B', 'B'],
  ['A B', 'A split, A2 lose the reply', 'B', 'A1 B'],
  ['A B', 'A split, A1 order, A2 lose the reply', 'B', 'B'],
  ['A B', 'A split, A1 lose the reply, A2 lose the reply', 'B', 'B'],
  ['G B', 'G split, G1 order', 'B', 'G2 G3 B'],
  ['G B', 'G split, G1 order, G2 order', 'B', 'B'],
  ['A B', 'A split', 'B', 'B'],
  ['A B', 'A to Li', 'B', 'B'],
  ['A B', 'A lose the reply', 'B', 'B'],
  // A new order has moved the others down, so that the next page repeats one.
  ['A B', '', 'A B B C', 'A B C'],
])('%s after "%s" comes again as %s: %s', (first, todo, next, expected) => {
  expect(shownAfter(first, next, applySteps(rowsOf(first), todo), {})).toBe(expected)
})

test.each([
  ['A B', 'A order', 'A B', 'A B'],
  ['A B', 'A suspend A, B to Li', 'A B', 'A B@Li'],
  ['A B', 'A split, A2 order', 'A B', 'A1 A2 B'],
])('%s after "%s" is listed by a later request as %s: %s', (first, todo, next, expected) => {
  const changes = applySteps(rowsOf(first), todo)
  expect(shownAfter(first, next, changes, { before: changes })).toBe(expected)
})

test.each([
  ['A B', 'A to Li', 'B to Wu', 'A B', 'A B@Wu'],
  ['A B', 'A other goods', 'A to Wu', 'A B', 'A@Wu B'],
  ['A+B', 'A to Li', 'B other goods', 'A+B', 'A*+B'],
  ['A+B', 'A split', 'A1 to Wu', 'A+B', 'A1+B@Wu A2'],
  ['A B', 'A order', 'B order', 'A B', 'A'],
  ['A B', 'A split', 'A2 order', 'A B', 'A1 B'],
  ['A B', 'A split, A2 order', '', 'B', 'A1 B'],
])('%s after "%s" and, since the reload, "%s" comes as %s: %s', (first, todo, since, next, expected) => {
  const before = applySteps(rowsOf(first), todo)
  const changes = applySteps(rowsOf(first), since, before)
  expect(shownAfter(first, next, changes, { before, isReload: true })).toBe(expected)
})

test.each([
  ['G', [['2'], ['3'], ['1']], 'G2 G3 G1'],
  ['A+G', [['2'], ['3', '1']], 'A+G2 G1,G3'],
  // The row that was split last, in place of its first group.
  ['G', [['1', '2'], ['3']], 'G1,G2 G3', [['2'], ['1']], 'G2 G1 G3'],
  ['G', [['3'], ['1', '2']], 'G3 G1,G2', [['2'], ['1']], 'G3 G2 G1'],
])('%s split into %j is shown as %s', (listed, groups, expected, again = [], after = expected) => {
  const rows = rowsOf(listed)
  const split = (changes: SellerChanges, into: string[][]) => {
    const ids = into.map((group) => group.map((line) => `G${line}`))
    const row = applyChanges(rows, changes).find((one) => linesOf(one).some(({ id }) => id === ids[0]?.[0]))
    if (!row) return changes
    return [...changes, ...splitOrder(row, row.orders_info.at(-1)!, ids)]
  }
  const changes = split([], groups)
  expect(textOf(applyChanges(rows, changes))).toBe(expected)
  expect(textOf(applyChanges(rows, split(changes, again)))).toBe(after)
})

test('merged orders that the server has separated go to their own buyers, also after one of them was split', () => {
  const changes = applySteps(rowsOf('A+B'), 'A split')
  const parted = rowsOf('A B').map((row, at) => ({ ...row, receiver_name1: ['Wang', 'Zhao'][at] }))
  const toWhom = (rows: PtOrderItem[]) => rows.map((row) => `${textOf([row])} ${row.receiver_name1}`)
  const shown = applyChanges(parted, changes)
  expect(toWhom(shown)).toEqual(['A1 Wang', 'A2 Wang', 'B Zhao'])
  expect(textOf(applyChanges(parted, [...changes, ...sendTo(shown[2], 'Li')]))).toBe('A1 A2 B@Li')
})

test('temporary goods are dropped when the buyer changes the SKU', () => {
  const changes = applySteps(rowsOf('A'), 'A other goods')
  const changed = rowsOf('A')
  changed[0].orders_info[0].items[0].sku_id = 'white'
  expect(textOf(applyChanges(changed, changes))).toBe('A')
})

test('a row without changes stays the same object', () => {
  const rows = rowsOf('A B')
  const shown = applyChanges(rows, applySteps(rows, 'A other goods'))
  expect([shown[0] === rows[0], shown[1] === rows[1]]).toEqual([false, true])
  expect(shown.map(({ key }) => key)).toEqual(rows.map(({ key }) => key))
})
