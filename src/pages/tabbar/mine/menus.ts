/*
 * Defines the entries of four menus: text, icon, badge key and what a tap opens. Two menus are
 * fixed arrays; the other two are functions, because some of their entries depend on the site, the
 * user or the device. These functions build the full list, mark entries as `hidden` and pass it
 * through `visible`, which drops the marked ones and keeps the order. A badge is just a key of
 * `Counts`, so whoever draws a menu has to look up the number.
 */
import type { MenuEntry } from '@/components/menu/menuEntry'
import { orderTab } from '@/project/pageLinks'
import { markets } from '@/project/records/markets'
import type { SiteItem } from '@/project/records/site'
import type { AccountInfo } from '@/project/records/user'
import { navigateTo, router, type PageEntry } from '@/project/router'
import type { Counts } from './useCounts'

export interface MenuItem extends MenuEntry<keyof Counts> {
  hidden?: boolean
}

/** The app's only site. Undefined if there are several. */
type OnlySite = Pick<SiteItem, 'site_code' | 'site_config'> | undefined

/**
 * Returns a handler instead of navigating at once, so that building a menu opens no page.
 */
const to = (entry: PageEntry) => () => navigateTo(entry)
/**
 * Takes a key of `orderTab`, not its value: the page receives `orderTab[tab]` as its `type`.
 */
export const openOrders = (tab: keyof typeof orderTab) =>
  navigateTo(router.ZROrderListPage, { type: orderTab[tab] })

/** 华强北 sells electronics: it has no hang tags, factories or leases. */
const isElectronics = (site: OnlySite) => site?.site_code === markets.huaqiangbei.code
/**
 * Without a site or without its config the answer is yes. `Number` lets both 1 and '1' pass, while
 * 0 or a config that lacks the setting means no.
 */
const takesDiscounts = (site: OnlySite) =>
  !site?.site_config || Number(site.site_config.goods_user_discount) === 1

/**
 * The brand is compared in upper case, so 'Huawei' and 'HUAWEI' are both refused on 'android'. The
 * platform has to match exactly, and the same brand on another platform is allowed.
 */
export const allowsLease = ({ platform, brand }: { platform: string; brand: string }): boolean =>
  !(platform === 'android' && brand.toUpperCase() === 'HUAWEI')

const visible = (items: MenuItem[]) => items.filter(({ hidden }) => !hidden)

export const orderMenu: MenuItem[] = [
  { text: '待支付', icon: 'U+E786', open: () => openOrders('unpaid'), badge: 'waitPay' },
  { text: '待发货', icon: 'U+E615', open: () => openOrders('unshipped'), badge: 'waitDelivery' },
  { text: '已发货', icon: 'U+E621', open: () => openOrders('shipped') },
  { text: '售后', icon: 'U+E6AE', open: () => openOrders('afterSales') },
  { text: '历史订单', icon: 'U+E789', open: to(router.ZRHistoryOrderListPage) },
]

export const shortcutMenu: MenuItem[] = [
  { text: '优惠券', icon: 'U+E6B0', tone: 'main', open: to(router.ZRMineCouponPage) },
  { text: '收藏商品', icon: 'U+E83F', tone: 'warning', open: to(router.ZRMineCollectGoodsPage) },
  { text: '关注档口', icon: 'U+E6D2', tone: 'success', open: to(router.ZRMineCollectShopPage) },
  { text: '设置', icon: 'U+E650', tone: 'primary', open: to(router.ZRMineSetterPage) },
]

/**
 * An undefined site hides nothing here: `isElectronics` is then false and `takesDiscounts` true.
 */
export const toolMenu = (site: OnlySite): MenuItem[] =>
  visible([
    { text: '下单配置', icon: 'U+E627', open: to(router.ZRSetShopOrderConfigPage) },
    { text: '代发中心', icon: 'U+E622', open: to(router.ZRDropShippingPage) },
    { text: '吊牌管理', icon: 'U+E61E', open: to(router.ZRMineBrandPage), hidden: isElectronics(site) },
    { text: '上货管理', icon: 'U+E6A4', open: to(router.ZRUploadManagerPage) },
    {
      text: '档口优惠',
      icon: 'U+E612',
      open: to(router.ZRMineSellersDiscountPage),
      hidden: !takesDiscounts(site),
    },
    { text: '云商品库', icon: 'U+E60F', open: to(router.ZRCloudGoodsListPage) },
    { text: '缺货统计', icon: 'U+E65B', open: to(router.ZRLackGoodsListPage), badge: 'lanckinfo' },
    { text: '退货列表', icon: 'U+E603', open: to(router.ZRRefundListPage), badge: 'reflist' },
    { text: '售后任务', icon: 'U+E6AF', open: to(router.ZRRefundTaskPage), badge: 'saletask' },
    { text: '订单理赔', icon: 'U+E647', open: to(router.ZROrderRedressListPage) },
    { text: '退件寄回', icon: 'U+E606', open: to(router.ZRReturnSendBackPage), badge: 'exception' },
    { text: '退件/备货仓', icon: 'U+E609', open: to(router.ZRReturnStockingPage) },
    { text: '退货地址', icon: 'U+E68B', open: to(router.ZRReturnAddressPage) },
    { text: '浏览历史', icon: 'U+E636', open: to(router.ZRMineHistoryPage) },
    { text: 'APP更新', icon: 'U+E64A', open: to(router.ZRAPPDownloadPage) },
  ])

/**
 * A missing user, a missing id, 0 and '0' all become falsy through `Number`, so each of them gets
 * the entry for applying instead of the user's own stall.
 */
function ownStall(user: AccountInfo | undefined): Pick<MenuItem, 'text' | 'open'> {
  if (!Number(user?.sellerId)) return { text: '档口入驻', open: to(router.ZRMineApplyShopPage) }
  const site = user?.sellerSiteInfo?.site_code ?? ''
  return { text: '我的档口', open: () => navigateTo(router.ZRMineShopPage, { site }) }
}

/**
 * The lease entry needs two things at once: a site that isn't electronics, and `allowShowLease`.
 * The factory entry depends on the site alone.
 */
export const serviceMenu = (
  site: OnlySite,
  user: AccountInfo | undefined,
  allowShowLease: boolean,
): MenuItem[] =>
  visible([
    { ...ownStall(user), icon: 'U+E86B', tone: 'main' },
    { text: '我的云仓', icon: 'U+E661', tone: 'primary', open: to(router.ZRMineCloudWarehousePasg) },
    {
      text: '我的工厂',
      icon: 'U+E87D',
      tone: 'warning',
      open: to(router.ZRMineFactoryPage),
      hidden: isElectronics(site),
    },
    {
      text: '招聘招租',
      icon: 'U+E604',
      tone: 'success',
      open: to(router.ZRMineLeasePage),
      hidden: isElectronics(site) || !allowShowLease,
    },
  ])
