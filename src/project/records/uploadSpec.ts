/** A product's specs, such as 颜色 and 尺码, and its SKUs, one for each combination of their values. */
import type { Id, Money } from './common'

/** A value from the platform's own list. `value` is its id there. */
export interface StandardValue {
  name: string
  value: Id
  value_pic?: { type: string; value: string }
}

/** Standard values under a heading, such as the shades of a colour. */
export interface StandardGroup {
  id: Id
  name: string
  value: Id
  list: StandardValue[]
}

/** A value of a product's spec. */
export interface UploadSpecValue {
  value: string
  value_id: Id
  /** The address of its picture, or ''. */
  image: string
  spec_id?: Id
  spec_name?: string
  w?: number
  h?: number
  /** Only on JD: all its pictures. `image` is the first. */
  image_list?: string[]
  unit_num?: number | string
  unit_value?: string
  remark?: string
}

/** `property_type` of a spec: which of its fields has the platform's standard values. */
export const specKind = {
  none: 0,
  /** `property_values` */
  flat: 1,
  /** `property_groups` */
  grouped: 2,
} as const

export interface UploadSpec {
  spec_id: Id
  spec_name: string
  /** 1: its values have pictures. */
  is_upload_image: number
  /** The platform has defined it, so the user can't remove it. */
  is_lock?: boolean
  /** The user may add values that aren't in the platform's list. */
  support_diy: boolean
  /** A `specKind`. */
  property_type?: number
  property_values: StandardValue[]
  property_groups: StandardGroup[]
  /** Only on Taobao. */
  property_groups_field: { id: Id; name: string; type: string }[]
  list: UploadSpecValue[]
  /** The position among the goods' specs of the one that has filled it. Platforms can have another order. */
  source_position?: number
  /** What the goods call those values that were renamed to standard ones. */
  source_names?: Record<string, string>
  /** This and the rest only on JD. */
  property_id?: Id
  property_unit_id?: Id
  property_unit_list?: unknown[]
  unit_num?: number | string
  unit_value?: string
}

/** A spec that the user may add. */
export interface SpecCandidate {
  spec_id: Id
  spec_name: string
  values?: StandardValue[]
}

/** What a category demands of the specs, as the editor needs it. Each platform's converter adds its own fields. */
export interface ProductSpecRule {
  max_spec_num_limit: number
  /** The user may add specs. */
  support_property_diy: boolean
  /** The user may name them freely. Otherwise he chooses from `custom_spec_details`. */
  support_custom_input?: boolean
  required_spec_details: unknown[]
  custom_spec_details: SpecCandidate[]
}

export interface SkuSpec {
  spec_id: Id
  spec_name: string
  /** The platform's id of the value; 0 or -1 until it is looked up during the upload. */
  value_id: Id
  value: string
  unit_num: number | string
  unit_value: string
}

/** Prices are in yuan and not rounded. Those that the user has typed are texts. */
export interface UploadSku {
  /** Its values joined by "_", but with only one spec it can be the goods' own text. So find SKUs by `specs`. */
  key_name: string
  /** Wholesale price. */
  price: number
  /** Supply price; on Pinduoduo the group price. */
  sku_d_price: Money
  /** Sale price. */
  sku_price: Money
  store_count: number
  /** The market can't deliver it. So it has no stock, unless the user sets some for this SKU alone. */
  is_sold_out?: boolean
  sku_code: string
  /** Its value in each spec, in the order of the specs. */
  specs: SkuSpec[]
  image: string
  /** The result of the last check. A price below the wholesale price is a warning. */
  status: '' | 'warning' | 'error'
}
