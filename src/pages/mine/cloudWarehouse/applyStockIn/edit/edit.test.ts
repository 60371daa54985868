// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { $api } from '@/project/api'
import { editType } from '@/project/records/common'
import type { StockInDetail } from '@/project/records/warehouseStock'
import { logIn, openApp, server, type Screen } from '@/testing/app'
import { changeSite, chooseSupplier } from '@/testing/warehouse'

const EDITOR = '/pages/mine/cloudWarehouse/applyStockIn/edit/edit'
const PICKER = '/pages/mine/cloudWarehouse/applyStockIn/edit/selectGoodsList/selectGoodsList'
const DETAILS = 'mrvUserGoods/getInfo'
const real = /selectGoodsList/

/**
 * Type 1 with an id opens a saved application, 7107 unless a test names another. `reloadDatas`
 * stands in for the opener's event handler, so a test can check when and with what the editor
 * calls it.
 */
const change = (id = 7107, reloadDatas = vi.fn()) =>
  openApp(EDITOR, { query: { type: 1, id, site: 'www' }, events: { reloadDatas }, real })
/**
 * One number per goods line in page order: [2, 1] means two goods, with two SKUs ticked in the
 * first and one in the second.
 */
const counts = (app: Screen) =>
  [...app.text().matchAll(/已选 (\d+) 个SKU/g)].map(([, count]) => Number(count))
/**
 * One inner list per edit request, so [] means that nothing was sent, and [[500101]] a single
 * request with one SKU line.
 */
const savedSkus = (app: Screen) =>
  app
    .sent('EntryApply/edit')
    .map((body) => (body.detail_list as { user_sku_id: number }[]).map((one) => one.user_sku_id))

/**
 * Adds goods by their numbers through the real path: open the goods page, tap each one, confirm.
 */
async function pickGoods(app: Screen, ...numbers: string[]): Promise<void> {
  await app.tap('增加商品')
  for (const number of numbers) await app.tap(`货号:${number}`)
  await app.tap('确定选择')
  // The page emits the goods 200 ms after it has closed.
  await new Promise((resolve) => setTimeout(resolve, 250))
  // The new goods appear first and get their SKUs from a further request, so this has to settle
  // before a test reads the counts.
  await app.settle()
}

test('a saved application fills the form, and is sent with the changes', async () => {
  const reloadDatas = vi.fn()
  const app = await change(7107, reloadDatas)
  expect(counts(app)).toEqual([2, 1])
  await app.tap('增加单号')
  await app.type('输入单号', 'SF3')
  // `nth` counts from 0, so this removes the second row. The first saved number and the added SF3
  // remain in the body below.
  await app.tap('删除单号', { nth: 1 })
  await app.tap(/已选 2 个SKU/)
  // `setAmount` stores what is typed at once. Leaving with 取消 doesn't undo it: the body below has
  // the text '25'.
  await app.type('输入数量', '25', { nth: 0 })
  await app.tap('取消')

  // The first submission is refused and the second goes through, so a failed save must leave the
  // form as it was, ready to be sent again.
  server.refuse('EntryApply/edit', { msg: '仓库繁忙' })
  await app.tap('提交申请')
  expect([app.toast(), counts(app)]).toEqual(['系统:仓库繁忙', [2, 1]])
  await app.tap('提交申请')
  // Index 1 is the second request. 500103 was entered as a total, so its 640 is sent with quantity
  // and price 0 from its saved line. The other two have a unit price and send a total of 0.
  expect(app.sent('EntryApply/edit')[1]).toMatchObject({
    id: '7107',
    supplier_id: 301,
    courier_no: ['75312004807107', 'SF3'],
    detail_list: [
      { user_sku_id: 500101, apply_num: '25', shop_price: 31.5, shop_total_price: 0 },
      { user_sku_id: 500103, apply_num: 0, shop_price: 0, shop_total_price: 640 },
      { user_sku_id: 500301, apply_num: 30, shop_price: 26, shop_total_price: 0 },
    ],
  })
  await vi.waitFor(() => expect(reloadDatas.mock.calls).toEqual([[1]]))
})

// `setAmount` ticks a SKU for amounts above 0, so the 12 adds 500102 to the saved ones, while the
// 0 changes no tick. 500102 comes second because the rows follow the order of the goods' SKUs.
test('a quantity typed for an unticked SKU ticks it, and 0 does not', async () => {
  const app = await change()
  await app.tap(/已选 2 个SKU/)
  await app.type('输入数量', '0', { nth: 2 })
  await app.type('输入数量', '12', { nth: 1 })
  await app.tap('确认')
  await app.tap('提交申请')
  expect(savedSkus(app)).toEqual([[500101, 500102, 500103, 500301]])
})

