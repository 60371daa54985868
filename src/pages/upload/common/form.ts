import type { Id } from '@/project/records/common'
import {
  pictureKind,
  type ChosenCategory,
  type PictureKind,
  type PictureRule,
  type UploadDatas,
  type UploadGoodsItem,
  type UploadRules,
  type UploadShop,
} from '@/project/records/upload'
import type { CategoryLoad } from './categoryParts'

/** The form of an upload page: what was loaded and what the user has entered. It is checked and sent as it is. */
export interface UploadForm<
  Service = unknown,
  Shop extends UploadShop = UploadShop,
  Rules extends UploadRules = UploadRules,
> {
  /** A `goodsSource`. */
  type: number
  /** The site of the user's own goods; empty for goods of the market. */
  site_code: string
  goods_id: Id
  dataItem: UploadGoodsItem
  uploadDatas: UploadDatas
  uploadRules: Rules
  shopList: Shop[]
  serviceDatas: Service
  /** The first category, whose loading starts before the form is shown. */
  firstCategory?: { cate_id: Id; shop: UploadShop; load: CategoryLoad }
  /** The categories that the platform recommends for the goods. Undefined without a reply. */
  prediction?: { id: Id; categories: ChosenCategory[] }
}

const ruleNames = {
  [pictureKind.main]: 'goods_images_rule',
  [pictureKind.detail]: 'desc_images_rule',
  [pictureKind.spec]: 'sku_images_rule',
  [pictureKind.vertical]: 'vertical_image_rule',
  [pictureKind.white]: 'baidi_image_rule',
} as const

export const pictureRule = ({ uploadRules }: UploadForm, kind: PictureKind): PictureRule =>
  uploadRules[ruleNames[kind]]
