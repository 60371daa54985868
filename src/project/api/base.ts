/** Sites and their home data, categories, announcements, regions, size groups and activities. */
import { settings } from '@/settings'
import type { Count, ListQuery, Loose } from '../records/common'
import type { GoodsRow } from '../records/goods'
import type { ShopItem } from '../records/shop'
import type {
  Activity,
  CategoryNode,
  RegionReply,
  ReturnAddress,
  SiteConfig,
  SiteGroup,
  SiteItem,
  SystemNotice,
  SystemNoticeInfo,
} from '../records/site'
import type { SizeGroup } from '../store'
import { fixed, get, noEndpoint, post, type Reply } from './calls'

/** The values of a sign-up link, passed on as they came. */
interface SignUp {
  id: number | string
  str?: string
  sign?: string
}

const activityContent: Record<string, string> = {
  '1/1': 'v1/getActivityGoodsList',
  '1/2': 'v1/getActivityGoodsList',
  '2/1': 'v1/getGoodsList',
  '2/2': 'v1/getGoodsList',
  '2/3': 'v1/getShopList',
}

export const base = {
  loadPorjectInfo: (params: object) => fixed.post<Loose>(settings.projectInfoUrl, params),
  loadSites: () => post<SiteItem[]>('v1/site/getList'),
  loadSiteGroups: (params: { site_code: string }) => post<SiteGroup[]>('v1/site/getSiteGroupList', params),
  loadSellerInfo: () => get<ShopItem>('v1/getShopInfo'),
  loadSiteConfig: (site?: string) => get<SiteConfig>('v1/getIndexCache', {}, site),
  loadSiteRecommendGoods: (params: ListQuery, site?: string) =>
    get<GoodsRow[]>('v1/getTjGoodsList', params, site),
  loadSiteCategory: (site?: string) => get<CategoryNode[]>('v1/getCateList', {}, site),
  loadSystemNoticeList: (params: ListQuery) => get<SystemNotice[], Count>('v1/getNoticeList', params),
  loadSystemNoticeInfo: (params: { id: number | string }) =>
    get<SystemNoticeInfo>('v1/getNoticeInfo', params),
  loadReturnAddressList: () => get<ReturnAddress[]>('v1/refund/getRefundAddressList'),
  loadRegion: () => get<RegionReply[] | Record<string, RegionReply>>('v1/getRegion'),
  loadSizeGroups: () => post<SizeGroup[]>('pt/upGoods/getSpecValueGroup'),

  loadActivityInfo: (params: { id: number | string }, site?: string) =>
    get<Activity>('v1/sellerActivity/getInfo', params, site),
  loadActivitySignInfo: (params: SignUp) =>
    post<{ is_join: number }>('sellerSign/sellerActivity/getInfo', params, 'www'),
  noJoinActivity: (params: SignUp) => post('sellerSign/sellerActivity/noJoinActivity', params, 'www'),
  doJoinActivity: (params: SignUp) => post('sellerSign/sellerActivity/joinActivity', params, 'www'),
  cancelJoinActivity: (params: SignUp) => post('sellerSign/sellerActivity/outActivity', params, 'www'),

  /** Content 1: the activity's own goods; 2: goods (activity types 1 and 2) or stalls (3) of the site's lists. */
  loadActivityContentList(
    params: ListQuery,
    content: number,
    type: number,
    site?: string,
  ): Reply<(GoodsRow | ShopItem)[], Count> {
    const path = activityContent[`${content}/${type}`]
    return path ? get(path, params, site) : noEndpoint()
  },
}