test('two quick taps save once, and the list reloads even if the user has left the page', async () => {
  const reloadDatas = vi.fn()
  const app = await change(7107, reloadDatas)
  // Keeps the save unanswered until `release` is called, so that the second tap and the way back
  // both happen while it is pending.
  const release = server.hold('EntryApply/edit')
  const button = app.wrapper.findAll('button').find((one) => one.text() === '提交申请')!
  // Both clicks are dispatched before either is awaited. Awaiting the first one would give the
  // page time to react before the second.
  await Promise.all([button.trigger('click'), button.trigger('click')])
  await app.settle()
  await app.back()
  // Recorded after the user has left but before the save is answered: if the editor then went back
  // once more, the routes would differ.
  const routes = app.routes()
  release()
  await vi.waitFor(() => expect(reloadDatas.mock.calls).toEqual([[1]]))
  expect([app.sent('EntryApply/edit').length, app.routes()]).toEqual([1, routes])
  expect(routes.join()).not.toContain('applyStockIn/edit')
})

// The supplier request is never answered here, so a page that waited for it would not have asked
// for the application yet.
test('a saved application is requested together with the suppliers, not after them', async () => {
  server.hold('erpUserGoodsSupplier/getList')
  const app = await change()
  expect(app.sent('EntryApply/getInfo')).toHaveLength(1)
})

// Courier numbers and goods are missing too, but the supplier is checked first, so its message is
// the one to expect.
test('an application whose supplier was deleted opens, and needs another one', async () => {
  server.reply('EntryApply/getInfo', { id: 7107, supplier_id: null, courier_no: null, detail_list: null })
  const app = await change()
  await app.tap('提交申请')
  expect(app.toast()).toBe('请选择供应商！')
})

test('with hundreds of SKUs the sheet renders only the first ones, but all are sent', async () => {
  // The ids start at 1 and the codes at S0, so the SKU S1 has id 2, the one left out at the end.
  const sku_list = Array.from({ length: 300 }, (_, at) => ({ sku_id: at + 1, sku_code: `S${at}`, price: 9 }))
  const app = await change()
  // Set after the editor has opened, so the two saved goods have already loaded their own SKUs.
  server.reply(DETAILS, { id: 5004, sku_list })
  await pickGoods(app, 'MM208')
  await app.tap(/已选 300 个SKU/)
  expect(app.texts('.stock-in-sku').length).toBeLessThan(100)
  await app.tap('S1')
  await app.tap('确认')
  await app.tap('提交申请')
  // The first three lines are the saved 500101, 500103 and 500301. Newly chosen goods start with
  // all SKUs ticked, so the other 299 follow, including rows that were never rendered.
  expect(savedSkus(app)[0].slice(3)).toEqual(sku_list.map(({ sku_id }) => sku_id).filter((id) => id !== 2))
})

test('goods that failed to load block the submission until they are loaded again', async () => {
  server.refuse(DETAILS, { msg: '繁忙' })
  const app = await change()
  expect(app.text()).toContain('系统:繁忙')
  await app.tap('提交申请')
  expect(app.toast()).toBe('有商品加载失败，请重新加载或删除！')

  // Holds the second attempt in its loading state. Validation reports failed goods before loading
  // ones, so the next message also shows that no line is still marked as failed.
  const release = server.hold(DETAILS)
  await app.tap('重新加载')
  await app.tap('提交申请')
  expect(app.toast()).toBe('商品加载中，请稍候！')
  release()
  await vi.waitFor(() => expect(counts(app)).toEqual([2, 1]))
  await app.tap('提交申请')
  expect(savedSkus(app)).toEqual([[500101, 500103, 500301]])
})

test('if the login has ended when goods are added, the login opens, and then they load', async () => {
  const app = await change()
  await app.tap('增加商品')
  await app.tap('货号:MM208')
  // The login ends after the goods page has listed its goods, so the request for the details of
  // MM208 is the one that fails.
  server.expireLogins()
  await app.tap('确定选择')
  await expect.poll(() => app.top().route).toBe('pages/account/login/password')
  await logIn()
  await app.back()
  // The saved goods keep their ticks, and MM208 has loaded after the login with all four of its
  // SKUs ticked.
  expect(counts(app)).toEqual([2, 1, 4])
})

test('goods that failed to load can be deleted', async () => {
  server.fail(DETAILS)
  const app = await change()
  await app.tap('删除', { nth: 0 })
  await app.answer()
  await app.tap('提交申请')
  // Removing the failed line is enough to unblock the form: the other goods have loaded and are
  // sent alone.
  expect(savedSkus(app)).toEqual([[500301]])
})

// A failed line stays in the cache with its saved lines and is loaded again when the goods are
// shown. Without those lines it would count as newly chosen, and all its SKUs would be ticked.
test('goods that failed to load keep their saved SKUs when goods are added', async () => {
  server.fail(DETAILS)
  const app = await change()
  await pickGoods(app, 'MM208')
  expect(counts(app)).toEqual([2, 1, 4])
})

test('goods that are deleted and chosen again keep their values, without another request', async () => {
  const app = await change()
  await app.tap('删除', { nth: 0 })
  await app.answer()
  await pickGoods(app, 'YS101')
  // YS101 returns at the end of the list with its two ticks. The two requests are those from
  // opening the editor, as a cached line that is ready isn't loaded again.
  expect([counts(app), app.sent(DETAILS).length]).toEqual([[1, 2], 2])
})

