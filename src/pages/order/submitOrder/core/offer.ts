/** Loads what the user can choose from on an order page: couriers, added services and coupons. */
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { CouponItem } from '@/project/records/coupon'
import { GOODS_AND_GIFTS } from '@/project/records/courier'
import { withSitePrice } from '@/project/records/courierRules'
import { deliverType, dfType } from '@/project/records/order'
import type { ConfigInfo } from '@/project/records/orderConfig'
import { platformCode } from '@/project/records/platforms'
import { withTagStock } from './addedServices'
import type { SiteOffer, SubmissionKind } from './submission'

export interface Offer {
  /** The user's default options. Not loaded for gift orders. */
  configInfo?: ConfigInfo
  couponList: CouponItem[]
  /** By site id. */
  siteList: Record<string, SiteOffer>
}

/** `scene` of the courier request, for platforms that ship abroad with couriers of their own. */
const scenes: Record<number, string> = {
  [platformCode.shopee]: 'shopee',
  [platformCode.shopeeLocal]: 'shopeeLocal',
  [platformCode.tiktok]: 'tiktok',
}

async function loadCouriers(kind: SubmissionKind, platformType: number): Promise<Offer['siteList']> {
  const giftsOnly = kind === 'gift'
  const scene = scenes[platformType]
  const { data } = await $api.order.loadSiteConfig({
    deliver_type: giftsOnly ? deliverType.gift : GOODS_AND_GIFTS,
    df_type: platformType === platformCode.market ? dfType.manual : dfType.platformOrder,
    ...(scene && { scene }),
  })
  return Object.fromEntries(
    Object.entries(data).map(([siteId, { wp_list = [], wp_lp_list = [] }]) => [
      siteId,
      {
        wp_list: (giftsOnly ? [] : wp_list).map(withSitePrice),
        wp_lp_list: (giftsOnly ? wp_list : wp_lp_list).map(withSitePrice),
        added_list: [],
      },
    ]),
  )
}

/** For gift orders only the couriers are loaded: they have no services and no coupons. */
export async function loadOffer(kind: SubmissionKind, platformType: number): Promise<Offer> {
  if (kind === 'gift') return { couponList: [], siteList: await loadCouriers(kind, platformType) }

  const [siteList, config, added, tags, coupons] = await Promise.all([
    loadCouriers(kind, platformType),
    $api.order.loadSubmitOrderConfig(),
    $api.order.loadAddedServices(),
    $api.user.loadBrandList({ limit: 1000, page: 1 }),
    $api.user.loadCouponList({ is_can_use: 1, use_scene: platformType }),
  ])
  for (const [siteId, site] of Object.entries(siteList)) {
    const list = added.data.find(({ site_info }) => isSameId(site_info.site_id, siteId))?.list ?? []
    site.added_list = withTagStock(list, tags.rows)
  }
  return { configInfo: config.data, couponList: coupons.rows, siteList }
}
