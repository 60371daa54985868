// @vitest-environment jsdom
import { describe, expect, test, vi } from 'vitest'
import { $api } from '@/project/api'
import type { PddProduct } from '@/project/records/pinduoduoProduct'
import type { SourceGoods } from '@/project/records/upload'
import { logIn, open, openApp, server, type Screen } from '@/testing/app'
import UploadSubmit from '../common/submit/components/UploadSubmit.vue'
import { submitStatus } from '../common/submit/progress'
import { acceptProducts, chooseProperty, startUpload, uploadResults } from '../common/testPage'

const ROUTE = '/pages/upload/pdd/pdd'
const WITH_VIDEO = 10007
const OTHER_SHOP = '晓晓优选服饰店'
const SOON = { timeout: 5000 }

/**
 * Waits for the end without reading the results, for tests that first look at the dialog
 * themselves.
 */
const uploadEnd = (app: Screen) => vi.waitFor(() => expect(app.dialog()).toContain('上传完成'), SOON)

/** Does everything up to the tap that starts the upload. */
async function start(id: number) {
  // Returns while the upload may still be running or asking something, so the caller decides what
  // to answer and when to wait.
  const app = await openApp(ROUTE, { query: { id } })
  await fillInAndUpload(app)
  return app
}

/**
 * Separate from `start` for tests that type a price first or open the form a second time.
 */
async function fillInAndUpload(app: Screen) {
  await chooseProperty(app, '上市时节', '秋季')
  await startUpload(app)
}

test.each([
  ['one spec', 10018],
  ['specs from the custom list', 120001],
])('goods with %s can be uploaded without changes', async (_case, id) => {
  const app = await start(id)
  expect(await uploadResults(app)).toEqual(['上传成功！'])
})

test.each([
  ['直接上传', 1],
  ['忽略视频上传', 0],
])('with the answer %s, %i video is sent', async (answer, count) => {
  // These goods have a video, so the upload waits for an answer before it goes on.
  const app = await start(WITH_VIDEO)
  await app.answer(answer)
  await uploadResults(app)
  expect(app.sent('upPtVideo')).toHaveLength(count)
})

test('cancelling the question about the video starts no upload, and a new tap asks again', async () => {
  const app = await start(WITH_VIDEO)
  await app.back()
  // No request for spec value ids means that the upload has not begun; only the question was
  // closed.
  expect(app.sent('getSpecValueIds')).toEqual([])
  await app.tap('开始上传')
  expect(app.dialog()).toContain('商品中含有【视频】')
})

test('the platform can take a minute for its reply', async () => {
  acceptProducts()
  const release = server.hold('upGoodsV2/upGoods')
  // The clock must be replaced before the request is made. A timeout started on the real clock
  // would not be moved by the 55 seconds below, and the test would prove nothing.
  vi.useFakeTimers()
  const sent = $api.upload.uploadGoods({ pt_id: 1, shop_id: 11, goods_id: 10018, up_data: {} })
  await vi.advanceTimersByTimeAsync(55_000)
  release()
  expect(await sent).toMatchObject({ data: { id: 1 } })
})

test('goods without a reply are not uploaded a second time', async () => {
  // The server takes the goods but its reply never arrives, so the page can't know whether they
  // were listed.
  server.lose('upGoodsV2/upGoods')
  const app = await start(10018)
  await uploadEnd(app)
  expect(app.dialog()).toContain('未收到回复，可能已上传成功')

  await app.tap('返回修改')
  await startUpload(app)
  // The second attempt reports success although the number of product requests stays at one: the
  // goods were found in the shop instead of being sent again.
  expect(await uploadResults(app)).toEqual(['上传成功！'])
  expect(app.sent('upGoodsV2/upGoods')).toHaveLength(1)
})

test('goods that the shop had before are sent again only if the user says so', async () => {
  // The shop had these goods before the upload, so finding them there does not show that the lost
  // attempt succeeded. That is why the user has to decide.
  const LISTED = 10007
  server.lose('upGoodsV2/upGoods')
  const app = await start(LISTED)
  await app.answer('忽略视频上传')
  await uploadEnd(app)
  await app.tap('返回修改')
  await startUpload(app)
  await app.answer('忽略视频上传')
  // Declining sends nothing, so the count below remains one.
  expect(await app.answer('暂不上传')).toContain('无法确认是否已成功')
  await uploadEnd(app)
  expect(app.sent('upGoodsV2/upGoods')).toHaveLength(1)

  // A refusal is a reply, so the next attempt asks nothing.
  server.refuse('upGoodsV2/upGoods', { msg: '标题违规' })
  await app.tap('返回修改')
  await startUpload(app)
  await app.answer('忽略视频上传')
  // The lost attempt is still undecided, so the question comes once more. This time the goods are
  // sent and refused, which settles the matter for the attempt after it.
  await app.answer('再次上传')
  await vi.waitFor(() => expect(app.dialog()).toContain('标题违规'), SOON)
  await app.tap('返回修改')
  await startUpload(app)
  await app.answer('忽略视频上传')
  expect(await uploadResults(app)).toEqual(['上传成功！'])
})

