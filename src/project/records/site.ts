import type { Id, Loose } from './common'

/** A market. The current one is kept apart; its `site_code` goes along with every request. */
export interface SiteItem {
  id: number
  site_id: number
  site_code: string
  site_name: string
  /** What the market is known for; `note` is shown before it. */
  main?: string
  note?: string
  is_gift_order?: number
  /** First and last day. */
  holiday_time?: string[]
  site_config?: { is_user_goods?: number; goods_user_discount?: number | string }
  company_address?: string
}

/** Only the group at position 0 is used. A group may hold its sites as a record. */
export interface SiteGroup {
  id: number
  group_name?: string
  site: SiteItem[] | Record<string, SiteItem>
}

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
  column_param?: Loose | null
  name: string
  activity_desc?: string
  m_bg_image_url?: string
  theme_color?: string
}

/** A site's home configuration. A site without adverts sends `m_adv_list` as a list. */
export interface SiteConfig {
  m_adv_list:
    { index?: { swiper?: { list?: Advert[] } }; popbox?: { popUps?: { list?: PopupNotice[] } } } | unknown[]
  activity_list: HomeColumn[] | null
  cate_list: CategoryNode[]
}

export interface CategoryNode {
  id: number
  title: string
  image?: string
  /** 1: a leaf. */
  is_last?: number
  children?: CategoryNode[]
}

export interface Activity {
  name: string
  theme_color?: string
  column_code: string | null
  /** 1 and 2 list goods, 3 lists stalls. */
  type: number
  column_param?: Loose | null
  desc_image_url?: string[]
  /** "tel:" and a number. */
  info_url?: string
}

/** A region as the server sends it: a level may be a record keyed by id. */
export interface RegionReply {
  id: number
  name: string
  type: number
  children?: RegionReply[] | Record<string, RegionReply>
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
  /** On the first entry only. */
  note_list?: unknown[]
  refundAddressRemark?: string
}
