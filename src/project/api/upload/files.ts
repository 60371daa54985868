/** Uploading pictures and videos, and sending them on to a shop. */
import { optional } from '@/common/shape'
import type { Id } from '../../records/common'
import { ask, reads, transfer, upload as sendFile } from '../calls'
import type { OfShop } from './params'

/** Tells the image server to send a picture or a video on to a shop. */
export interface PictureTransfer extends OfShop {
  /** The folder in the shop's picture space, on platforms that have folders. */
  spaceId?: Id
  goodsId: Id
  goodsSn: string
  imageUrl: string
  imageName: string
  imageType: number
  water_image_url?: string
}

/** A folder in a shop's picture space for the pictures of some goods. */
export interface ShopFolder extends OfShop {
  goods_sn: string
  seller_name: string
}

interface TransferredVideo {
  url?: string
  id?: Id
  /** Only from Douyin, in place of the other two. */
  material_id?: Id
}

export const files = {
  uploadImageToTemp: (filePath: string) =>
    sendFile<{ image_url: string }>('saveTmpImg', filePath, 'file_upload', {
      formData: { thumb_size: 400 },
    }).then(reads({ image_url: 'text' })),
  uploadVideoToTemp: (filePath: string) =>
    sendFile('saveTmpImg', filePath, 'file_upload', { fileType: 'video' }),
  createImageFolderToPlatform: (params: ShopFolder) =>
    ask<{ id: Id } | undefined>('pt/upGoods/createFolder', params).then(reads(optional({}))),
  getImageSpaceToPlatform: (params: OfShop) => ask('/pt/upGoods/getPictureSpace', params),
  /** Some platforms return `url`, others `image_url`. */
  uploadImageToPlatform: (params: PictureTransfer) =>
    transfer
      .ask<{ image_url?: string; url?: string }>('upPtImg', params)
      .then(reads({ image_url: 'text', url: 'text' })),
  uploadVideoToPlatform: (params: PictureTransfer) =>
    transfer.ask<TransferredVideo>('upPtVideo', params).then(reads({ url: 'text' })),
  uploadWaterImage: (filePath: string) =>
    sendFile<{ img_path: string }>('saveWaterImage', filePath, 'file_upload').then(
      reads({ img_path: 'text' }),
    ),
}
