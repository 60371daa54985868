// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { hideAllMasks } from '@/platform'
import { $api } from '@/project/api'
import type { SkuItem } from '@/project/records/goods'
import type { LackGroupItem } from '@/project/records/shortage'
import { logIn, openApp, server, type Screen } from '@/testing/app'
import { batchQuestion, differenceOf, type ReplacementLine } from './resetGoods/replacement'
import { goodsToReplace, shortageText, withGoodsDetails } from './shortGoods'

const REPLACE = '/pages/e-commerce/lackGoodsList/resetGoods/resetGoods'
const CHANGE = 'editOrderDetail'

/**
 * Sets only the prices, the count and the replacement SKU. The cast covers every other field of
 * the line, so a rule that starts to read one of them gets undefined here.
 */
const lineFor = (product_price: number, product_count: number, sku: Partial<SkuItem>) =>
  ({ product_price, additional_price: '0.00', product_count, reset_sku: sku }) as ReplacementLine

// The difference is the new price plus its surcharge minus the old price, times the pieces: (27 +
// 1 - 25) * 2 = 6, and (20 - 25) * 3 = -15 is money back. A missing surcharge counts as 0. The
// third row has a `goods_discount` of 20 that must not matter: 30 - 25 = 5. In the last row plain
// floating-point arithmetic would miss 0.3 slightly.
test.each([
  [25, 2, { price: '27', additional_price: 1 }, 6],
  [25, 3, { price: 20 }, -15],
  [25, 1, { price: 30, goods_discount: 20 }, 5],
  [19.9, 3, { price: '20.00' }, 0.3],
])('a line at %d, %d pieces, for %j costs %d', (price, count, sku, difference) => {
  expect(differenceOf(lineFor(price, count, sku))).toBe(difference)
})

// The two lines cost 0.1 and 0.2, whose plain floating-point sum is 0.30000000000000004. The exact
// text therefore fails if the amounts are added with `+`.
test('price differences are added without rounding errors', () => {
  expect(batchQuestion([lineFor(1, 1, { price: 1.1 }), lineFor(1, 1, { price: 1.2 })])).toContain(
    '2 单，总差价 0.3 元',
  )
})

test("a stall's missing pieces are counted, and its message has one line for each SKU", () => {
  // The two SKUs have different pictures and counts, so the expected values show that the last SKU
  // gives the picture and that 2 + 1 pieces are missing.
  const sku_list = [
    { sku_code: 'A', product_count: 2, goods_img: 'a.png' },
    { sku_code: 'B', product_count: 1, goods_img: 'b.png' },
  ]
  const group = { seller_name: '云裳', goods_list: [{ sku_list }] } as LackGroupItem
  expect(withGoodsDetails(group).goods_list).toMatchObject([
    { lack_num: 3, goods_img: 'b.png', shop_name: '云裳' },
  ])
  expect(shortageText(group)).toBe('A   2\nB   1\n')
})

/**
 * Asks the server anew on each call and takes the first goods of the first stall, so it also tells
 * whether a replacement has changed the list.
 */
const mostWanted = async () =>
  withGoodsDetails((await $api.order.loadLackGoodsList({ is_group: 1 })).rows[0]).goods_list[0]
/**
 * Saves the goods that the page reads when it opens. Without this hand-over it loads nothing, as a
 * later test shows.
 */
const before = async () => goodsToReplace.save(await mostWanted())

/** Opens the lines of the goods that most orders wait for. By default they are replaced by the same goods. */
async function openLines(number?: string) {
  const app = await openApp(REPLACE, { before })
  // The `!` holds because `before` has just saved the goods. A `number` looks up other goods as
  // the replacement, and then the lines may find no SKU with the same spec.
  const goods_sn = number ?? goodsToReplace.get()!.goods_sn
  await app.type('请输入店铺货号', goods_sn)
  await app.tap('点击查找')
  await app.tap(goods_sn)
  await app.tap('确认')
  const count = app.texts('.replacement-line').length
  // The tests refuse or lose a single request and look at what happens to the rest, so they need
  // several lines.
  expect(count).toBeGreaterThan(2)
  return { app, count }
}

test('lines are changed one after another, and a refused one stays with its error', async () => {
  const { app, count } = await openLines()
  const [, second] = app.texts('.replacement-line h2')
  // Keeps the first change waiting until `release` is called, so that the test can act in the
  // middle of the batch.
  const release = server.hold(CHANGE)
  await app.tap('确认修改')
  expect(await app.answer('确定')).toContain(`共需换款 ${count} 单`)
  // The mask ends before a slow batch does.
  hideAllMasks()
  // Neither tap may disturb the running batch, although no mask blocks them any more: the one held
  // request stays the only one sent.
  await app.tap('重选商品')
  await app.tap('确认修改')
  expect([app.sent(CHANGE).length, app.text()]).toEqual([1, expect.stringContaining('正在换货')])

  // The first request is already under way, so the refusal meets the next one. That is why the
  // second line is the one that remains.
  server.refuse(CHANGE, { msg: '余额不足' })
  release()
  await expect.poll(() => app.toast()).toBe('改款完成')
  // A refusal doesn't stop the batch: each line was sent once, the refused one included.
  expect([app.sent(CHANGE).length, app.isMasked()]).toEqual([count, false])
  expect(app.texts('.replacement-line h2')).toEqual([second])
  expect(app.text()).toContain('改款失败:系统:余额不足')
  // Choosing the goods again loads the lines that are left. Just one is, and only its SKU still
  // shows a shortage, as the pieces of the changed lines were taken off.
  await expect.poll(() => app.tap('重选商品').then(() => app.text())).toContain('共 1 单')
  expect(app.text().match(/缺货数/g)).toHaveLength(1)
})

