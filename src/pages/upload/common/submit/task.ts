/** The pictures and the video that a shop needs before the product can name them. */
import { notYetSent, transferName, type Transfer } from '@/components/upload/transferQueue'
import type { Id } from '@/project/records/common'
import { pictureKind, type UploadDatas, type UploadPicture, type UploadShop } from '@/project/records/upload'
import type { SubmitSteps } from './steps'

/** `imageType` of a video. Pictures have their `pictureKind`. */
export const VIDEO = 0

export { transferName, transferStatus } from '@/components/upload/transferQueue'

export interface PlannedPicture {
  image: string
  name: string
  /** A `pictureKind`, or a platform's own number. */
  type: number
}

export type TransferItem = PlannedPicture & Transfer

export interface PictureItem extends TransferItem {
  /** The watermark's address; empty for none. */
  watermark: string
}

export interface VideoInShop {
  upload_id: Id
  upload_url: string
}

/** `image` is the video's poster. */
export interface VideoItem extends TransferItem, VideoInShop {
  video: string
}

/** What is uploaded to one shop in one attempt. */
export interface UploadTask {
  goods_videos: VideoItem[]
  goods_images: PictureItem[]
  sku_images: PictureItem[]
  baidi_images: PictureItem[]
  vertical_images: PictureItem[]
  desc_images: PictureItem[]
  /** Failed requests of all pictures and the video together. */
  upload_fail_count: number
}

/** What a shop has got already. Kept between attempts, so that nothing is uploaded twice. */
export interface UploadedFiles {
  image_folder?: { id: Id }
  upload_video: VideoItem[]
  upload_image: PictureItem[]
}

export const nothingUploaded = (): UploadedFiles => ({ upload_video: [], upload_image: [] })

/** A form's picture list can have entries without an address. */
export const addressesOf = (pictures: UploadPicture[]): string[] =>
  pictures.map(({ image }) => image).filter(Boolean)

const numbered = (pictures: UploadPicture[], prefix: string, type: number): PlannedPicture[] =>
  addressesOf(pictures).map((image, position) => ({ image, type, name: transferName(prefix, position) }))

/** Each SKU picture once. Its name has the position of the first SKU that shows it. */
function distinctSkuPictures({ sku_list }: UploadDatas): PlannedPicture[] {
  const images = sku_list.map(({ image }) => image)
  return [...new Set(images)]
    .filter(Boolean)
    .map((image) => ({ image, type: pictureKind.spec, name: transferName('sku_img', images.indexOf(image)) }))
}

const watermarkOf = (
  { water_image_list, water_image_config }: UploadShop,
  { image, type }: PlannedPicture,
) =>
  water_image_list.some((chosen) => chosen.image === image && chosen.type === type)
    ? (water_image_config?.def_water_image ?? '')
    : ''

function videoItems({ goods_video }: UploadDatas, uploaded: UploadedFiles): VideoItem[] {
  if (!goods_video?.video) return []
  const { video, poster } = goods_video
  const earlier = uploaded.upload_video.find((item) => item.video === video)
  return [{ ...notYetSent, upload_id: 0, ...earlier, video, image: poster, name: 'video', type: VIDEO }]
}

export function createTask(
  datas: UploadDatas,
  shop: UploadShop,
  uploaded: UploadedFiles,
  options: Pick<SubmitSteps, 'sendsExtraPictures' | 'skuPictures'> & { withVideo: boolean },
): UploadTask {
  const { withVideo, sendsExtraPictures, skuPictures = distinctSkuPictures } = options

  const items = (pictures: PlannedPicture[]): PictureItem[] =>
    pictures.map((picture) => {
      const watermark = watermarkOf(shop, picture)
      const earlier = uploaded.upload_image.find(
        (item) => item.image === picture.image && item.type === picture.type && item.watermark === watermark,
      )
      return { ...notYetSent, ...earlier, ...picture, watermark }
    })

  return {
    goods_videos: withVideo ? videoItems(datas, uploaded) : [],
    goods_images: items(numbered(datas.goods_images, 'zhutu', pictureKind.main)),
    sku_images: items(skuPictures(datas).filter(({ image }) => image)),
    // Both have the name prefix "baidi": the image server tells them apart by their type.
    baidi_images: sendsExtraPictures ? items(numbered(datas.baidi_image, 'baidi', pictureKind.white)) : [],
    vertical_images: sendsExtraPictures
      ? items(numbered(datas.vertical_image, 'baidi', pictureKind.vertical))
      : [],
    desc_images: items(numbered(datas.desc_images, 'xqt', pictureKind.detail)),
    upload_fail_count: 0,
  }
}

export const uploadedUrls = (items: TransferItem[]): string[] => items.map(({ upload_url }) => upload_url)

/** The address of a SKU's picture in the shop; empty without a picture. */
export const skuPictureUrl = ({ sku_images }: UploadTask, sku: { image: string }): string =>
  sku_images.find(({ image, type }) => image === sku.image && type === pictureKind.spec)?.upload_url ?? ''

/** All pictures, in the order of their upload. */
export const picturesOf = (task: UploadTask): PictureItem[] => [
  ...task.goods_images,
  ...task.sku_images,
  ...task.baidi_images,
  ...task.vertical_images,
  ...task.desc_images,
]