test('an upload continues after the page was left, shows its result and is in the records', async () => {
  // Holding the picture uploads keeps the upload running until `release`, so the page can be left
  // in the middle of it.
  const release = server.hold('upPtImg')
  // The records page is opened first and stays beneath the form, so its number of entries can be
  // compared before and after.
  const app = await openApp('/pages/mine/upload/record/record', { query: { platform: 1 }, real: /upload/ })
  const records = app.texts('.record').length
  await open(ROUTE, { query: { id: 10018 } })
  await fillInAndUpload(app)
  // The first press of the back key leaves the upload dialog open; only the second leaves the
  // page.
  await app.back()
  expect(app.dialog()).toContain('开始上传[10018]')
  await app.back()
  // The routes have no leading slash, unlike `ROUTE`.
  expect(app.routes()).not.toContain(ROUTE.slice(1))
  release()
  await vi.waitFor(() => expect(app.toast()).toMatch(/^拼多多上传成功：/), SOON)
  await app.settle()
  expect(app.texts('.record')).toHaveLength(records + 1)
})

test('a page that is opened during the upload shows it, and the goods are uploaded once', async () => {
  const release = server.hold('upPtImg')
  const app = await start(10018)
  await app.back()
  await app.back()
  expect(app.routes()).not.toContain(ROUTE.slice(1))

  await open(ROUTE, { query: { id: 10018 } })
  expect(app.dialog()).toContain('开始上传[10018]')
  release()
  expect(await uploadResults(app)).toEqual(['上传成功！'])
  // The new page shows the result itself, so no toast appears as it does when the form is closed.
  expect([app.sent('upGoodsV2/upGoods').length, app.toasts()]).toEqual([1, []])
})

test('after a failed upload, a page that was opened during it shows what was entered', async () => {
  const release = server.hold('upPtImg')
  server.refuse('upGoodsV2/upGoods', { msg: '标题违规' })
  const app = await openApp(ROUTE, { query: { id: 10018 } })
  // Typed only into the first page. The second page is opened while the upload still runs and must
  // take the value over when it fails.
  await app.type('请输入参考价', '199')
  await fillInAndUpload(app)
  await app.back()
  await app.back()

  await open(ROUTE, { query: { id: 10018 } })
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('标题违规'), SOON)
  await app.tap('返回修改')
  expect((await app.field('请输入参考价')).value).toBe('199')
  // No property is chosen again, so the season was taken over along with the price.
  await startUpload(app)
  expect(await uploadResults(app)).toEqual(['上传成功！'])
  expect(app.sent('upGoodsV2/upGoods').at(-1)).toMatchObject({ up_data: { market_price: '199' } })

  await app.tap('退出页面')
  await open(ROUTE, { query: { id: 10018 } })
  // After a successful upload the entered values are dropped, and the next form starts from the
  // goods' own data.
  expect((await app.field('请输入参考价')).value).not.toBe('199')
})

test('after an upload without a reply the shop is checked first, also on a page that is opened later', async () => {
  server.lose('upGoodsV2/upGoods')
  const app = await start(10018)
  await uploadEnd(app)
  await app.tap('退出页面')

  await open(ROUTE, { query: { id: 10018 } })
  // The new page starts with a fresh form, so the season must be chosen again. The product is then
  // the same as the lost one and is recognised, and no second request follows.
  await fillInAndUpload(app)
  expect(await uploadResults(app)).toEqual(['上传成功！'])
  expect(app.sent('upGoodsV2/upGoods')).toHaveLength(1)
})

