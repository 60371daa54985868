import { expect, test } from 'vitest'
import { emptyReceiver, asOrderReceiver } from '@/components/address/receiver'
import type { BoundGoodsItem, PtOrderInfo, PtOrderItem } from '@/project/records/platformOrder'
import { prepare } from './rows'
import {
  changeGoods,
  changeReceiver,
  forget,
  halfOrdered,
  layOver,
  markMoved,
  markOrdered,
  markUnanswered,
  splitOrder,
  unmerge,
  type SellerChanges,
} from './sellerChanges'

/** Each order has two lines: A1 and A2. */
const orderOf = (order_sn: string) =>
  ({
    order_sn,
    items: ['1', '2'].map((line) => ({ id: order_sn + line, gl_info: { gl_info: [], bind_items: [] } })),
  }) as unknown as PtOrderInfo

/** "A+B C": a merged row of two orders, and a row of one. */
const arrive = (rows: string): PtOrderItem[] =>
  rows
    .split(' ')
    .filter(Boolean)
    .map((row) => {
      const orders = row.split('+')
      return prepare({ s_id: 41, orders, orders_info: orders.map(orderOf) } as PtOrderItem, 1)
    })

const write = ({ order_sn, items }: PtOrderInfo) =>
  (items.length === 2 ? order_sn : items.map(({ id }) => id).join()) +
  (items.some(({ gl_info }) => gl_info.bind_items.length) ? '*' : '')

/** As above, with A1 for one line, "*" for other goods and "@name" for another receiver. */
const written = (rows: PtOrderItem[]): string =>
  rows
    .map(
      ({ orders_info, receiver_name1, is_temp_address }) =>
        orders_info.map(write).join('+') + (is_temp_address ? `@${receiver_name1}` : ''),
    )
    .join(' ')

const sendTo = (changes: SellerChanges, row: PtOrderItem, shipping_name: string) =>
  changeReceiver(changes, row, asOrderReceiver({ ...emptyReceiver(), shipping_name }))

const steps = {
  'to Li': (changes, row) => sendTo(changes, row, 'Li'),
  'to Wu': (changes, row) => sendTo(changes, row, 'Wu'),
  'other goods': (changes, row) =>
    changeGoods(changes, row, row.orders_info[0], row.orders_info[0].items[0], {
      bind_items: [{} as BoundGoodsItem],
    }),
  unmerge,
  split: (changes, row) =>
    splitOrder(
      changes,
      row,
      row.orders_info[0],
      row.orders_info[0].items.map(({ id }) => [id]),
    ),
  order: markOrdered,
  'lose the reply': markUnanswered,
  'suspend A': (changes, row) => markMoved(changes, row, ['A']),
} satisfies Record<string, (changes: SellerChanges, row: PtOrderItem) => SellerChanges>

const arranged = (rows: PtOrderItem[], changes: SellerChanges): string =>
  written(layOver([...halfOrdered(changes, rows), ...rows], changes))

/** Takes "A split, A2 order": for each step the order or line whose row it changes, and its name. */
const work = (rows: PtOrderItem[], todo: string, start: SellerChanges = {}): SellerChanges =>
  todo
    .split(', ')
    .filter(Boolean)
    .reduce((changes, text) => {
      const [, where, step] = /^(\S+) (.+)$/.exec(text)!
      const row = layOver(rows, changes).find((one) => written([one]).includes(where))!
      return steps[step as keyof typeof steps](changes, row)
    }, start)

test.each([
  ['A B', 'A to Li', 'B A', 'B A@Li'],
  ['A B', 'A other goods', 'A B', 'A* B'],
  ['A+B C', 'A to Li', 'A+B+D C', 'A+B@Li D C'],
  ['A+B C', 'A other goods', 'A+B+D C', 'A*+B+D C'],
  ['A+B C', 'A unmerge', 'A+B C', 'A B C'],
  ['A+B', 'A to Li, A unmerge, B to Wu', 'A+B', 'A@Li B@Wu'],
  ['A+B C', 'A split', 'A+B C', 'A1+B A2 C'],
  ['A B', 'A split, A2 to Li', 'A B', 'A1 A2@Li B'],
  // The reply was under way while they left.
  ['A B', 'A order', 'A B', 'B'],
  ['A+B C', 'A suspend A', 'A+B C', 'B C'],
  ['A+B C', 'A split, A2 suspend A', 'A+B C', 'B C'],
  // The server lists an order no longer once a piece of it is ordered.
  ['B A', 'A split, A2 order', 'B', 'A1 B'],
  ['B A', 'A split, A2 order, A1 order', 'B', 'B'],
  ['A B', 'A to Li', 'B', 'B'],
  // A piece without a reply was ordered if nothing else explains why the server lists its order no longer.
  ['A B', 'A split, A2 lose the reply', 'A B', 'A1 A2 B'],
  ['A B', 'A split, A2 lose the reply', 'B', 'A1 B'],
  ['A B', 'A split, A1 order, A2 lose the reply', 'B', 'A2 B'],
  ['A+B C', 'A lose the reply', 'A+B+D C', 'A+B+D C'],
  // Between two pages a new order has moved the others down.
  ['A B', '', 'A B B C', 'A B C'],
])('%s after "%s" comes again as %s: %s', (first, todo, next, expected) => {
  expect(arranged(arrive(next), work(arrive(first), todo))).toBe(expected)
})

test.each([
  ['A B', 'A to Li', 'B to Wu', 'A B', 'A B@Wu'],
  ['A B', 'A other goods', 'A to Wu', 'A B', 'A@Wu B'],
  ['A+B', 'A to Li', 'B other goods', 'A+B', 'A*+B'],
  ['A B', 'A order', 'B order', 'A B', 'A'],
  ['A B', 'A split, A2 order', '', 'B', 'A1 B'],
  ['A B', 'A split, A2 order', '', 'A B', 'A B'],
])('%s after "%s" and, since the reload, "%s" comes as %s: %s', (first, before, since, next, expected) => {
  const former = work(arrive(first), before)
  const changes = work(arrive(first), since, former)
  expect(
    arranged(
      arrive(next),
      forget(changes, former, arrive(next), () => false),
    ),
  ).toBe(expected)
})

test('merged orders that the server has parted go to their own buyers, also after one of them was split', () => {
  const changes = work(arrive('A+B'), 'A split')
  const parted = arrive('A B').map((row, at) => ({ ...row, receiver_name1: ['Wang', 'Zhao'][at] }))
  const toWhom = (rows: PtOrderItem[]) => rows.map((row) => `${written([row])} ${row.receiver_name1}`)
  const shown = layOver(parted, changes)
  expect(toWhom(shown)).toEqual(['A1 Wang', 'A2 Wang', 'B Zhao'])
  expect(written(layOver(parted, sendTo(changes, shown[2], 'Li')))).toBe('A1 A2 B@Li')
})

test('other goods are shipped only while the buyer wants what they were bound for', () => {
  const changes = work(arrive('A'), 'A other goods')
  const changed = arrive('A')
  changed[0].orders_info[0].items[0].sku_id = 'white'
  expect(written(layOver(changed, changes))).toBe('A')
})

test('what the seller has left alone stays the same record', () => {
  const rows = arrive('A B')
  const shown = layOver(rows, work(rows, 'A other goods'))
  expect([shown[0] === rows[0], shown[1] === rows[1]]).toEqual([false, true])
  expect(shown.map(({ key }) => key)).toEqual(rows.map(({ key }) => key))
})
