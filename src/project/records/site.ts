import { having, optional, read, type Fields, type Shape } from '@/common/shape'
import type { Id } from './common'

/** A site: one of the physical markets. The `site_code` of the current one goes along with every request. */
export interface SiteItem {
  id: Id
  site_id: number
  site_code: string
  site_name: string
  /** What the market is known for, shown where there is no `note`. */
  main?: string
  note?: string
  /** 1: takes gift orders. */
  is_gift_order?: number
  /** First and last day on which the market is closed. */
  holiday_time?: string[]
  /** The times of day at which the market prints its orders to the stalls. */
  order_time?: string[] | Record<string, string>
  site_config?: { is_user_goods?: number; goods_user_discount?: number | string }
  company_address?: string
}

/** The site's name ending in "站", which is added if it is missing. */
export const stationName = (name?: string | null): string =>
  name && !name.endsWith('站') ? `${name}站` : (name ?? '')

export const siteShape: Shape<SiteItem> = having<SiteItem>('site_code', {
  site_id: 'number',
  site_code: 'text',
  site_name: 'text',
  main: 'text',
  note: 'text',
  is_gift_order: 'number',
  holiday_time: optional(['text']),
  order_time: 'asIs',
  site_config: optional({ is_user_goods: 'number' }),
  company_address: 'text',
})

/** The first group has all sites. Only the site switcher shows the others. */
export interface SiteGroup {
  id: Id
  group_name?: string
  site: SiteItem[]
}

export const siteGroupShape: Fields<SiteGroup> = { group_name: 'text', site: [siteShape] }

export interface Advert {
  title?: string
  image: string
  m_href?: string
  /** 0: not shown on iOS. */
  ios_show?: number | string
}

export interface PopupNotice {
  id: Id
  image: string
  m_href?: string
}

/** A section of the home tab: some goods or stalls under a title. */
export interface HomeColumn {
  /** Also the id of the activity that a tap on the title opens. */
  id: Id
  /** The kind of section. */
  column_code: string | null
  /** 1 stalls, 2 goods. */
  type: number
  /** More fields for the request of its goods or stalls. */
  column_param?: Record<string, string | number> | null
  name: string
  activity_desc?: string
  m_bg_image_url?: string
  theme_color?: string
}

/** A site's home configuration. */
export interface SiteConfig {
  m_adv_list: { index: { swiper: { list: Advert[] } }; popbox: { popUps: { list: PopupNotice[] } } }
  activity_list: HomeColumn[]
  cate_list: CategoryNode[]
}

/** A category of the market's goods. */
export interface CategoryNode {
  id: Id
  title: string
  image?: string
  /** 1: it has no subcategories. */
  is_last?: number
  children?: CategoryNode[]
}

export const categoryShape: Fields<CategoryNode> = {
  title: 'text',
  image: 'text',
  is_last: 'number',
  children: optional((nodes) => read<CategoryNode[]>(nodes, [categoryShape])),
}

export const siteConfigShape: Fields<SiteConfig> = {
  m_adv_list: {
    index: { swiper: { list: [{ title: 'text', image: 'text', m_href: 'text' }] } },
    popbox: { popUps: { list: [{ image: 'text', m_href: 'text' }] } },
  },
  activity_list: [
    {
      column_code: 'text',
      type: 'number',
      column_param: optional({}),
      name: 'text',
      activity_desc: 'text',
      m_bg_image_url: 'text',
      theme_color: 'text',
    },
  ],
  cate_list: [categoryShape],
}

/** A page of goods or stalls for a promotion. */
export interface Activity {
  name: string
  theme_color?: string
  column_code: string | null
  /** 1 and 2 list goods, 3 stalls. */
  type: number
  /** If set, even without any fields, the request of the list has these in place of `activity_id`. */
  column_param?: Record<string, string | number> | null
  desc_image_url: string[]
  /** The phone number to call, after "tel:". */
  info_url: string
}

export const activityShape: Fields<Activity> = {
  name: 'text',
  theme_color: 'text',
  column_code: 'text',
  type: 'number',
  column_param: 'asIs',
  desc_image_url: ['text'],
  info_url: 'text',
}

/** A province (`type` 1), city (2) or district (3). */
export interface Region {
  id: Id
  name: string
  type: number
  children?: Region[]
}

export interface RegionIds {
  province_id?: Id
  city_id?: Id
  district_id?: Id
}

/** Provinces and cities always get a list of children, districts only if the server sends one. */
export const regionShape: Fields<Region> = {
  name: 'text',
  type: 'number',
  children: [
    { name: 'text', type: 'number', children: [{ name: 'text', type: 'number', children: 'asIs' }] },
  ],
}

export interface SystemNotice {
  id: Id
  title: string
  create_time: string
}

export interface SystemNoticeInfo extends SystemNotice {
  author: string
  click: number
  content: string
}

/** Where a site takes returned goods. */
export interface ReturnAddress {
  site_name: string
  refund_name: string
  refund_phone: string
  refund_address: string
  site_note?: string
  /** Notes for all sites: in the list of their addresses, only the first one has these two. */
  note_list?: unknown[]
  refundAddressRemark?: string
  /** HTML, shown to users who apply for a refund. */
  applyRefundRemark?: string
}
