// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { defineComponent, shallowReactive } from 'vue'
import { useAction } from '@/composables/useAction'
import { $api } from '@/project/api'
import type { GoodsDetails } from '@/project/records/goods'
import { HIDDEN_PRICE, prepareGoods } from '@/project/records/goodsRules'
import { platformCode } from '@/project/records/platforms'
import { $user } from '@/project/user'
import { server, type Screen } from '@/testing/app'
import { openPart } from '@/testing/part'
import { buyType } from './skuSelection'
import { useBuying } from './useBuying'

const LOGIN = 'pages/account/login/password'
const ORDER = 'pages/order/submitOrder/submitOrder'

let app: Screen
/** What the order page finds when it opens. */
let found: unknown
const stored = () => $user.getSubmitOrderContent(platformCode.market)
/** The pages above the goods. */
const opened = () => app.routes().slice(2)
/** The button of the SKU popup. Undefined if the popup is closed. */
const popupButton = () => app.texts('.sku-popup footer button')[0]

const OrderPage = defineComponent(() => {
  found = stored()
  return () => null
})

async function openGoods(id: number, fields: Partial<GoodsDetails> = {}) {
  const page = shallowReactive({
    dataItem: undefined as GoodsDetails | undefined,
    site_code: 'sh',
    checkUpToDate: vi.fn(() => true),
  })
  const { app: screen, part: buying } = await openPart(
    () => useBuying(Object.assign(page, { cartActions: useAction() })),
    { views: { [ORDER]: OrderPage } },
  )
  app = screen
  const { data } = await $api.goods.loadGoodsDetail({ goods_id: id })
  page.dataItem = { ...prepareGoods(data, Date.now()), ...fields }
  return { page, goods: page.dataItem, buying }
}

const LOADING = '商品信息加载中，请稍候！'
const UNFINISHED = '当前商品未完善，请联系客服修改！'

test.each([
  ['unfinished goods, also off the shelf', 10004, { is_xiugai: -1 }, [UNFINISHED], undefined],
  ['goods off the shelf', 10004, {}, ['非常抱歉，该商品已下架！'], undefined],
  ['goods without a SKU in stock', 10003, {}, ['非常抱歉，该商品已下架！'], undefined],
  ['goods that can not be ordered', 10005, {}, [], '档口不支持下单'],
  ['gifts', 19001, {}, [], '立即代发'],
])('the SKU popup for %s', async (_, id, fields, texts, button) => {
  const { buying } = await openGoods(id, fields)
  buying.chooseSku(buyType.cart)
  await app.settle()
  expect(app.toasts()).toEqual(texts)
  expect(popupButton()).toBe(button)
})

test('a logged-out user is asked to log in, before the popup opens and when it is confirmed', async () => {
  const { buying } = await openGoods(10001)
  buying.chooseSku(buyType.now)
  await app.settle()
  await $user.logout()
  await app.tap('立即代发')
  expect(opened()).toEqual([LOGIN])
  await app.back()
  await app.back()
  expect(popupButton()).toBeUndefined()
  buying.chooseSku(buyType.cart)
  await app.settle()
  expect(opened()).toEqual([LOGIN])
  expect(popupButton()).toBeUndefined()
  expect(stored()).toBeUndefined()
})

test('an old record is shown while the new one loads, but not bought by, nor is that of a visitor shown', async () => {
  const { page, goods, buying } = await openGoods(10001)
  page.checkUpToDate.mockReturnValue(false)
  buying.chooseSku(buyType.now)
  await app.tap('立即代发')
  expect([opened(), stored(), app.toasts()]).toEqual([[], undefined, [LOADING]])

  await app.tap('关闭')
  page.dataItem = { ...goods, price: HIDDEN_PRICE }
  buying.chooseSku(buyType.now)
  await app.settle()
  expect([popupButton(), app.toasts()]).toEqual([undefined, [LOADING, LOADING]])
})

