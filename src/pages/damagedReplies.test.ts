// @vitest-environment jsdom
/**
 * Opens every page with replies whose fields are null, missing, empty or of another type. With DAMAGE="1-50" it tries 50
 * kinds of damage, and with `-t pages/order/` only those pages.
 */
import { describe, expect, test } from 'vitest'
import { $app } from '@/app/app'
import type { Route } from '@/platform'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { openApp, server, takeConsoleErrors } from '@/testing/app'
import { damaged } from '@/testing/damage'
import { textOf } from '@/testing/dom'
import { visits } from '../../tests/sweep/samples'

const [first, last = first] = (process.env.DAMAGE ?? '0-1').split('-').map(Number)
const seeds = Array.from({ length: last - first + 1 }, (_, index) => first + index)
/** How many of the fields are damaged. Some runs damage few, as one bad field can hide the effect of others. */
const CHANCES = [0.08, 0.03, 0.01]

const LEAKED_VALUE = /.{0,20}(null|undefined|NaN|\[object Object\]).{0,20}/
/** Pages that draw nothing or open another one. */
const BLANK = /^pages\/(index|me|common\/test|order\/details\/video|mine\/cloudWarehouse\/submitOrder)\//

/** With the seed 0, every reply is a success without data. */
const damage = (seed: number) => (content: object, path: string) =>
  seed === 0
    ? { data: null }
    : (damaged(content, `${seed} ${path}`, CHANCES[seed % CHANCES.length]!) as object)

describe.each(seeds)('damage %i', (seed) => {
  test.each(visits)('$name', async ({ route, sample }) => {
    const query = { ...sample.query }
    const before = async () => {
      Object.assign(query, await sample.prepare?.({ $api, $app, $user }))
      server.distort = damage(seed)
    }
    const app = await openApp(`/${route}` as Route, { query, before })

    // Crashes, and values of a wrong type for a component. What the app itself logs about odd records is no fault.
    const faults = takeConsoleErrors().filter((fault) => /\b[A-Z]\w*Error: |^\[Vue warn\]/.test(fault))
    expect.soft(faults, 'exceptions').toEqual([])
    expect.soft(app.isMasked(), 'a mask that stays').toBe(false)
    expect
      .soft(document.querySelectorAll('.page-broken, .zr-rows__broken').length, 'failure panels for crashes')
      .toBe(0)

    const page = [...document.querySelectorAll('.page-scroll')].at(-1)!
    const isWhite = !textOf(page) && !page.querySelector('img, input, iframe')
    if (!BLANK.test(route)) expect.soft(isWhite, 'a white page').toBe(false)
    const fields = [...page.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value)
    const text = [app.text(), app.toast(), ...fields].join(' ')
    expect.soft(LEAKED_VALUE.exec(text)?.[0], 'a value that is no text').toBeUndefined()
  })
})
