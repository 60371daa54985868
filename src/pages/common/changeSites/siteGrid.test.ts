import { expect, test } from 'vitest'
import { cellWidth, gridHeight, indexAt, moveTo, placeOf } from './siteGrid'

const WIDTH = 375

test('seven sites on a screen of 375 px take three rows', () => {
  expect([cellWidth(WIDTH), gridHeight(7), gridHeight(6), gridHeight(0)]).toEqual([111, 270, 180, 0])
  expect([0, 2, 3, 6].map((index) => placeOf(index, WIDTH))).toEqual([
    { x: 10, y: 10 },
    { x: 252, y: 10 },
    { x: 10, y: 100 },
    { x: 10, y: 190 },
  ])
})

test('a cell that is not dragged covers its own place', () => {
  for (let index = 0; index < 30; index++) expect(indexAt(placeOf(index, WIDTH), WIDTH, 30)).toBe(index)
})

test.each([
  ['a little more than half a cell to the right', { x: 72, y: 10 }, 1],
  ['a little less', { x: 69, y: 10 }, 0],
  ['half on the next row', { x: 10, y: 56 }, 3],
  ['beyond the left and the upper edge', { x: -80, y: -90 }, 0],
  ['beyond the right edge', { x: 340, y: 100 }, 5],
  ['beside the last cell', { x: 252, y: 190 }, 6],
  ['far below', { x: 10, y: 900 }, 6],
])('the place of a cell that is dragged %s', (_name, corner, index) => {
  expect(indexAt(corner, WIDTH, 7)).toBe(index)
})

test('the other cells keep their order while one is dragged', () => {
  const third = moveTo([...'abcde'], 'a', 2)
  expect(third.join('')).toBe('bcade')
  expect(moveTo(third, 'a', 3).join('')).toBe('bcdae')
  expect(moveTo(third, 'a', 0).join('')).toBe('abcde')
})
