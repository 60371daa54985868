// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp } from '@/testing/app'

test('a hundred coupons are loaded at a time, and those for one platform name it', async () => {
  const app = await openApp('/pages/mine/coupon/coupon')
  // The page and the limit go out as texts, and a second request during loading would make this
  // exact list fail.
  expect(app.sent('getCouponList')).toEqual([{ page: '1', limit: '100' }])
  expect(app.texts('.zr-card .zr-secondary')).toEqual(
    expect.arrayContaining(['全部订单通用', '限抖音代发订单使用']),
  )
})
