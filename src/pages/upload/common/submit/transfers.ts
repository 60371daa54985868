/** Uploads the video and the pictures to one shop: first the video, then the pictures, several at once. */
import { requestError } from '@/common/errors'
import {
  createTransferQueue,
  hasFailed,
  isWaiting,
  requireAddress,
  requirePictures,
} from '@/components/upload/transferQueue'
import type { PictureTransfer } from '@/project/api/upload/files'
import type { UploadShop } from '@/project/records/upload'
import type { UploadContext } from './progress'
import {
  picturesOf,
  type PictureItem,
  type TransferItem,
  type UploadedFiles,
  type UploadTask,
  type VideoItem,
} from './task'

/** Throws the reason if the product can't be sent, because a file that it needs is missing. */
export async function transferResources(
  { form, pt_id, steps, calls }: UploadContext,
  shop: UploadShop,
  task: UploadTask,
  uploaded: UploadedFiles,
): Promise<void> {
  // The picture folder created for this shop goes before the default `spaceId`, which is used only
  // if `image_folder` has no id.
  const requestFor = ({ name, type }: TransferItem, imageUrl: string): PictureTransfer => ({
    pt_id,
    shop_id: shop.id,
    spaceId: uploaded.image_folder?.id ?? steps.transferDefaults?.spaceId,
    goodsId: form.goods_id,
    goodsSn: form.dataItem.goods_sn,
    imageUrl,
    imageName: name,
    imageType: type,
  })

  const { withRetries, transfer, transferAll } = createTransferQueue(task)

  async function sendVideo(item: VideoItem): Promise<void> {
    // Held in a constant, so that the check below still counts inside the callback that runs
    // later.
    const { finishVideo } = steps
    const send = async () => (await calls.uploadVideoToPlatform(requestFor(item, item.video))).data
    if (finishVideo) {
      // The two steps are retried apart: when `finishVideo` fails, it is called again with the
      // same `material_id`, and the video isn't sent a second time. `requireAddress` runs inside
      // the callback, so what it throws reaches `withRetries`.
      const material_id = await withRetries(async () => requireAddress((await send()).material_id))
      Object.assign(item, await withRetries(() => finishVideo(material_id, shop, calls)))
      return
    }
    await withRetries(async () => {
      const { id, url } = await send()
      // Both fields are set after the address has passed, so a failed try leaves the item as it
      // was. A reply without an id gives 0.
      Object.assign(item, { upload_url: requireAddress(url), upload_id: id ?? 0 })
    })
  }

  async function sendPicture(item: PictureItem): Promise<void> {
    // With `||`, an empty watermark also gives way to the default one.
    const water_image_url = item.watermark || steps.transferDefaults?.water_image_url
    item.upload_url = await withRetries(async () => {
      const { data } = await calls.uploadImageToPlatform({ ...requestFor(item, item.image), water_image_url })
      return requireAddress(data[steps.addressField])
    })
  }

  // A failure is read from the item after `transfer`, and the throw ends the upload of this shop
  // before a picture is sent.
  for (const video of task.goods_videos.filter(isWaiting)) {
    await transfer(video, uploaded.upload_video, sendVideo)
    if (hasFailed(video)) throw requestError(`视频上传失败:${video.msg}`)
  }

  // Has to end before `requirePictures`, which judges the pictures by the outcome.
  await transferAll(picturesOf(task), uploaded.upload_image, sendPicture)

  // A product can be listed without white-background and vertical pictures.
  requirePictures([...task.goods_images, ...task.desc_images, ...task.sku_images])
}
