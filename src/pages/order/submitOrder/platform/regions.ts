/** Platform orders can come with the names of their region, but without its ids. */
import { parse } from '@/common/address'
import { withRegionIds } from '@/components/address/regionTree'
import type { PtOrderItem } from '@/project/records/platformOrder'
import { $user } from '@/project/user'
import { hasRegion } from '../core/submission'

const NO_TREE = '省市区获取失败，请重试！'
export const NO_MATCH = '省市区匹配失败，请重试'

/** The region that the street begins with: either the whole of it, or only the district. */
async function regionInStreet({ province, city, receiver_address1 }: PtOrderItem) {
  const whole = await parse(receiver_address1)
  return whole.area ? whole : parse(`${province}${city}${receiver_address1}`)
}

/** Finds the region ids of the orders that lack them. The card of an order without a match shows an error. */
export async function matchRegions(orders: (PtOrderItem & { order_error_msg?: string })[]): Promise<void> {
  const unmatched = orders.filter((order) => !hasRegion(order))
  if (!unmatched.length) return
  const tree = await $user.loadAddressRegion().catch(() => undefined)
  for (const order of unmatched) {
    const street = await regionInStreet(order).catch(() => undefined)
    if (tree) Object.assign(order, withRegionIds(tree, order, { ...street, district: street?.area }))
    order.order_error_msg = hasRegion(order) ? '' : tree ? NO_MATCH : NO_TREE
  }
}
