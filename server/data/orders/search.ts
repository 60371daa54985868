import { platformCode } from '../../../src/project/records/platforms'
import { isWithin } from '../../filters'
import { timeText } from '../clock'
import { siteInfo } from '../sites'
import { deliveryStateOf, type Order } from './order'
import { hoursLeft } from './records'

type Test = (order: Order) => boolean

const { pinduoduo, taobao, jd, douyin, xiaohongshu, kuaishou, market } = platformCode
/** Platforms that the filter offers. The market's code stands for all others. */
const FILTER_PLATFORMS: number[] = [pinduoduo, taobao, jd, douyin, xiaohongshu, kuaishou]

/** `pt_deliver_out_status`, by the hours left until the shipping deadline. */
const deadlines: Record<string, (hours: number) => boolean> = {
  1: (hours) => hours > 0 && hours <= 24,
  2: (hours) => hours > 24 && hours <= 48,
  3: (hours) => hours < 0,
  4: (hours) => hours > 48,
}

const fields: Record<string, (order: Order) => string> = {
  order_id: ({ id }) => id,
  pt_order_sn: ({ source }) => source.numbers.join(','),
  shipping_sn: ({ waybill }) => waybill,
  shipping_name: ({ receiver }) => receiver.shipping_name,
  mobile: ({ receiver }) => receiver.mobile,
  remark: ({ remark }) => remark,
}

/** The orders that match all filters in the request. `text` reads a parameter; empty ones filter nothing. */
export function searchOrders(orders: Order[], text: (name: string) => string) {
  const is = (name: string, value: number) => text(name) === String(value)
  const tests: Record<string, Test> = {
    order_status: ({ status }) => is('order_status', status),
    deliver_status: (order) => is('deliver_status', deliveryStateOf(order)),
    // Any value selects the orders with after-sales.
    re_status: ({ afterSalesId }) => afterSalesId > 0,
    site_id: ({ site }) => is('site_id', siteInfo(site).id),
    paitai: ({ source }) =>
      is('paitai', FILTER_PLATFORMS.includes(source.platform) ? source.platform : market),
    is_remark: ({ remark }) => is('is_remark', remark ? 1 : 2),
    pt_deliver_out_status: (order) => deadlines[text('pt_deliver_out_status')]?.(hoursLeft(order)) ?? false,
    value: (order) => fields[text('field')]?.(order).includes(text('value')) ?? false,
    create_time: ({ createdAt }) => isWithin(text('create_time'), createdAt),
    month: ({ createdAt }) => timeText(createdAt).slice(0, 7).replace('-', '') === text('month'),
  }
  const sent = Object.keys(tests).filter((name) => text(name))
  return orders.filter((order) => sent.every((name) => tests[name](order)))
}