test.each([
  ['the quantity of a total price, and one SKU with two prices', 1, 0],
  ['a large batch total', 2, 12800.5],
])(
  'an application that is saved without changes keeps %s',
  async (_, shop_total_price_type, shop_total_price) => {
    const load = async () => (await $api.user.loadCloudWarehouseApplyStockInDetails({ id: 7107 }, 'www')).data
    const line = (user_sku_id: number, apply_num: number, shop_price: number, total = 0) => ({
      user_sku_id,
      sku_code: '',
      apply_num,
      shop_price,
      shop_total_price: total,
    })
    const app = await openApp(EDITOR, {
      query: { type: 1, id: 7107, site: 'www' },
      // Stores the application through the API first. 500101 has quantity 5 and total 60: the form
      // shows the total, and `amountsOf` has to take the 5 and the 12 from the saved line. 500102
      // has two lines at different prices, which need a row each. The spaces and the line break in
      // the note would reveal any trimming.
      before: () =>
        $api.user.edtiCloudWarehouseApplyStockIn(
          {
            id: 7107,
            supplier_id: 301,
            courier_no: ['A-1', 'B 2'],
            apply_note: ' 急\n两箱 ',
            shop_total_price_type,
            shop_total_price,
            detail_list: [line(500101, 5, 12, 60), line(500102, 20, 31.5), line(500102, 30, 30)],
          },
          editType.change,
          'www',
        ),
    })
    const { detail_list, ...before } = await load()
    await app.tap('提交申请')
    const { detail_list: lines, ...after } = await load()
    // Compares ids and amounts in order. The SKU code is left out because it is saved empty here,
    // but sent as the goods have it.
    const amounts = ({ user_sku_id, apply_num, shop_price, shop_total_price: total }: StockInDetail) => [
      user_sku_id,
      apply_num,
      shop_price,
      total,
    ]
    expect([after, lines.map(amounts)]).toEqual([before, detail_list.map(amounts)])
  },
)

test('a saved SKU that has been deleted blocks the submission until it is unticked', async () => {
  const line = { user_goods_id: 5001, apply_num: 20, shop_price: 9, shop_total_price: 0 }
  // Goods 5001 have a SKU 500101 but none with id 1, so the second line becomes a row marked as
  // deleted.
  const detail_list = [500101, 1].map((user_sku_id) => ({ ...line, user_sku_id }))
  server.reply('EntryApply/getInfo', { id: 7107, supplier_id: 301, courier_no: 'A', detail_list })
  const app = await change()
  await app.tap('提交申请')
  expect([app.toast(), savedSkus(app)]).toEqual(['有商品规格已删除，请先取消勾选！', []])
  // The deleted SKU's row has 规格已删除 as its code, so tapping that text unticks it.
  await app.tapInTurn(/已选 2 个SKU/, '规格已删除', '确认', '提交申请')
  expect(savedSkus(app)).toEqual([[500101]])
})

test('a batch total has no limit', async () => {
  const app = await change(7106)
  await app.type('批次总价', '20000')
  await app.tap('提交申请')
  expect(app.sent('EntryApply/edit')).toMatchObject([{ shop_total_price_type: 2, shop_total_price: 20000 }])
})

test('changing the site clears supplier and goods, also those still loading, and keeps the rest', async () => {
  // The details arrive only after the site has changed, when their lines must no longer come back
  // into the form.
  const release = server.hold(DETAILS)
  const app = await change()
  expect(await changeSite(app, '沙河')).toContain('您是否要切换入库申请的站点?')
  release()
  await app.settle()
  await app.tap('提交申请')
  expect(app.toast()).toBe('请选择供应商！')
  await chooseSupplier(app, '拾光女装')
  await app.tap('提交申请')
  // The message has moved on from the supplier to the goods, so the courier numbers in between
  // were kept. The single getInfo request shows that the application wasn't loaded again.
  expect([app.toast(), app.sent('EntryApply/getInfo').length]).toEqual(['请添加商品！', 1])
})

test('the goods page keeps the selection during a search, and requires at least one', async () => {
  const app = await change()
  await app.tap('增加商品')
  await app.type('商品货号', 'ZZ', { enter: true })
  // The search finds nothing, yet the two goods already in the form still count as selected.
  expect(app.text()).toMatch(/暂无云商品!.*已选: 2/)
  await app.tap('清空已选')
  await app.tap('确定选择')
  expect(app.toast()).toBe('请先选择商品！')
  await app.back()
  // The selection was cleared but not confirmed, so going back leaves the form's goods untouched.
  expect(counts(app)).toEqual([2, 1])
})

test('the goods page loads nothing for a site without a warehouse', async () => {
  const app = await openApp(PICKER, { query: { site: 'hz' } })
  await app.tap('查找')
  expect(app.sent('getList')).toEqual([])
})
