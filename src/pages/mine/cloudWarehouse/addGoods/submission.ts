/** Uploads the pictures into the user's picture space, then saves the goods. Continues after the page has closed. */
import { reactive } from 'vue'
import { outcomeOf, requestError, toRequestError } from '@/common/errors'
import { askUntilKnown } from '@/common/askUntilKnown'
import { createGoodsWork } from '@/components/upload/goodsWork'
import {
  createTransferQueue,
  requireAddress,
  requirePictures,
  transferTexts,
} from '@/components/upload/transferQueue'
import type { Changes } from '@/components/upload/typedFields'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import { editType, isSameId, type Id } from '@/project/records/common'
import type { WarehouseGoodsBody } from '@/project/records/warehouse'
import { $user } from '@/project/user'
import { goodsBody, type GoodsToSave } from './body'
import { createTask, pictureSpaceOf, type GoodsTask, type PictureSpace } from './task'

/** `unknown`: the save request got no reply, so the goods may have been saved. */
export const submitStatus = { waiting: 0, sending: 1, saved: 2, failed: -2, unknown: -3 } as const
export type SubmitStatus = (typeof submitStatus)[keyof typeof submitStatus]

async function findGoodsIds(goods_sn: string, site: string): Promise<Id[]> {
  const query = { page: 1, limit: 60, goods_sn, create_time: '' }
  return (await $api.user.loadCloudWarehouseGoodsList(query, site)).rows.map(({ id }) => id)
}

/** Returns a function that saves new goods, and that doesn't create them twice when it is called again. */
function createNewGoodsSaver() {
  /** The last save without a reply: its goods number, and the ids of all goods that had this number before. */
  let unanswered: { goods_sn: string; olderIds: Id[] } | undefined

  /** The id of the goods that the save without a reply has created, if it has. */
  async function findCreatedId(site: string): Promise<Id | undefined> {
    if (!unanswered) return undefined
    const { goods_sn, olderIds } = unanswered
    return (await findGoodsIds(goods_sn, site)).find((id) => !olderIds.some((older) => isSameId(older, id)))
  }

  async function create(body: WarehouseGoodsBody, site: string): Promise<void> {
    unanswered = { goods_sn: body.goods_sn, olderIds: await findGoodsIds(body.goods_sn, site) }
    const outcome = await outcomeOf(() => $api.user.editCloudWarehouseGoods(body, editType.add, site))
    if (outcome.kind === 'unknown' && (await askUntilKnown(() => findCreatedId(site)))) return
    if (outcome.kind !== 'unknown') unanswered = undefined
    if (outcome.kind !== 'done') throw outcome.error
  }

  return async (body: WarehouseGoodsBody, site: string): Promise<void> => {
    const id = await findCreatedId(site)
    if (id === undefined) await create(body, site)
    else await $api.user.editCloudWarehouseGoods({ ...body, id }, editType.change, site)
  }
}

async function createFolder(fol_name: string): Promise<Id> {
  try {
    return (await $api.goods.createGoodsImageFolder({ p_id: 0, fol_name })).data.id
  } catch (thrown) {
    throw requestError(`创建素材文件夹失败: ${toRequestError(thrown).msg}`)
  }
}

async function uploadPictures(task: GoodsTask, space: PictureSpace, fol_id: Id): Promise<void> {
  const { withRetries, transferAll } = createTransferQueue(task)
  await transferAll(task.goods_all_images, space.upload_image, (picture) =>
    withRetries(async () => {
      const { image: file_url, name } = picture
      const request = { fol_id, file_url, filename: name, orign_name: name, type: 'userGoods' } as const
      const { data } = await $api.goods.uploadGoodsImage(request)
      picture.upload_url = requireAddress(data.image_url)
      picture.upload_id = data.id
    }),
  )
  requirePictures([...task.goods_images, ...task.desc_images, ...task.sku_images])
}

interface SubmissionState {
  status: SubmitStatus
  task?: GoodsTask
  /** Progress text, or the reason of the failure. */
  message: string
}

export const messageOf = ({ status, message }: Omit<SubmissionState, 'task'>): string =>
  status === submitStatus.failed ? `上传失败: ${message}` : message

function createSubmission() {
  const state = reactive<SubmissionState>({ status: submitStatus.waiting, message: '' })
  const saveNewGoods = createNewGoodsSaver()
  let space: PictureSpace | undefined
  let prepared: { goods: GoodsToSave; site: string } | undefined

  /** Prepares a new attempt and lists its pictures. Ignored while an attempt is running, and after a success. */
  function beginSubmit(goods: GoodsToSave, site: string): void {
    if (state.status === submitStatus.sending || state.status === submitStatus.saved) return
    const saved = pictureSpaceOf(goods.form.savedGoods)
    // A later page has the goods as they are saved by then.
    space = space ? { ...space, upload_image: [...saved.upload_image, ...space.upload_image] } : saved
    prepared = { goods, site }
    state.task = createTask(goods.form, space)
    state.status = submitStatus.waiting
  }

  async function uploadAndSave(goods: GoodsToSave, site: string, task: GoodsTask, space: PictureSpace) {
    const isSameAccount = $user.sameAccount()
    const folder = (space.folder_id ||= await createFolder(goods.form.goods_sn))
    state.message = transferTexts.resources
    await uploadPictures(task, space, folder)
    state.message = transferTexts.goods
    if (!isSameAccount()) throw requestError('登录账号已更换！')
    const body = goodsBody(goods, task, folder)
    if (goods.isChange) await $api.user.editCloudWarehouseGoods(body, editType.change, site)
    else await saveNewGoods(body, site)
    state.message = transferTexts.uploaded
  }

  /** Starts the attempt that `beginSubmit` has prepared. Further calls do nothing. */
  async function beginUpload(): Promise<void> {
    const { task } = state
    if (state.status !== submitStatus.waiting || !task || !space || !prepared) return
    const { goods, site } = prepared
    state.status = submitStatus.sending
    try {
      await uploadAndSave(goods, site, task, space)
      state.status = submitStatus.saved
    } catch (thrown) {
      const { msg, isUnanswered } = toRequestError(thrown)
      state.message = msg
      state.status = isUnanswered ? submitStatus.unknown : submitStatus.failed
    }
    // Also without a reply, since the goods may have been saved.
    if (state.status !== submitStatus.failed)
      appEvents.emit('updateCloudWarehouseNotification', {
        editType: goods.isChange ? editType.change : editType.add,
      })
  }

  /** `typed`: what the user has typed into the form, for the next page of the goods. */
  return { state, beginSubmit, beginUpload, site: () => prepared?.site, typed: {} as Changes }
}

/** The save of the goods: two for the same goods must not overwrite each other. */
export const useSubmission = createGoodsWork({
  create: createSubmission,
  isRunning: ({ state }) => state.status === submitStatus.sending,
})
