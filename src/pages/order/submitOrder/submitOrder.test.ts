// @vitest-environment jsdom
import { describe, expect, test, vi } from 'vitest'
import { today } from '@/common/date'
import { $api } from '@/project/api'
import type { SubmitSite } from '@/project/records/submitOrder'
import { $user } from '@/project/user'
import { openApp, server, type Screen } from '@/testing/app'
import { pickAddress } from '@/testing/demo'
import * as submission from './core/submission'

const PAGE = 'pages/order/submitOrder/submitOrder'
const PAYMENT = 'pages/order/payOrder/payOrder'
const CREATE = 'saveOrderV2'
const PRICES = 'getWpYfListSite'
const REPEATED = { msg: '该关联订单号已经设置过代发' }

/** The first stall of each of the two sites in the demo cart. */
async function cartSites(): Promise<SubmitSite[]> {
  const stalls = (await $api.shopCart.loadShopCart({ page: 1 })).rows
  return ['www', 'hz'].map((site_code) => {
    const stall = stalls.find(({ site_info }) => site_info?.site_code === site_code)!
    return {
      site_id: stall.site_info?.id,
      site_name: stall.site_info?.site_name,
      site_code,
      shop_list: [stall],
    }
  })
}

function openOrders(change: (sites: SubmitSite[]) => SubmitSite[] = (sites) => sites, showsTip = false) {
  return openApp(`/${PAGE}`, {
    async before() {
      if (!showsTip) $user.saveCacheTime('submitOrder_brand_prompt', 60)
      await $user.saveSubmitOrderContent(change(await cartSites()), 8)
    },
  })
}

async function openReady(): Promise<Screen> {
  const app = await openOrders()
  await pickAddress(app, '收藏地址', '林婉清')
  return app
}

/** Opens the sheet of a row on card number `card`, and chooses an option there. */
async function choose(app: Screen, card: number, row: string | RegExp, line: string | RegExp): Promise<void> {
  await app.tap(row, { nth: card })
  await vi.waitUntil(() => app.texts('.zr-sheet').length)
  await app.tap(line)
  await app.tap('确定')
}
const chooseCourier = (app: Screen, card: number, name: string) => choose(app, card, /^快递公司/, name)

async function comeFrom(app: Screen, name: string, card = 0): Promise<void> {
  await app.tap('订单来源', { nth: card })
  await app.tap(name)
  await app.tap('确定')
}

/** Changes the JSON text of all further replies. */
const distort = (change: (text: string) => string) =>
  (server.distort = (content) => JSON.parse(change(JSON.stringify(content))) as object)

const total = (app: Screen) => Number(app.texts('[data-test=total]')[0].replace('￥', ''))
const cards = (app: Screen) => app.texts('.submit-order-item')

test('the total on the page is what the server charges, and what the payment page shows', async () => {
  const app = await openReady()
  const before = total(app)
  await chooseCourier(app, 0, '顺丰速运')
  await choose(app, 1, '检查服务', '普通检查')
  await choose(app, 0, '增值服务', '晓晓女装')
  await choose(app, 0, /^优惠券/, '运费立减券')
  const shown = total(app)
  expect(shown).not.toBe(before)

  await app.tap('立即支付')
  expect(app.top().route).toBe(PAYMENT)
  expect(app.routes()).not.toContain(PAGE)
  expect($user.getPaymentOrderContent()).toEqual({
    list: [expect.any(String), expect.any(String)],
    payment_amount: shown,
  })
  expect(app.sent(CREATE)).toMatchObject([
    { shipping_name: '林婉清', wp_id: 15, activity_id: 701, is_check_goods: 0, lp_list: [{}] },
    { shipping_name: '林婉清', wp_id: 11, activity_id: 0, is_check_goods: 1, lp_list: [] },
  ])
  expect(app.sent('cart/delNew')).toHaveLength(2)
})

test('goods ordered without the cart delete no cart lines, and "生成订单" opens the unpaid orders', async () => {
  const app = await openOrders(([site]) => {
    for (const goods of site.shop_list[0].goods_list) for (const sku of goods.sku) delete sku.id
    return [site]
  })
  await app.tap('生成订单')
  expect([app.toast(), app.sent(CREATE)]).toEqual(['请设置收货地址！', []])

  await pickAddress(app, '收藏地址', '陈晓')
  await app.tapAgain('生成订单')
  expect(app.top()).toEqual({ route: 'pages/order/list/list', query: { type: '1' } })
  expect(app.sent('cart/delNew')).toEqual([])
})

