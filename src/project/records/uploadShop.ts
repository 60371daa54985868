import type { Fields } from '@/common/shape'
import type { Id } from './common'

/** A shop of the user as the upload's shop list sends it. */
export interface SourceShop {
  /** Sent as `shop_id`. */
  id: Id
  /** Its id on the platform. */
  shop_id: Id
  shop_name: string
  pt_id: Id
  is_default: number
  /** 1: it holds these goods already. */
  is_up?: number
  brand: string
  brand_id?: Id
  /** Its freight template. */
  template_id?: Id
  template_name: string
}

export const sourceShopShape: Fields<SourceShop> = {
  shop_name: 'text',
  is_default: 'number',
  is_up: 'number',
  brand: 'text',
  template_name: 'text',
}

export interface FreightTemplate {
  template_id: Id
  template_name: string
  template_valuation?: Id
}

/** Something that a shop has several of at its platform, and the goods need one: a delivery promise, a logistics plan. */
export interface ShopPlan {
  id: Id
  name: string
}

export interface Brand {
  brand_id: Id
  name_cn: string
  name_en: string
}

/** A picture that gets the shop's watermark; `type` is its `pictureKind`. */
export interface WaterImage {
  type: number
  image: string
  checked?: boolean
}

export interface WaterImageConfig {
  def_water_image?: string
  /** Its opacity, in percent. */
  water_image_transparency?: number | string
}

/** A shop on the upload page, with what the user has set for it. Platforms add fields of their own. */
export interface UploadShop extends SourceShop {
  checked: boolean
  /** It can't be used; `msg` tells why. */
  disable: boolean
  msg: string
  /** Its rows are unfolded. */
  show: boolean
  goods_title: string
  template_list: FreightTemplate[]
  template_valuation?: Id
  /** Kilograms or cubic metres, where its freight template charges by them. */
  template_value: number
  brand_list: Brand[]
  search_brand_key: string
  water_image_list: WaterImage[]
  /** Absent until it is asked for. */
  water_image_config?: WaterImageConfig
}

/** Why a platform does not answer for a shop, from the message of the failed call. */
export function shopRefusalText(msg: string): string {
  if (/非法或过期的SessionKey参数|授权已被关闭/.test(msg)) return '店铺授权已被关闭，请重新授权后再使用！'
  if (msg.includes('access_token不存在')) return '店铺授权已过期，请重新授权后再使用！'
  return msg.replace(/^系统:/, '') ? msg : '加载异常，请联系客服处理！'
}
