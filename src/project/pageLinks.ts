/**
 * What pages take in their query and what they answer their opener. The compiler holds `openPage`, `navigateTo` and
 * the page's own `usePage<'/its/route'>()` to it.
 *
 * Here stand the pages that several areas open. An area enters its inner pages the same way, in a file of its own.
 */
import type { Id } from './records/common'
import type { ShippingAddress } from './records/user'

/** The key must be named; a page that gets no value for it shows the data-error panel. */
type OfRecord = { id: Id | undefined }
/** A site code; without it the page takes the current site, or the one that its record tells. */
type AtSite = { site?: string }
/** A platform code. */
type OfPlatform = { platform: Id }
/** With `type` 1 the id is one of the user's own warehouse goods at `site`. */
type GoodsToUpload = OfRecord & AtSite & { type?: 0 | 1 }
/** What was typed into one login form goes along to the next; `mobile` is the number's type. */
type TypedAccount = { account?: string; mobile?: Id }

/** `type` is the shop type. */
type OfShopType = OfPlatform & { type: Id }
/** `shopId` is the shop record's `id`. */
type OfListingShop = OfShopType & { shopId: Id }

declare module '@/platform' {
  interface PageQueries {
    '/pages/account/login/password': TypedAccount
    '/pages/account/login/message': TypedAccount
    '/pages/account/forgetPassword/forgetPassword': TypedAccount
    /** `type` is one of `codeType`. Codes to the user's own number need no target. */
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
    /** `type` is the first tab, 1 for stalls only; with `image` the picture search starts at once. */
    '/pages/common/search/search': { type?: number; image?: Id }
    '/pages/common/category/category': AtSite
    '/pages/common/activity/activity': OfRecord & AtSite

    '/pages/goods/list/list': AtSite & { type?: number; cate_id?: Id; cate_name?: string }
    '/pages/goods/list/gift': AtSite
    '/pages/goods/details/details': OfRecord & AtSite
    /** 0 to download pictures, 1 to search with one. */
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
    /** `pt` is the platform code. */
    '/pages/mine/upload/record/details/details': OfRecord & { pt: Id }
    '/pages/mine/upload/shopManagement/setConfig/setConfig': OfListingShop
    '/pages/mine/upload/shopManagement/setConfig/setAutoConfig': OfListingShop

    '/pages/order/submitOrder/submitDropShippingOrder': OfPlatform
    '/pages/order/submitOrder/submitGiftOrder': OfPlatform
    /** `type` is the first tab, 0 to 4. */
    '/pages/order/list/list': { type?: number }
    /** `type` 10 for an archived order. */
    '/pages/order/details/details': OfRecord & { type?: number }
    '/pages/order/details/logs/logs': OfRecord
    /** The id is the order's. The page doesn't read `sku`. */
    '/pages/order/applyRefund/applyRefund': OfRecord & { sku?: Id }
    /** The id is the order's. */
    '/pages/order/refundDetails/refundDetails': OfRecord
    '/pages/order/redress/details/details': OfRecord

    /** 0 manages the book, 1 picks an address. */
    '/pages/mine/shippingAddress/shippingAddress': { type?: 0 | 1 }
    /** 0 adds, 1 changes, 3 makes one for the opener alone; `item` is the address as JSON. */
    '/pages/mine/shippingAddress/edit/edit': { type: 0 | 1 | 3; item?: string }
    '/pages/mine/shop/shop': AtSite
    /** `site` is a `site_id`. */
    '/pages/mine/shop/apply/apply': { site?: Id }
  }

  interface PageAnswers {
    '/pages/mine/upload/shopManagement/setConfig/setConfig': { reloadDatas: () => void }
    '/pages/mine/upload/shopManagement/setConfig/setAutoConfig': { reloadDatas: () => void }
    '/pages/account/messageVerity/messageVerity': { sendMessageOver: (sent: { yz_code: string }) => void }
    /** `index` is -1 for a site that the opener's list lacks. */
    '/pages/common/changeSites/changeSites': { click: (site: { index: number; siteId: Id }) => void }
    '/pages/mine/shippingAddress/shippingAddress': {
      selectShippingAddressItem: (address: ShippingAddress) => void
    }
    '/pages/mine/shippingAddress/edit/edit': { reloadDatas: (address: ShippingAddress) => void }
  }
}
