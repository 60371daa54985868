/*
 * Checks which service rows a goods record gets from its return policy and seller settings, and
 * which of them carry the warning of 沙河.
 */
import { expect, test } from 'vitest'
import type { GoodsDetails } from '@/project/records/goods'
import { serviceRows } from './goodsInfo'

/**
 * serviceRows adds these two without a condition, after all the others.
 */
const ALWAYS = ['一件代发', '极速退款']
const rows = (goods: Partial<GoodsDetails>, site = 1) => serviceRows(goods as GoodsDetails, site)

test.each<[Partial<GoodsDetails>, string[]]>([
  [{ refund_type: 0 }, ['不支持退换货']],
  [{ refund_type: 1 }, ['支持退换货(开孔不可退)']],
  [{ refund_type: 2 }, []],
  [{ refund_type: 99, refund_additional: '0.00' }, []],
  [
    { refund_type: 100, seller_service: { is_hold_refund_rate: 100, print_type: 1 }, refund_additional: 8 },
    ['支持退换货', '自主打单', '需收档口退货费'],
  ],
])('the services of %o', (goods, titles) => {
  expect(rows(goods).map(({ title }) => title)).toEqual([...titles, ...ALWAYS])
})

test('only the terms for returns at 沙河 contain its warning', () => {
  // The returns row comes first, so index 0 picks it. Policies 0 and 1 have a row too, but with
  // texts that take no warning.
  const warned = [0, 1, 100, 120].map((refund_type) =>
    rows({ refund_type }, 5)[0]!.content.includes('[沙河站]'),
  )
  expect(warned).toEqual([false, false, true, true])
  expect(rows({ refund_type: 100 })[0]!.content).not.toContain('[沙河站]')
})
