import { expect, test } from 'vitest'
import { keepChosen } from './useOrderShops'

const shops = (ids: string) => ids.split('').map((id) => ({ id }))

test.each([
  ['A', 'ABC', 'A'],
  ['AB', 'AB', 'AB'],
  ['AB', 'A', 'A'],
  ['AB', 'AC', 'AC'],
])('if %s were chosen and the shops are now %s, %s are chosen', (chosen, loaded, expected) => {
  expect(keepChosen(shops(loaded), shops(chosen))).toEqual(shops(expected))
})
