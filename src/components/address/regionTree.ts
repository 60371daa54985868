import {
  toRegionRecord,
  type RegionNode,
  type RegionRecord,
} from '@/components/zrview-ui/components/zr-regionPicker/region'

export type RegionNames = Partial<Pick<RegionRecord, 'province' | 'city' | 'district'>>

const SUFFIX = /(?:特别行政区|自治[区州县旗]|地区|林区|[省市区县旗盟州])$/

/** The name without "省", "市" and the like. */
const stemOf = (name: string): string => name.replace(SUFFIX, '')

/** "新疆" is short for "新疆维吾尔自治区", and "延边州" for "延边朝鲜族自治州". */
const isShortFor = (short: string, name: string): boolean =>
  /自治.$/.test(name) && stemOf(short).length > 1 && name.startsWith(stemOf(short))

const isSamePlace = (one: string, other: string): boolean =>
  stemOf(one) === stemOf(other) ||
  stemOf(one) === other ||
  one === stemOf(other) ||
  isShortFor(one, other) ||
  isShortFor(other, one)

/** Prefers the exact name, and else takes the only similar one: "和田" could be 和田市 or 和田县, so it is neither. */
function findByName(regions: RegionNode[] = [], wanted = ''): RegionNode | undefined {
  const name = wanted.trim()
  if (!name) return undefined
  const alike = regions.filter((region) => isSamePlace(region.name, name))
  return alike.find((region) => region.name === name) ?? (alike.length === 1 ? alike[0] : undefined)
}

/** Some districts have no real city, and lists give them different ones: 石柱 is in "重庆市" or "县". */
function findCityOf(province: RegionNode | undefined, district = ''): RegionNode | undefined {
  const cities = province?.children?.filter(({ children }) => findByName(children, district)) ?? []
  return cities.length === 1 ? cities[0] : undefined
}

/**
 * Finds province, city and district by their names. From the first level that isn't found, names are '' and ids 0. If a
 * city or district of `names` isn't found, the one of `others` is tried.
 */
export function findRegion(tree: RegionNode[], names: RegionNames, others: RegionNames = {}): RegionRecord {
  const province = findByName(tree, names.province)
  const named = findByName(province?.children, names.city) ?? findByName(province?.children, others.city)
  const hasOwnCity = named && named.name !== province?.name
  const city = (hasOwnCity ? undefined : findCityOf(province, names.district)) ?? named
  const district = findByName(city?.children, names.district) ?? findByName(city?.children, others.district)
  return toRegionRecord(province, city, district)
}

/** Adds the ids to a region that has only names. A name that isn't found is kept, with the id 0. */
export function withRegionIds(tree: RegionNode[], names: RegionNames, others?: RegionNames): RegionRecord {
  const found = findRegion(tree, names, others)
  return {
    ...found,
    province: found.province || (names.province ?? ''),
    city: found.city || (names.city ?? ''),
    district: found.district || (names.district ?? ''),
  }
}
