/** A product's specs (颜色, 尺码) and the SKUs that their values combine to. */
import type { Id, Money } from './common'

/** A value that the platform offers; `value` is its id there. */
export interface StandardValue {
  name: string
  value: Id
  value_pic?: { type: string; value: string }
}

export interface StandardGroup {
  id: Id
  name: string
  value: Id
  list: StandardValue[]
}

export interface SpecValue {
  value: string
  value_id: Id
  /** Empty for none. */
  image: string
  spec_id?: Id
  spec_name?: string
  w?: number
  h?: number
  /** JD only: all its pictures, of which `image` is the first. */
  image_list?: string[]
  unit_num?: number | string
  unit_value?: string
  remark?: string
  /** Its text in the goods, when it was renamed to a standard value. */
  source_value?: string
  /** The place of its spec among the goods' specs, which a platform may order differently. */
  source_position?: number
}

export interface UploadSpec {
  spec_id: Id
  spec_name: string
  /** 1: its values carry pictures. */
  is_upload_image: number
  /** Its name and standard values are the platform's. */
  is_lock?: boolean
  /** It takes values beyond the standard ones. */
  support_diy: boolean
  /** 1: the standard values are a flat list; 2: they come in `property_groups`. */
  property_type?: number
  property_values: StandardValue[]
  property_groups: StandardGroup[]
  /** Taobao only. */
  property_groups_field: { id: Id; name: string; type: string }[]
  list: SpecValue[]
  /** JD only. */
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

/** What the spec editor needs of a category's rule; a platform's converter knows more fields. */
export interface ProductSpecRule {
  max_spec_num_limit: number
  /** The user may add specs. */
  support_property_diy: boolean
  /** He may name them freely, and not only choose from `custom_spec_details`. */
  support_custom_input?: boolean
  required_spec_details: unknown[]
  custom_spec_details: SpecCandidate[]
}

export interface SkuSpec {
  spec_id: Id
  spec_name: string
  /** The platform's id of the value; 0 or -1 until the upload finds it. */
  value_id: Id
  value: string
  unit_num: number | string
  unit_value: string
}

/** Prices are yuan and not rounded; they are texts once the user has typed them. */
export interface UploadSku {
  /** Its values joined by "_". With one spec it may be the goods' own text: find a SKU by its `specs`. */
  key_name: string
  /** Wholesale price. */
  price: number
  /** Supply price; on Pinduoduo the group price. */
  sku_d_price: Money
  /** Sale price. */
  sku_price: Money
  store_count: number
  sku_code: string
  /** One entry a spec, in their order. */
  specs: SkuSpec[]
  image: string
  /** The last check's verdict; a warning for a price below wholesale. */
  status: '' | 'warning' | 'error'
}
