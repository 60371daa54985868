/** Moves the pictures into the user's picture space and saves the goods. It goes on when its page is left. */
import { reactive } from 'vue'
import { outcomeOf, requestError, toRequestError } from '@/common/errors'
import { lookUp } from '@/common/lookUp'
import {
  createTransferQueue,
  demandPictures,
  presentAddress,
  transferTexts,
  waitByClock,
} from '@/components/upload/transferQueue'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import { editType, type WarehouseGoodsBody } from '@/project/records/warehouse'
import { $user } from '@/project/user'
import { goodsBody, type Saving } from './body'
import { createTask, pictureSpaceOf, type GoodsTask, type PictureSpace } from './task'

/** `unknown`: the server has not said whether it has saved the goods. */
export const submitStatus = { waiting: 0, sending: 1, saved: 2, failed: -2, unknown: -3 } as const
export type SubmitStatus = (typeof submitStatus)[keyof typeof submitStatus]

/** The server can still be at work when the phone has stopped waiting. */
const LOOKS_AFTER_MS = [0, 3000]

async function idsWith(goods_sn: string, site: string): Promise<Id[]> {
  const query = { page: 1, limit: 60, goods_sn, create_time: '' }
  return (await $api.user.loadCloudWarehouseGoodsList(query, site)).data.data.map(({ id }) => id)
}

/** Saves new goods. What an earlier attempt without a reply has made is changed, so that nothing is there twice. */
function createSaver() {
  /** The number of the attempt, and the goods that had it before. */
  let tried: { number: string; before: Id[] } | undefined

  async function findMade(site: string): Promise<Id | undefined> {
    if (!tried) return undefined
    const { number, before } = tried
    return (await idsWith(number, site)).find((id) => !before.some((one) => isSameId(one, id)))
  }

  return async (body: WarehouseGoodsBody, site: string): Promise<void> => {
    const id = await findMade(site)
    if (id !== undefined)
      return void (await $api.user.editCloudWarehouseGoods({ ...body, id }, editType.change, site))
    tried = { number: body.goods_sn, before: await idsWith(body.goods_sn, site) }
    const outcome = await outcomeOf(() => $api.user.editCloudWarehouseGoods(body, editType.add, site))
    if (outcome.kind === 'unknown' && (await lookUp(() => findMade(site), LOOKS_AFTER_MS))) return
    if (outcome.kind !== 'unknown') tried = undefined
    if (outcome.kind !== 'done') throw outcome.error
  }
}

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

/** `failed` hears why an attempt has ended without saving, or without telling. */
export function createSubmission(failed: (message: string) => void) {
  const state = reactive({
    status: submitStatus.waiting as SubmitStatus,
    task: undefined as GoodsTask | undefined,
    /** What is going on, or why it failed. */
    message: '',
  })
  const saveNew = createSaver()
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
    const isSameAccount = $user.sameAccount()
    state.status = submitStatus.sending
    try {
      const folder = (space.folder_id ||= await createFolder(saving.form.goods_sn))
      state.message = transferTexts.resources
      await transferPictures(task, space, folder)
      state.message = transferTexts.goods
      if (!isSameAccount()) throw requestError('登录账号已更换！')
      const body = goodsBody(saving, task, folder)
      await (saving.changes ? $api.user.editCloudWarehouseGoods(body, kind, site) : saveNew(body, site))
      state.message = transferTexts.uploaded
      state.status = submitStatus.saved
    } catch (thrown) {
      const { msg, isUnanswered } = toRequestError(thrown)
      state.message = msg
      state.status = isUnanswered ? submitStatus.unknown : submitStatus.failed
      failed(isUnanswered ? msg : `上传失败: ${msg}`)
    }
    if (state.status !== submitStatus.failed)
      appEvents.emit('updateCloudWarehouseNotification', { editType: kind })
  }

  return { state, beginSubmit, beginUpload }
}
