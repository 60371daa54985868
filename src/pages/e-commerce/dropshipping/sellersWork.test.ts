// @vitest-environment jsdom
import { PullRefresh } from 'vant'
import { expect, test } from 'vitest'
import { emptyReceiver } from '@/components/address/receiver'
import { $api } from '@/project/api'
import type { DropShippingRow, PtOrderInfo } from '@/project/records/platformOrder'
import { $user } from '@/project/user'
import { openApp, server, type Screen } from '@/testing/app'
import { douyinOrderNo } from '@/testing/demo'

const LIST = '/pages/e-commerce/dropshipping/order/order'
const ROWS = 'ptOrder/getList'
const UNPAID = 'mrvOrder/getList'
const FORM = /submitOrder/
const LI = { ...emptyReceiver(), shipping_name: '李四', address: '文一西路969号' }
const GOODS = {
  gl_info: [{ sku_id: 77, store_count: 5 }],
  goods_site_info: { site_id: 1, site_code: 'www', site_name: '广州' },
}

/** The order form is real only for tests that order. */
const openList = (platform = 4, real?: RegExp) =>
  openApp(LIST, {
    query: { platform, skugl: 0 },
    real,
    before: () => $user.saveCacheTime('submitOrder_brand_prompt', 60),
  })
const near = (serial: number) => ({ near: `订单号: ${douyinOrderNo(serial)}` })
const cards = (app: Screen, serial?: number) =>
  app.wrapper
    .findAll('.drop-order-cell')
    .filter((card) => !serial || card.text().includes(douyinOrderNo(serial)))
const tick = (app: Screen, serial: number) => cards(app, serial)[0].get('[role=checkbox]').trigger('click')
const ticked = (app: Screen) => app.wrapper.findAll('.drop-order-cell [role=checkbox][aria-checked=true]')

async function give(app: Screen, button: string, serial: number, ...answer: unknown[]): Promise<void> {
  await app.tap(button, near(serial))
  await app.emit('reloadDatas', ...answer)
  await app.back()
  await app.answer('确定')
}

/** The rows are asked for again without a mask. */
async function saveRemark(app: Screen, serial: number): Promise<void> {
  await app.tap(/^商家备注/, near(serial))
  await app.type('请输入卖家备注', '加急')
  await app.tap('提交')
}

async function pull(app: Screen): Promise<void> {
  app.wrapper.getComponent(PullRefresh).vm.$emit('refresh')
  await app.settle()
}

/** Orders all that is ticked, or the row of one order, and comes back from the payment. */
async function order(app: Screen, serial?: number): Promise<void> {
  await (serial ? app.tap('代发', near(serial)) : app.tap('前往代发'))
  await expect.poll(app.text).toContain('代发利润总和')
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toContain('payOrder')
  await app.back()
}

/** Gives each line of the order a row of its own. */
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

/** What the order form would get of this order. */
async function handedOver(app: Screen, serial: number): Promise<DropShippingRow> {
  await app.tapAgain('代发', near(serial))
  return ($user.getSubmitOrderContent(4) as DropShippingRow[])[0]
}

test('a new address and other goods stay until the seller pulls the list down', async () => {
  const app = await openList()
  await give(app, '临时修改地址', 6, LI)
  const release = server.hold(ROWS)
  await saveRemark(app, 3)
  await give(app, '临时修改', 6, 1, { gl_info: GOODS })
  release()
  await app.settle()
  expect(cards(app, 3)[0].text()).toContain('加急')
  expect(await handedOver(app, 6)).toMatchObject({
    receiver_name1: '李四',
    is_temp_address: 1,
    orders_info: [{ items: [{ gl_info: { bind_items: [{ sku_id: 77 }] } }] }],
  })

  await app.back()
  await pull(app)
  const { receiver_name1, is_temp_address } = await handedOver(app, 6)
  expect([receiver_name1 === '李四', is_temp_address === 1]).toEqual([false, false])
})

test('when the refresh after a new binding fails, the new goods are shipped all the same', async () => {
  const app = await openList()
  await app.tap('永久绑定', near(6))
  server.fail(ROWS)
  await app.emit('reloadDatas', 0, { gl_info: GOODS })
  await app.back()
  expect(await handedOver(app, 6)).toMatchObject({
    orders_info: [{ items: [{ gl_info: { bind_items: [{ sku_id: 77 }] } }] }],
  })
})

test('a reply that was under way brings no suspended order back and takes no new tick away', async () => {
  const app = await openList()
  await tick(app, 3)
  const query = { page: 1, limit: 30, pt_id: 4, is_group_order: 1, daifa_status: 0 }
  const { data, count } = await server.unwatched(() => $api.order.loadDropShippingOrderList(query))
  server.refuse(ROWS, { status: 1, data, count })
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

test('after a first batch the other orders are listed, and only these are ticked', async () => {
  const app = await openList(1, FORM)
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

test('the next rows leave none out when some of the first have left the list, here or elsewhere', async () => {
  const app = await openList(1)
  await app.tap('挂起订单', { nth: 0 })
  await app.answer('确定')
  const elsewhere = { pt_id: 1, shop_id: 11, order_sn: `69011${'5'.padStart(14, '0')}`, daifa_status: 1 }
  await $api.order.updateDropShippingOrderGuaqi(elsewhere)
  await app.reachEnd()
  const query = { page: 1, limit: 100, pt_id: 1, is_group_order: 1, daifa_status: 0 }
  const { data } = await $api.order.loadDropShippingOrderList(query)
  expect(cards(app)).toHaveLength(data.length)
})

test('when a piece of a split order is ordered, the other one stays until it is ordered too', async () => {
  const app = await openList(4, FORM)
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
  expect(app.sent('setDf')).toMatchObject(
    [items[1], items[0]].map(({ sku_id }) => ({ is_split: 1, items: [{ pt_sku_id: sku_id }] })),
  )
})

test('a piece that is still being ordered when the list is pulled down takes no other piece with it', async () => {
  const app = await openList(4, FORM)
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

test('a piece whose order got no reply and can not be looked up takes no other piece with it', async () => {
  const app = await openList(4, FORM)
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

test('a shop that is ticked before the shops have come again stays ticked', async () => {
  const app = await openList()
  const release = server.hold('pt/shop/getList')
  await app.tap('店铺/同步')
  await app.tap('晓晓穿搭二店')
  release()
  await app.settle()
  await app.tap('确 定')
  expect(app.sent(ROWS).at(-1)).toMatchObject({ shop_id: '41,42,43' })
})

test('when the shops fail to come again, the orders stay with all that was changed', async () => {
  const app = await openList()
  await give(app, '临时修改地址', 6, LI)
  server.fail('pt/shop/getList')
  await app.tap('店铺/同步')
  await app.back()
  expect(await handedOver(app, 6)).toMatchObject({ receiver_name1: '李四' })
})
