type Id = number | string

/** A province with its cities, a city with its districts, or a district. */
export interface RegionNode {
  id: Id
  name: string
  children?: RegionNode[]
}

/** What the user has chosen. For a level without a choice, the id is 0 and the name ''. */
export interface RegionRecord {
  province_id: Id
  province: string
  city_id: Id
  city: string
  district_id: Id
  district: string
}

export const toRegionRecord = (
  province?: RegionNode,
  city?: RegionNode,
  district?: RegionNode,
): RegionRecord => ({
  province_id: province?.id ?? 0,
  province: province?.name ?? '',
  city_id: city?.id ?? 0,
  city: city?.name ?? '',
  district_id: district?.id ?? 0,
  district: district?.name ?? '',
})
