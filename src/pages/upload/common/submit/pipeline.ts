/**
 * Uploads the goods to the chosen shops, one after another:
 *
 * 1. A shop that hasn't replied to the last attempt may have the goods already, so this is checked first.
 * 2. The spec values get their ids, once for all shops.
 * 3. Each shop gets the video and the pictures, then the product that names them.
 *
 * This doesn't depend on the page, and continues when the user leaves it.
 */
import { reactive } from 'vue'
import { outcomeOf, requestError, toRequestError, type Outcome, type RequestError } from '@/common/errors'
import { toPageCode } from '@/common/pageState'
import { isSet } from '@/common/shape'
import { transferTexts } from '@/components/upload/transferQueue'
import { isSameId } from '@/project/records/common'
import type { SourceShop, UploadShop } from '@/project/records/upload'
import { productText } from './productText'
import {
  hasSucceeded,
  isUnsettled,
  submitStatus,
  uploadStatus,
  type ShopUpload,
  type SubmitStatus,
  type UploadContext,
  type UploadProgress,
  withStatus,
} from './progress'
import { createTask, nothingUploaded, type UploadTask } from './task'
import { transferResources } from './transfers'
import { finishNumbers } from './typedNumbers'

const statusTexts = {
  [uploadStatus.waiting]: transferTexts.waiting,
  [uploadStatus.resources]: transferTexts.resources,
  [uploadStatus.goods]: transferTexts.goods,
  [uploadStatus.uploaded]: transferTexts.uploaded,
  [uploadStatus.former]: '之前已上传成功，不含本次修改！',
  [uploadStatus.unanswered]: '未收到回复，可能已上传成功。再次上传时会先核对！',
  [uploadStatus.outdated]: '店铺已有修改前的商品，本次修改未上传！',
}

function setStatus(shopUpload: ShopUpload, status: keyof typeof statusTexts): void {
  shopUpload.upload_status = status
  shopUpload.upload_msg = statusTexts[status]
}

function setOutcome(shopUpload: ShopUpload, outcome: Outcome<void>): void {
  if (outcome.kind === 'done') return setStatus(shopUpload, uploadStatus.uploaded)
  if (outcome.kind === 'unknown') return setStatus(shopUpload, uploadStatus.unanswered)
  shopUpload.upload_status = uploadStatus.failed
  shopUpload.upload_msg = outcome.error.msg
}

function resultOf(shopUploads: ShopUpload[]): SubmitStatus {
  if (shopUploads.every(hasSucceeded)) return submitStatus.all
  if (withStatus(shopUploads, uploadStatus.failed).length === shopUploads.length) return submitStatus.none
  return submitStatus.some
}

/** Begins an attempt with these shops. A shop of an earlier attempt keeps its status and its uploaded files. */
export function prepareAttempt(progress: UploadProgress, shops: UploadShop[]): void {
  progress.submitStatus = submitStatus.checking
  progress.submitShopList = shops.map((shop) => {
    const shopUpload = progress.shopUploads.get(String(shop.id)) ?? {
      shop,
      upload_status: uploadStatus.waiting,
      upload_msg: statusTexts[uploadStatus.waiting],
      upload_schedule: nothingUploaded(),
      sent: [],
    }
    progress.shopUploads.set(String(shop.id), shopUpload)
    return Object.assign(shopUpload, { shop })
  })
}

const hasGoods = (shop: SourceShop): boolean | undefined =>
  isSet(shop, 'is_up') ? Boolean(shop.is_up) : undefined

/**
 * Whether the shop has got the goods from an upload without a reply. Only goods that it didn't have before prove that.
 * If it still has none, that proves nothing: the server may still be working on the upload.
 */
const hasReceivedGoods = ({ had_goods, shop }: ShopUpload): boolean =>
  had_goods === false && hasGoods(shop) === true

/** Undefined if the form can't be turned into a product. Sending it then fails with the reason. */
function presentProduct(context: UploadContext, shop: UploadShop): string | undefined {
  try {
    return productText(context, shop)
  } catch {
    return undefined
  }
}

/** Compares what the shop has got with the present form. `unanswered`: it may be this version or a former one. */
function compareWithForm(context: UploadContext, { shop, sent }: ShopUpload) {
  const product = presentProduct(context, shop)
  if (!product || !sent.includes(product)) return uploadStatus.outdated
  return sent.every((one) => one === product) ? uploadStatus.uploaded : uploadStatus.unanswered
}

/** An earlier success is not repeated. The user has to know if it lacks what was changed since. */
function describeSuccess(context: UploadContext, shopUpload: ShopUpload): void {
  const isPresent = compareWithForm(context, shopUpload) === uploadStatus.uploaded
  setStatus(shopUpload, isPresent ? uploadStatus.uploaded : uploadStatus.former)
}

