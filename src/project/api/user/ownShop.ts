/** The user's own stall, and his application for one. */
import type { Id, Loose } from '../../records/common'
import type { ShopTag } from '../../records/shop'
import {
  shopApplicationShape,
  type ShopApplicationForm,
  type ShopOpenApplyItem,
} from '../../records/shopApplication'
import { get, post, reads, upload } from '../calls'

export const ownShop = {
  loadShopApplyInfoDatas: () =>
    get<ShopOpenApplyItem>('v1/seller/getOpenInfo').then(reads(shopApplicationShape)),
  /** Sends a new application, or with `edit` 1 changes the one that the user has sent. */
  applyShop: (params: ShopApplicationForm & { site_id: Id; open_id?: Id }, edit?: number) =>
    post(edit === 1 ? 'v1/seller/editOpen' : 'v1/seller/saveOpen', params),
  uploadShopImage: (filePath: string) =>
    upload<{ img_path: string }>('savePic', filePath, 'file_upload', { formData: { type: 'user' } }).then(
      reads({ img_path: 'text' }, 'img_path'),
    ),
  loadShopInfoDatas: (site?: string) => get<Loose>('v1/seller/getSellerInfo', {}, site),
  loadShopScopeDatas: (site?: string) =>
    get<{ scope: { scope_lv: number } }>('v1/seller/indexData', {}, site),
  loadShopTagDatas: (site?: string) => get<ShopTag[]>('v1/seller/getSellerTag', {}, site),
}
