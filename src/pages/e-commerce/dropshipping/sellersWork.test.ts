// @vitest-environment jsdom
import { PullRefresh } from 'vant'
import { expect, test } from 'vitest'
import { $api } from '@/project/api'
import { orderTab } from '@/project/pageLinks'
import type { PlatformOrderBody } from '@/project/records/newOrder'
import type { DropShippingRow, PtOrderInfo } from '@/project/records/platformOrder'
import { platformCode } from '@/project/records/platforms'
import { emptyReceiver } from '@/project/records/receiver'
import { $user } from '@/project/user'
import { open, openApp, server, type Screen } from '@/testing/app'
import { douyinOrderNo, pinduoduoOrderNo } from '@/testing/demo'

const LIST = '/pages/e-commerce/dropshipping/order/order'
const ROWS = 'ptOrder/getList'
const UNPAID = 'mrvOrder/getList'
const FORM = /submitOrder/
const LI = { ...emptyReceiver(), shipping_name: '李四', address: '文一西路969号' }
const GOODS = {
  gl_info: [{ sku_id: 77, store_count: 5 }],
  goods_site_info: { site_id: 1, site_code: 'www', site_name: '广州' },
}

/** `real`: further pages that have to open, such as the order form. All others stay empty. */
const openList = (platform: number = platformCode.douyin, real?: RegExp, before?: () => unknown) =>
  openApp(LIST, {
    query: { platform, skugl: 0 },
    real,
    before() {
      $user.saveCacheTime('submitOrder_brand_prompt', 60)
      return before?.()
    },
  })
const near = (serial: number) => ({ near: `订单号: ${douyinOrderNo(serial)}` })
const cards = (app: Screen, serial?: number) =>
  app.wrapper
    .findAll('.drop-order-cell')
    .filter((card) => !serial || card.text().includes(douyinOrderNo(serial)))
const tick = (app: Screen, serial: number) => cards(app, serial)[0].get('[role=checkbox]').trigger('click')
const ticked = (app: Screen) => app.wrapper.findAll('.drop-order-cell [role=checkbox][aria-checked=true]')

/** Taps a button of the order's card, and returns `result` from the page that it opens. */
async function editOnPage(app: Screen, button: string, serial: number, ...result: unknown[]): Promise<void> {
  await app.tap(button, near(serial))
  await app.emit('reloadDatas', ...result)
  await app.back()
  await app.answer('确定')
}

/** This refreshes the list without a mask. */
async function saveRemark(app: Screen, serial: number): Promise<void> {
  await app.tap(/^商家备注/, near(serial))
  await app.type('请输入卖家备注', '加急')
  await app.tap('提交')
}

async function pull(app: Screen): Promise<void> {
  app.wrapper.getComponent(PullRefresh).vm.$emit('refresh')
  await app.settle()
}

/** Orders the row of one order, or all ticked rows, and returns from the payment page. */
async function order(app: Screen, serial?: number): Promise<void> {
  await (serial ? app.tap('代发', near(serial)) : app.tap('前往代发'))
  await expect.poll(app.text).toContain('代发利润总和')
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toContain('payOrder')
  await app.back()
}

/** Splits the order so that each line gets its own row. */
async function splitLines(app: Screen, serial: number) {
  await app.tap('拆分商品(同一订单)', near(serial))
  const { items } = $user.getDropShippingOrderItemContent() as PtOrderInfo
  await app.emit(
    'reloadDatas',
    items.map((line) => [line]),
  )
  await app.back()
  return items
}

/** The record that the order form gets for this order. */
async function recordToOrder(app: Screen, serial: number): Promise<DropShippingRow> {
  await app.tapAgain('代发', near(serial))
  return ($user.getSubmitOrderContent(platformCode.douyin) as DropShippingRow[])[0]
}

test('a temporary address and temporary goods are kept until the seller pulls the list down', async () => {
  const app = await openList()
  await editOnPage(app, '临时修改地址', 6, LI)
  const release = server.hold(ROWS)
  await saveRemark(app, 3)
  await editOnPage(app, '临时修改', 6, 1, { gl_info: GOODS })
  release()
  await app.settle()
  expect(cards(app, 3)[0].text()).toContain('加急')
  expect(await recordToOrder(app, 6)).toMatchObject({
    receiver_name1: '李四',
    is_temp_address: 1,
    orders_info: [{ items: [{ gl_info: { bind_items: [{ sku_id: 77 }] } }] }],
  })

  await app.back()
  await pull(app)
  const { receiver_name1, is_temp_address } = await recordToOrder(app, 6)
  expect([receiver_name1 === '李四', is_temp_address === 1]).toEqual([false, false])
})

