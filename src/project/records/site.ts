import { having, optional, read, type Fields, type Shape } from '@/common/shape'
import type { Id } from './common'

/** A market. The current one is kept apart; its `site_code` goes along with every request. */
export interface SiteItem {
  id: Id
  site_id: number
  site_code: string
  site_name: string
  /** What the market is known for; `note` is shown before it. */
  main?: string
  note?: string
  is_gift_order?: number
  /** First and last day. */
  holiday_time?: string[]
  /** The times of day at which the stock orders are printed. */
  order_time?: string[] | Record<string, string>
  site_config?: { is_user_goods?: number; goods_user_discount?: number | string }
  company_address?: string
}

/** A site's name with "站" at its end, once. */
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

/** Only the group at position 0 is used. */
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

export interface HomeColumn {
  /** Also the id of the activity that the column's header opens. */
  id: Id
  column_code: string | null
  type: number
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

export interface CategoryNode {
  id: Id
  title: string
  image?: string
  /** 1: a leaf. */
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

export interface Activity {
  name: string
  theme_color?: string
  column_code: string | null
  /** 1 and 2 list goods, 3 lists stalls. */
  type: number
  /** Request fields that stand in for `activity_id`, also when there are none. */
  column_param?: Record<string, string | number> | null
  desc_image_url: string[]
  /** "tel:" and a number. */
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

/** Provinces and cities always have their list of children. */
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

export interface ReturnAddress {
  site_name: string
  refund_name: string
  refund_phone: string
  refund_address: string
  site_note?: string
  /** In the list of all sites, these two are on the first entry only. */
  note_list?: unknown[]
  refundAddressRemark?: string
  /** HTML notes for whoever applies for a refund. */
  applyRefundRemark?: string
}
