// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { launchApp, openApp, server } from '@/testing/app'

/** Opens the goods page with some fields of its record replaced. */
const openGoods = (odd: object) =>
  openApp('/pages/goods/details/details', {
    query: { id: 10001 },
    before: async () => {
      const { data } = await $api.goods.loadGoodsDetail({ goods_id: 10001 })
      const shop_info = { ...data.shop_info, shop_name: '一号档口' }
      server.reply('getGoodsInfo', { ...data, title: '碎花裙', shop_info, ...odd })
    },
  })

test.each<object>([
  { create_time: null, update_time: null },
  { goods_image: null, image_desc: [null], attrs: {}, activity_info: [null], seller_service: [] },
  { goods_site_info: null, specs: [] },
  { goods_type: '1', is_order: '1', xj_time: '0' },
])('goods with %j are drawn with their stall and can be bought', async (odd) => {
  const app = await openGoods(odd)
  await expect.poll(app.text).toContain('一号档口')
  expect(app.text()).toMatch(/碎花裙.*加入代发车/s)
})

test.each([
  ['0', false],
  ['1', true],
])('goods with is_colGoods %j are a favourite: %s', async (is_colGoods, isFavourite) => {
  const app = await openGoods({ is_colGoods })
  await expect.poll(app.text).toContain('碎花裙')
  expect(app.text().includes('已收藏')).toBe(isFavourite)
})

test('without goods in the reply, nothing can be bought', async () => {
  server.reply('getGoodsInfo', [])
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  await expect.poll(app.toast).toBe('应用:服务器返回的数据无法识别')
  expect(app.text()).not.toContain('加入代发车')
})

test('the home tab opens although its lists contain null', async () => {
  const site = { id: 1, site_id: '1', site_code: 'www', site_name: '广州' }
  server.reply('getSiteGroupList', [{ id: 1, site: [null, site] }])
  server.reply('getTjGoodsList', { 0: null, 1: { id: 7, title: '碎花裙', price: '9', create_time: null } })
  server.reply('getShopList', [null, { id: 1, shop_name: null, goods: null, main_cate: [null] }])
  const app = await launchApp({ real: /tabbar\/home/ })
  await expect.poll(app.text).toContain('碎花裙')
  expect($user.getSites()).toMatchObject([{ ...site, site_id: 1 }])
})
