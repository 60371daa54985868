import { checkStatus, noticeType } from '../../src/project/records/notice'
import { timeText } from '../data/clock'
import { type Goods, thumbOf } from '../data/goods'
import { type OrderNotice, orderNoticesOf } from '../data/orderNotices'
import { findOrder } from '../data/orders'
import { outsideShop } from '../data/outsideShops'
import type { Owner } from '../data/owner'
import { siteInfo } from '../data/sites'
import { uploadRecordsOf } from '../data/uploadRecords'
import { matching } from '../filters'
import { ok, paged } from '../reply'
import type { Group } from '../router'

const typeTexts: Record<number, string> = {
  [noticeType.offSale]: '订单商品下架',
  [noticeType.shortage]: '订单缺货',
  [noticeType.turnedGift]: '订单改礼品',
  [noticeType.upload]: '上货商品下架/改价',
  [noticeType.hangTags]: '吊牌入库',
}

const goodsFields = (goods: Goods) => ({
  thumb_url: thumbOf(goods),
  seller_name: goods.shop.name,
  goods_sn: goods.number,
})

function subjectFields(owner: Owner, { type, about }: OrderNotice) {
  if (type === noticeType.hangTags) return { site_id: siteInfo(about).site_id, site_info: siteInfo(about) }
  if (type !== noticeType.upload)
    return { order_id: about, ...goodsFields(findOrder(owner, about).lines[0].goods) }
  const record = uploadRecordsOf(owner).find(({ id }) => String(id) === about)
  return (
    record && {
      order_id: about,
      pt_id: outsideShop(owner, record.shopId).pt_id,
      ...goodsFields(record.goods),
    }
  )
}

const noticeRecord = (owner: Owner, notice: OrderNotice) => ({
  id: notice.id,
  create_time: timeText(notice.createdAt),
  notice_type: notice.type,
  notice_type_text: typeTexts[notice.type],
  check_status: notice.isHandled ? checkStatus.handled : checkStatus.waiting,
  check_status_text: notice.isHandled ? '已处理' : '待处理',
  content: notice.content,
  ...subjectFields(owner, notice),
})

/** Notices about orders, uploaded goods and hang tags. */
export const orderNotices: Group = ({ member }) => {
  member('POST', 'v1/orderNotice/getList', (call) => {
    const rows = orderNoticesOf(call)
      .map((notice) => noticeRecord(call, notice))
      .filter(matching(call, ['check_status', 'notice_type']))
    return paged(rows, call)
  })

  member('POST', 'v1/orderNotice/setCheckStatus', (call) => {
    const ids = call.list('id').map(Number)
    for (const notice of orderNoticesOf(call))
      if (ids.includes(notice.id)) notice.isHandled = call.number('check_status') === checkStatus.handled
    return ok()
  })
}
