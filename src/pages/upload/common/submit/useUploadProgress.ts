import { reactive } from 'vue'
import { createGoodsWork } from '@/components/upload/goodsWork'
import type { UploadForm } from '../form'
import { isUnsettled, submitStatus, type ShopUpload, type UploadProgress } from './progress'
import { nothingUploaded } from './task'

export const createProgress = (shopUploads: [string, ShopUpload][] = []): UploadProgress =>
  reactive({
    submitStatus: submitStatus.checking,
    submitShopList: [],
    shopUploads: new Map(shopUploads),
    typed: {},
  })

const isRunning = ({ submitStatus: status }: UploadProgress): boolean => status === submitStatus.uploading

const useGoodsUpload = createGoodsWork<UploadProgress>({
  create: () => createProgress(),
  isRunning,
  /** Whether some shops have got the goods may still be open. */
  remainder({ shopUploads }) {
    const unsettled = [...shopUploads].filter(([, shopUpload]) => isUnsettled(shopUpload))
    return unsettled.length > 0 ? createProgress(unsettled) : undefined
  },
})

/** The upload of the goods to a platform. Also for a new page, if it is under way or has failed unseen. */
export function useUploadProgress(
  { type, site_code, goods_id }: Pick<UploadForm, 'type' | 'site_code' | 'goods_id'>,
  pt_id: number,
) {
  const upload = useGoodsUpload([pt_id, type, site_code, goods_id])
  const progress = upload.work
  // Each page uploads the files anew, since a shop may have lost or refused those of an earlier one.
  if (!isRunning(progress))
    for (const shopUpload of progress.shopUploads.values()) shopUpload.upload_schedule = nothingUploaded()
  return {
    ...upload,
    /** The page has to show earlier work first. */
    isContinued: progress.submitStatus !== submitStatus.checking,
  }
}
