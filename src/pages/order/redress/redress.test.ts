// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp } from '@/testing/app'

// Without a choice the request has no `site_id` key at all, and tapping a site loads the list
// again with one. `in` tells a missing key from an empty value.
test('the list can be filtered by site, and a card opens its claim', async () => {
  const app = await openApp('/pages/order/redress/redress')
  expect(app.text()).toMatch(/申请金额:\s*15\.00 元.*理赔金额:\s*12\.50 元/)
  await app.tap('杭州')
  expect(app.sent('orderQualityService/getList').map((query) => 'site_id' in query)).toEqual([false, true])
  expect(app.texts('.zr-card')).toEqual([expect.stringContaining('【杭州站】')])
  await app.tap('理赔详情')
  expect(app.top().query).toEqual({ id: '803' })
})

// Claim 801 is granted and shows the paid amount in place of the requested one. Claim 802 isn't,
// so nothing about a payout may appear.
test.each([
  [801, /理赔金额\s*￥12\.50\s*理赔时间.*申请附件/, /申请金额/],
  [802, /申请金额\s*￥15\.00/, /理赔金额|理赔时间|申请附件/],
])('claim %i shows the paid amount only when it has been granted', async (id, shown, missing) => {
  const app = await openApp('/pages/order/redress/details/details', { query: { id } })
  expect(app.text()).toMatch(shown)
  expect(app.text()).not.toMatch(missing)
})
