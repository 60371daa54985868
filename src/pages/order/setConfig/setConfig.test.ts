// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { $api } from '@/project/api'
import type { ConfigInfo } from '@/project/records/orderConfig'
import { open, openApp, server, type Screen } from '@/testing/app'

const ROUTE = '/pages/order/setConfig/setConfig'
const SAVE = 'user/saveConfig'
const GOODS = 'getLpGoodsListSite'

const stored: Partial<ConfigInfo> = {
  def_wp_id: 999,
  def_order_type: 77,
  overtime_shipment_hour: 23,
  overtime_scan_time_hour: 6,
  overtime_gift_time_hour: 47,
  def_lp_list: [{ goods_id: 1, sku_id: 2, sku_code: 'A' }],
  def_gift_list: { www: { goods_id: 3, sku_id: 4, sku_code: 'B' } },
}

/**
 * The choice takes effect through the tap on 确定, so leaving that step out would leave the row as
 * it was. `nth: 0` takes the first match for the row's text.
 */
async function pick(app: Screen, row: string, choice: string): Promise<void> {
  await app.tap(row, { nth: 0 })
  await app.tap(choice)
  await app.tap('确定')
}

test('the choices are saved, and shown at the next visit', async () => {
  const app = await openApp(ROUTE)
  // The gift is read from the API, so the expected ids and the SKU code below follow the data
  // instead of being fixed here.
  const gift = (await $api.goods.loadGiftGoodsList({ goods_type: 2 })).data![0].list[1]
  await pick(app, '快递公司', '圆通快递')
  await pick(app, '检查服务', '精细检查')
  await pick(app, '超时自动发货', '买家支付35小时后发货')
  // The saved hour of this change includes the hours before the shipment: 35 until the shipment
  // and 24 after it are sent as 59.
  await pick(app, '发货后24小时改礼品发出', '使用')
  await app.tap('未选择', { nth: 0 })
  await app.tap(gift.title)
  await app.tap('关闭')
  // The second tag replaces the first. That is why one entry is expected in `def_lp_list`, and
  // only 晓晓女装 is checked at the next visit.
  for (const tag of ['CHENXIAO 轻奢', '晓晓女装']) await app.tap(tag, { nth: 0 })
  await app.type('代发备注', '已代发')
  await app.tap('确认修改')

  expect(app.toast()).toBe('修改成功！')
  const [sent] = app.sent(SAVE)
  // `toMatchObject` compares the length of arrays, so `[{}]` accepts one entry with any content,
  // but neither none nor two.
  expect(sent).toMatchObject({
    def_kd_id: 12,
    is_def_check_goods: 2,
    overtime_shipment_hour: 35,
    overtime_gift_time_hour: 59,
    def_df_remark: '已代发',
    def_lp_list: [{}],
    def_gift_list: { www: { goods_id: gift.goods_id, sku_id: gift.sku_list[0].sku_id } },
  })

  await app.back()
  await open(ROUTE)
  expect(app.text()).toContain(gift.sku_list[0].sku_code)
  expect(app.texts('[aria-checked=true]')).toEqual(['晓晓女装'])
  // Saving without a change must send the same body again, which proves that loading and saving
  // are inverse to each other.
  await app.tap('确认修改')
  expect(app.sent(SAVE)[1]).toEqual(sent)
})

test.each([
  ['before the lists are loaded', () => server.hold(GOODS, 2)],
  ['after a reply of null', () => server.reply(GOODS, null, 2)],
  ['with lists that lack the saved SKUs', () => server.reply(GOODS, [], 2)],
])('saving %s sends the saved services and gifts back unchanged', async (_, spoil) => {
  server.reply('user/getConfig', stored)
  // The replies have to be set before the app opens, because the page requests its lists while
  // opening.
  spoil()
  const app = await openApp(ROUTE)
  expect(app.text()).toContain('不设置默认')
  await app.tap('确认修改')
  // The saved courier id comes as `def_wp_id` but is sent as `def_kd_id`, so it is taken out here
  // and expected under the other name.
  const { def_wp_id, ...unchanged } = stored
  expect(app.sent(SAVE)).toMatchObject([{ ...unchanged, def_kd_id: def_wp_id, overtime_scan_time_hour: 0 }])
})

test('without the automatic shipment, the hour of the change into a gift order is not saved', async () => {
  server.reply('user/getConfig', stored)
  const app = await openApp(ROUTE)
  await pick(app, '超时自动发货', '不使用')
  // The row disappears together with the shipment it depends on, and its stored 47 must not
  // survive in the request.
  expect(app.text()).not.toContain('改礼品发出')
  await app.tap('确认修改')
  expect(app.sent(SAVE)).toMatchObject([{ overtime_shipment_hour: 0, overtime_gift_time_hour: 0 }])
})

test.each([
  ['no order source', () => server.reply('getPtList', [])],
  ['refused added services', () => server.refuse(GOODS, { msg: '繁忙' })],
])('%s: the failure panel shows a reload button', async (_, spoil) => {
  spoil()
  const app = await openApp(ROUTE)
  // The mask must be gone, or the reload button couldn't be used. Without 确认修改, a page that failed
  // to load can't be saved.
  expect([app.isMasked(), app.text().includes('确认修改')]).toEqual([false, false])
  await app.tap('重新刷新')
  expect(app.text()).toContain('增值服务')
})
