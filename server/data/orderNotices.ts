import { noticeType } from '../../src/project/records/notice'
import { HOUR, now } from './clock'
import { orderId } from './orders/order'
import { ownList } from './owner'

/** A notice that the user has to handle. */
export interface OrderNotice {
  id: number
  /** A `noticeType`. */
  type: number
  /** By type: the order's id, the upload record's id, or for hang tags the site code. */
  about: string
  content: string
  isHandled: boolean
  createdAt: number
}

const notice = (id: number, hours: number, type: number, about: string, content = ''): OrderNotice => ({
  id,
  type,
  about,
  content,
  isHandled: hours > 48,
  createdAt: now() - hours * HOUR - id * 137,
})

/** Newest first. */
export const orderNoticesOf = ownList(() => [
  notice(6, 1, noticeType.shortage, orderId(1013)),
  notice(5, 2, noticeType.offSale, orderId(1011)),
  notice(4, 5, noticeType.turnedGift, orderId(1019)),
  notice(3, 20, noticeType.upload, '9001', '您上货的商品已被档口改价。'),
  notice(2, 30, noticeType.hangTags, 'www', '“晓晓女装”已入库200个'),
  notice(1, 70, noticeType.hangTags, 'yw', '“陈晓好物”已入库85个'),
])
