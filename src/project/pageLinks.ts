/**
 * The query of each page, and the events that it sends back to the page that has opened it. The compiler checks them in
 * `openPage`, in `navigateTo` and in the page's own `usePage<'/its/route'>()`.
 *
 * This file has the pages that are opened from several areas. Each area has a `pageLinks.ts` for its other pages.
 */
import type { Agreement } from '@/common/config'
import type { UpdateType } from './records/appUpdate'
import type { Id } from './records/common'
import type { goodsSource } from './records/upload'
import type { CodeType, ShippingAddress } from './records/user'

// Names for the values of `type` in the queries below.

type ValueOf<Names> = Names[keyof Names]

export const goodsListKind = { newest: 1, featured: 2, inStock: 3, category: 4 } as const
export type GoodsListKind = ValueOf<typeof goodsListKind>
/** The list of stalls shows only the best ones. */
export const BEST_STALLS = 1
/** The search page searches for stalls only. */
export const ONLY_STALLS = 1
/** What the pictures of goods are shown for. */
export const pictureUse = { save: 0, search: 1 } as const
export const helpArticle = { tutorials: 0, questions: 1, returns: 2, dropShipping: 11 } as const
/** The tabs of the order list. */
export const orderTab = { all: 0, unpaid: 1, unshipped: 2, shipped: 3, afterSales: 4 } as const
/** An archived order can't be changed. */
export const ARCHIVED = 10
export const addressBook = { edit: 0, pick: 1 } as const
/** A temporary address is returned to the page that opened the editor, and saved only if the user wants that. */
export const addressEditor = { add: 0, change: 1, temporary: 3 } as const
/** Why an interrupted wallet recharge can't continue. `otherAccount`: another account is logged in now. */
export const rechargeError = { otherAccount: 1, failed: 2 } as const

/** `id` has to be written even if it may be undefined. Without a value the page shows its failure panel. */
type OfRecord = { id: Id | undefined }
/** `site` is a site code. Without one, the page uses the site of its record or the current site. */
export type AtSite = { site?: string }
/** For the few pages where `site` is a `site_id`. */
export type AtSiteId = { site?: number }
/** A `platformCode`. */
type OfPlatform = { platform: Id }
/** `site` is that of the user's own goods. */
type GoodsToUpload = OfRecord & AtSite & { type?: ValueOf<typeof goodsSource> }
/** What the user has typed into one login form is passed on to the next. `mobile` is the kind of number. */
type TypedAccount = { account?: string; mobile?: Id }

/** `type` is a `shopType`. */
type OfShopType = OfPlatform & { type: Id }
/** `shopId` is the shop record's `id`. */
type OfListingShop = OfShopType & { shopId: Id }

declare module '@/platform' {
  interface PageQueries {
    '/pages/account/login/password': TypedAccount
    '/pages/account/login/message': TypedAccount
    '/pages/account/forgetPassword/forgetPassword': TypedAccount
    /** `mobile` or `email` is where the code goes, unless it is the account's own number. */
    '/pages/account/messageVerity/messageVerity': {
      type: CodeType
      messageType?: number
      mobile?: string
      mobileType?: number
      email?: string
    }

    '/pages/common/protocol/protocol': { type: Agreement }
    '/pages/common/webview/webview': { url: string }
    '/pages/common/upgrade/upgrade': { type: UpdateType }
    '/pages/common/error/error': { type?: number; msg?: string }
    '/pages/common/error/pay': { type?: ValueOf<typeof rechargeError>; msg?: string; code?: Id }
    /** With `image`, the picture search opens at once. */
    '/pages/common/search/search': { type?: typeof ONLY_STALLS; image?: Id }
    '/pages/common/category/category': AtSite
    '/pages/common/activity/activity': OfRecord & AtSite

    '/pages/goods/list/list': AtSite & { type?: GoodsListKind; cate_id?: Id; cate_name?: string }
    '/pages/goods/list/gift': AtSite
    '/pages/goods/details/details': OfRecord & AtSite
    '/pages/goods/details/image/image': { type?: ValueOf<typeof pictureUse> }

    '/pages/shop/list/list': AtSite & { type?: typeof BEST_STALLS }
    '/pages/shop/list/rank': AtSite
    '/pages/shop/details/details': OfRecord & AtSite

    '/pages/notice/system/details/details': OfRecord
    '/pages/notice/problem/problem': { type: ValueOf<typeof helpArticle> }

    '/pages/upload/pdd/pdd': GoodsToUpload
    '/pages/upload/tb/tb': GoodsToUpload
    '/pages/upload/jd/jd': GoodsToUpload
    '/pages/upload/dy/dy': GoodsToUpload
    '/pages/upload/xhs/xhs': GoodsToUpload
    '/pages/upload/ks/ks': GoodsToUpload
    '/pages/upload/sph/sph': GoodsToUpload
    '/pages/mine/upload/record/record': OfShopType
    '/pages/mine/upload/task/task': OfShopType
    '/pages/mine/upload/shopManagement/shopManagement': OfShopType
    /** `pt` is a `platformCode`. */
    '/pages/mine/upload/record/details/details': OfRecord & { pt: Id }
    '/pages/mine/upload/shopManagement/setConfig/setConfig': OfListingShop
    '/pages/mine/upload/shopManagement/setConfig/setAutoConfig': OfListingShop

    '/pages/order/submitOrder/submitDropShippingOrder': OfPlatform
    '/pages/order/submitOrder/submitGiftOrder': OfPlatform
    '/pages/order/list/list': { type?: ValueOf<typeof orderTab> }
    '/pages/order/details/details': OfRecord & { type?: typeof ARCHIVED }
    '/pages/order/details/logs/logs': OfRecord
    /** `id` is the order's. `sku` is not used. */
    '/pages/order/applyRefund/applyRefund': OfRecord & { sku?: Id }
    /** `id` is the order's. */
    '/pages/order/refundDetails/refundDetails': OfRecord
    '/pages/order/redress/details/details': OfRecord

    '/pages/mine/shippingAddress/shippingAddress': { type?: ValueOf<typeof addressBook> }
    /** `item` is the address as JSON. */
    '/pages/mine/shippingAddress/edit/edit': { type: ValueOf<typeof addressEditor>; item?: string }
    '/pages/mine/shop/shop': AtSite
    '/pages/mine/shop/apply/apply': AtSiteId
  }

  interface PageAnswers {
    '/pages/mine/upload/shopManagement/setConfig/setConfig': { reloadDatas: () => void }
    '/pages/mine/upload/shopManagement/setConfig/setAutoConfig': { reloadDatas: () => void }
    '/pages/account/messageVerity/messageVerity': { sendMessageOver: (sent: { yz_code: string }) => void }
    /** `index` is the site's position in the list, or -1 if it isn't there. */
    '/pages/common/changeSites/changeSites': { click: (site: { index: number; siteId: Id }) => void }
    '/pages/mine/shippingAddress/shippingAddress': {
      selectShippingAddressItem: (address: ShippingAddress) => void
    }
    '/pages/mine/shippingAddress/edit/edit': { reloadDatas: (address: ShippingAddress) => void }
  }
}
