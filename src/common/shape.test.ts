/*
 * Runs `read` over raw values with one sample shape that mixes plain kinds, nested records, lists
 * and the reader functions. Each row gives the raw value and the fields expected on top of
 * `empty`. The test merges the two, compares strictly, then checks that the input is unchanged.
 */
import { expect, test } from 'vitest'
import { having, keyed, optional, read, type Fields } from './shape'

interface Order {
  order_sn: string
  status: number
  isOpen: boolean
  remark: string
  tags: string[]
  lines: { id: number; count: number; pictures: string[] }[]
  site: { open: number }
  refund?: { type: number }
  specs: Record<string, { shown: number }>
}

/**
 * `order_sn` is `'asIs'` because a number above 2^53, such as 90071992547409931, would lose its
 * last digits.
 */
const orderShape: Fields<Order> = {
  order_sn: 'asIs',
  status: 'number',
  isOpen: 'flag',
  remark: 'text',
  tags: ['text'],
  lines: [having('id', { id: 'asIs', count: 'number', pictures: ['text'] })],
  site: { open: 'number' },
  refund: optional({ type: 'number' }),
  specs: keyed({ shown: 'number' }),
}
/**
 * What `read` makes of null. `order_sn`, `status` and `refund` come out undefined, so their keys
 * are deleted.
 */
const empty = { isOpen: false, remark: '', tags: [], lines: [], site: {}, specs: {} }

// In `tags`, null and {} are dropped since neither is a text. In `lines`, null fails `isRow`,
// while [], 'x' and {} have no `id` and become undefined in `having`.
test.each<[string, unknown, object]>([
  ['null for the record', null, {}],
  ['empty records in any form', { site: [], refund: [], specs: [], tags: null, lines: '', remark: null }, {}],
  ['numbers as texts', { status: '-2', refund: { type: '0' } }, { status: -2, refund: { type: 0 } }],
  ['a text that is no number', { status: '' }, { status: '' }],
  ['an amount as people write it', { status: '1,234.50' }, { status: '1,234.50' }],
  ['a missing number, which is not 0', { status: null }, { status: null }],
  ['a record for a number', { status: {} }, {}],
  ['a flag as a number', { isOpen: 1 }, { isOpen: true }],
  ['a flag as a text', { isOpen: '0' }, {}],
  ['a number as a text field', { remark: 0 }, { remark: '0' }],
  ['a record for a list', { tags: { 3: 'a', 5: null, 6: {}, 7: 'b' } }, { tags: ['a', 'b'] }],
  [
    'odd rows of nested lists',
    { lines: [null, [], 'x', {}, { id: '07', count: '2', pictures: [null, 'p'] }] },
    { lines: [{ id: '07', count: 2, pictures: ['p'] }] },
  ],
  ['keyed rows', { specs: { 4: { shown: '1' }, 5: null } }, { specs: { 4: { shown: 1 } } }],
  ['a field that stays as it came', { order_sn: '90071992547409931' }, { order_sn: '90071992547409931' }],
])('reads %s', (_name, value, expected) => {
  const before = structuredClone(value)
  // Unlike `toEqual`, this fails if a key is left with the value undefined.
  expect(read<Order>(value, orderShape)).toStrictEqual({ ...empty, ...expected })
  expect(value).toEqual(before)
})