describe('after an upload without a reply, goods with another price', () => {
  const PRICE = '请输入参考价'
  // The price of each product request in order, which shows both how often goods were sent and in
  // which version.
  const prices = (app: Screen) =>
    app.sent('upGoodsV2/upGoods').map(({ up_data }) => (up_data as { market_price: string }).market_price)

  async function loseReply(): Promise<Screen> {
    server.lose('upGoodsV2/upGoods')
    const app = await openApp(ROUTE, { query: { id: 10018 } })
    // 199 marks the version whose reply is lost; the tests then change it to 299.
    await app.type(PRICE, '199')
    await fillInAndUpload(app)
    await uploadEnd(app)
    return app
  }

  test('are not taken for the former ones, and are listed once more only if the user says so', async () => {
    const app = await loseReply()
    await app.tap('返回修改')
    await app.type(PRICE, '299')
    await startUpload(app)
    // The shop has the goods at 199, so success can't be reported for the form with 299. Declining
    // leaves the older version listed, and the dialog says that the change was not uploaded.
    expect(await app.answer('暂不上传')).toContain('已有修改前的商品')
    await uploadEnd(app)
    expect(app.dialog()).toContain('本次修改未上传')
    expect(prices(app)).toEqual(['199'])

    // Declining did not settle it: the same form asks again, and only now is 299 sent.
    await app.tap('返回修改')
    await startUpload(app)
    await app.answer('再次上传')
    expect(await uploadResults(app)).toEqual(['上传成功！'])
    expect(prices(app)).toEqual(['199', '299'])
  })

  test('are recognised on a page that is opened later, which uploads the pictures again', async () => {
    const app = await loseReply()
    const pictures = app.sent('upPtImg').length
    await app.tap('退出页面')
    await open(ROUTE, { query: { id: 10018 } })
    await app.type(PRICE, '299')
    await fillInAndUpload(app)
    await app.answer('再次上传')
    expect(await uploadResults(app)).toEqual(['上传成功！'])
    expect(prices(app)).toEqual(['199', '299'])
    // The pictures uploaded for the first page are not reused on the new one, so the number of
    // picture requests doubles.
    expect(app.sent('upPtImg')).toHaveLength(2 * pictures)
  })
})

test('the result of an upload that ended unseen is shown by the next page, which repeats only what failed', async () => {
  const release = server.hold('upPtImg')
  const app = await openApp(ROUTE, { query: { id: 10018 } })
  // With a second shop the upload has two results. The refusal set below applies to one request,
  // so one shop fails and the other succeeds.
  await app.tap(OTHER_SHOP)
  await app.type('请输入参考价', '199')
  server.refuse('upGoodsV2/upGoods', { msg: '标题违规' })
  await fillInAndUpload(app)
  await app.back()
  await app.back()
  // Released only after the form is closed, so no upload dialog is there to show the result.
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('拼多多上传结束'), SOON)
  expect(await app.answer('查看')).toMatch(/（货号：.+）.*：上传失败: 系统:标题违规.*：上传成功！/)
  expect(app.dialog()).toContain('上传失败: 系统:标题违规')
  await app.tap('返回修改')
  expect((await app.field('请输入参考价')).value).toBe('199')
  await startUpload(app)
  expect(await uploadResults(app)).toEqual(['上传成功！', '上传成功！'])
  expect(new Set(app.sent('upGoodsV2/upGoods').map(({ shop_id }) => shop_id)).size).toBe(2)
  // Two requests from the first run plus one for the shop that failed. The shop that succeeded is
  // not sent again, though its result is still listed.
  expect(app.sent('upGoodsV2/upGoods')).toHaveLength(3)

  await app.tap('退出页面')
  await open(ROUTE, { query: { id: 10018 } })
  // Once all shops have succeeded, a new page shows neither the old result nor the typed price.
  expect([app.dialog(), (await app.field('请输入参考价')).value === '199']).toEqual(['', false])
})

/** Answers the next requests for the goods 10018 with changes. */
async function changeGoods(change: (goods: SourceGoods) => Partial<SourceGoods>): Promise<void> {
  const { data } = await server.unwatched(() =>
    $api.upload.loadUploadGoods({ goods_id: 10018, pt_id: 1, shop_type: 2 }, 0, ''),
  )
  // The reply stands for every later request, not just one, because the goods may be loaded more
  // than once. Fields that `change` leaves out keep their loaded values.
  server.reply('upGoods/getGoodsInfo', { ...data, ...change(data) }, Infinity)
}

/**
 * Reads the last product request only and writes each SKU as group price, single price and stock,
 * such as '60 70.4 500'.
 */
const soldSkus = (app: Screen) =>
  (app.sent('upGoodsV2/upGoods').at(-1)?.up_data as PddProduct).items.map(
    ({ multi_price, price, store_count }) => `${multi_price} ${price} ${store_count}`,
  )

