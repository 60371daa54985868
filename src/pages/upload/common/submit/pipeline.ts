/** Lists the goods in the chosen shops, one after another. It knows no screen, and goes on when its page is left. */
import { reactive } from 'vue'
import { outcomeOf, requestError, toRequestError, type Outcome } from '@/common/errors'
import { isSet } from '@/common/shape'
import { transferTexts } from '@/components/upload/transferQueue'
import { isSameId } from '@/project/records/common'
import type { SourceShop, UploadShop } from '@/project/records/upload'
import {
  countShops,
  runStatus,
  shopStatus,
  type Listing,
  type Machine,
  type RunStatus,
  type ShopRun,
} from './run'
import { createTask, type UploadTask } from './task'
import { transferResources } from './transfers'
import { finishNumbers } from './typedNumbers'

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

const hasGoods = (shop: SourceShop | undefined): boolean | undefined =>
  isSet(shop, 'is_up') ? Boolean(shop?.is_up) : undefined

/**
 * Whether an upload without a reply has arrived. Goods that the shop held before prove nothing, and neither does their
 * absence: the server may still be at work.
 */
const hasArrived = ({ had_goods }: ShopRun, now: SourceShop | undefined): boolean =>
  had_goods === false && hasGoods(now) === true

/** Takes the shops of the next run. What earlier runs have brought into a shop stays known. */
export function prepareRun(listing: Listing, shops: UploadShop[]): void {
  listing.submitStatus = runStatus.checking
  listing.submitShopList = shops.map((shop) => {
    const run = listing.runs.get(String(shop.id)) ?? {
      shop,
      upload_status: shopStatus.waiting,
      upload_msg: progressTexts[shopStatus.waiting],
      upload_schedule: { upload_video: [], upload_image: [] },
    }
    listing.runs.set(String(shop.id), run)
    return Object.assign(run, { shop })
  })
}

async function createFolder({ form, pt_id, calls }: Machine, { id }: UploadShop) {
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

async function sendGoods(machine: Machine, shop: UploadShop, task: UploadTask): Promise<void> {
  const { form, pt_id, steps, calls } = machine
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

async function uploadToShop(machine: Machine, run: ShopRun, withVideo: boolean): Promise<void> {
  const { form, steps } = machine
  const { shop, upload_schedule: schedule } = run
  const task = reactive(createTask(form.uploadDatas, shop, schedule, { ...steps, withVideo }))
  run.upload_task = task
  run.had_goods = hasGoods(shop)
  if (steps.folder) schedule.image_folder ??= await createFolder(machine, shop)
  advance(run, shopStatus.resources)
  await transferResources(machine, shop, task, schedule)
  advance(run, shopStatus.goods)
  await sendGoods(machine, shop, task)
}

/** Nothing is sent a second time unless the user wants it. */
async function settleUnanswered({ loadShops, maySendAgain }: Machine, runs: ShopRun[]): Promise<void> {
  if (runs.length === 0) return
  const { data: shops } = await loadShops().catch(() => ({ data: [] }))
  for (const run of runs) {
    const now = shops.find(({ id }) => isSameId(id, run.shop.id))
    if (hasArrived(run, now)) advance(run, shopStatus.uploaded)
  }
  const unsettled = runs.filter(({ upload_status }) => upload_status === shopStatus.unanswered)
  if (unsettled.length > 0 && (await maySendAgain(unsettled)))
    for (const run of unsettled) advance(run, shopStatus.waiting)
}

/**
 * Runs once for each `prepareRun`, and answers false to any other call. A shop that has the goods from an earlier run is
 * passed over, and counted.
 */
export async function upload(listing: Listing, machine: Machine, withVideo: boolean): Promise<boolean> {
  if (listing.submitStatus !== runStatus.checking) return false
  listing.submitStatus = runStatus.uploading
  const { steps, form, calls } = machine
  finishNumbers(form.uploadDatas)
  const all = listing.submitShopList
  for (const run of all) if (run.upload_status === shopStatus.failed) advance(run, shopStatus.waiting)
  await settleUnanswered(
    machine,
    all.filter((run) => run.upload_status === shopStatus.unanswered),
  )

  const open = all.filter((run) => run.upload_status === shopStatus.waiting)
  const ready = await outcomeOf(async () => {
    if (open.length > 0) await steps.settleValueIds?.(form.uploadDatas, all[0].shop, calls)
  })
  for (const run of open) {
    const send = () => uploadToShop(machine, run, withVideo && steps.video === 'asks')
    end(run, ready.kind === 'done' ? await outcomeOf(send) : ready)
  }

  listing.submitStatus = resultOf(all)
  return true
}
