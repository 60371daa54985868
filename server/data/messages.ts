/*
 * Makes the list of messages from the platform and from stalls. Each entry goes through `message`,
 * either directly or by way of `newGoods`, which takes the title and the stall's name from the
 * goods.
 */
import { timeBefore } from './chance'
import { findGoods } from './goods'
import { orderId } from './orders/order'
import { ownList } from './owner'

/** `msg_type` */
const FROM_STALL = 1
const FROM_PLATFORM = 2

/**
 * An empty `stall` makes it a platform message. Messages older than 5 days start as read: 33 with
 * 4 days is unread, 32 with 7 is read.
 */
const message = (id: number, days: number, title: string, variable: string, stall = '') => ({
  id,
  msg_type: stall ? FROM_STALL : FROM_PLATFORM,
  title,
  variable,
  author_name: stall,
  is_read: days > 5 ? 1 : 0,
  create_time: timeBefore(days, id),
})

function newGoods(id: number, days: number, goodsId: number) {
  const { title, shop } = findGoods(goodsId)!
  const address = `https://www.platform.localhost/goods/${goodsId}.html`
  return message(id, days, '商品上新', `新款“${title}”已上架：<a href="${address}">${address}</a>`, shop.name)
}

/** Newest first. The platform's messages are plain text, those of stalls are HTML. */
export const messagesOf = ownList(() => [
  message(37, 1, '订单缺货提醒', `订单${orderId(1013)}中有商品缺货，您可以等待到货、更换款式或申请退款。`),
  newGoods(36, 1, 10007),
  message(35, 2, '订单已发货', `订单${orderId(1031)}已发货，可在订单详情中查看物流。`),
  message(
    34,
    3,
    '档口休息通知',
    '本周日<b>休息一天</b>，当天的订单于周一拿货。',
    findGoods(10001)!.shop.name,
  ),
  message(33, 4, '优惠券到账', '您获得了“老客回馈券”，提交订单时可以使用。'),
  newGoods(32, 7, 10010),
  message(31, 18, '订单已发货', `订单${orderId(1032)}已发货，可在订单详情中查看物流。`),
])
