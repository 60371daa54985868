type Id = number | string

/** A province with its cities, a city with its districts, or a district. */
export interface RegionNode {
  id: Id
  name: string
  children?: RegionNode[]
}

export interface RegionIds {
  province_id?: Id | null
  city_id?: Id | null
  district_id?: Id | null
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
