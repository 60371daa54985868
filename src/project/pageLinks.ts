/**
 * The query of each page, and the events that it sends back to the page that has opened it. The compiler checks them in
 * `openPage`, in `navigateTo` and in the page's own `usePage<'/its/route'>()`.
 *
 * This file has the pages that are opened from several areas. Each area has a `pageLinks.ts` for its other pages.
 */
import type { Id } from './records/common'
import type { ShippingAddress } from './records/user'

/** `id` has to be written even if it may be undefined. Without a value the page shows its failure panel. */
type OfRecord = { id: Id | undefined }
/** A site code. Without one, the page uses the site of its record or the current site. */
type AtSite = { site?: string }
/** A `platformCode`. */
type OfPlatform = { platform: Id }
/** The id of market goods, or with `type` 1 of the user's own goods in the warehouse at `site`. */
type GoodsToUpload = OfRecord & AtSite & { type?: 0 | 1 }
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
    /** `type` is a `codeType`. `mobile` or `email` is where the code goes, unless it is the account's own number. */
    '/pages/account/messageVerity/messageVerity': {
      type: number
      messageType?: number
      mobile?: string
      mobileType?: number
      email?: string
    }

    '/pages/common/protocol/protocol': { type: number }
    '/pages/common/webview/webview': { url: string }
    '/pages/common/upgrade/upgrade': { type: number }
    '/pages/common/error/error': { type?: number; msg?: string }
    '/pages/common/error/pay': { type?: number; msg?: string; code?: Id }
    /** `type` 1 searches for stalls only. With `image`, the picture search opens at once. */
    '/pages/common/search/search': { type?: number; image?: Id }
    '/pages/common/category/category': AtSite
    '/pages/common/activity/activity': OfRecord & AtSite

    '/pages/goods/list/list': AtSite & { type?: number; cate_id?: Id; cate_name?: string }
    '/pages/goods/list/gift': AtSite
    '/pages/goods/details/details': OfRecord & AtSite
    /** `type` 0 is for downloading pictures, 1 for searching with one. */
    '/pages/goods/details/image/image': { type?: number }

    '/pages/shop/list/list': AtSite & { type?: number }
    '/pages/shop/list/rank': AtSite
    '/pages/shop/details/details': OfRecord & AtSite

    '/pages/notice/system/details/details': OfRecord
    '/pages/notice/problem/problem': { type: number }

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
    /** `type` is the tab that is shown first, 0 to 4. */
    '/pages/order/list/list': { type?: number }
    /** `type` is 10 for an archived order, which can't be changed. */
    '/pages/order/details/details': OfRecord & { type?: number }
    '/pages/order/details/logs/logs': OfRecord
    /** `id` is the order's. `sku` is not used. */
    '/pages/order/applyRefund/applyRefund': OfRecord & { sku?: Id }
    /** `id` is the order's. */
    '/pages/order/refundDetails/refundDetails': OfRecord
    '/pages/order/redress/details/details': OfRecord

    /** `type` 0 is for editing the address book, 1 for choosing an address. */
    '/pages/mine/shippingAddress/shippingAddress': { type?: 0 | 1 }
    /** `type` 0 adds an address, 1 changes one, 3 is for an address used only once. `item` is the address as JSON. */
    '/pages/mine/shippingAddress/edit/edit': { type: 0 | 1 | 3; item?: string }
    '/pages/mine/shop/shop': AtSite
    /** `site` is a `site_id`. */
    '/pages/mine/shop/apply/apply': { site?: Id }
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
