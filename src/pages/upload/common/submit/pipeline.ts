/** Lists the goods in the chosen shops, one after another. It knows no screen, and goes on when its page is left. */
import { reactive } from 'vue'
import { outcomeOf, requestError, toRequestError, type Outcome } from '@/common/errors'
import { isSet } from '@/common/shape'
import { transferTexts } from '@/components/upload/transferQueue'
import { unanswered } from '@/project/api/http'
import { isSameId } from '@/project/records/common'
import type { SourceShop, UploadShop } from '@/project/records/upload'
import { countShops, runStatus, shopStatus, type Machine, type RunStatus, type ShopRun } from './run'
import { createTask, type UploadTask } from './task'
import { transferResources } from './transfers'

const progressTexts = {
  [shopStatus.waiting]: transferTexts.waiting,
  [shopStatus.resources]: transferTexts.resources,
  [shopStatus.goods]: transferTexts.goods,
  [shopStatus.uploaded]: transferTexts.uploaded,
  [shopStatus.unanswered]: '未收到回复，可能已上传成功。再次上传时会先核对！',
}

function advance(run: ShopRun, status: keyof typeof progressTexts): void {
  run.upload_status = status
  run.upload_msg = progressTexts[status]
}

function end(run: ShopRun, outcome: Outcome<void>): void {
  if (outcome.kind === 'done') return advance(run, shopStatus.uploaded)
  if (outcome.kind === 'unknown') return advance(run, shopStatus.unanswered)
  run.upload_status = shopStatus.failed
  run.upload_msg = outcome.error.msg
}

function resultOf(runs: ShopRun[]): RunStatus {
  if (countShops(runs, shopStatus.uploaded) === runs.length) return runStatus.all
  return countShops(runs, shopStatus.failed) === runs.length ? runStatus.none : runStatus.some
}

/** How an upload without a reply has ended, by what the shop holds now. */
function foundStatus(before: UploadShop, now: SourceShop | undefined) {
  const isKnown = isSet(before, 'is_up') && isSet(now, 'is_up')
  // Goods that it held before may be all that it holds.
  if (!isKnown || before.is_up) return shopStatus.unanswered
  return now?.is_up ? shopStatus.uploaded : shopStatus.waiting
}

/** The goods and shops of all runs: one goes on when its page is left, and the same goods may be opened again. */
const underWay = new Set<string>()

export function createPipeline(machine: Machine) {
  const { form, pt_id, steps, calls } = machine
  const state = reactive({ submitStatus: runStatus.checking as RunStatus, submitShopList: [] as ShopRun[] })
  const runs = new Map<string, ShopRun>()

  function runOf(shop: UploadShop): ShopRun {
    const run = runs.get(String(shop.id)) ?? {
      shop,
      upload_status: shopStatus.waiting,
      upload_msg: progressTexts[shopStatus.waiting],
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
      const error = toRequestError(thrown)
      throw { ...error, msg: steps.failureText?.(error.msg, form) ?? error.msg }
    }
  }

  /** While another run is at it, nobody knows yet whether the shop gets the goods. */
  async function uploadToShop(run: ShopRun, withVideo: boolean): Promise<void> {
    const key = [form.type, form.goods_id, run.shop.id].join()
    if (underWay.has(key)) throw unanswered(key)
    underWay.add(key)
    await transferAndSend(run, withVideo).finally(() => underWay.delete(key))
  }

  async function transferAndSend(run: ShopRun, withVideo: boolean): Promise<void> {
    const { shop, upload_schedule: schedule } = run
    const task = reactive(createTask(form.uploadDatas, shop, schedule, { ...steps, withVideo }))
    run.upload_task = task
    if (steps.folder) schedule.image_folder ??= await createFolder(shop)
    advance(run, shopStatus.resources)
    await transferResources(machine, shop, task, schedule)
    advance(run, shopStatus.goods)
    await sendGoods(shop, task)
  }

  /** Nothing is sent a second time unless the shop lacks the goods or the user wants it. */
  async function settleUnanswered(runs: ShopRun[]): Promise<void> {
    if (runs.length === 0) return
    const { data: shops } = await machine.loadShops().catch(() => ({ data: [] }))
    for (const run of runs) {
      const now = shops.find(({ id }) => isSameId(id, run.shop.id))
      advance(run, foundStatus(run.shop, now))
    }
    const unsettled = runs.filter(({ upload_status }) => upload_status === shopStatus.unanswered)
    if (unsettled.length > 0 && (await machine.maySendAgain(unsettled)))
      for (const run of unsettled) advance(run, shopStatus.waiting)
  }

  /** Takes the shops of the next run. False while one is under way. */
  function prepare(shops: UploadShop[]): boolean {
    if (state.submitStatus === runStatus.uploading) return false
    state.submitStatus = runStatus.checking
    state.submitShopList = shops.map(runOf)
    return true
  }

  /**
   * Runs once for each `prepare`, and answers false to any other call. A shop that has the goods from an earlier run is
   * passed over, and counted.
   */
  async function beginUpload(withVideo: boolean): Promise<boolean> {
    if (state.submitStatus !== runStatus.checking) return false
    state.submitStatus = runStatus.uploading
    const all = state.submitShopList
    for (const run of all) if (run.upload_status === shopStatus.failed) advance(run, shopStatus.waiting)
    await settleUnanswered(all.filter((run) => run.upload_status === shopStatus.unanswered))

    const open = all.filter((run) => run.upload_status === shopStatus.waiting)
    const ready = await outcomeOf(async () => {
      if (open.length > 0) await steps.settleValueIds?.(form.uploadDatas, all[0].shop, calls)
    })
    for (const run of open) {
      const upload = () => uploadToShop(run, withVideo && steps.video === 'asks')
      end(run, ready.kind === 'done' ? await outcomeOf(upload) : ready)
    }

    state.submitStatus = resultOf(all)
    return true
  }

  return { state, prepare, beginUpload }
}
