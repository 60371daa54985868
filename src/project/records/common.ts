import type { Fields } from '@/common/shape'

/** Ids and amounts come as numbers or as texts; amounts are yuan unless a field says fen. */
export type Id = number | string
export type Money = number | string
export type WithId = { id: Id }

/** Whether a form adds a record or changes one. */
export const editType = { add: 0, change: 1 } as const
export type EditType = (typeof editType)[keyof typeof editType]

/** A record of which no page reads a field. The first one that does gives it a type of its own. */
export type Loose = Record<string, unknown>

/** What list calls send: the page counted from 1, the number of rows a page, and the filter's fields. */
export interface ListQuery {
  page: number
  limit?: number
  [field: string]: unknown
}

/** What list replies have beside `data`: the total, as `count` or as `total`. */
export interface Count {
  count: number
}
export interface Total {
  total: number
}

/** `data` of list replies that have their rows in `data.data`. */
export interface Rows<Row> {
  data: Row[]
}
export interface PagedRows<Row> extends Rows<Row>, Total {}
export interface Details<Row> extends Count {
  details: Row[]
}

export interface SiteInfo {
  id?: Id
  site_id?: Id
  site_code: string
  site_name?: string
  /** The site's name in order lists, hang tags and discounts, which have no `site_name`. */
  name?: string
}

export const siteInfoShape: Fields<SiteInfo> = { site_code: 'text', site_name: 'text', name: 'text' }

/** Compare ids with this: the server sends the same one sometimes as a number, sometimes as text. */
export const isSameId = (id: Id | undefined, other: Id | undefined): boolean =>
  id !== undefined && String(id) === String(other)
