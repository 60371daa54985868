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

/** All in which one platform's submission differs from another's. */
export interface SubmitSteps<Form extends UploadForm = UploadForm> {
  checks: CheckRules<Form>

  /** Whether the user is asked about the goods' video, or it is always left out. */
  video: 'asks' | 'never'
  /** Where the transfer makes a material of the video, which the product can't name. Repeated by itself when it fails. */
  finishVideo?(material_id: Id, shop: ShopOf<Form>, calls: UploadCalls): Promise<VideoInShop>

  /** Gives the SKUs' spec values their ids, once a run. `shop` is the run's first. */
  settleValueIds?(datas: UploadDatas, shop: ShopOf<Form>, calls: UploadCalls): void | Promise<void>

  /** The pictures go into a folder, which is made first. */
  folder: boolean
  /** The white-background and the vertical pictures are transferred too. */
  extraPictures: boolean
  /** In place of each SKU's picture. */
  skuPictures?(datas: UploadDatas): PlannedPicture[]
  /** What a transfer says when there is no folder, or no watermark. Usually nothing. */
  transferDefaults?: Pick<PictureTransfer, 'spaceId' | 'water_image_url'>
  /** Where the reply to a picture's transfer names its address in the shop. */
  addressField: 'url' | 'image_url'

  /** The product for one shop, and what goes beside it. */
  payload(
    form: Form,
    shop: ShopOf<Form>,
    task: UploadTask,
  ): Omit<GoodsUpload, 'pt_id' | 'goods_id' | 'shop_id'>
  /** Goes out with each shop's product. Nobody waits for it, and its failure is not told. */
  besideGoods?(form: Form, shop: ShopOf<Form>, calls: UploadCalls): Promise<void>
  /** Puts the platform's refusal in plainer words. */
  failureText?(msg: string, form: Form): string
}