/** Loads again which of the shops have the goods. After a failure they keep what was known. */
async function updateShops({ loadShops }: UploadContext, shopUploads: ShopUpload[]): Promise<void> {
  const { data: shops } = await loadShops().catch(() => ({ data: [] }))
  for (const { shop } of shopUploads) {
    const shopNow = shops.find(({ id }) => isSameId(id, shop.id))
    if (isSet(shopNow, 'is_up')) shop.is_up = shopNow?.is_up
  }
}

/**
 * Checks the uploads without a reply. If it stays unclear whether a shop has the goods, or if it has them without what
 * the user has changed since, they are sent again only if the user agrees.
 */
async function checkUnsettled(context: UploadContext, shopUploads: ShopUpload[]): Promise<void> {
  const unsettled = shopUploads.filter(isUnsettled)
  if (unsettled.length === 0) return
  await updateShops(context, unsettled)
  for (const shopUpload of unsettled)
    setStatus(
      shopUpload,
      hasReceivedGoods(shopUpload) ? compareWithForm(context, shopUpload) : uploadStatus.unanswered,
    )

  for (const status of [uploadStatus.outdated, uploadStatus.unanswered] as const) {
    const unclear = withStatus(unsettled, status)
    if (unclear.length === 0 || !(await context.maySendAgain(unclear, status))) continue
    for (const shopUpload of unclear) {
      // What is in the shop is settled. An upload without a reply can still arrive there.
      if (status === uploadStatus.outdated) shopUpload.sent = []
      setStatus(shopUpload, uploadStatus.waiting)
    }
  }
}

async function createFolder({ form, pt_id, calls }: UploadContext, { id }: UploadShop) {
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

/** Whether the goods have arrived and were refused. An expired login says nothing about them. */
const isRefusal = ({ status }: RequestError): boolean =>
  !['network_err', 'nologin'].includes(toPageCode(status))

async function sendProduct(context: UploadContext, shopUpload: ShopUpload, task: UploadTask): Promise<void> {
  const { form, pt_id, steps, calls } = context
  const { shop } = shopUpload
  const product = productText(context, shop)
  const request = { pt_id, goods_id: form.goods_id, shop_id: shop.id, ...steps.payload(form, shop, task) }
  shopUpload.had_goods = hasGoods(shop)
  try {
    const reply = calls.uploadGoods(request, form.type, form.site_code)
    steps.notifyPlatform?.(form, shop, calls).catch(() => {})
    await reply
    shopUpload.sent = [product]
  } catch (thrown) {
    const error = toRequestError(thrown)
    if (error.isUnanswered) shopUpload.sent.push(product)
    // An earlier upload without a reply would have been refused too.
    else if (isRefusal(error)) shopUpload.sent = []
    throw { ...error, msg: steps.refusalText?.(error.msg, form) ?? error.msg }
  }
}

async function uploadToShop(
  context: UploadContext,
  shopUpload: ShopUpload,
  withVideo: boolean,
): Promise<void> {
  const { form, steps } = context
  const { shop, upload_schedule: uploaded } = shopUpload
  const task = reactive(createTask(form.uploadDatas, shop, uploaded, { ...steps, withVideo }))
  shopUpload.upload_task = task
  if (steps.needsFolder) uploaded.image_folder ??= await createFolder(context, shop)
  setStatus(shopUpload, uploadStatus.resources)
  await transferResources(context, shop, task, uploaded)
  setStatus(shopUpload, uploadStatus.goods)
  await sendProduct(context, shopUpload, task)
}

/**
 * Carries out the attempt that `prepareAttempt` has begun. Shops that have the goods from an earlier attempt are
 * skipped, and count as successful. Returns false, and does nothing, if the attempt has been started before.
 */
export async function uploadToShops(
  progress: UploadProgress,
  context: UploadContext,
  withVideo: boolean,
): Promise<boolean> {
  if (progress.submitStatus !== submitStatus.checking) return false
  progress.submitStatus = submitStatus.uploading
  const { steps, form, calls } = context
  const shopUploads = progress.submitShopList
  finishNumbers(form.uploadDatas)

  for (const shopUpload of shopUploads)
    if (hasSucceeded(shopUpload)) describeSuccess(context, shopUpload)
    else setStatus(shopUpload, uploadStatus.waiting)
  await checkUnsettled(context, shopUploads)

  const waiting = withStatus(shopUploads, uploadStatus.waiting)
  const valueIds = await outcomeOf(async () => {
    if (waiting.length > 0) await steps.setValueIds?.(form.uploadDatas, shopUploads[0].shop, calls)
  })
  for (const shopUpload of waiting) {
    const send = () => uploadToShop(context, shopUpload, withVideo && steps.video === 'asks')
    setOutcome(shopUpload, valueIds.kind === 'done' ? await outcomeOf(send) : valueIds)
  }

  progress.submitStatus = resultOf(shopUploads)
  return true
}
