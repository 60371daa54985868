import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    '/pages/order/details/resetAddress/resetAddress': { id: Id }
    '/pages/order/details/resetCourier/resetCourier': { id: Id }
    '/pages/order/details/resetGiftOrder/resetGiftOrder': { id: Id }
    /** `site` is a `site_id`. */
    '/pages/order/details/resetGoods/resetGoods': { id: Id; site: Id | undefined }
  }

  interface PageAnswers {
    '/pages/order/details/resetAddress/resetAddress': { reloadDatas: () => void }
  }
}
