/*
 * Answers a member's shortage requests. Two handlers start from shortagesOf(call): one nests the
 * shortages by shop, goods and SKU, the other lists the order lines of one goods page by page. The
 * other two start from backOrdersOf(call): the list sends totals for each notice, and the detail
 * request sends a notice's lines and sets the flag that the list reports.
 */
import type {
  BackOrderItem,
  LackGroupItem,
  LackOrderItem,
  LackSkuItem,
} from '../../src/project/records/shortage'
import { byId, grouped, sumOf } from '../data/lists'
import { lineRecord } from '../data/orders/records'
import { backOrdersOf, byGoods, type Shortage, shortagesOf } from '../data/shortages'
import { siteInfo } from '../data/sites'
import { allows } from '../filters'
import { counted, ok, paged } from '../reply'
import type { Group } from '../router'

/**
 * Needs a non-empty group of one SKU, because everything but the count comes from the first
 * shortage. Pieces of 2 and 3 give a product_count of 5.
 */
function skuRecord(shortages: Shortage[]): LackSkuItem {
  const [{ order, line }] = shortages
  const { sku_id, sku_code, spec, product_price, goods_img, thumb_url } = lineRecord(order, line)
  const product_count = sumOf(shortages, ({ pieces }) => pieces)
  return { sku_id, sku_code, spec, product_price, goods_img, thumb_url, product_count }
}

/**
 * Needs a non-empty group of one shop: the shop name and site are read from the first shortage.
 * The group is then split by goods, and each of those by SKU for skuRecord.
 */
function stallRecord(shortages: Shortage[]): LackGroupItem {
  const [{ order, line }] = shortages
  // site_name is taken out here so that site_info goes out without it.
  const { site_name: _name, ...site_info } = siteInfo(order.site)
  return {
    seller_name: line.goods.shop.name,
    site_info,
    goods_list: byGoods(shortages).map((ofGoods) => ({
      goods_id: ofGoods[0].line.goods.id,
      goods_sn: ofGoods[0].line.goods.number,
      sku_list: grouped(ofGoods, (one) => one.line.sku.sku_id).map(skuRecord),
    })),
  }
}

function orderLineRecord({ order, line, pieces }: Shortage): LackOrderItem {
  const record = lineRecord(order, line)
  const { order_detail_id, sku_id, sku_code, spec, product_price, additional_price } = record
  return {
    order_id: order.id,
    order_detail_id,
    sku_id,
    sku_code,
    spec,
    product_price,
    additional_price,
    product_count: pieces,
    deliver_status_text: record.deliver_status_desc,
  }
}

export const shortages: Group = ({ member }) => {
  // Shops are ordered by their number of shortages, not by pieces: three shortages of one piece
  // each come before one shortage of ten.
  member('POST', 'v1/mrvOrder/getEditDetailBatchOrderGroup', (call) =>
    ok(
      grouped(shortagesOf(call), ({ line }) => line.goods.shop.id)
        .sort((one, other) => other.length - one.length)
        .map(stallRecord),
    ),
  )

  member('POST', 'v1/mrvOrder/getEditDetailBatchOrder', (call) => {
    // Filtering comes before paging, so the pages cover the requested goods only.
    const ofGoods = shortagesOf(call).filter(({ line }) => line.goods.id === call.number('goods_id'))
    return paged(ofGoods.map(orderLineRecord), call)
  })

  // Lines with order ids 5, 5 and 8 count as two orders, since the Set drops repeats, while
  // lack_goods_num adds up the lack_num of all three.
  member('GET', 'v1/mrvOrder/getLackInfoList', (call) => {
    const rows = backOrdersOf(call)
      .filter(({ day }) => allows(call, 'date', day))
      .map(({ id, day, isRead, lines }): BackOrderItem => ({
        id,
        lack_time: day,
        lack_order_num: new Set(lines.map(({ order_id }) => order_id)).size,
        lack_goods_num: sumOf(lines, ({ lack_num }) => lack_num),
        is_read: Number(isRead),
      }))
    return counted(rows, call)
  })

  member('GET', 'v1/mrvOrder/getLackDetailInfo', (call) => {
    const notice = byId(backOrdersOf(call), call.number('id'), '缺货记录不存在')
    // This GET request changes data: the flag set here is what getLackInfoList turns into an
    // is_read of 1.
    notice.isRead = true
    return ok(notice.lines)
  })
}
