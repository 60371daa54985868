import { PAGE_SIZE } from '@/composables/paging'
import { $api } from '@/project/api'
import { shopSort } from '@/project/records/shop'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'
import { hasRefundGuarantee, REFUND_GUARANTEE, spotGoodsOf } from './markets'
import { COLUMN_ROWS } from './siteConfig'

const RANKED_SHOPS = 30
const firstRows = { page: 1, limit: COLUMN_ROWS }

/** Asks for all that stands above a market's goods. A market without a column asks nothing for it. */
export function askParts(market: SiteItem) {
  const { site_code } = market
  const spot = spotGoodsOf(market)
  return {
    config: $api.base.loadSiteConfig(site_code),
    rankShopList: $api.shop.loadShopList(
      { page: 1, limit: RANKED_SHOPS, sort: shopSort.rank, is_scope: 1 },
      site_code,
    ),
    newGoodsList: $api.goods.loadGoodsList(firstRows, site_code),
    spotGoodsList: spot && $api.goods.loadGoodsList({ ...firstRows, ...spot.filter }, site_code),
    refundGuaranteeList: hasRefundGuarantee(market)
      ? $api.goods.loadActivityGoodsList({ activity_id: REFUND_GUARANTEE, ...firstRows }, site_code)
      : undefined,
  }
}

export type PartRequests = ReturnType<typeof askParts>

interface FirstHome {
  site: string
  time: number
  goods: ReturnType<typeof $api.base.loadSiteRecommendGoods>
  parts?: PartRequests
}

/** The market that the server takes when none is named. */
const FIRST_MARKET = 'www'
/** What was asked for longer ago is asked for again. */
const FRESH_MS = 10_000
let early: FirstHome | undefined

/** Whoever takes a request hears of its failure. */
const quiet = (request?: Promise<unknown>): void => void request?.catch(() => {})

/** Asks for the first goods that the home tab will show, so that they travel while it is being drawn. */
export function askFirstGoods(): void {
  const site = $user.currentSite()?.site_code ?? FIRST_MARKET
  const goods = $api.base.loadSiteRecommendGoods({ page: 1, limit: PAGE_SIZE }, site)
  quiet(goods)
  early = { site, time: Date.now(), goods }
}

/** After the goods, the same for all that stands above them. The market must be known by now. */
export function askFirstParts(): void {
  const known = $user.currentSite()
  if (!early || early.site !== known?.site_code) return
  early.parts = askParts(known)
  Object.values(early.parts).forEach(quiet)
}

/** What was asked for in advance, once and only for its own market. */
export function takeFirstHome(site: string): FirstHome | undefined {
  const taken = early
  early = undefined
  return taken?.site === site && Date.now() - taken.time < FRESH_MS ? taken : undefined
}
