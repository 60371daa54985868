/** Moves one shop's video and pictures: the video first and alone, then the pictures side by side. */
import { requestError } from '@/common/errors'
import {
  createTransferQueue,
  demandPictures,
  hasFailed,
  isWaiting,
  presentAddress,
} from '@/components/upload/transferQueue'
import type { PictureTransfer } from '@/project/api/upload/files'
import type { UploadShop } from '@/project/records/upload'
import type { Machine } from './run'
import {
  picturesOf,
  type PictureItem,
  type TransferItem,
  type UploadSchedule,
  type UploadTask,
  type VideoItem,
} from './task'

/** Fails with the text that the shop shows. */
export async function transferResources(
  { form, pt_id, steps, calls, wait }: Machine,
  shop: UploadShop,
  task: UploadTask,
  schedule: UploadSchedule,
): Promise<void> {
  const requestFor = ({ name, type }: TransferItem, imageUrl: string): PictureTransfer => ({
    pt_id,
    shop_id: shop.id,
    spaceId: schedule.image_folder?.id ?? steps.transferDefaults?.spaceId,
    goodsId: form.goods_id,
    goodsSn: form.dataItem.goods_sn,
    imageUrl,
    imageName: name,
    imageType: type,
  })

  const { retrying, transfer, transferAll } = createTransferQueue(task, wait)

  async function sendVideo(item: VideoItem): Promise<void> {
    const { finishVideo } = steps
    const send = async () => (await calls.uploadVideoToPlatform(requestFor(item, item.video))).data
    if (finishVideo) {
      const material_id = await retrying(async () => presentAddress((await send()).material_id))
      Object.assign(item, await retrying(() => finishVideo(material_id, shop, calls)))
      return
    }
    await retrying(async () => {
      const { id, url } = await send()
      Object.assign(item, { upload_url: presentAddress(url), upload_id: id ?? 0 })
    })
  }

  async function sendPicture(item: PictureItem): Promise<void> {
    const water_image_url = item.watermark || steps.transferDefaults?.water_image_url
    item.upload_url = await retrying(async () => {
      const { data } = await calls.uploadImageToPlatform({ ...requestFor(item, item.image), water_image_url })
      return presentAddress(data[steps.addressField])
    })
  }

  for (const video of task.goods_videos.filter(isWaiting)) {
    await transfer(video, schedule.upload_video, sendVideo)
    if (hasFailed(video)) throw requestError(`视频上传失败:${video.msg}`)
  }

  await transferAll(picturesOf(task), schedule.upload_image, sendPicture)

  // The product can do without its white-background and vertical pictures.
  demandPictures([...task.goods_images, ...task.desc_images, ...task.sku_images])
}
