/*
 * Checks where the list helpers find a reply's total, and that they fall back to the number of
 * rows.
 */
import { expect, test } from 'vitest'
import { allRows, countedRows, pagedRows, type List } from './calls'

// With both totals present, the 4 within `data` wins over the 9 beside it. A `count` of null must
// give 2, the number of rows, and not 0, which `Number(null)` would be.
test.each<[string, List<number>, number, number]>([
  ['the count beside the rows', countedRows({ data: [1, 2], count: '5' }), 2, 5],
  ['no readable count', countedRows({ data: [1, 2], count: null }), 2, 2],
  ['a total within data', pagedRows({ data: { data: [1], total: 4 }, total: 9 }), 1, 4],
  ['a total beside data', pagedRows({ data: { data: [1] }, total: 7 }), 1, 7],
  ['all rows at once', allRows({ data: [1, 2, 3] }), 3, 3],
])('a list reply with %s', (_, { rows, total }, length, expectedTotal) => {
  expect([rows.length, total]).toEqual([length, expectedTotal])
})
