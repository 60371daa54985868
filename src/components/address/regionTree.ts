import { requestError } from '@/common/errors'
import type { RegionNode, RegionRecord } from '@/components/zrview-ui/components/zr-regionPicker/region'
import type { Region } from '@/project/records/site'
import { $user } from '@/project/user'

/** An empty tree is a failure; the next call asks the server again. */
export async function loadRegionTree(): Promise<Region[]> {
  const tree = await $user.loadAddressRegion()
  if (!tree.length) throw requestError('地区数据加载失败，请重试！')
  return tree
}

type RegionNames = Partial<Pick<RegionRecord, 'province' | 'city' | 'district'>>

/** The nodes with these names, as far down as they are found. A municipality may be named without its "市". */
export function findRegion(tree: RegionNode[], names: RegionNames) {
  const province = tree.find(({ name }) => name === names.province || name === `${names.province}市`)
  const city = province?.children?.find(({ name }) => name === names.city)
  return { province, city, district: city?.children?.find(({ name }) => name === names.district) }
}

/** Gives a region that was stored by name its ids. A name that the tree lacks stays, with the id 0. */
export function regionByNames(tree: RegionNode[], names: Required<RegionNames>): Partial<RegionRecord> {
  if (!names.province || !names.city || !names.district) return {}
  const { province, city, district } = findRegion(tree, names)
  return {
    province: province?.name ?? names.province,
    province_id: province?.id ?? 0,
    city_id: city?.id ?? 0,
    district_id: district?.id ?? 0,
  }
}
