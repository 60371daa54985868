// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { PtOrderItem } from '@/project/records/platformOrder'
import { openPart } from '@/testing/part'
import { matchRegions } from './regions'

// In the first row the street names only the district, in the second the whole region. These are
// the two forms that `regionInStreet` tries.
test.each([
  ['江苏省 南京市 其他', '鼓楼区中山路1号', '江苏省 南京市 鼓楼区'],
  ['江苏省 其他 其他', '江苏省南京市鼓楼区中山路1号', '江苏省 南京市 鼓楼区'],
  // The street is named after a district, but is in another one.
  ['浙江省 杭州市 其他', '滨江大道1号', '浙江省 杭州市 其他'],
])('an order to "%s", %s goes to %s', async (region, receiver_address1, expected) => {
  const [province, city, district] = region.split(' ')
  const order = { province, city, district, receiver_address1 } as PtOrderItem
  await openPart(() => undefined)
  // The ids and names are written into the order itself, so the same object is checked afterwards.
  await matchRegions([order])
  expect([order.province, order.city, order.district].join(' ')).toBe(expected)
})
