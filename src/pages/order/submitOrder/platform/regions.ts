/** Platform orders can come with the names of their region only. */
import { parse, type ParsedAddress } from '@/common/address'
import type { PtOrderItem } from '@/project/records/platformOrder'
import type { Region } from '@/project/records/site'
import { $user } from '@/project/user'
import { hasRegion, type Receiver } from '../core/submission'

const NO_TREE = '省市区获取失败，请重试！'
export const NO_MATCH = '省市区匹配失败，请重试'

type Names = Pick<PtOrderItem, 'province' | 'city' | 'district'>

/** The fields that could be matched. `parsed`, read from the street address, helps where the order's names fail. */
export function matchRegionByOrder(
  tree: Region[],
  order: Names,
  parsed?: Pick<ParsedAddress, 'city' | 'area'>,
): Partial<Receiver> {
  const named = (nodes: Region[] = [], ...names: (string | undefined)[]) =>
    names.map((wanted) => nodes.find(({ name }) => name === wanted)).find(Boolean)

  const province = named(tree, order.province, `${order.province}市`)
  if (!province) return {}
  const found: Partial<Receiver> = { province_id: province.id, province: province.name }
  const city = named(province.children, order.city, parsed?.city)
  if (!city) return found
  const district = city.children?.length
    ? named(city.children, order.district, parsed?.area)
    : { id: 0, name: '' }
  return {
    ...found,
    city_id: city.id,
    city: city.name,
    ...(district && { district_id: district.id, district: district.name }),
  }
}

/** Gives the orders without ids theirs. One that stays without says so on its card. */
export async function matchRegions(orders: (PtOrderItem & { order_error_msg?: string })[]): Promise<void> {
  const open = orders.filter((order) => !hasRegion(order))
  if (!open.length) return
  const tree = await $user.loadAddressRegion().catch(() => undefined)
  for (const order of open) {
    const text = [order.receiver_name1, order.receiver_phone1, order.receiver_address1].join(' ')
    if (tree) Object.assign(order, matchRegionByOrder(tree, order, (await parse(text).catch(() => []))[0]))
    order.order_error_msg = hasRegion(order) ? '' : tree ? NO_MATCH : NO_TREE
  }
}
