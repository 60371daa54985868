/*
 * Declares for the typed navigation which query each page that changes an order needs, and that
 * the address page can tell its opener to reload.
 */
import type { AtSiteId } from '@/project/pageLinks'
import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    '/pages/order/details/resetAddress/resetAddress': { id: Id }
    '/pages/order/details/resetCourier/resetCourier': { id: Id }
    '/pages/order/details/resetGiftOrder/resetGiftOrder': { id: Id }
    '/pages/order/details/resetGoods/resetGoods': Required<AtSiteId> & { id: Id }
  }

  interface PageAnswers {
    '/pages/order/details/resetAddress/resetAddress': { reloadDatas: () => void }
  }
}
