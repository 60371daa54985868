/*
 * Names the app's pages and opens them through one function. `open` and `behindLogin` build the
 * entries of `router`, and each entry keeps the literal type of its url, from which the types of
 * the query and of the listeners are derived. At run time `navigateTo` takes an entry, asks
 * `$user` for a login if the entry demands one, and only then calls the platform's `openPage`. A
 * refused call ends there and returns false.
 */
import {
  asLink,
  openPage,
  type Link,
  type ListenersOf,
  type PageListeners,
  type QueryOf,
  type Route,
} from '@/platform'
import { $user } from './user'

/** Entries without a page: they open the home tab. */
type NoPage = '' | '/pages/upload/tm/tm'
/**
 * Wider than `Route`, so that an entry without a page can stand in `router` like the others. That
 * is why `navigateTo` passes the url through `asLink` before it goes to `openPage`.
 */
type EntryRoute = Route | NoPage

/** A page that can be opened by its name in `router`. */
export interface PageEntry<To extends EntryRoute = EntryRoute> {
  /**
   * Typed as `To` and not as a plain string: `QueryOf` and `ListenersOf` look up by this type what
   * the page accepts, so losing the literal would lose the check of the arguments.
   */
  url: To
  /** Without a login, the login page opens instead. */
  hasLogin?: boolean
  /** The page's short name in the links of banners and notices. */
  href?: string
  /**
   * Not merged into the query: `navigateTo` sends only the query that it is given.
   */
  params?: Record<string, string>
}

/**
 * `To` is inferred from the argument, so the entry is tied to this one route. Entries without a
 * short name share the empty `href`, so an empty one identifies no page: a search for it in the
 * order of `router` meets `ZRHomePage` first.
 */
const open = <To extends EntryRoute>(url: To, href = ''): PageEntry<To> => ({ url, hasLogin: false, href })
/**
 * Takes no `href`, so these pages have no short name for links. `hasLogin` only marks the entry.
 * The login is checked at each call of `navigateTo`, not when `router` is built, so the same entry
 * serves visitors and users and follows a login or logout at once.
 */
const behindLogin = <To extends EntryRoute>(url: To): PageEntry<To> => ({ url, hasLogin: true, href: '' })

