import { PAGE_SIZE } from '@/composables/paging'
import { $api } from '@/project/api'
import { defaultMarket } from '@/project/records/markets'
import { shopSort } from '@/project/records/shop'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'
import { hasRefundGuarantee, REFUND_GUARANTEE, spotGoodsOf } from './siteColumns'
import { COLUMN_ROWS } from './siteConfig'

const RANKED_SHOPS = 30
const firstRows = { page: 1, limit: COLUMN_ROWS }

/** Requests everything that is shown above a site's goods, but no lists for columns that the site doesn't have. */
export function requestParts(site: SiteItem) {
  const { site_code } = site
  const spot = spotGoodsOf(site)
  return {
    config: $api.base.loadSiteConfig(site_code),
    rankShopList: $api.shop.loadShopList(
      { page: 1, limit: RANKED_SHOPS, sort: shopSort.rank, is_scope: 1 },
      site_code,
    ),
    newGoodsList: $api.goods.loadGoodsList(firstRows, site_code),
    spotGoodsList: spot && $api.goods.loadGoodsList({ ...firstRows, ...spot.filter }, site_code),
    refundGuaranteeList: hasRefundGuarantee(site)
      ? $api.goods.loadActivityGoodsList({ activity_id: REFUND_GUARANTEE, ...firstRows }, site_code)
      : undefined,
  }
}

export type PartRequests = ReturnType<typeof requestParts>

interface EarlyRequests {
  site: string
  time: number
  goods: ReturnType<typeof $api.base.loadSiteRecommendGoods>
  parts?: PartRequests
}

/** Replies to requests older than this are not used. */
const MAX_AGE_MS = 10_000
let early: EarlyRequests | undefined

/** Prevents the error for an unhandled rejection. The home tab handles the failure when it uses the request. */
const markHandled = (request?: Promise<unknown>): void => void request?.catch(() => {})

/** Requests the first goods of the home tab before it is drawn, so that they load meanwhile. */
export function requestFirstGoods(): void {
  const site = $user.currentSite()?.site_code ?? defaultMarket.code
  const goods = $api.base.loadSiteRecommendGoods({ page: 1, limit: PAGE_SIZE }, site)
  markHandled(goods)
  early = { site, time: Date.now(), goods }
}

/** Requests what is shown above the first goods, unless another site turns out to be the current one. */
export function requestFirstParts(): void {
  const known = $user.currentSite()
  if (!early || early.site !== known?.site_code) return
  early.parts = requestParts(known)
  Object.values(early.parts).forEach(markHandled)
}

/** Returns the early requests the first time, if they are for this site and not too old. */
export function takeEarlyRequests(site: string): EarlyRequests | undefined {
  const taken = early
  early = undefined
  return taken?.site === site && Date.now() - taken.time < MAX_AGE_MS ? taken : undefined
}
