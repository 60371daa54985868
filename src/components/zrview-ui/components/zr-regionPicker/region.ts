type Id = number | string

/** A province with its cities, or a city with its districts. */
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

/** 0 and "" stand for a level that isn't chosen. */
export interface RegionRecord {
  province_id: Id
  province: string
  city_id: Id
  city: string
  district_id: Id
  district: string
}