/** The order matters: a link opens the first entry with its `href`. */
export const router = {
  ZRHomePage: { url: '', href: '', params: { id: '' } } as PageEntry<''>,
  ZRActivityPage: open('/pages/common/activity/activity', 'activity'),
  ZRCategoryPage: open('/pages/common/category/category'),
  ZRAIPage: behindLogin('/pages/common/ai/ai'),
  ZRShopListPage: open('/pages/shop/list/list', 'shopList'),
  ZRShopRankPage: open('/pages/shop/list/rank', 'shopRank'),
  ZRShopDetailPage: open('/pages/shop/details/details', 'shopDetails'),
  ZRGoodsListPage: open('/pages/goods/list/list', 'goodsList'),
  ZRGiftGoodsListPage: open('/pages/goods/list/gift', 'gift'),
  ZRGoodsDetailPage: open('/pages/goods/details/details', 'goodsDetails'),
  ZRGoodsPddUploadPage: behindLogin('/pages/upload/pdd/pdd'),
  ZRGoodsTbUploadPage: behindLogin('/pages/upload/tb/tb'),
  ZRGoodsTmallUploadPage: behindLogin('/pages/upload/tm/tm'),
  ZRGoodsJdUploadPage: behindLogin('/pages/upload/jd/jd'),
  ZRGoodsDyUploadPage: behindLogin('/pages/upload/dy/dy'),
  ZRGoodsXhsUploadPage: behindLogin('/pages/upload/xhs/xhs'),
  ZRGoodsKsUploadPage: behindLogin('/pages/upload/ks/ks'),
  ZRGoodsSphUploadPage: behindLogin('/pages/upload/sph/sph'),
  ZRShopCartPage: behindLogin('/pages/shopCart/shopCart'),
  ZRMineSetterPage: behindLogin('/pages/mine/setter/setter'),
  ZRMineWalletPage: behindLogin('/pages/mine/wallet/wallet'),
  ZRMineWalletRecargPage: behindLogin('/pages/mine/wallet/recarg/recarg'),
  ZRMineWalletWithdrawPage: behindLogin('/pages/mine/wallet/withdrawal/withdrawal'),
  ZRMineWalletWithdrawAccountPage: behindLogin('/pages/mine/wallet/withdrawalAccount/withdrawalAccount'),
  ZRMineWalletWithdrawInfoPage: behindLogin('/pages/mine/wallet/withdrawalDetails/withdrawalDetails'),
  ZRMineWalletRecordPage: behindLogin('/pages/mine/wallet/record/record'),
  ZRMineCollectGoodsPage: behindLogin('/pages/mine/collectGoods/collectGoods'),
  ZRMineCollectShopPage: behindLogin('/pages/mine/collectShop/collectShop'),
  ZRMineCouponPage: behindLogin('/pages/mine/coupon/coupon'),
  ZRMineShippingAddressPage: behindLogin('/pages/mine/shippingAddress/shippingAddress'),
  ZRMineShopPage: behindLogin('/pages/mine/shop/shop'),
  ZRMineApplyShopPage: behindLogin('/pages/mine/shop/apply/apply'),
  ZRMineFactoryPage: behindLogin('/pages/mine/factory/factory'),
  ZRMineSellersDiscountPage: behindLogin('/pages/mine/sellersDiscount/sellersDiscount'),
  ZRMineLeasePage: behindLogin('/pages/mine/lease/lease'),
  ZRUploadManagerPage: behindLogin('/pages/mine/upload/index'),
  ZRMineHistoryPage: open('/pages/mine/history/history'),
  ZRMineBrandPage: behindLogin('/pages/mine/brand/brand'),
  ZRMineCloudWarehousePasg: behindLogin('/pages/mine/cloudWarehouse/index'),
  ZRCloudGoodsListPage: behindLogin('/pages/mine/cloudGoods/cloudGoods'),
  ZRAccoumtInfoPage: behindLogin('/pages/account/setter/setter'),
  ZRAccoumtResetMobilePage: behindLogin('/pages/account/resetMobile/resetMobile'),
  ZRAccoumtResetPasswordPage: behindLogin('/pages/account/resetPassword/resetPassword'),
  ZROrderListPage: behindLogin('/pages/order/list/list'),
  ZROrderDetailPage: behindLogin('/pages/order/details/details'),
  ZROrderLogsPage: behindLogin('/pages/order/details/logs/logs'),
  ZROrderRefundDetailsPage: behindLogin('/pages/order/refundDetails/refundDetails'),
  ZRApplyOrderRefundPage: behindLogin('/pages/order/applyRefund/applyRefund'),
  ZRSubmitShopOrderPage: behindLogin('/pages/order/submitOrder/submitOrder'),
  ZRSetShopOrderConfigPage: behindLogin('/pages/order/setConfig/setConfig'),
  ZRSubmitDropShippingOrderPage: behindLogin('/pages/order/submitOrder/submitDropShippingOrder'),
  ZRSubmitGiftOrderPage: behindLogin('/pages/order/submitOrder/submitGiftOrder'),
  ZRHistoryOrderListPage: behindLogin('/pages/order/list/history'),
  /** By the state of the goods. The tab 待发货 is `ZROrderListPage` with `orderTab.unshipped`. */
  ZRWaitDeliveryOrderListPage: behindLogin('/pages/order/list/waitDeliver'),
  ZRBackOrderListPage: behindLogin('/pages/e-commerce/backOrder/backOrder'),
  ZRLackGoodsListPage: behindLogin('/pages/e-commerce/lackGoodsList/lackGoodsList'),
  ZRRefundListPage: behindLogin('/pages/e-commerce/refundList/refundList'),
  ZRRefundTaskPage: behindLogin('/pages/e-commerce/refundTask/refundTask'),
  ZRReturnSendBackPage: behindLogin('/pages/e-commerce/returnSendBack/returnSendBack'),
  ZRReturnStockingPage: behindLogin('/pages/e-commerce/returnStocking/returnStocking'),
  ZRReturnAddressPage: open('/pages/e-commerce/returnAddress/returnAddress', 'returnAddress'),
  ZROrderRedressListPage: behindLogin('/pages/order/redress/redress'),
  ZROrderRedressDetailsPage: behindLogin('/pages/order/redress/details/details'),
  ZRDropShippingPage: behindLogin('/pages/e-commerce/dropshipping/index'),
  ZRDropShippingStatisticsPage: behindLogin('/pages/e-commerce/dropshipping/statistics/statistics'),
  ZRProtocolPage: open('/pages/common/protocol/protocol'),
  ZRSearchPage: open('/pages/common/search/search'),
  ZRSearchImagePage: open(''),
  ZRNoticeSystemPage: open('/pages/notice/system/system'),
  ZRNoticeSystemDetailsPage: open('/pages/notice/system/details/details', 'systemDetails'),
  ZRNoticeActivityPage: open('/pages/notice/activity/activity'),
  ZRNoticeUserPage: behindLogin('/pages/notice/user/user'),
  ZRNoticeOrderPage: behindLogin('/pages/notice/order/order'),
  ZRNoticeUploadPage: behindLogin('/pages/notice/upload/upload'),
  ZRNoticeShopPage: behindLogin('/pages/notice/shop/shop'),
  ZRCustomServicePage: behindLogin('/pages/notice/customService/customService'),
  ZRProblemArticlePage: open('/pages/notice/problem/problem', 'problem'),
  ZRContactUsPage: open('/pages/notice/contactUs/contactUs'),
  ZRWebviewPage: open('/pages/common/webview/webview'),
  ZRAPPDownloadPage: open('/pages/common/appDownload/appDownload'),
}

