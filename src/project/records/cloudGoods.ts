import { optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'

/** A collection of goods that can be shared with others. Times in this file are Unix seconds. */
export interface CloudGoodsLibrary {
  id: Id
  title: string
  /** What kind of library it is, as text. */
  tag: string
  /** 0: another user's, added by its share code. */
  is_me: number
  share_code: string
  create_time: number
  update_time: number
}

export const libraryShape: Fields<CloudGoodsLibrary> = {
  title: 'text',
  tag: 'text',
  is_me: 'number',
  share_code: 'text',
  create_time: 'number',
  update_time: 'number',
}

export const addWay = { byName: 0, byShareCode: 1 } as const

export interface LibraryForm {
  /** One of `addWay`. */
  way: number
  /** The name of the new library, or the share code of another user's. */
  text: string
}

export interface CloudGoodsLibraryOption {
  value: Id
  label: string
}

export interface CloudGoodsItem {
  /** The id for upload tasks. */
  _id: Id
  /** The id for deleting, marks and remarks. */
  id: Id
  /** The id that users see, and the one for synchronising pictures. */
  goods_id: Id
  /** `id` of the library. */
  wh_id: Id
  title: string
  price: Money
  goods_sn: string
  shop_name: string
  cate_path: string
  goods_image: { url: string }[]
  custs?: { mark?: number; remark: string }
  create_time: number
}

export const cloudGoodsShape: Fields<CloudGoodsItem> = {
  title: 'text',
  goods_sn: 'text',
  shop_name: 'text',
  cate_path: 'text',
  goods_image: [{ url: 'text' }],
  custs: optional({ mark: 'number', remark: 'text' }),
  create_time: 'number',
}

export const cloudTaskStatus = { created: 0, waiting: 1, succeeded: 2, failed: 3 } as const

/** Lists goods of a library in one shop. */
export interface CloudGoodsTask {
  id: Id
  wh_id: Id
  status: number
  goods_title: string
  goods_image: { url: string }[]
  shop_name: string
  err_msg: string
  create_time: number
}

export const cloudTaskShape: Fields<CloudGoodsTask> = {
  status: 'number',
  goods_title: 'text',
  goods_image: [{ url: 'text' }],
  shop_name: 'text',
  err_msg: 'text',
  create_time: 'number',
}
