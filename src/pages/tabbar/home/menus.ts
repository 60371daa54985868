/*
 * Builds the menu of the home tab for one site from a single table. Each entry of the table may
 * have a condition; `menusOf` keeps the entries whose condition holds and adds the site's code to
 * their queries. Most conditions compare `site_code`, but the one for the refund guarantee
 * compares `site_id`, so a site needs both. The order of the table is the order on the screen, and
 * the codes play no part in it.
 */
import { BEST_STALLS, goodsListKind } from '@/project/pageLinks'
import { markets } from '@/project/records/markets'
import type { SiteItem } from '@/project/records/site'
import { router, type PageEntry } from '@/project/router'
import { hasRefundGuarantee, REFUND_GUARANTEE } from './siteColumns'

type Query = Record<string, string | number>

export interface HomeMenu {
  code: number
  title: string
  /** The name of its picture. */
  icon: string
  /** The page that it opens. Missing for the search by picture, which starts on the home tab itself. */
  page?: PageEntry
  /**
   * If it is missing, no site is added either. An empty object still gets the site.
   */
  query?: Query
}

export const SEARCH_BY_IMAGE = 1

/**
 * An entry without `isShown` appears for all sites. The condition stays in the table: `menusOf`
 * copies the other fields one by one.
 */
interface MenuRule extends HomeMenu {
  isShown?: (site: SiteItem, allowGift: boolean) => boolean
}

/**
 * Makes a condition that holds for the given markets. `on(markets.xintang, markets.shahe)` is true
 * for a site with either code and ignores `allowGift`.
 */
const on =
  (...places: { code: string }[]) =>
  ({ site_code }: SiteItem): boolean =>
    places.some(({ code }) => code === site_code)

/**
 * An entry that opens the goods list for one category in one market. `title` is the short label in
 * the menu, while `cate_name` goes to the list: entry 31 is labelled "手机壳" but passes "手机保护套/壳".
 */
const category = (
  code: number,
  title: string,
  icon: string,
  market: { code: string },
  cate_id: number,
  cate_name: string,
): MenuRule => ({
  code,
  title,
  icon,
  isShown: on(market),
  page: router.ZRGoodsListPage,
  query: { type: goodsListKind.category, cate_id, cate_name },
})

/** All entries, in the order of the screen. */
const menus: MenuRule[] = [
  { code: SEARCH_BY_IMAGE, title: '以图搜图', icon: 'searchImage' },
  {
    code: 21,
    title: '近期上新',
    icon: 'newGoods',
    page: router.ZRGoodsListPage,
    query: { type: goodsListKind.newest },
  },
  {
    code: 22,
    title: '精选商品',
    icon: 'hotGoods',
    isShown: on(markets.guangzhou, markets.puning, markets.yiwu, markets.huaqiangbei),
    page: router.ZRGoodsListPage,
    query: { type: goodsListKind.featured },
  },
  {
    code: 23,
    title: '精选现货',
    icon: 'hotGoods',
    isShown: on(markets.xintang, markets.shahe, markets.wenzhou),
    page: router.ZRGoodsListPage,
    query: { type: goodsListKind.inStock },
  },
  {
    code: 11,
    title: '优质档口',
    icon: 'bestShop',
    page: router.ZRShopListPage,
    query: { type: BEST_STALLS },
  },
  {
    code: 24,
    title: '退货无忧',
    icon: 'refundGuarantee',
    isShown: hasRefundGuarantee,
    page: router.ZRActivityPage,
    query: { id: REFUND_GUARANTEE },
  },
  category(31, '手机壳', 'mobile', markets.huaqiangbei, 5779, '手机保护套/壳'),
  category(32, '耳机套', 'earphonecase', markets.huaqiangbei, 5812, '耳机保护套'),
  category(33, '平板套', 'ipad', markets.huaqiangbei, 5848, '平板电脑保护套/壳'),
  category(34, '智能表带', 'watch', markets.huaqiangbei, 5891, '智能手表手环表带/腕带'),
  category(35, '手机支架', 'phoneholder', markets.huaqiangbei, 5791, '手机支架/手机座'),
  category(36, '手链饰品', 'accessories', markets.huaqiangbei, 5778, '手机饰品'),
  category(41, '女鞋', 'womenshose', markets.taizhou, 5524, '女鞋'),
  category(42, '童鞋', 'childrenshose', markets.taizhou, 5652, '童鞋'),
  // Without a query, as the gift list shows the current site.
  {
    code: 4,
    title: '礼品代发',
    icon: 'gift',
    // The site plays no part: once gifts are allowed, the entry appears in the menu of every site.
    isShown: (_, allowGift) => allowGift,
    page: router.ZRGiftGoodsListPage,
  },
  { code: 3, title: '全部分类', icon: 'cate', page: router.ZRCategoryPage, query: {} },
]

/** The menu of a site. `allowGift`: at least one site accepts gift orders. */
export const menusOf = (site: SiteItem, allowGift: boolean): HomeMenu[] =>
  menus
    .filter(({ isShown }) => isShown?.(site, allowGift) ?? true)
    .map(({ code, title, icon, page, query }) => ({
      code,
      title,
      icon,
      page,
      query: query && { ...query, site: site.site_code },
    }))