/** The page's query, optional if the page can do without, and listeners for what it sends back. */
type NavigateArguments<To> =
  Record<never, never> extends QueryOf<To>
    ? [query?: QueryOf<To> | Link, events?: ListenersOf<To>]
    : [query: QueryOf<To> | Link, events?: ListenersOf<To>]

/** Opens the page, or the login page if it needs a login. Returns whether the page itself was opened. */
export function navigateTo<To extends EntryRoute>(
  entry: PageEntry<To> | undefined,
  ...rest: NavigateArguments<NoInfer<To>>
): boolean
/**
 * Callers see only the overload above; this signature is loose because the body treats all pages
 * alike. `NoInfer` in the overload lets the entry alone decide `To`. A query that doesn't fit the
 * page is then a type error and can't widen `To` instead.
 */
export function navigateTo(entry?: PageEntry, query?: QueryOf<Link> | Link, events?: PageListeners): boolean {
  // Covers a lookup that found no entry. Neither the page nor the login page opens, so a caller
  // can't conclude from false that the user is now asked to log in.
  if (!entry) return false
  // The order counts: `checkLogin` opens the login page itself unless the login status is 1, so it
  // must not run for pages open to visitors. For a visitor, `ZRShopCartPage` has `hasLogin` true,
  // the login page opens and the result is false; `ZRGoodsDetailPage` has it false and opens
  // directly. Neither the entry nor the query is passed on to the login page, so the caller has to
  // navigate again after the login.
  if (entry.hasLogin && !$user.checkLogin()) return false
  // An empty text as query becomes undefined, so `openPage` gets either a real query or none. An
  // empty object is truthy and is passed on as it is.
  openPage(asLink(entry.url), { query: query || undefined, events })
  return true
}
