/** The rows of an order's details: a label and a value each. */
import { formatSeconds } from '@/common/date'
import { isPrice } from '@/common/money'
import { shown } from '@/common/shown'
import { deliverType, type OrderItem } from '@/project/records/order'
import { yesNoText } from '@/project/records/orderConfigOptions'
import { platformCode } from '@/project/records/platforms'

/**
 * Rows are plain data, so the functions below can join lists of them and leave out rows without
 * touching the page.
 */
export interface Fact {
  label: string
  value: string
  /** A tap copies the value. This is the toast after it. */
  copy?: string
  /** Copied instead of the value. */
  copyText?: string
}

/**
 * Shared by two rows of `orderFacts`, as a tap on the company copies the courier number too.
 */
export const COURIER_NO_COPIED = '快递单号已复制！'

/**
 * The facts are built before the call, even if they are then dropped. Their expressions must
 * therefore cope with orders that don't meet the condition.
 */
const showIf = (condition: unknown, ...facts: Fact[]): Fact[] => (condition ? facts : [])
const ifSet = (fact: Fact): Fact[] => showIf(fact.value, fact)
/**
 * Zero hours mean that the option is off, whatever `time` says. With 48, '05-01 10:00' and '发货'
 * the result is '预计 05-01 10:00 发货'.
 */
const expected = (hours: number, time: string, what: string): string =>
  hours ? `预计 ${time} ${what}` : '不使用'

/** The order's options. Gift orders have none, but orders that were changed into gift orders later keep theirs. */
export function optionFacts(order: OrderItem): Fact[] {
  // Starts with a space, as it is appended to the service's name: a price of 2 adds ' 2元/件'. If
  // `isPrice` refuses the price, only the name remains.
  const price = isPrice(order.check_goods_price) ? ` ${order.check_goods_price}元/件` : ''
  return showIf(
    order.deliver_type !== deliverType.gift,
    { label: '检查服务', value: `${order.check_goods_price_info?.name ?? ''}${price}` },
    { label: '有货先发', value: yesNoText(order.is_out_stock_refund) },
    { label: '评价有礼', value: yesNoText(order.comment_type) },
    ...showIf(
      order.is_jpdd,
      {
        label: '超时自动发货',
        value: expected(order.overtime_shipment_time, order.overtime_shipment_time_text, '发货'),
      },
      {
        label: '发货后24小时改礼品发出',
        value: expected(order.overtime_gift_time, order.overtime_gift_time_text, '转换'),
      },
    ),
  )
}

export function sourceFacts(order: OrderItem): Fact[] {
  // Built for orders of every platform, though shown for one only, hence the fallback for a
  // missing list. Without sub-orders the joined text is empty, and `ifSet` drops the row.
  const distributed = (order.platform_relation ?? []).map(
    (sub) =>
      shown`订单号: ${sub.platform_order_id}\n分销来源: ${sub.sub_platform_type_text}\n分销单号: ${sub.sub_platform_order_id}`,
  )
  return [
    { label: '下单方式', value: order.is_jpdd ? '关联代发' : '手工下单' },
    { label: '代发方式', value: order.deliver_type_text },
    { label: '订单来源', value: order.paitai_name },
    ...showIf(
      order.paitai !== platformCode.market,
      ...ifSet({ label: '来源店铺', value: order.pt_shop_name }),
      ...ifSet({ label: '来源单号', value: order.pt_order_sn, copy: '来源单号已复制！' }),
    ),
    ...showIf(
      order.paitai === platformCode.alibaba1688,
      ...ifSet({ label: '来源分销订单', value: distributed.join('\n\n') }),
    ),
  ]
}

/**
 * The order number, the company and the creation time always have a row. The other rows appear
 * once their value is set, so the list grows as the order is paid, sent and received.
 */
export const orderFacts = (order: OrderItem): Fact[] => [
  { label: '订单编号', value: order.id, copy: '订单号已复制！' },
  {
    label: '快递公司',
    value: order.shipping_comp_name,
    copy: COURIER_NO_COPIED,
    copyText: order.shipping_sn,
  },
  ...ifSet({ label: '快递单号', value: order.shipping_sn, copy: COURIER_NO_COPIED }),
  { label: '下单时间', value: order.create_time },
  ...ifSet({ label: '支付时间', value: formatSeconds(order.pay_time) }),
  ...ifSet({ label: '发货时间', value: formatSeconds(order.shipping_time) }),
  ...ifSet({ label: '签收时间', value: formatSeconds(order.receive_time) }),
]
