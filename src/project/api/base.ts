/** Sites and their home data, categories, announcements, regions, size groups and activities. */
import { having } from '@/common/shape'
import { settings } from '@/settings'
import { returnAddressShape } from '../records/afterSalesShapes'
import type { Count, ListQuery, Loose } from '../records/common'
import { goodsRowShape, type GoodsRow } from '../records/goods'
import { defaultMarket } from '../records/markets'
import { shopShape, type ShopItem } from '../records/shop'
import {
  activityShape,
  categoryShape,
  regionShape,
  siteConfigShape,
  siteGroupShape,
  siteShape,
  type Activity,
  type CategoryNode,
  type Region,
  type ReturnAddress,
  type SiteConfig,
  type SiteGroup,
  type SiteItem,
  type SystemNotice,
  type SystemNoticeInfo,
} from '../records/site'
import type { SizeGroup } from '../store'
import { allRows, ask, countedRows, byUrl, get, noEndpoint, post, reads, type List } from './calls'

/** The query of a sign-up link, sent unchanged. */
interface SignUp {
  id: number | string
  str?: string
  sign?: string
}

/** By `content`/`type`. */
const activityPaths: Record<string, string> = {
  '1/1': 'v1/getActivityGoodsList',
  '1/2': 'v1/getActivityGoodsList',
  '2/1': 'v1/getGoodsList',
  '2/2': 'v1/getGoodsList',
  '2/3': 'v1/getShopList',
}

/** Lists an activity. `content` 1: its own goods, 2: goods (`type` 1 or 2) or stalls (3) from the site's lists. */
function loadActivityContentList(
  params: ListQuery,
  content: number,
  type: 1 | 2,
  site?: string,
): Promise<List<GoodsRow>>
function loadActivityContentList(
  params: ListQuery,
  content: number,
  type: 3,
  site?: string,
): Promise<List<ShopItem>>
/**
 * Callers see only the two signatures above, so a `type` that is merely a number must be narrowed
 * first, to 1 or 2 for goods or to 3 for stalls.
 */
function loadActivityContentList(
  params: ListQuery,
  content: number,
  type: number,
  site?: string,
): Promise<List<GoodsRow> | List<ShopItem>> {
  // Content 2 with type 3 gives the key "2/3" and so the shop list. Content 1 with type 3 gives
  // "1/3", which has no entry.
  const path = activityPaths[`${content}/${type}`]
  // Gives a rejected promise instead of throwing, so callers handle an unknown combination like
  // any failed call. No request is sent.
  if (!path) return noEndpoint()
  // The rows of this list are shops, so they need another shape than goods. Only content 2 gets
  // here, as "1/3" has been rejected above.
  if (type === 3)
    return get<ShopItem[], Count>(path, params, site)
      .then(reads([shopShape]))
      .then(countedRows)
  return get<GoodsRow[], Count>(path, params, site)
    .then(reads([goodsRowShape]))
    .then(countedRows)
}

export const base = {
  // The setting is used as the whole address, hence `byUrl`, which puts no api base before it.
  loadPorjectInfo: (params: object) => byUrl.ask<Loose>(settings.projectInfoUrl, params),
  // Sent as a POST, but through `ask`, which marks the request as one that changes nothing.
  loadSites: () => ask<SiteItem[]>('v1/site/getList').then(reads([siteShape])),
  loadSiteGroups: (params: { site_code: string }) =>
    ask<SiteGroup[]>('v1/site/getSiteGroupList', params).then(reads([siteGroupShape])),
  // Has no `reads` step, so its `data` is still typed as unread. A caller has to put the reply
  // through `reads` before it can use the shop's fields.
  loadSellerInfo: () => get<ShopItem>('v1/getShopInfo'),
  // The empty object only fills the place of the parameters, so that `site` can follow. Without a
  // site, no site header is set here.
  loadSiteConfig: (site?: string) =>
    get<SiteConfig>('v1/getIndexCache', {}, site).then(reads(siteConfigShape)),
  // No total is read from this reply: `allRows` takes the number of rows, so 8 rows give a total
  // of 8.
  loadSiteRecommendGoods: (params: ListQuery, site?: string) =>
    get<GoodsRow[]>('v1/getTjGoodsList', params, site)
      .then(reads([goodsRowShape]))
      .then(allRows),
  loadSiteCategory: (site?: string) =>
    get<CategoryNode[]>('v1/getCateList', {}, site).then(reads([categoryShape])),
  loadSystemNoticeList: (params: ListQuery) =>
    get<SystemNotice[], Count>('v1/getNoticeList', params)
      .then(reads([{ title: 'text', create_time: 'text' }]))
      .then(countedRows),
  // Only the title is required. If it is missing, the call fails as unreadable; the other fields
  // aren't checked for presence.
  loadSystemNoticeInfo: (params: { id: number | string }) =>
    get<SystemNoticeInfo>('v1/getNoticeInfo', params).then(
      reads(
        { title: 'text', create_time: 'text', author: 'text', click: 'number', content: 'text' },
        'title',
      ),
    ),
  loadReturnAddressList: () =>
    get<ReturnAddress[]>('v1/refund/getRefundAddressList').then(reads([returnAddressShape])),
  loadRegion: () => get<Region[]>('v1/getRegion').then(reads([regionShape])),
  loadSizeGroups: () =>
    ask<SizeGroup[]>('pt/upGoods/getSpecValueGroup').then(reads([{ children: [{ title: 'text' }] }])),

  // By its type the result may be undefined, so callers must check it before they use the
  // activity.
  loadActivityInfo: (params: { id: number | string }, site?: string) =>
    get<Activity | undefined>('v1/sellerActivity/getInfo', params, site).then(
      reads(having<Activity>('type', activityShape)),
    ),
  // The sign-up calls name the default market as their site, whichever site is current. This one
  // only asks for the state, so it isn't marked as a change.
  loadActivitySignInfo: (params: SignUp) =>
    ask<{ is_join: number }>('sellerSign/sellerActivity/getInfo', params, defaultMarket.code).then(
      reads({ is_join: 'number' }),
    ),
  // Goes through `post`, as do the next two: if no reply comes, the answer may have been recorded
  // all the same, so a failure doesn't prove that nothing changed.
  noJoinActivity: (params: SignUp) =>
    post('sellerSign/sellerActivity/noJoinActivity', params, defaultMarket.code),
  doJoinActivity: (params: SignUp) =>
    post('sellerSign/sellerActivity/joinActivity', params, defaultMarket.code),
  cancelJoinActivity: (params: SignUp) =>
    post('sellerSign/sellerActivity/outActivity', params, defaultMarket.code),

  loadActivityContentList,
}
