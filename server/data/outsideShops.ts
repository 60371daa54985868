import type { ShopOrderConfig } from '../../src/project/records/orderConfig'
import { platformCode, shopType } from '../../src/project/records/platforms'
import { refuse } from '../reply'
import { DAY, now, timeText } from './clock'
import { byId } from './lists'
import { plainDefaults } from './orderConfig'
import { type Owner, ownList } from './owner'
import { plainAutoUpload } from './shopSettings'

/*
 * The user's shops on outside platforms. Listing goods, drop-shipping and the shop settings use the same records.
 * The demo account has none on Shopee and 淘工厂. Special ones, by `id`:
 *
 *   11  Pinduoduo, with a brand and a watermark      41  Douyin, with its own order defaults
 *   12  Pinduoduo, no freight templates              42  Douyin, printing service expired
 *   13  Pinduoduo, authorisation closed              43  Douyin, no service for listing goods
 *   22  Taobao, authorisation expired                62  Xiaohongshu, no logistics plans
 *   23  Tmall                                       122  WeChat shop, with a brand
 *   24  Taobao, charges freight by weight
 */

/** Whether goods can be listed in a shop. */
export const shopStatus = { withoutListing: 0, active: 1, expired: 2 }

export interface FreightTemplate {
  template_id: number
  template_name: string
  /** 0 by the piece, 1 by weight, 3 by volume. */
  template_valuation: number
}

/** Fields that are sent unchanged have the names that they have in replies. */
export interface OutsideShop {
  /** Id on our market. Most requests send it as `shop_id`. */
  id: number
  /** Id on the shop's own platform. */
  shop_id: number
  shop_name: string
  /** Code of the platform. */
  pt_id: number
  /** A `shopType`. Only for Taobao shops, but all have one. */
  shop_type: number

  /** A `shopStatus`. */
  status: number
  status_msg: string
  /** Preselected on the upload page. */
  is_default: number
  /** When the authorisation for listing expires. */
  listsUntil: number
  templates: FreightTemplate[]
  /** The default template; 0 for none. */
  template_id: number
  brand: string
  up_goods_config: { def_water_image: string; water_image_transparency: number; def_upload_mode?: number }
  size_info_template_id?: number
  /** On JD: 2 for a small shop, which has fewer properties and no market price. */
  main_account_id?: number
  autoUpload: ReturnType<typeof plainAutoUpload>
  /** Removed from the shops for listing. Its orders and upload records remain. */
  isUnbound?: boolean

  /** Preselected in the filter of the drop-shipping orders. */
  is_default_order: number
  /** When the printing service expires. */
  printsUntil: number
  /** Defaults for its drop-shipping orders. Missing: the user's defaults. */
  orderDefaults?: ShopOrderConfig
}

const templatesOf = (id: number): FreightTemplate[] => [
  { template_id: id * 100 + 1, template_name: '全国包邮（偏远除外）', template_valuation: 0 },
  { template_id: id * 100 + 2, template_name: '按重量计费', template_valuation: 1 },
  { template_id: id * 100 + 3, template_name: '按体积计费', template_valuation: 3 },
]

const shop = (
  id: number,
  pt_id: number,
  shop_id: number,
  shop_name: string,
  own: Partial<OutsideShop> = {},
): OutsideShop => ({
  id,
  shop_id,
  shop_name,
  pt_id,
  shop_type: shopType.taobao,
  status: shopStatus.active,
  status_msg: '授权正常',
  is_default: 0,
  listsUntil: now() + (90 + id) * DAY,
  templates: templatesOf(id),
  template_id: id * 100 + 1,
  brand: '',
  up_goods_config: { def_water_image: '', water_image_transparency: 100 },
  autoUpload: plainAutoUpload(),
  is_default_order: 1,
  printsUntil: now() + (40 + id) * DAY,
  ...own,
})

