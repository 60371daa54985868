/** An upload continues when its page is closed. A page that is opened later for the same goods shows its progress. */
import { onScopeDispose, reactive } from 'vue'
import { onUnload } from '@/platform'
import { $user } from '@/project/user'
import type { UploadForm } from '../form'
import { submitStatus, uploadStatus, type UploadProgress } from './progress'

/** Kept while a page shows it, while the upload lasts, and as long as a shop's reply is missing. */
const progressByGoods = new Map<string, UploadProgress>()

type Goods = Pick<UploadForm, 'type' | 'site_code' | 'goods_id'>

const keyOf = ({ type, site_code, goods_id }: Goods, pt_id: number): string =>
  [$user.accountId(), pt_id, type, site_code, goods_id].join()

/** The form that is being uploaded for these goods, if any. */
export function formBeingUploaded(goods: Goods, pt_id: number): UploadForm | undefined {
  const progress = progressByGoods.get(keyOf(goods, pt_id))
  return progress?.submitStatus === submitStatus.uploading ? progress.form : undefined
}

export const createProgress = (): UploadProgress =>
  reactive({ submitStatus: submitStatus.checking, submitShopList: [], shopUploads: new Map(), pages: 0 })

/** Forgets what only an open page or a running upload needs. Uploads without a reply are kept, to be checked later. */
function forgetUnused(key: string, progress: UploadProgress): void {
  if (progress.pages > 0 || progress.submitStatus === submitStatus.uploading) return
  progress.form = undefined
  for (const [id, { upload_status }] of progress.shopUploads)
    if (upload_status !== uploadStatus.unanswered) progress.shopUploads.delete(id)
  if (progress.shopUploads.size === 0) progressByGoods.delete(key)
}

/** The progress of the form's goods. Call `onUploadEnd` after each upload, since the page may have closed before. */
export function useUploadProgress(form: UploadForm, pt_id: number) {
  const key = keyOf(form, pt_id)
  const progress = progressByGoods.get(key) ?? createProgress()
  progressByGoods.set(key, progress)
  progress.form = form
  progress.pages += 1

  let isShown = true
  function leave(): void {
    if (!isShown) return
    isShown = false
    progress.pages -= 1
    forgetUnused(key, progress)
  }
  // The component is disposed only after the closing animation, which may be too late for the next page.
  onUnload(leave)
  onScopeDispose(leave)
  return { progress, onUploadEnd: () => forgetUnused(key, progress) }
}
