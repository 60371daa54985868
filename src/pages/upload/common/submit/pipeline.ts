/** Lists the goods in the chosen shops, one after another. It knows no screen, and goes on when its page is left. */
import { reactive } from 'vue'
import { requestError, toRequestError } from '@/common/errors'
import { transferTexts } from '@/components/upload/transferQueue'
import type { UploadShop } from '@/project/records/upload'
import { runStatus, shopStatus, type Machine, type RunStatus, type ShopRun } from './run'
import { createTask, type UploadTask } from './task'
import { transferResources } from './transfers'

const progressTexts = {
  [shopStatus.waiting]: transferTexts.waiting,
  [shopStatus.resources]: transferTexts.resources,
  [shopStatus.goods]: transferTexts.goods,
  [shopStatus.uploaded]: transferTexts.uploaded,
}

function advance(run: ShopRun, status: keyof typeof progressTexts): void {
  run.upload_status = status
  run.upload_msg = progressTexts[status]
}

function fail(run: ShopRun, thrown: unknown): void {
  run.upload_status = shopStatus.failed
  run.upload_msg = toRequestError(thrown).msg
}

export function createPipeline(machine: Machine) {
  const { form, pt_id, steps, calls } = machine
  const state = reactive({ submitStatus: runStatus.checking as RunStatus, submitShopList: [] as ShopRun[] })
  const runs = new Map<string, ShopRun>()

  function runOf(shop: UploadShop): ShopRun {
    const run = runs.get(String(shop.id)) ?? {
      shop,
      upload_status: shopStatus.waiting,
      upload_msg: '',
      upload_schedule: { upload_video: [], upload_image: [] },
    }
    runs.set(String(shop.id), run)
    return Object.assign(run, { shop })
  }

  async function createFolder({ id }: UploadShop) {
    const { goods_sn, shop_name } = form.dataItem
    try {
      const { data } = await calls.createImageFolderToPlatform({
        pt_id,
        goods_sn,
        seller_name: shop_name,
        shop_id: id,
      })
      if (!data?.id) throw requestError('平台未返回文件夹')
      return data
    } catch (thrown) {
      throw requestError(`创建素材文件夹失败: ${toRequestError(thrown).msg}`)
    }
  }

  async function sendGoods(shop: UploadShop, task: UploadTask): Promise<void> {
    const request = { pt_id, goods_id: form.goods_id, shop_id: shop.id, ...steps.payload(form, shop, task) }
    try {
      const sent = calls.uploadGoods(request, form.type, form.site_code)
      steps.besideGoods?.(form, shop, calls).catch(() => {})
      await sent
    } catch (thrown) {
      const { msg } = toRequestError(thrown)
      throw requestError(steps.failureText?.(msg, form) ?? msg)
    }
  }

  async function uploadToShop(run: ShopRun, withVideo: boolean): Promise<void> {
    const { shop, upload_schedule: schedule } = run
    const task = reactive(createTask(form.uploadDatas, shop, schedule, { ...steps, withVideo }))
    run.upload_task = task
    if (steps.folder) schedule.image_folder ??= await createFolder(shop)
    advance(run, shopStatus.resources)
    await transferResources(machine, shop, task, schedule)
    advance(run, shopStatus.goods)
    await sendGoods(shop, task)
    advance(run, shopStatus.uploaded)
  }

  /** Takes the shops of the next run. False while one is under way. */
  function prepare(shops: UploadShop[]): boolean {
    if (state.submitStatus === runStatus.uploading) return false
    state.submitStatus = runStatus.checking
    state.submitShopList = shops.map(runOf)
    return true
  }

  /** Runs once for each `prepare`. A shop that has the goods from an earlier run is passed over, and counted. */
  async function beginUpload(withVideo: boolean): Promise<void> {
    if (state.submitStatus !== runStatus.checking) return
    state.submitStatus = runStatus.uploading
    const all = state.submitShopList
    const open = all.filter((run) => run.upload_status !== shopStatus.uploaded)
    for (const run of open) advance(run, shopStatus.waiting)

    try {
      if (open.length > 0) await steps.settleValueIds?.(form.uploadDatas, all[0].shop, calls)
      for (const run of open) {
        await uploadToShop(run, withVideo && steps.video === 'asks').catch((thrown) => fail(run, thrown))
      }
    } catch (thrown) {
      for (const run of open) fail(run, thrown)
    }

    const uploaded = all.filter((run) => run.upload_status === shopStatus.uploaded).length
    state.submitStatus =
      uploaded === all.length ? runStatus.all : uploaded > 0 ? runStatus.some : runStatus.none
  }

  return { state, prepare, beginUpload }
}