export function demoShops(): OutsideShop[] {
  const { pinduoduo, taobao, jd, douyin, xiaohongshu, kuaishou, alibaba1688, wechat, tiktok } = platformCode
  const past = now() - 9 * DAY
  const lapsed = { status: shopStatus.expired, listsUntil: past, is_default_order: 0 }
  const orderDefaults = {
    ...plainDefaults(),
    def_wp_id: 16,
    is_def_check_goods: 1,
    is_hpk: 1,
    overtime_shipment_hour: 23,
    pt_remark: '已转代发',
  }
  return [
    shop(11, pinduoduo, 8101, '晓晓女装工厂店', {
      is_default: 1,
      brand: '晓晓家',
      up_goods_config: {
        def_water_image: '/api/files/static/platform/pdd.png',
        water_image_transparency: 60,
      },
    }),
    shop(12, pinduoduo, 8102, '晓晓家居生活馆', { templates: [], template_id: 0 }),
    shop(13, pinduoduo, 8103, '晓晓清仓店', { ...lapsed, status_msg: '授权已被关闭' }),
    shop(14, pinduoduo, 8104, '晓晓优选服饰店', { is_default_order: 0 }),
    shop(21, taobao, 8201, '陈晓的衣橱', { is_default: 1 }),
    shop(22, taobao, 8202, '晓家童装', { ...lapsed, status_msg: '授权已过期，请重新授权', is_default: 1 }),
    shop(23, taobao, 8203, '晓晓服饰旗舰店', { shop_type: shopType.tmall }),
    shop(24, taobao, 8204, '晓晓衣橱二店', { template_id: 2402, is_default_order: 0 }),
    shop(31, jd, 8301, '晓晓服饰专营店', { brand: '晓晓家' }),
    shop(32, jd, 8302, '晓晓京东小店', { main_account_id: 2, is_default_order: 0 }),
    shop(41, douyin, 8401, '晓晓穿搭', { is_default: 1, orderDefaults }),
    shop(42, douyin, 8402, '晓晓穿搭二店', { printsUntil: past, is_default_order: 0 }),
    shop(43, douyin, 8403, '小码女生衣橱', {
      status: shopStatus.withoutListing,
      status_msg: '店铺未订购上货服务',
    }),
    shop(61, xiaohongshu, 8501, '晓晓的穿搭日记'),
    shop(62, xiaohongshu, 8502, '晓晓好物分享', { is_default_order: 0 }),
    shop(71, kuaishou, 8701, '晓姐严选'),
    shop(91, alibaba1688, 8901, '广州晓晓服饰商行'),
    shop(121, wechat, 8601, '陈晓好物'),
    shop(122, wechat, 8602, '晓晓家精选', { is_default_order: 0, brand: '晓晓家' }),
    shop(131, tiktok, 8801, 'Xiao Closet'),
  ]
}

export const shopsOf = ownList(demoShops)

export const listingShopsOf = (owner: Owner) => shopsOf(owner).filter(({ isUnbound }) => !isUnbound)

/** Finds a shop by `id`. */
export const outsideShop = (owner: Owner, id: number) => byId(shopsOf(owner), id, '店铺不存在')

/** Finds a shop by `shop_id`, its id on its own platform. */
export const shopByPlatformId = (owner: Owner, id: number) =>
  shopsOf(owner).find(({ shop_id }) => shop_id === id) ?? refuse('店铺不存在')

/** A shop in replies. */
export function outsideShopRecord(one: OutsideShop) {
  const {
    listsUntil,
    printsUntil,
    templates,
    autoUpload,
    orderDefaults: _own,
    isUnbound: _gone,
    ...plain
  } = one
  return {
    ...plain,
    ...autoUpload,
    template_name: templates.find(({ template_id }) => template_id === one.template_id)?.template_name ?? '',
    expires_at: timeText(listsUntil),
    expires_in: listsUntil - now(),
    sh_expires_at: timeText(listsUntil),
    sh_expires_in: listsUntil - now(),
    dd_expires_at: timeText(printsUntil),
    dd_expires_in: printsUntil - now(),
  }
}
