/** What has to be moved into a shop before the product can name it. */
import { notYetSent, transferName, type Transfer } from '@/components/upload/transferQueue'
import type { Id } from '@/project/records/common'
import { pictureKind, type UploadDatas, type UploadPicture, type UploadShop } from '@/project/records/upload'
import type { SubmitSteps } from './steps'

export const VIDEO = 0

export { transferName, transferStatus } from '@/components/upload/transferQueue'

export interface PlannedPicture {
  image: string
  name: string
  /** Its `pictureKind`. */
  type: number
}

export type TransferItem = PlannedPicture & Transfer

export interface PictureItem extends TransferItem {
  /** Empty for none. */
  watermark: string
}

export interface VideoInShop {
  upload_id: Id
  upload_url: string
}

/** Its `image` is the poster. */
export interface VideoItem extends TransferItem, VideoInShop {
  video: string
}

/** One shop's transfers in one run. */
export interface UploadTask {
  goods_videos: VideoItem[]
  goods_images: PictureItem[]
  sku_images: PictureItem[]
  baidi_images: PictureItem[]
  vertical_images: PictureItem[]
  desc_images: PictureItem[]
  /** Failed requests, of the video and the pictures together. */
  upload_fail_count: number
}

/** What is in a shop already. It outlives the run, so that nothing is transferred twice. */
export interface UploadSchedule {
  image_folder?: { id: Id }
  upload_video: VideoItem[]
  upload_image: PictureItem[]
}

/** An entry without an address is no picture. */
export const addressesOf = (pictures: UploadPicture[]): string[] =>
  pictures.map(({ image }) => image).filter(Boolean)

const numbered = (pictures: UploadPicture[], prefix: string, type: number): PlannedPicture[] =>
  addressesOf(pictures).map((image, position) => ({ image, type, name: transferName(prefix, position) }))

/** Each picture once, named after the first SKU that shows it. */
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

function videoItems({ goods_video }: UploadDatas, schedule: UploadSchedule): VideoItem[] {
  if (!goods_video?.video) return []
  const { video, poster } = goods_video
  const there = schedule.upload_video.find((item) => item.video === video)
  return [{ ...notYetSent, upload_id: 0, ...there, video, image: poster, name: 'video', type: VIDEO }]
}

export function createTask(
  datas: UploadDatas,
  shop: UploadShop,
  schedule: UploadSchedule,
  options: Pick<SubmitSteps, 'extraPictures' | 'skuPictures'> & { withVideo: boolean },
): UploadTask {
  const { withVideo, extraPictures, skuPictures = distinctSkuPictures } = options

  const items = (pictures: PlannedPicture[]): PictureItem[] =>
    pictures.map((picture) => {
      const watermark = watermarkOf(shop, picture)
      const there = schedule.upload_image.find(
        (item) => item.image === picture.image && item.type === picture.type && item.watermark === watermark,
      )
      return { ...notYetSent, ...there, ...picture, watermark }
    })

  return {
    goods_videos: withVideo ? videoItems(datas, schedule) : [],
    goods_images: items(numbered(datas.goods_images, 'zhutu', pictureKind.main)),
    sku_images: items(skuPictures(datas).filter(({ image }) => image)),
    // The image server tells these two apart by their type alone.
    baidi_images: extraPictures ? items(numbered(datas.baidi_image, 'baidi', pictureKind.white)) : [],
    vertical_images: extraPictures
      ? items(numbered(datas.vertical_image, 'baidi', pictureKind.vertical))
      : [],
    desc_images: items(numbered(datas.desc_images, 'xqt', pictureKind.detail)),
    upload_fail_count: 0,
  }
}

export const uploadedUrls = (items: TransferItem[]): string[] => items.map(({ upload_url }) => upload_url)

/** Where a SKU's picture is in the shop; empty when it has none. */
export const skuPictureUrl = ({ sku_images }: UploadTask, sku: { image: string }): string =>
  sku_images.find(({ image, type }) => image === sku.image && type === pictureKind.spec)?.upload_url ?? ''

/** In the order in which they are sent. */
export const picturesOf = (task: UploadTask): PictureItem[] => [
  ...task.goods_images,
  ...task.sku_images,
  ...task.baidi_images,
  ...task.vertical_images,
  ...task.desc_images,
]
