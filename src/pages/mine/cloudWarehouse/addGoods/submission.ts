/** Moves the pictures into the user's picture space and saves the goods. It goes on when its page is left. */
import { reactive } from 'vue'
import { requestError, toRequestError } from '@/common/errors'
import {
  createTransferQueue,
  demandPictures,
  presentAddress,
  transferTexts,
  waitByClock,
} from '@/components/upload/transferQueue'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { editType } from '@/project/records/warehouse'
import { goodsBody, type Saving } from './body'
import { createTask, pictureSpaceOf, type GoodsTask, type PictureSpace } from './task'

export const submitStatus = { waiting: 0, sending: 1, saved: 2, failed: -2 } as const
export type SubmitStatus = (typeof submitStatus)[keyof typeof submitStatus]

async function createFolder(fol_name: string): Promise<Id> {
  try {
    return (await $api.goods.createGoodsImageFolder({ p_id: 0, fol_name })).data.id
  } catch (thrown) {
    throw requestError(`创建素材文件夹失败: ${toRequestError(thrown).msg}`)
  }
}

async function transferPictures(task: GoodsTask, space: PictureSpace, fol_id: Id): Promise<void> {
  const { retrying, transferAll } = createTransferQueue(task, waitByClock)
  await transferAll(task.goods_all_images, space.upload_image, (picture) =>
    retrying(async () => {
      const { image: file_url, name } = picture
      const request = { fol_id, file_url, filename: name, orign_name: name, type: 'userGoods' } as const
      const { data } = await $api.goods.uploadGoodsImage(request)
      picture.upload_url = presentAddress(data.image_url)
      picture.upload_id = data.id
    }),
  )
  demandPictures([...task.goods_images, ...task.desc_images, ...task.sku_images])
}

/** `failed` hears why an attempt has ended without saving. */
export function createSubmission(failed: (message: string) => void) {
  const state = reactive({
    status: submitStatus.waiting as SubmitStatus,
    task: undefined as GoodsTask | undefined,
    /** What is going on, or why it failed. */
    message: '',
  })
  let space: PictureSpace | undefined
  let prepared: { saving: Saving; site: string } | undefined

  /** Lists the pictures of a new attempt, unless the last one is under way or has saved the goods. */
  function beginSubmit(saving: Saving, site: string): void {
    if (state.status === submitStatus.sending || state.status === submitStatus.saved) return
    space ??= pictureSpaceOf(saving.goods)
    prepared = { saving, site }
    state.task = createTask(saving.form, space)
    state.status = submitStatus.waiting
  }

  /** Runs once for each `beginSubmit`. */
  async function beginUpload(): Promise<void> {
    const { task } = state
    if (state.status !== submitStatus.waiting || !task || !space || !prepared) return
    const { saving, site } = prepared
    const kind = saving.changes ? editType.change : editType.add
    state.status = submitStatus.sending
    try {
      const folder = (space.folder_id ||= await createFolder(saving.form.goods_sn))
      state.message = transferTexts.resources
      await transferPictures(task, space, folder)
      state.message = transferTexts.goods
      await $api.user.editCloudWarehouseGoods(goodsBody(saving, task, folder), kind, site)
    } catch (thrown) {
      state.message = toRequestError(thrown).msg
      state.status = submitStatus.failed
      return failed(state.message)
    }
    state.message = transferTexts.uploaded
    state.status = submitStatus.saved
    appEvents.emit('updateCloudWarehouseNotification', { editType: kind })
  }

  return { state, beginSubmit, beginUpload }
}
