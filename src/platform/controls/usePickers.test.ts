// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openPart } from '@/testing/part'
import { usePickers } from './usePickers'

/**
 * The names are equal, so a picker that found the record by its label would return the first shop.
 */
const shops = [
  { id: 1, name: '南风' },
  { id: 2, name: '南风' },
]
const options = { rows: shops, label: (shop: { name: string }) => shop.name }

test('a picker opens at the current row and returns the chosen record; a double tap opens no second one', async () => {
  const { app, part } = await openPart(usePickers)
  // Not awaited, because it resolves only after the tap below. Until then the sheet is busy, and
  // the second `pick` returns undefined at once.
  const picked = part.pick({ ...options, current: ({ id }) => id === 2 })
  expect(await part.pick(options)).toBeUndefined()
  await app.tap('确定')
  expect(await picked).toBe(shops[1])
})

test('the back key closes the picker, not its page, and the picker returns nothing', async () => {
  const { app, part } = await openPart(usePickers)
  const picked = part.pick(options)
  // The picker is loaded on demand. It must be open before the back press, which would otherwise
  // close the page.
  await app.settle()
  await app.back()
  expect(await picked).toBeUndefined()
  expect(app.routes()).toHaveLength(2)
})

test('a closed page opens no picker over the page below', async () => {
  const { app, part } = await openPart(usePickers)
  await app.back()
  expect(await part.pick(options)).toBeUndefined()
  expect(document.querySelector('.van-picker')).toBeNull()
})

test("days and months are those of the device's time zone", async () => {
  const { app, part } = await openPart(usePickers)
  const answers = []
  for (const open of [
    () => part.pickDay({ value: '2024-03-01' }),
    () => part.pickMonth({ value: '2024-03' }),
    () => part.pickDay({ calendar: true, min: '2024-03-01', max: '2024-03-31', value: '2024-03-05' }),
  ]) {
    // Each picker is confirmed before the next one opens, since a call during an open one returns
    // undefined. The month's answer is '2024-03-01' cut to seven characters.
    const answer = open()
    await app.tap('确定')
    answers.push(await answer)
  }
  expect(answers).toEqual(['2024-03-01', '2024-03', '2024-03-05'])
})
