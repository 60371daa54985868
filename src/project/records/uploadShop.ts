import type { Fields } from '@/common/shape'
import type { Id } from './common'

/** One of the user's shops, as the server lists it for an upload. */
export interface SourceShop {
  /** Sent as `shop_id`. */
  id: Id
  /** The shop's id on its platform. */
  shop_id: Id
  shop_name: string
  pt_id: Id
  is_default: number
  /** 1: these goods have been listed in it before. */
  is_up?: number
  brand: string
  brand_id?: Id
  /** The freight template. */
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

/** A choice that the shop has defined on its platform, such as a delivery promise or a logistics plan. */
export interface ShopPlan {
  id: Id
  name: string
}

export interface Brand {
  brand_id: Id
  name_cn: string
  name_en: string
}

/** A picture that can get the shop's watermark. `type` is its `pictureKind`. */
export interface WaterImage {
  type: number
  image: string
  checked?: boolean
}

export interface WaterImageConfig {
  def_water_image?: string
  /** The watermark's opacity in percent. */
  water_image_transparency?: number | string
}

/** A shop on the upload page, with the settings for this upload. Some platforms add fields. */
export interface UploadShop extends SourceShop {
  checked: boolean
  /** It can't be used. `msg` says why. */
  disable: boolean
  msg: string
  /** Its settings are unfolded. */
  show: boolean
  goods_title: string
  template_list: FreightTemplate[]
  template_valuation?: Id
  /** Weight in kilograms or volume in cubic metres, if the freight template charges by it. */
  template_value: number
  brand_list: Brand[]
  search_brand_key: string
  water_image_list: WaterImage[]
  /** Missing until it is loaded. */
  water_image_config?: WaterImageConfig
}

/** The text for the user when a platform refuses a shop, from the message of the failed call. */
export function shopRefusalText(msg: string): string {
  if (/非法或过期的SessionKey参数|授权已被关闭/.test(msg)) return '店铺授权已被关闭，请重新授权后再使用！'
  if (msg.includes('access_token不存在')) return '店铺授权已过期，请重新授权后再使用！'
  return msg.replace(/^系统:/, '') ? msg : '加载异常，请联系客服处理！'
}