test('the cart gets the SKU by its record id, with the site of the page, once for two taps, and may be tried again', async () => {
  const { goods, buying } = await openGoods(50001)
  buying.chooseSku(buyType.cart)
  // The cart also takes a SKU that is short today.
  const item = goods.sku_list.find(({ today_lack }) => today_lack)!
  await app.tapInTurn(...item.key_name.split(','), '增加', '增加')
  server.refuse('cart/addNew', { msg: '库存不足' })
  for (const tries of [1, 2]) {
    await app.tapAgain('加入代发车')
    await app.tap('加入代发车')
    expect(app.toasts()).toHaveLength(tries)
  }
  expect(app.toasts()).toEqual(['系统:库存不足', '加入代发车成功！'])
  expect(popupButton()).toBe('加入代发车')
  const requests = server.requests('cart/addNew')
  expect(requests).toHaveLength(2)
  const [{ body, headers }] = requests
  expect(headers.site).toBe('sh')
  expect(body).toEqual({ goods_id: 50001, sku_arr: [{ sku_id: item.id, key_name: item.key_name, count: 3 }] })
})

test('buying now stores exactly what was chosen, then opens the order page', async () => {
  const { goods, buying } = await openGoods(10010)
  const item = goods.sku_list.at(-1)!
  buying.chooseSku(buyType.now)
  await app.tap('立即代发')
  expect(opened()).toEqual([ORDER])
  await app.back()
  await app.tapInTurn(...item.key_name.split(','), '增加')
  await app.tapAgain('立即代发')
  expect(opened()).toEqual([ORDER])
  expect(found).toEqual([
    {
      site_id: 1,
      site_name: '广州',
      site_code: 'www',
      shop_list: [
        {
          shop_id: goods.shop_info.id,
          shop_name: goods.shop_info.shop_name,
          site_info: goods.shop_info.site_info,
          goods_list: [
            {
              id: 10010,
              goods_id: 10010,
              goods_type: 1,
              goods_is_onsale: 1,
              title: goods.title,
              remark: goods.remark,
              goods_sn: goods.goods_sn,
              goods_img: goods.image_url,
              price: goods.price,
              refund_type: goods.refund_type,
              is_col: 0,
              sku: [
                {
                  sku_id: item.sku_id,
                  key: item.key,
                  key_name: item.key_name,
                  sku_price: item.price,
                  goods_discount: item.goods_discount,
                  additional_price: 2.5,
                  store_count: item.store_count,
                  today_lack: '',
                  count: 2,
                },
              ],
            },
          ],
        },
      ],
    },
  ])
})

test('a SKU that is short today is bought only after a question, and not if the goods have changed meanwhile', async () => {
  const { page, goods, buying } = await openGoods(10001)
  const item = goods.sku_list.find(({ today_lack }) => today_lack)!
  buying.chooseSku(buyType.now)
  await app.tapInTurn(...item.key_name.split(','), '立即代发')
  await app.answer('取消')
  expect(stored()).toBeUndefined()

  await app.tapAgain('立即代发')
  page.dataItem = { ...goods }
  await app.answer('确定')
  expect([app.toast(), stored()]).toEqual([LOADING, undefined])

  await app.tapAgain('立即代发')
  await app.answer('确定')
  expect(opened()).toEqual([ORDER])
  expect(JSON.stringify(stored())).toContain(item.today_lack)
})

test('the popup opens with the last choice and count, also after a reload', async () => {
  const { page, goods, buying } = await openGoods(10010)
  const item = goods.sku_list.at(-1)!
  buying.chooseSku(buyType.cart)
  await app.tapInTurn(...item.key_name.split(','), '增加')
  for (const record of [goods, { ...goods }]) {
    await app.tapAgain('关闭')
    expect(popupButton()).toBeUndefined()
    page.dataItem = record
    buying.chooseSku(buyType.now)
    await app.settle()
    expect(app.texts('.sku-popup .chosen')).toContain(item.key_name)
    expect((await app.field('数量')).value).toBe('2')
  }
})
