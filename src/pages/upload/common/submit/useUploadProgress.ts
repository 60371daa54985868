import { reactive } from 'vue'
import { createGoodsWork } from '@/components/upload/goodsWork'
import type { UploadForm } from '../form'
import { isUnsettled, submitStatus, type UploadProgress } from './progress'

/** `earlier`: an upload of the same goods. Whether some shops have got them may still be open. */
export const createProgress = (earlier?: UploadProgress): UploadProgress =>
  reactive({
    submitStatus: submitStatus.checking,
    submitShopList: [],
    shopUploads: new Map(
      [...(earlier?.shopUploads ?? [])].filter(([, shopUpload]) => isUnsettled(shopUpload)),
    ),
  })

const uploads = createGoodsWork<UploadProgress, UploadForm>({
  create: createProgress,
  isRunning: (progress) => progress.submitStatus === submitStatus.uploading,
  isNeededLater: ({ shopUploads }) => [...shopUploads.values()].some(isUnsettled),
})

type Goods = Pick<UploadForm, 'type' | 'site_code' | 'goods_id'>

const idsOf = ({ type, site_code, goods_id }: Goods, pt_id: number) => [pt_id, type, site_code, goods_id]

/** The form of an upload that is under way or has failed unseen. A new page for these goods continues with it. */
export const pendingForm = (goods: Goods, pt_id: number): UploadForm | undefined =>
  uploads.pendingForm(idsOf(goods, pt_id))

export const useUploadProgress = (form: UploadForm, pt_id: number) => uploads.use(idsOf(form, pt_id), form)
