/** Moves one shop's video and pictures: the video first and alone, then the pictures side by side. */
import { requestError, toRequestError } from '@/common/errors'
import type { PictureTransfer } from '@/project/api/upload/files'
import type { UploadShop } from '@/project/records/upload'
import type { Machine } from './run'
import {
  picturesOf,
  transferStatus,
  type PictureItem,
  type TransferItem,
  type UploadSchedule,
  type UploadTask,
  type VideoItem,
} from './task'

/** Pictures in flight, and the milliseconds before a finished one's place is taken: they spare the image server. */
const WINDOW = 15
const PAUSE = 100
/** So many failures of a shop are repeated; every further one is final. */
const MAX_FAIL_COUNT = 10

const isWaiting = ({ status }: TransferItem): boolean => status === transferStatus.waiting
const hasFailed = ({ status }: TransferItem): boolean => status === transferStatus.failed

function present(address: string | undefined): string {
  if (!address) throw requestError('平台未返回文件地址')
  return address
}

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

  async function retrying<Result>(send: () => Promise<Result>): Promise<Result> {
    for (;;) {
      try {
        return await send()
      } catch (thrown) {
        task.upload_fail_count += 1
        if (task.upload_fail_count > MAX_FAIL_COUNT) throw thrown
      }
    }
  }

  async function transfer<Item extends TransferItem>(
    item: Item,
    arrived: Item[],
    send: (item: Item) => Promise<void>,
  ) {
    item.status = transferStatus.sending
    try {
      await send(item)
      item.status = transferStatus.done
      arrived.push(item)
    } catch (thrown) {
      item.status = transferStatus.failed
      item.msg = toRequestError(thrown).msg
    }
  }

  async function sendVideo(item: VideoItem): Promise<void> {
    const { finishVideo } = steps
    const send = async () => (await calls.uploadVideoToPlatform(requestFor(item, item.video))).data
    if (finishVideo) {
      const reply = await retrying(send)
      Object.assign(item, await retrying(() => finishVideo(reply, shop, calls)))
      return
    }
    await retrying(async () => {
      const { id, url } = await send()
      Object.assign(item, { upload_url: present(url), upload_id: id ?? 0 })
    })
  }

  async function sendPicture(item: PictureItem): Promise<void> {
    const water_image_url = item.watermark || steps.transferDefaults?.water_image_url
    item.upload_url = await retrying(async () => {
      const { data } = await calls.uploadImageToPlatform({ ...requestFor(item, item.image), water_image_url })
      return present(data[steps.addressField])
    })
  }

  for (const video of task.goods_videos.filter(isWaiting)) {
    await transfer(video, schedule.upload_video, sendVideo)
    if (hasFailed(video)) throw requestError(`视频上传失败:${video.msg}`)
  }

  const queue = picturesOf(task).filter(isWaiting)
  async function workOffQueue(): Promise<void> {
    for (let item = queue.shift(); item; item = queue.shift()) {
      await transfer(item, schedule.upload_image, sendPicture)
      await wait(PAUSE)
    }
  }
  await Promise.all(Array.from({ length: WINDOW }, workOffQueue))

  // The product can do without its white-background and vertical pictures.
  const missing = [...task.goods_images, ...task.desc_images, ...task.sku_images].find(hasFailed)
  if (missing) throw requestError(`图片上传失败:${missing.msg}`)
}
