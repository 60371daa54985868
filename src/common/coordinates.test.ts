/*
 * Checks one conversion against known values and the other by a round trip.
 */
import { expect, test } from 'vitest'
import { map_bd2tx, map_tx2bd } from './coordinates'

test('coordinates are converted in both directions', () => {
  const bd = map_tx2bd(116.404, 39.915)
  expect([bd.lng, bd.lat]).toEqual([expect.closeTo(116.41037, 5), expect.closeTo(39.92134, 5)])
  const back = map_bd2tx(bd.lng, bd.lat)
  // The larger error of both axes counts.
  expect(Math.max(Math.abs(back.lng - 116.404), Math.abs(back.lat - 39.915))).toBeLessThan(1e-6)
})
