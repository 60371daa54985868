// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { hideToast } from '@/platform'
import { hideAllMasks } from '@/platform/pages/mask'
import { $api } from '@/project/api'
import { platformCode } from '@/project/records/platforms'
import { $user } from '@/project/user'
import { openApp, server, type Screen } from '@/testing/app'
import { pickAddress } from '@/testing/demo'

/** The loading mask ends after 25 seconds, or when the user comes back to the app. */
async function outlastMask(app: Screen): Promise<void> {
  // A request that the server holds stays pending after the mask has gone, so taps reach the form
  // while the order is still being sent.
  hideAllMasks()
  await app.settle()
}

async function openGifts(): Promise<Screen> {
  const app = await openApp('/pages/e-commerce/dropshipping/order/order', {
    query: { platform: platformCode.douyin },
    real: /submitGiftOrder/,
  })
  await app.tap(/^订单号: \d+0001$/)
  await app.tap('礼品代发')
  return app
}

async function openManual(): Promise<Screen> {
  const app = await openApp('/pages/order/submitOrder/submitOrder', {
    // The form takes its lines from the saved content, so this has to be finished before the page
    // opens.
    async before() {
      $user.saveCacheTime('submitOrder_brand_prompt', 60)
      const stalls = (await $api.shopCart.loadShopCart({ page: 1 })).rows
      const stall = stalls.find(({ site_info }) => site_info?.site_code === 'www')
      const site = { site_id: 1, site_name: '广州', site_code: 'www', shop_list: [stall] }
      await $user.saveSubmitOrderContent([site], 8)
    },
  })
  await pickAddress(app, '收藏地址', '林婉清')
  return app
}

test("a sheet that was open when the order was sent can't change it any more", async () => {
  const app = await openManual()
  await app.tap(/^快递公司/)
  await expect.poll(() => app.texts('.zr-sheet')).toHaveLength(1)
  const release = server.hold('saveOrderV2')
  // The user has tapped the button before the sheet had opened.
  await app.wrapper.findAll('.zr-bottom-bar .zr-button')[1].trigger('click')
  await app.settle()
  await outlastMask(app)
  // Read after sending and before the choice in the sheet, so that an equal text afterwards proves
  // that the choice was dropped.
  const [card] = app.texts('.submit-order-item')
  await app.tap('圆通快递')
  await app.tap('确定')
  expect([app.toast(), ...app.texts('.submit-order-item')]).toEqual(['订单已提交，本次修改未生效！', card])
  release()
  await app.settle()
})

test("an order can't be changed until the reply has come, and can be changed again after a refusal", async () => {
  const app = await openManual()
  const release = server.hold('saveOrderV2')
  server.refuse('saveOrderV2', { msg: '库存不足' })
  await app.tap('立即支付')
  await outlastMask(app)
  await app.tap(/^快递公司/)
  expect(app.texts('.zr-sheet')).toEqual([])
  await app.tap('收藏地址')
  expect([app.toast(), app.top().route]).toEqual([
    '订单正在提交，请稍候！',
    'pages/order/submitOrder/submitOrder',
  ])
  // The next tap must show the same text again, so a toast left over from above would let that
  // check pass without a new one.
  hideToast()
  await app.tapAgain('立即支付')
  expect(app.toast()).toBe('订单正在提交，请稍候！')

  release()
  await app.settle()
  // The refusal ends the submission, and its dialog is closed before the form is used again.
  await app.answer('确定')
  await app.tap(/^快递公司/)
  await expect.poll(() => app.texts('.zr-sheet')).toHaveLength(1)
})

test("the gift of an order can't be changed while it is being sent", async () => {
  const app = await openGifts()
  await app.tap('批量设置', { nth: 0 })
  // Taken with the first gift chosen, so a second gift accepted during sending would show up as a
  // different total.
  const [total] = app.texts('[data-test=total]')
  const release = server.hold('setDf')
  server.refuse('setDf', { msg: '库存不足' })
  await app.tap('立即支付')
  await outlastMask(app)
  await app.tap('批量设置', { nth: 1 })
  expect([app.toast(), ...app.texts('[data-test=total]')]).toEqual(['订单正在提交，请稍候！', total])
  expect(app.texts('.zr-number-box')).toEqual([])
  // Let the request end: until then its platform order counts as being ordered, also in the next test.
  release()
  await app.settle()
})

test('gifts of another site get a courier that takes orders from the platform', async () => {
  // On all sites but the first, the default courier takes only orders from Taobao.
  const bound = /("id":21,[^{}]*"is_scene":)0,"pt_list":\[\](,[^{}]*"site_id":(?!1}))/g
  // The pattern has just two groups, so $11 means group 1 followed by the digit 1, not group 11.
  // Thus "is_scene":0,"pt_list":[] becomes "is_scene":1,"pt_list":[2]. Excluding braces keeps a
  // match within one object, and the lookahead spares objects that end in "site_id":1. It is set
  // before the app opens, so that the first load is changed too.
  server.distort = (content) =>
    JSON.parse(JSON.stringify(content).replace(bound, '$11,"pt_list":[2]$2')) as object
  const app = await openGifts()
  await app.tap('切换站点')
  await app.tap('普宁')
  await app.tap('确定')
  await app.tap('批量设置', { nth: 0 })
  expect(app.texts('.submit-order-item')).toEqual([expect.stringContaining('申通礼品件')])
})

test("prices that couldn't be loaded for another site are loaded again with the next gift", async () => {
  const app = await openGifts()
  await app.tap('切换站点')
  await app.tap('普宁')
  await app.tap('确定')
  // Set after the switch of site and before a gift is chosen, because choosing one loads the
  // prices. The failure is used up by the first gift, so the second one gets them and can show 3.5
  // 元.
  server.fail('getWpYfListSite')
  await app.tap('批量设置', { nth: 0 })
  expect(app.text()).toContain('加载失败')
  await app.tap('批量设置', { nth: 1 })
  expect(app.text()).toContain('中通礼品件 3.5 元')
})
