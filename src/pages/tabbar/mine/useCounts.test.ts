// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { switchTab } from '@/platform'
import { openApp, type Screen } from '@/testing/app'
import { nearOrder } from '@/testing/demo'

const ROW = '.zr-rows__line'
const openMine = (user?: string) =>
  openApp('/pages/tabbar/mine/mine', { user, real: /order|commerce|tabbar/ })

/** Which rows of its list each badge counts. The badges of after-sales lists don't count finished rows. */
const counted: Record<string, { rows?: string; finished?: RegExp }> = {
  待支付: {},
  待发货: {},
  缺货统计: { rows: '.zr-goods-line' },
  退货列表: { finished: /售后关闭|售后完成|退款成功/ },
  售后任务: { finished: /已处理|已关闭/ },
  退件寄回: { finished: /已揽收/ },
}

/** Returns the number before each of these texts, and 0 for a text without one. */
const numbers = (texts: string[]) =>
  Object.fromEntries(texts.map((text) => [text.replace(/^\d+|\s/g, ''), parseInt(text) || 0]))

/**
 * Reads the number of each entry in `counted` from the menu's cells. An entry without a badge
 * counts as 0, so a badge that vanishes can still be compared.
 */
function badges(app: Screen) {
  // Icons are private-use characters (`\p{Co}`). They have to go first, because `numbers` expects
  // the digits at the start: '6待支付' becomes { 待支付: 6 }.
  const all = numbers(app.texts('.menu .cell').map((text) => text.replace(/\p{Co}/gu, '').trim()))
  return Object.fromEntries(Object.keys(counted).map((entry) => [entry, all[entry]]))
}

/** Opens each list and counts its rows. */
async function countRows(app: Screen, entries: string[], nth = 0) {
  const found: Record<string, number> = {}
  for (const entry of entries) {
    // Entries that `counted` doesn't know, such as the goods states, use the default row selector
    // and count every row.
    const { rows = ROW, finished } = counted[entry] ?? {}
    await app.tap(entry, { nth })
    // The list has to be scrolled to its end first, or only the rows loaded so far would be
    // counted.
    await app.reachEnd()
    found[entry] = app.texts(rows).filter((text) => !finished?.test(text)).length
    // The next entry is tapped on the page that this one was opened from.
    await app.back()
  }
  return found
}

test.each(['13800138000', '13800138001'])('the badges of %s show how long their lists are', async (user) => {
  const app = await openMine(user)
  expect(await countRows(app, Object.keys(counted))).toEqual(badges(app))
})

test('the numbers of the goods states match their lists, and add up to the unshipped orders', async () => {
  const app = await openMine()
  // The shipped goods are taken out of the states, because their text occurs twice on the page and
  // needs its own tap with `nth`.
  const { 已发货: shipped, ...states } = numbers(app.texts('.zr-figures > *'))
  expect(await countRows(app, Object.keys(states))).toEqual(states)
  // The second match: the order menu has an entry with this text, too.
  expect(await countRows(app, ['已发货'], 1)).toEqual({ 已发货: shipped })
  // The sum starts at `shipped`, so those goods are part of the unshipped orders' total too.
  expect(Object.values(states).reduce((sum, count) => sum + count, shipped)).toBe(badges(app).待发货)
})

// Each case gives a name, the steps that change an order, and by how much each badge should move.
// A move of 0 makes the test open that list as well, though its number stays.
test.each<[string, (app: Screen) => Promise<unknown>, Record<string, number>]>([
  [
    'paid',
    async (app) => {
      await app.tap('待支付')
      await app.tap('支付', nearOrder(1001))
      await app.tap('确定支付')
      await app.answer()
    },
    { 待支付: -1, 待发货: 1 },
  ],
  [
    'cancelled',
    async (app) => {
      await app.tap('待支付')
      await app.tap('取消订单', nearOrder(1001))
      await app.answer()
    },
    { 待支付: -1 },
  ],
  [
    'to be refunded',
    async (app) => {
      await app.tap('待发货')
      await app.tap('申请退款', nearOrder(1011))
      await app.tap('确认申请')
    },
    { 待发货: 0, 退货列表: 1 },
  ],
])('badges and lists change when an order is %s', async (_, change, moves) => {
  const app = await openMine()
  // Read before the change, then shifted by the moves, so the test doesn't depend on the absolute
  // numbers in the demo data.
  const expected = badges(app)
  for (const [entry, by] of Object.entries(moves)) expected[entry] += by
  await change(app)
  await app.back()
  // Compares all badges, so one that isn't listed in the moves must not have changed.
  expect(badges(app)).toEqual(expected)
  // Only the lists named in the moves are opened, hence the partial match.
  expect(expected).toMatchObject(await countRows(app, Object.keys(moves)))
})

test('the message tab and its badge show how many notices are not handled yet', async () => {
  const app = await openMine()
  switchTab('/pages/tabbar/message/message')
  await app.settle()
  // Puts the badge on the page and the one in the tab bar side by side. `get` throws if the tab
  // bar has none, so the end of the test uses `find` instead.
  const shown = () => [...app.texts('.van-badge'), app.wrapper.get('.tab-bar b').text()].map(Number)
  const waiting = () => app.texts(ROW).filter((text) => text.includes('待处理')).length

  const before = shown()
  await app.tap('用户通知')
  const count = waiting()
  expect(before).toEqual([count, count])

  await app.tap('我已处理')
  await app.answer()
  expect(waiting()).toBe(count - 1)
  await app.back()
  expect(shown()).toEqual([count - 1, count - 1])

  await app.tap('用户通知')
  await app.tap(/^批量处理/)
  await app.answer()
  await app.back()
  expect(app.texts('.van-badge')).toEqual([])
  expect(app.wrapper.find('.tab-bar b').exists()).toBe(false)
})
