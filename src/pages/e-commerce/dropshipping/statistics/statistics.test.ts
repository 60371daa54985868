// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server } from '@/testing/app'

test('a shop that comes as null is left out, and the filter stays usable', async () => {
  const app = await openApp('/pages/e-commerce/dropshipping/statistics/statistics')
  // The null stands before the real shop, so the page has to skip it and still offer the second
  // entry. `isMasked` shows that no mask stays behind.
  server.refuse('getOrderShopList', {
    status: 1,
    list: [null, { pt_shop_id: 7, pt_shop_name: '小码女生衣橱' }],
  })
  await app.tapBarButton()
  await app.tapInTurn('关联平台:', '抖音', '确定')
  expect(app.isMasked()).toBe(false)
  await app.tap('来源店铺:')
  expect(app.text()).toContain('小码女生衣橱')
})
