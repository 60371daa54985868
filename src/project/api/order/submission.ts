/** Creating a market order and paying for it. */
import { keyed } from '@/common/shape'
import { siteGoodsShape, type AddedGoods, type SiteGoods } from '../../records/addedGoods'
import type { Id } from '../../records/common'
import {
  areaPriceShape,
  siteCouriersShape,
  type AreaPrice,
  type AreaPriceQuery,
  type CourierRule,
  type SiteCouriers,
} from '../../records/courier'
import { goodsType } from '../../records/goodsRules'
import { newOrderShape, type NewOrder, type SentManualOrder } from '../../records/newOrder'
import type { dfType } from '../../records/order'
import {
  configInfoShape,
  type ConfigInfo,
  type OrderSource,
  type SaveConfigBody,
} from '../../records/orderConfig'
import type { CourierCompany } from '../../records/refund'
import { paymentOrderShape, type PaymentOrder } from '../../records/user'
import { ask, confirmedBy, get, post, reads } from '../calls'
import { changesFirst } from '../changesFirst'
import type { OfOrder } from './params'

/**
 * Ties saving the user's order settings to loading them. Both methods have to go through this one
 * object, which is why it lives outside them.
 */
const config = changesFirst()

/**
 * Creating and paying are separate requests: `createOrder` gives the `order_id` that a payment
 * then needs. If the payment fails, the order has still been created, so a retry should pay for
 * that order and not create another.
 */
export const submission = {
  // The request is wrapped in a function so that `config` can decide when to send it.
  loadSubmitOrderConfig: () =>
    config.load(() => get<ConfigInfo>('v1/user/getConfig')).then(reads(configInfoShape)),
  saveSubmitOrderConfig: (params: SaveConfigBody) => config.change(post('v1/user/saveConfig', params)),
  loadSubmitOrderPlatform: (params: { type: 1; df_type: typeof dfType.manual }) =>
    get<OrderSource[]>('v1/getPtList', params).then(reads([{ paitai: 'number', name: 'text' }])),
  /** The couriers of each site, by site id. */
  loadSiteConfig: (params: { deliver_type: number; df_type?: number; scene?: string }) =>
    get<Record<string, SiteCouriers>>('v1/mrvOrder/getWpListSite', params).then(
      reads(keyed<SiteCouriers>(siteCouriersShape)),
    ),
  // Takes a list of queries, so the prices of several can be fetched in one request.
  loadCourierAmountByOrder: (params: { list: AreaPriceQuery[] }) =>
    ask<AreaPrice[]>('/v1/logistic/getWpYfListSite', params).then(reads([areaPriceShape])),
  // The goods type is set here, so callers choose only the site and can't load other kinds of
  // goods by mistake.
  loadAddedServices: (site?: string) =>
    get<SiteGoods<AddedGoods>[]>('v1/getLpGoodsListSite', { goods_type: goodsType.service }, site).then(
      reads([siteGoodsShape]),
    ),
  loadCourierList: (site?: string) =>
    get<CourierCompany[]>('v1/logistic/getAllList', {}, site).then(
      reads([{ code: 'text', logistics_company: 'text' }]),
    ),
  // `site` is required here, unlike in `loadCourierList`, so the caller has to know the site
  // before it asks for a courier's rules.
  loadCourierInfo: (params: { courier_id: Id }, site: string) =>
    get<{ rule_list: CourierRule[] }>('v1/logistic/getWpExplainV2', params, site).then(
      reads({ rule_list: [{ area: 'text' }] }),
    ),
  // `confirmedBy` looks for the `order_id` before `reads` applies the shape. An order without its
  // id couldn't be paid for or cancelled.
  createOrder: (params: SentManualOrder) =>
    post<NewOrder>('v1/mrvOrder/saveOrderV2', params)
      .then(confirmedBy('order_id'))
      .then(reads(newOrderShape)),
  cancelOrder: (params: OfOrder) => post('v1/mrvOrder/cancelOrder', params),
  // Pays for one order, while `payOrderByAlipay` takes an array. Several orders need a request
  // each, and some can fail after others are paid.
  payOrderByWallet: (params: { type: number; order_id: Id; is_set_df_remark: '' }) =>
    post('v1/mrvOrder/mrvPay', params),
  /** Only prepares the payment, so it may be sent twice. */
  payOrderByAlipay: (params: { order_ids: Id[]; type: number; return_url: string }) =>
    ask<PaymentOrder>('pay/orderPay', params).then(reads(paymentOrderShape, 'form_data')),
}