describe('creating', () => {
  test('after a partial failure only the refused order is sent again', async () => {
    const app = await openReady()
    await chooseCourier(app, 1, '极兔速递')
    await app.tap('立即支付')
    expect(app.dialog()).toMatch(
      /成功:1\s+下单失败:1.*`杭州`下单失败：’极兔速递’不可用。.*请切换其他快递或者备选快递下单！/s,
    )
    await app.back()
    expect(app.top().route).toBe(PAGE)

    // The created order keeps its receiver and its price.
    const created = cards(app)[0]
    await pickAddress(app, '收藏地址', '陈晓')
    expect(cards(app)[0]).toBe(created)

    await chooseCourier(app, 1, '邮政快递包裹(备选)')
    const shown = total(app)
    await app.tapAgain('立即支付')
    expect(app.sent(CREATE).map((body) => body.wp_id)).toEqual([11, 14, 17])
    expect($user.getPaymentOrderContent()).toMatchObject({ list: { length: 2 }, payment_amount: shown })
  })

  test("a refused order isn't taken for a repeat of the created one with the same source number", async () => {
    const app = await openReady()
    for (const nth of [0, 1]) {
      await comeFrom(app, '淘宝', nth)
      await app.type('请输入来源订单号', 'TB20261227', { nth })
    }
    await chooseCourier(app, 1, '极兔速递')
    await app.tap('立即支付')
    await app.back()
    await chooseCourier(app, 1, '圆通快递')
    await app.tapAgain('立即支付')
    expect([app.dialog(), app.top().route]).toEqual(['', PAYMENT])
  })

  test.each([
    ['继续下单', [0, 0, 1], PAYMENT],
    ['跳过', [0, 0], 'pages/common/modal/modal'],
    ['back', [0, 0], 'pages/common/modal/modal'],
  ])('a repeated source number, answered with %s', async (answer, flags, route) => {
    const app = await openReady()
    server.refuse(CREATE, REPEATED)
    await app.tap('立即支付')
    expect([app.dialog(), app.isMasked()]).toEqual([expect.stringContaining('下单异常'), false])
    await (answer === 'back' ? app.back() : app.answer(answer))

    expect(app.sent(CREATE).map((body) => body.is_ignore_repeat)).toEqual(flags)
    await expect.poll(() => app.top().route).toBe(route)
    if (route !== PAYMENT) expect(await app.answer('支付订单')).toContain('已有生成待处理的订单')
    await expect.poll(() => $user.getPaymentOrderContent()?.list).toHaveLength(flags.length - 1)
  })

  test("if no order is created, the page stays open and shows the server's messages as plain text", async () => {
    const app = await openReady()
    server.refuse(CREATE, { msg: '<b>库存不足</b>' }, 2)
    await app.tap('立即支付')
    expect(await app.answer()).toMatch(/`广州`下单失败：系统:<b>库存不足<\/b>.*`杭州`下单失败：系统:<b>/s)
    expect([app.top().route, app.sent('cart/delNew')]).toEqual([PAGE, []])
  })

  test('if all orders are created already, a tap opens the payment page', async () => {
    const app = await openReady()
    vi.spyOn($user, 'savePaymentOrderContent').mockRejectedValueOnce({ status: -101, msg: '存储已满' })
    await app.tap('立即支付')
    expect([app.top().route, app.toast()]).toEqual([PAGE, '存储已满'])
    await app.tapAgain('立即支付')
    expect([app.top().route, app.sent(CREATE).length]).toEqual([PAYMENT, 2])
  })

  test('a second tap sends nothing, and a reply after the user has left opens no page', async () => {
    const app = await openReady()
    const release = server.hold(CREATE, 2)
    await app.tap('立即支付')
    await app.wrapper.findAll('.zr-bottom-bar .zr-button')[0].trigger('click')
    await app.back()
    release()
    await app.settle()
    expect([app.routes(), $user.getPaymentOrderContent()]).toEqual([['pages/tabbar/home/home'], undefined])
    expect([app.sent(CREATE).length, app.sent('cart/delNew').length]).toEqual([2, 2])
  })

  test.each([
    ['', '韵达快递暂不支持配送至该地区'],
    [' and gives no reason', '该快递不可用'],
  ])('an order whose courier does not go there%s is left out on request', async (silent, reason) => {
    if (silent) distort((text) => text.replace(/"error_msg":"[^"]*"/g, '"error_msg":""'))
    const app = await openOrders()
    await pickAddress(app, '收藏地址', '马晓燕')
    await chooseCourier(app, 0, '韵达快递')
    await app.tap('立即支付')
    expect(await app.answer('确定')).toContain(`\`广州\`订单快递异常：${reason}`)
    await expect.poll(() => $user.getPaymentOrderContent()?.list).toHaveLength(1)
  })

  test('orders of a site on holiday need a confirmation', async () => {
    const app = await openReady()
    $user.updateSites($user.getSites()!.map((site) => ({ ...site, holiday_time: [today(), today()] })))
    await app.tap('立即支付')
    expect(await app.answer('取消下单')).toContain('【广州站】【杭州站】的档口已休假')
    expect(app.sent(CREATE)).toEqual([])
  })
})

describe('prices by region', () => {
  test('each site has its own prices, and its own regions without delivery', async () => {
    const app = await openOrders()
    await pickAddress(app, '收藏地址', '马晓燕')
    for (const card of [0, 1]) await chooseCourier(app, card, '韵达快递')
    expect(cards(app)).toEqual([
      expect.stringContaining('韵达快递暂不支持配送至该地区'),
      expect.stringContaining('韵达快递 11.4 元'),
    ])
  })

  test('prices are found for a city without districts, whether the server sends 0 or nothing', async () => {
    const app = await openOrders()
    distort((text) => text.replaceAll('"district_id":0,', ''))
    await pickAddress(app, '收藏地址', '林婉清', { district_id: 0, district: '' })
    expect(cards(app)[0]).toContain('中通快递 4.5 元')
  })

  test('prices are loaded only once for each region and site', async () => {
    const app = await openReady()
    const inHangzhou = total(app)
    for (const name of ['林婉清', '陈晓']) await pickAddress(app, '收藏地址', name)
    expect(total(app)).toBe(inHangzhou - 2)
    await pickAddress(app, '收藏地址', '林婉清')
    expect([total(app), app.sent(PRICES).length]).toEqual([inHangzhou, 4])
  })

  test.each([
    ['no price', () => server.reply(PRICES, [], 2), '暂无当前地区的报价'],
    [
      'a price without its amount',
      () => distort((text) => text.replace(/"courier_price":[\d.]+,/g, '')),
      '暂无当前地区的报价',
    ],
    ['a failure', () => server.refuse(PRICES, { msg: '繁忙' }, 4), '加载失败 系统:繁忙'],
  ])("%s never leaves the former region's price in use", async (_, spoil, text) => {
    const app = await openOrders()
    await pickAddress(app, '收藏地址', '马晓燕')
    spoil()
    await pickAddress(app, '收藏地址', '林婉清')
    expect(app.texts('[data-test=total]')).toEqual(['￥--'])
    await app.tap('立即支付')
    expect(await app.answer()).toContain(text)
    expect(app.sent(CREATE)).toEqual([])
  })

  test("prices that couldn't be loaded are loaded again before the order is sent", async () => {
    const app = await openOrders()
    server.fail(PRICES)
    await pickAddress(app, '收藏地址', '林婉清')
    expect(cards(app)[0]).toContain('加载失败')
    await app.tap('立即支付')
    expect(app.top().route).toBe(PAYMENT)
  })
})

describe('sheets', () => {
  const twoOnOneSite = ([site]: SubmitSite[]) => [site, site]

  test('added services change only by a tap on "确定", and all orders share the stock of hang tags', async () => {
    const app = await openOrders((sites) => {
      sites[0].shop_list[0].goods_list = [sites[0].shop_list[0].goods_list[0]]
      sites[0].shop_list[0].goods_list[0].sku[0].count = 4
      return twoOnOneSite(sites)
    })
    const before = total(app)
    await app.tap('增值服务', { nth: 0 })
    await app.tap('CHENXIAO 轻奢')
    expect(app.text()).toContain('6张 可用 2张')
    await app.back()
    expect(total(app)).toBe(before)

    await choose(app, 1, '增值服务', 'CHENXIAO 轻奢')
    expect(total(app)).toBeCloseTo(before + 1.2)
    await choose(app, 0, '增值服务', 'CHENXIAO 轻奢')
    expect(app.toast()).toBe('您所选的吊牌可用数量不足，无法满足订单商品数量！')
    expect(total(app)).toBeCloseTo(before + 1.2)
  })

  test('a default added service has as many units as one that the user chooses', async () => {
    distort((text) => text.replace(/"store_count":1,/g, '"store_count":4,'))
    const [{ list }] = (await $api.order.loadAddedServices()).data
    const bag = list.find(({ goods_type }) => goods_type !== 4)!
    server.reply('user/getConfig', { def_lp_list: [{ ...bag, sku_id: bag.sku_list[0].sku_id }] })
    const app = await openOrders(([site]) => {
      for (const goods of site.shop_list[0].goods_list) for (const sku of goods.sku) sku.count = 6
      return [site]
    })
    const byDefault = total(app)
    for (let time = 0; time < 2; time++) await choose(app, 0, '增值服务', bag.title)
    expect(total(app)).toBe(byDefault)
  })

  test('a single coupon can be used by only one order', async () => {
    const app = await openOrders()
    const using = () => cards(app).map((card) => card.includes('-￥5'))
    for (const card of [0, 1]) await choose(app, card, /^优惠券/, '老客回馈券')
    expect(using()).toEqual([true, false])
    await choose(app, 0, /^优惠券/, '老客回馈券')
    await choose(app, 1, /^优惠券/, '老客回馈券')
    expect(using()).toEqual([false, true])
  })

  test("the info icon shows its courier's price table, which is loaded only once", async () => {
    const app = await openOrders()
    await app.tap(/^快递公司/, { nth: 0 })
    for (let time = 0; time < 2; time++) {
      await app.tap('圆通快递说明')
      expect(await app.answer('关 闭')).toMatch(/圆通快递.*10件 = 3.3元 \+ 10 x 1.1元/s)
    }
    expect(app.sent('getWpExplainV2')).toEqual([{ courier_id: '112' }])
  })

  test('"今日不提示" hides the stock tip for a day', async () => {
    const app = await openOrders(undefined, true)
    const save = vi.spyOn($user, 'saveCacheTime')
    await app.tap('今日不提示')
    expect(await app.answer('我已知晓')).toContain('广州站吊牌【CHENXIAO 轻奢】')
    expect(save.mock.calls).toEqual([['submitOrder_brand_prompt', 86400]])
  })

  test('choosing a courier renders only one of fifty cards', async () => {
    const app = await openOrders(([site]) => Array.from({ length: 50 }, () => site))
    await app.tap(/^快递公司/, { nth: 7 })
    await app.tap('圆通快递')
    // Each card calls this with its order whenever it is rendered.
    const asked = vi.spyOn(submission, 'isGiftOrder')
    await app.tap('确定')
    expect(cards(app)[7]).toContain('圆通快递')
    expect(new Set(asked.mock.calls.map(([order]) => order)).size).toBe(1)
  }, 30_000)
})

test("orders from Douyin need their number; another source resets a courier that takes only Douyin's", async () => {
  const app = await openOrders(([site]) => [site])
  await pickAddress(app, '收藏地址', '林婉清')
  await comeFrom(app, '抖音')
  expect(await app.answer('我已知晓')).toContain('抖店订单编号')
  await chooseCourier(app, 0, '中通抖音专线')
  await app.type('请输入来源订单号', '  ')
  await app.tap('立即支付')
  expect(app.toast()).toBe('`广州`订单来源为”抖音“，需填写正确的来源单号！')

  await comeFrom(app, '快手')
  expect(await app.answer('确认使用')).toContain('广州站 的 中通抖音专线 不支持当前所选"快手"来源')
  await app.tapAgain('立即支付')
  expect([app.toast(), app.sent(CREATE)]).toEqual(['请选择快递公司！', []])
})

test('if loading fails, the button of the failure panel loads everything again', async () => {
  server.fail('getCouponList')
  const app = await openOrders()
  expect([app.isMasked(), app.text().includes('立即支付')]).toEqual([false, false])
  await app.tap('重新加载')
  expect(cards(app)).toHaveLength(2)
})