test('if every line is refused, a toast shows the reason', async () => {
  const { app, count } = await openLines()
  // Refuses as many requests as there are lines. As nothing could be changed, `sendAll` throws the
  // first line's error, and its text becomes the toast in place of '改款完成'.
  server.refuse(CHANGE, { msg: '余额不足' }, count)
  await app.tap('确认修改')
  await app.answer('确定')
  await expect.poll(() => app.toast()).toBe('系统:余额不足')
})

test('a line whose change got no reply is not changed twice', async () => {
  const { app, count } = await openLines()
  server.lose(CHANGE)
  await app.tap('确认修改')
  await app.answer('确定')
  await expect.poll(() => app.dialog()).toContain('已全部批量修改完成')
  // The lost change was carried out, and the order shows it, so the line is removed without a
  // second request. Sending it again would make `count` + 1 requests and could charge the wallet
  // twice.
  expect(app.sent(CHANGE)).toHaveLength(count)
})

/** Sends the changes; the first reply is lost, and so are the first `looks` at the order. */
async function loseChange(app: Screen, looks: number): Promise<void> {
  // Only `setTimeout` is faked, so the waits between the looks at the order pass at once when the
  // clock is moved on by 3000 ms.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  server.lose(CHANGE)
  server.fail('mrvOrder/getInfo', looks)
  await app.tap('确认修改')
  await app.answer('确定')
  await vi.advanceTimersByTimeAsync(3000)
  await app.settle()
  vi.useRealTimers()
}

test('the app looks again for a change without a reply', async () => {
  const { app, count } = await openLines()
  // The first look at the order fails as well, and a later one finds the chosen SKU there.
  await loseChange(app, 1)
  await expect.poll(() => app.dialog()).toContain('已全部批量修改完成')
  expect(app.sent(CHANGE)).toHaveLength(count)
})

test('if a change without a reply was carried out, the next difference starts from its price', async () => {
  const { app } = await openLines('K6-1054')
  await app.tap('未选择换款SKU, 点击选择', { nth: 0 })
  await app.tap('确定')
  await app.tap('选择订单', { nth: 0 })
  expect(app.texts('[data-test=difference]')).toEqual(['需补差价:￥37'])
  // With two failed looks the outcome stays unknown, so the line keeps its error and remains in
  // the list, although the server has made the change.
  await loseChange(app, 2)
  expect(app.text()).toContain('改款失败:未收到服务器回复')

  // Another SKU is chosen now, so the order doesn't hold the chosen one and the line has to be
  // sent again. Before the question, the line takes its present price from the order. The
  // difference is therefore 0 yuan; counted from the old price, the 37 yuan already paid would be
  // asked for again.
  await app.tap('点击切换')
  await app.tap('墨绿,36')
  await app.tap('确定')
  await app.tapAgain('确认修改')
  expect(await app.answer('确定')).toContain('共需换款 1 单，总差价 0 元')
  expect(app.sent(CHANGE)).toHaveLength(2)
})

test('a login that has expired ends the batch, and everything chosen is kept', async () => {
  const { app, count } = await openLines()
  server.expireLogins()
  await app.tap('确认修改')
  await app.answer('确定')
  // One request is enough to learn that the login has expired. `send` throws the error instead of
  // storing it on the line, so the other lines are not tried.
  expect([app.sent(CHANGE).length, app.top().route]).toEqual([1, 'pages/account/login/password'])
  await logIn()
  await app.back()
  await app.tapAgain('确认修改')
  // The question names the full `count` again, so the lines, their SKUs and their ticks have
  // outlived the login page.
  expect(await app.answer('确定')).toContain(`共需换款 ${count} 单`)
  await expect.poll(() => app.dialog()).toContain('已全部批量修改完成')
})

test('when all lines are changed the page closes, and the goods leave the list of shortages', async () => {
  const { app } = await openLines()
  const { goods_id } = goodsToReplace.get()!
  await app.tap('确认修改')
  await app.answer('确定')
  await expect.poll(() => app.dialog()).toContain('已全部批量修改完成')
  await app.answer('确定')
  // Answering the last dialog closes the page, and the saved goods are removed with it, so they
  // can't be replaced a second time from an old hand-over.
  await expect.poll(goodsToReplace.get).toBeUndefined()
  expect((await mostWanted()).goods_id).not.toBe(goods_id)
})

test('no further line is changed after the page has closed', async () => {
  const { app } = await openLines()
  const release = server.hold(CHANGE)
  await app.tap('确认修改')
  await app.answer('确定')
  await app.back()
  const routes = app.routes()
  release()
  await app.settle()
  // The request already sent can't be called back, but `sendAll` stops after it because the page
  // is no longer open. `showResult` then stays silent too: there is no toast, and no other page is
  // closed.
  expect([app.sent(CHANGE).length, app.routes(), app.toasts()]).toEqual([1, routes, []])
})

// The page needs saved goods and a site that the user has. If either is missing it shows one empty
// state and requests no orders.
test.each([
  ['without its hand-over', async () => {}],
  [
    'for a site that the user lacks',
    async () => goodsToReplace.save({ ...(await mostWanted()), site_info: { site_id: 99, site_code: 'x' } }),
  ],
])('%s the page loads nothing', async (_, before) => {
  const app = await openApp(REPLACE, { before })
  expect([app.sent('getEditDetailBatchOrder'), app.texts('.zr-empty').length]).toEqual([[], 1])
})

test('the shortages load again when the page that replaces goods is left', async () => {
  const app = await openApp('/pages/e-commerce/lackGoodsList/lackGoodsList')
  await app.tap('点击前往改款', { nth: 0 })
  await app.back()
  // The first request comes from opening the list, the second from coming back to it.
  expect(app.sent('getEditDetailBatchOrderGroup')).toHaveLength(2)
})
