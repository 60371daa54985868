import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import type { DialogAnswer } from '@/common/common'
import type { GoodsDetails } from '@/project/records/goods'
// The whole road is tested, from the choice to a server.
import { makeServer } from '../../../../server/app'

interface Opened {
  events?: { success?: (answer: DialogAnswer) => void }
}
const phone = vi.hoisted(() => ({
  showToast: vi.fn(),
  hideToast: () => {},
  showMask: () => {},
  hideMask: () => {},
  openPage: vi.fn<(route: string, options?: Opened) => void>(),
  onUnload: () => {},
}))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

const { fetch, control } = makeServer()
const listener = serve({ fetch, port: 0 })
await once(listener, 'listening')
vi.stubEnv('VITE_API_URL', `http://localhost:${(listener.address() as AddressInfo).port}/platform`)

const { storage } = await import('@/platform')
const { $api } = await import('@/project/api')
const { prepareGoods } = await import('@/project/records/goodsRules')
const { $user } = await import('@/project/user')
const { buyType, useBuying } = await import('./buying')

const toasts = () => phone.showToast.mock.calls.map(([text]) => text as string)
const opened = () => phone.openPage.mock.calls.map(([route]) => route)
const answer = (confirm: boolean) =>
  phone.openPage.mock.lastCall?.[1]?.events?.success?.({ confirm, cancel: !confirm })
const stored = () => $user.getSubmitOrderContent<object[]>(8)

const LOGIN = '/pages/account/login/password'
const DIALOG = '/pages/common/modal/modal'
const ORDER = '/pages/order/submitOrder/submitOrder'

async function openGoods(id: number, fields: Partial<GoodsDetails> = {}) {
  const { data } = await $api.goods.loadGoodsDetail({ goods_id: id })
  const dataItem = { ...prepareGoods(data, Date.now()), ...fields }
  return { goods: dataItem, buying: useBuying({ dataItem, site_code: 'sh' }) }
}

beforeEach(async () => {
  control.reset()
  for (const key of storage.keys()) storage.remove(key)
  const businessParam = { mobile: '13800138000', password: 'a123456', is_seven: '4', mobile_type: 0 } as const
  const { data } = await $api.user.loginByPassword({ businessParam, captchaVerifyParam: '' })
  await $user.login(data.token)
  vi.clearAllMocks()
})
afterAll(() => listener.close())

const UNFINISHED = '当前商品未完善，请联系客服修改！'

test.each([
  ['unfinished goods, also off the shelf', 10004, { is_xiugai: -1 }, [UNFINISHED], undefined],
  ['goods off the shelf', 10004, {}, ['非常抱歉，该商品已下架！'], undefined],
  ['goods without a SKU in stock', 10003, {}, ['非常抱歉，该商品已下架！'], undefined],
  ['goods that can not be ordered', 10005, {}, [], buyType.cart],
  ['gifts', 19001, {}, [], buyType.now],
])('the SKU choice of %s', async (_, id, fields, texts, type) => {
  const { buying } = await openGoods(id, fields)
  buying.chooseSku(buyType.cart)
  expect(toasts()).toEqual(texts)
  expect(buying.showSkuPopup).toBe(type !== undefined)
  if (type) expect(buying.showSkuType).toBe(type)
})

test('a logged-out user is asked to log in, before the choice and after it', async () => {
  const { goods, buying } = await openGoods(10001)
  await $user.logout()
  buying.chooseSku(buyType.cart)
  buying.confirmSku({ type: buyType.now, item: goods.sku_list[0]!, count: 1 })
  expect(opened()).toEqual([LOGIN, LOGIN])
  expect(buying.showSkuPopup).toBe(false)
  expect(stored()).toBeUndefined()
})

test('the cart gets the SKU by its record id, with the site of the page, once at a time, and may be tried again', async () => {
  const { goods, buying } = await openGoods(50001)
  buying.chooseSku(buyType.cart)
  // Today's shortage of it is no matter for the cart.
  const item = goods.sku_list.find(({ today_lack }) => today_lack)!
  control.refuse('cart/addNew', { msg: '库存不足' })
  for (const tries of [1, 2]) {
    buying.confirmSku({ type: buyType.cart, item, count: 3 })
    buying.confirmSku({ type: buyType.cart, item, count: 3 })
    await vi.waitFor(() => expect(toasts()).toHaveLength(tries))
  }
  expect(toasts()).toEqual(['系统:库存不足', '加入代发车成功！'])
  expect(buying.showSkuPopup).toBe(true)
  const requests = control.requests('cart/addNew')
  expect(requests).toHaveLength(2)
  const [{ body, headers }] = requests
  expect(headers.site).toBe('sh')
  expect(body).toEqual({ goods_id: 50001, sku_arr: [{ sku_id: item.id, key_name: item.key_name, count: 3 }] })
})

test('buying now stores exactly what was chosen, then opens the order page', async () => {
  const { goods, buying } = await openGoods(10010)
  const item = goods.sku_list.at(-1)!
  buying.confirmSku({ type: buyType.now, item: goods.sku_list[0]!, count: 1 })
  await vi.waitFor(() => expect(opened()).toEqual([ORDER]))
  phone.openPage.mockImplementationOnce(() =>
    expect(stored()).toEqual([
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
    ]),
  )
  buying.confirmSku({ type: buyType.now, item, count: 2 })
  await vi.waitFor(() => expect(opened()).toEqual([ORDER, ORDER]))
  expect(phone.openPage.mock.results.at(-1)).toMatchObject({ type: 'return' })
})

test('a SKU that is short today is bought only after a question', async () => {
  const { goods, buying } = await openGoods(10001)
  const item = goods.sku_list.find(({ today_lack }) => today_lack)!
  buying.confirmSku({ type: buyType.now, item, count: 1 })
  expect(opened()).toEqual([DIALOG])
  answer(false)
  expect(stored()).toBeUndefined()

  buying.confirmSku({ type: buyType.now, item, count: 1 })
  answer(true)
  await vi.waitFor(() => expect(opened()).toEqual([DIALOG, DIALOG, ORDER]))
  expect(JSON.stringify(stored())).toContain(item.today_lack)
})
