import { HOUR, now } from './clock'
import { orderId } from './orders/order'
import { ownList } from './owner'

/** `notice_type` */
export const noticeTypes = { offSale: 1, shortage: 2, turnedGift: 3, upload: 4, hangTags: 5 }

/** A notice that the user has to handle. */
export interface OrderNotice {
  id: number
  /** One of `noticeTypes`. */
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
  notice(6, 1, noticeTypes.shortage, orderId(1013)),
  notice(5, 2, noticeTypes.offSale, orderId(1011)),
  notice(4, 5, noticeTypes.turnedGift, orderId(1019)),
  notice(3, 20, noticeTypes.upload, '9001', '您上货的商品已被档口改价。'),
  notice(2, 30, noticeTypes.hangTags, 'www', '“晓晓女装”已入库200个'),
  notice(1, 70, noticeTypes.hangTags, 'yw', '“陈晓好物”已入库85个'),
])
