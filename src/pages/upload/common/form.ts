import type { Id } from '@/project/records/common'
import {
  pictureKind,
  type PictureKind,
  type PictureRule,
  type UploadDatas,
  type UploadGoodsItem,
  type UploadRules,
  type UploadShop,
} from '@/project/records/upload'

/** All that an upload page has loaded and the user has set: what is checked and sent. */
export interface UploadForm<
  Service = unknown,
  Shop extends UploadShop = UploadShop,
  Rules extends UploadRules = UploadRules,
> {
  /** 1: the goods are in the user's own warehouse, at `site_code`. */
  type: number
  site_code: string
  goods_id: Id
  dataItem: UploadGoodsItem
  uploadDatas: UploadDatas
  uploadRules: Rules
  shopList: Shop[]
  serviceDatas: Service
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
