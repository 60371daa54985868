import type { Fields } from '@/common/shape'

/** Ids and amounts come as numbers or as texts; amounts are yuan unless a field says fen. */
export type Id = number | string
export type Money = number | string
export type WithId = { id: Id }

/** A record whose fields have no reader yet: give it a type of its own with the first page that reads it. */
export type Loose = Record<string, unknown>

/** What list calls send: a page number from 1, the rows a page, and any filter fields. */
export interface ListQuery {
  page: number
  limit?: number
  [field: string]: unknown
}

/** Where a list reply keeps its total: beside `data`, as `count` or as `total`. */
export interface Count {
  count: number
}
export interface Total {
  total: number
}

/** `data` of list replies that keep their rows one level down. */
export interface Rows<Row> {
  data: Row[]
}
export interface Page<Row> extends Rows<Row>, Total {}
export interface Details<Row> extends Count {
  details: Row[]
}

export interface SiteInfo {
  id?: Id
  site_id?: Id
  site_code: string
  site_name?: string
  /** Hang tags, stall discounts and some order cells name the site here. */
  name?: string
}

export const siteInfoShape: Fields<SiteInfo> = { site_code: 'text', site_name: 'text', name: 'text' }

/** The server sends one and the same id now as a number, now as a text. */
export const isSameId = (id: Id | undefined, other: Id | undefined): boolean =>
  id !== undefined && String(id) === String(other)

/** Who gets goods that leave a warehouse. The region goes by its names only, without ids. */
export interface Consignee {
  receive_name: string
  receive_phone: string
  receive_province: string
  receive_city: string
  receive_area: string
  receive_address: string
}

export const consigneeShape: Fields<Consignee> = {
  receive_name: 'text',
  receive_phone: 'text',
  receive_province: 'text',
  receive_city: 'text',
  receive_area: 'text',
  receive_address: 'text',
}