test('newly bound goods are shipped even if the refresh after the binding fails', async () => {
  const app = await openList()
  await app.tap('永久绑定', near(6))
  server.fail(ROWS)
  await app.emit('reloadDatas', 0, { gl_info: GOODS })
  await app.back()
  expect(await recordToOrder(app, 6)).toMatchObject({
    orders_info: [{ items: [{ gl_info: { bind_items: [{ sku_id: 77 }] } }] }],
  })
})

test('a late reply neither shows a suspended order again nor removes a new tick', async () => {
  const app = await openList()
  await tick(app, 3)
  const query = { page: 1, limit: 30, pt_id: platformCode.douyin, is_group_order: 1, daifa_status: 0 }
  const { rows, total } = await server.unwatched(() => $api.order.loadDropShippingOrderList(query))
  server.refuse(ROWS, { status: 1, data: rows, count: total })
  const release = server.hold(ROWS)
  await pull(app)
  await tick(app, 6)
  await app.tap('挂起订单', near(7))
  await app.answer('确定')
  release()
  await app.settle()
  expect([cards(app, 7), ticked(app).length]).toEqual([[], 1])
  expect(cards(app, 6)[0].get('[role=checkbox]').attributes('aria-checked')).toBe('true')
})

test('after some orders are placed the others are listed, and "全选" ticks only these', async () => {
  const app = await openList(platformCode.pinduoduo, FORM)
  await app.tap('全选')
  server.fail(ROWS)
  await order(app)
  expect(cards(app)).toHaveLength(0)
  await app.tap('加载失败，点击重试')
  expect(cards(app)).toHaveLength(12)
  expect(ticked(app)).toHaveLength(0)
  await app.tap('全选')
  expect(ticked(app)).toHaveLength(12)
})

test.each([
  ['others have left the list, through this phone or another one', 5, 1],
  ['as many new ones have come as were suspended', 42, 0],
])('the next page skips no order when %s', async (_, serial, daifa_status) => {
  const elsewhere = { pt_id: platformCode.pinduoduo, shop_id: 11, order_sn: pinduoduoOrderNo(serial) }
  const suspend = (status: number) =>
    $api.order.updateDropShippingOrderGuaqi({ ...elsewhere, daifa_status: status })
  const app = await openList(platformCode.pinduoduo, undefined, () => suspend(1 - daifa_status))
  await app.tap('挂起订单', { nth: 0 })
  await app.answer('确定')
  await suspend(daifa_status)
  await app.reachEnd()
  const query = { page: 1, limit: 100, pt_id: platformCode.pinduoduo, is_group_order: 1, daifa_status: 0 }
  const { rows } = await $api.order.loadDropShippingOrderList(query)
  expect(cards(app)).toHaveLength(rows.length)
})

test('when one part of a split order is ordered, the other part stays until it is ordered too', async () => {
  const app = await openList(platformCode.douyin, FORM)
  const items = await splitLines(app, 2)
  expect(cards(app, 2)).toHaveLength(2)
  await order(app, 2)
  expect(cards(app, 2)).toHaveLength(1)
  await saveRemark(app, 3)
  expect(cards(app, 2)).toHaveLength(1)
  await app.tap('设置代发', near(2))
  expect(cards(app, 2)[0].text()).toContain('当前商品不进行代发')
  await app.tap('设置代发', near(2))
  await pull(app)
  await order(app, 2)
  expect(cards(app, 2)).toEqual([])
  expect(app.sent('setDf')).toMatchObject([
    { is_split: 1, items: [{ pt_sku_id: items[1].sku_id }] },
    { is_split: 0, items: [{ pt_sku_id: items[0].sku_id }] },
  ])
})

test('a gift for one part of a split order needs a confirmation; the server drops the order, but the other part stays', async () => {
  const app = await openList(platformCode.douyin, FORM)
  const [, other] = await splitLines(app, 2)
  await tick(app, 2)
  await app.tap('礼品代发')
  await app.answer('确定')
  await app.tap('批量设置', { nth: 0 })
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toContain('payOrder')
  await app.back()
  await pull(app)
  expect(cards(app, 2)).toHaveLength(1)
  await order(app, 2)
  expect(cards(app, 2)).toEqual([])
  expect(app.sent('setDf')[1]).toMatchObject({ is_split: 1, items: [{ pt_sku_id: other.sku_id }] })
})

test.each([
  ['one of them arrives', 'fail', 1],
  ['both of them arrive', 'lose', 0],
] as const)('when two parts get no reply and %s, the list shows what is left', async (_, first, left) => {
  const app = await openList(platformCode.douyin, FORM)
  const [, arrived] = await splitLines(app, 2)
  for (const card of cards(app, 2)) await card.get('[role=checkbox]').trigger('click')
  await app.tap('前往代发')
  await expect.poll(app.text).toContain('代发利润总和')
  server[first]('setDf')
  server.lose('setDf')
  server.fail(UNPAID, 2)
  await app.tap('立即支付')
  await app.answer('返回')
  await app.back()
  expect(cards(app, 2)).toHaveLength(left)
  for (const card of cards(app, 2)) expect(card.text()).not.toContain(arrived.goods_spec)
})

