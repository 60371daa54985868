import { expect, test } from 'vitest'
import { keepChosen } from './useOrderShops'

const shops = (ids: string) => ids.split('').map((id) => ({ id }))

test.each([
  ['AB', 'A', 'ABC', 'A'],
  ['all of AB', 'AB', 'AB', 'AB'],
  ['AB, of which B is gone', 'AB', 'A', 'A'],
])('%s', (_, chosen, loaded, expected) => {
  expect(keepChosen(shops(loaded), shops(chosen))).toEqual(shops(expected))
})
