import { optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'

/** Times here are Unix seconds. */
export interface CloudGoodsLibrary {
  id: Id
  title: string
  /** Its kind, in the server's words. */
  tag: string
  /** 0: somebody else's, added by its share code. */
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

export interface CloudGoodsLibraryOption {
  value: Id
  label: string
}

export interface CloudGoodsItem {
  /** Names it in the selection and in upload tasks. */
  _id: Id
  /** Names it for deleting, marking and remarks. */
  id: Id
  /** The number shown; names it for synchronising pictures. */
  goods_id: Id
  /** Its library. */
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

/** Uploads one cloud goods item into one shop. */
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
