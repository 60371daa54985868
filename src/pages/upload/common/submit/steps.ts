import type { $api } from '@/project/api'
import type { PictureTransfer } from '@/project/api/upload/files'
import type { GoodsUpload } from '@/project/api/upload/submission'
import type { Id } from '@/project/records/common'
import type { UploadDatas } from '@/project/records/upload'
import type { UploadForm } from '../form'
import type { ShopOf } from '../platform'
import type { CheckRules } from './checks'
import type { PlannedPicture, UploadTask, VideoInShop } from './task'

export type UploadCalls = typeof $api.upload

/** What differs from platform to platform when goods are uploaded. The order of the steps is in `pipeline.ts`. */
export interface SubmitSteps<Form extends UploadForm = UploadForm> {
  checks: CheckRules<Form>

  /** `asks`: the user decides whether the goods' video is uploaded. `never`: it is left out. */
  video: 'asks' | 'never'
  /**
   * For a platform that turns an uploaded video into a material with another id. Returns how the product names the
   * video. If this step fails, it is repeated without uploading the video again.
   */
  finishVideo?(material_id: Id, shop: ShopOf<Form>, calls: UploadCalls): Promise<VideoInShop>

  /** Gives the SKUs' spec values the ids that the platform expects, once for all shops. `shop` is the first of them. */
  setValueIds?(datas: UploadDatas, shop: ShopOf<Form>, calls: UploadCalls): void | Promise<void>

  /** The pictures need a folder in the shop, which is created first. */
  needsFolder: boolean
  /** The white-background and the vertical pictures are uploaded too. */
  sendsExtraPictures: boolean
  /** The spec pictures to upload. Without it, those that the SKUs show. */
  skuPictures?(datas: UploadDatas): PlannedPicture[]
  /** What a picture's request contains if there is no folder or no watermark. Usually the field is missing then. */
  transferDefaults?: Pick<PictureTransfer, 'spaceId' | 'water_image_url'>
  /** The field of the reply that has the picture's address in the shop. */
  addressField: 'url' | 'image_url'

  /** The product for one shop in the platform's format, and the request's other fields. */
  payload(
    form: Form,
    shop: ShopOf<Form>,
    task: UploadTask,
  ): Omit<GoodsUpload, 'pt_id' | 'goods_id' | 'shop_id'>
  /** Another request that is sent along with each shop's product. Its failure is ignored. */
  notifyPlatform?(form: Form, shop: ShopOf<Form>, calls: UploadCalls): Promise<void>
  /** Replaces the platform's reason for a refusal by one that the user understands. */
  refusalText?(msg: string, form: Form): string
}
