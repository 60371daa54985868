import type { UploadDatas, UploadShop } from '@/project/records/upload'
import type { UploadContext } from './progress'
import { createTask, nothingUploaded, picturesOf } from './task'

/** Ids that belong to the attempt and not to the goods: the platform gives new ones each time. */
const PASSING_IDS = ['recommend_id']

/** The spec values get their ids only during an upload, so they are named by their text here. */
const withoutValueIds = (datas: UploadDatas): UploadDatas => ({
  ...datas,
  spec_list: datas.spec_list.map((spec) => ({
    ...spec,
    list: spec.list.map((one) => ({ ...one, value_id: one.value })),
  })),
  sku_list: datas.sku_list.map((sku) => ({
    ...sku,
    specs: sku.specs.map((one) => ({ ...one, value_id: one.value })),
  })),
})

/**
 * The product as text, before its pictures are in the shop. It is the same, also on another page, as long as nothing is
 * changed that the shop would get.
 */
export function productText(
  { form, steps }: Pick<UploadContext, 'form' | 'steps'>,
  shop: UploadShop,
): string {
  const uploadDatas = withoutValueIds(form.uploadDatas)
  const task = createTask(uploadDatas, shop, nothingUploaded(), {
    ...steps,
    withVideo: steps.video === 'asks',
  })
  for (const video of task.goods_videos) video.upload_url = video.video
  for (const picture of picturesOf(task)) picture.upload_url = picture.image + picture.watermark
  return JSON.stringify(steps.payload({ ...form, uploadDatas }, shop, task), (name, value: unknown) =>
    PASSING_IDS.includes(name) ? undefined : value,
  )
}