test('a split order leaves the list when nothing of it is left to be drop-shipped', async () => {
  const app = await openList(platformCode.douyin, FORM)
  await splitLines(app, 2)
  await order(app, 2)
  await app.tap('设置代发', near(2))
  expect(cards(app, 2)).toHaveLength(1)
  await pull(app)
  expect(cards(app, 2)).toEqual([])
})

test('when a slow reload ends while one part is in the order form, the other part stays', async () => {
  const app = await openList(platformCode.douyin, FORM)
  await splitLines(app, 2)
  const release = server.hold(ROWS)
  await pull(app)
  await app.tap('代发', near(2))
  await expect.poll(app.text).toContain('代发利润总和')
  release()
  await app.settle()
  server.fail(ROWS)
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toContain('payOrder')
  await app.back()
  expect(cards(app, 2)).toHaveLength(1)
})

test('a part that was ordered on another phone leaves the list once its order is refused here', async () => {
  const app = await openList(platformCode.douyin, FORM)
  await splitLines(app, 2)
  await order(app, 2)
  const [{ items, ...ordered }] = app.sent('setDf') as unknown as PlatformOrderBody[]
  const [{ sku_id: pt_sku_id }] = ($user.getDropShippingOrderItemContent() as PtOrderInfo).items
  await app.tap('代发', near(2))
  await expect.poll(app.text).toContain('代发利润总和')
  await $api.order.createDropShippingOrder({ ...ordered, items: [{ ...items[0], pt_sku_id }] })
  await app.tap('立即支付')
  expect(await app.answer('确定')).toContain('已经设置过代发')
  await app.back()
  expect(cards(app, 2)).toEqual([])
})

test('an order is listed again as soon as its unpaid market order is cancelled', async () => {
  const app = await openList(platformCode.douyin, /submitOrder|order\/list/)
  await order(app, 6)
  expect(cards(app, 6)).toEqual([])
  await open('/pages/order/list/list', { query: { type: orderTab.unpaid } })
  await app.tap('取消订单', { nth: 0 })
  await app.answer('确定')
  await app.back()
  expect(cards(app, 6)).toHaveLength(1)
})

test.each(['前往代发', '礼品代发'])('%s works if the shop of one order has no settings', async (button) => {
  server.distort = (content, path) =>
    path.endsWith(ROWS)
      ? {
          ...content,
          data: (content as { data: object[] }).data.map((row, at) => (at ? row : { ...row, df_config: [] })),
        }
      : content
  const app = await openList(platformCode.pinduoduo, FORM)
  await app.tap('全选')
  await app.tap(button)
  await expect.poll(() => app.texts('.submit-order-item').length).toBeGreaterThan(20)
})

test('when the list is pulled down while one part is being ordered, the other part stays', async () => {
  const app = await openList(platformCode.douyin, FORM)
  await splitLines(app, 2)
  await app.tap('代发', near(2))
  await expect.poll(app.text).toContain('代发利润总和')
  const release = server.hold('setDf')
  await app.tap('立即支付')
  await app.back()
  await pull(app)
  release()
  await app.settle()
  await pull(app)
  expect(cards(app, 2)).toHaveLength(1)
})

test('when the order of one part gets no reply and can not be looked up, the other part stays', async () => {
  const app = await openList(platformCode.douyin, FORM)
  await splitLines(app, 2)
  await app.tap('代发', near(2))
  await expect.poll(app.text).toContain('代发利润总和')
  server.lose('setDf')
  server.fail(UNPAID, 2)
  await app.tap('立即支付')
  await app.answer('返回')
  await app.back()
  expect(cards(app, 2)).toHaveLength(1)
})

test('a shop that is ticked while the shops reload stays ticked', async () => {
  const app = await openList()
  const release = server.hold('pt/shop/getList')
  await app.tap('店铺/同步')
  await app.tap('晓晓穿搭二店')
  release()
  await app.settle()
  await app.tap('确 定')
  expect(app.sent(ROWS).at(-1)).toMatchObject({ shop_id: '41,42,43' })
})

test('when the shops fail to reload, the orders and their changes stay', async () => {
  const app = await openList()
  await editOnPage(app, '临时修改地址', 6, LI)
  server.fail('pt/shop/getList')
  await app.tap('店铺/同步')
  await app.back()
  expect(await recordToOrder(app, 6)).toMatchObject({ receiver_name1: '李四' })
})