test('after an upload that failed unseen, the next page has the present prices and stock, and what was typed', async () => {
  const release = server.hold('upPtImg')
  const app = await openApp(ROUTE, { query: { id: 10018 } })
  await app.tap(OTHER_SHOP)
  await app.tap('价格库存')
  await app.tap(/规格编码/, { nth: 0 })
  // Changes the group price of the first SKU only; the others keep the computed 64.
  await app.type('请输入拼单价', '60')
  await app.tapInTurn('确定修改', '确定')
  server.refuse('upGoodsV2/upGoods', { msg: '标题违规' })
  await fillInAndUpload(app)
  await app.back()
  await app.back()
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('标题违规'), SOON)
  expect(soldSkus(app).slice(0, 3)).toEqual(['60 70.4 500', '64 70.4 500', '64 70.4 500'])

  // While the form is closed the price rises to 94 and the second SKU sells out.
  await changeGoods(({ sku_list }) => ({
    price: 94,
    sku_list: sku_list.map((sku, at) => ({ ...sku, price: 94, store_count: at === 1 ? 0 : 9 })),
  }))
  await app.answer('查看')
  // If the form fails to load, it can be opened again.
  server.fail('getShopsAndUpGoods')
  await app.tap('返回修改')
  await app.back()
  await open(ROUTE, { query: { id: 10018 } })
  await app.tap('返回修改')
  expect(await app.answer('继续上传')).toContain('缺货')
  // The tap is repeated until the check dialog appears, since the form may not be ready for the
  // first one.
  await vi.waitFor(async () => {
    await app.tap('上 传')
    expect(app.dialog()).toContain('上传检测')
  }, SOON)
  await app.tap('店铺列表')
  await app.tap('销售信息')
  expect(app.dialog()).toContain('店铺已上传过该商品！')
  expect(app.dialog()).toContain('单买价小于商品批发价')
  await app.tap('开始上传')
  // The other shop succeeded in the first run, so it is not sent again and its result says that
  // the present changes are not included.
  expect(await uploadResults(app)).toEqual(['上传成功！', expect.stringContaining('不含本次修改')])
  // The typed 60 stays, while the other SKUs follow the new price. The single price keeps its
  // ratio: 70.4 is 64 × 1.1 and 125.4 is 114 × 1.1. Stock of 9 is sent as 500 like before, but the
  // sold-out SKU is sent as 0.
  expect(soldSkus(app).slice(0, 3)).toEqual(['60 70.4 500', '114 125.4 0', '114 125.4 500'])
})

test('the end of an upload does not interrupt a user who is typing into the next form', async () => {
  const release = server.hold('upPtImg')
  server.refuse('upGoodsV2/upGoods', { msg: '标题违规' })
  const app = await start(120001)
  await app.back()
  await app.back()
  await open(ROUTE, { query: { id: 10007 } })
  const price = await app.field('请输入参考价')
  // The focused field stands for a user who is typing; as long as it has the focus, no dialog may
  // open.
  price.focus()
  release()
  await vi.waitFor(() => expect(app.sent('upGoodsV2/upGoods')).toHaveLength(1), SOON)
  // Gives a wrongly opened dialog time to appear before its absence is checked.
  await app.settle()
  expect(app.dialog()).toBe('')
  // Leaving the field lets the postponed result through.
  price.blur()
  await vi.waitFor(() => expect(app.dialog()).toContain('标题违规'), SOON)
})

test('after a failed upload the back key leads to the form, also if it was pressed during the upload', async () => {
  const release = server.hold('upPtImg')
  server.refuse('upGoodsV2/upGoods', { msg: '标题违规' })
  const app = await start(10018)
  // Pressed while the pictures are held, as if to leave the page. When the upload then fails, that
  // earlier press must not make the next one close the form.
  await app.back()
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('标题违规'), SOON)
  await app.back()
  expect([app.dialog(), app.routes().at(-1)]).toEqual(['', ROUTE.slice(1)])
})

test('after a login with another account, the upload sends nothing more', async () => {
  const release = server.hold('upPtImg')
  const app = await start(10018)
  // Taken before the login, because the component disappears with the page and could not be found
  // afterwards.
  const { work } = app.wrapper.getComponent(UploadSubmit).props('upload')
  await logIn('13800138002')
  expect(app.routes()).not.toContain(ROUTE.slice(1))
  // Counted while the pictures are still held, so any request made after the release would raise
  // the number.
  const sent = app.sent('upPtImg').length
  release()
  // The status returns to none when the run has stopped, so the counts below are final.
  await vi.waitFor(() => expect(work.submitStatus).toBe(submitStatus.none), SOON)
  expect([app.sent('upPtImg').length, app.sent('upGoodsV2/upGoods')]).toEqual([sent, []])
  expect([app.toasts(), app.dialog()]).toEqual([[], ''])
})
