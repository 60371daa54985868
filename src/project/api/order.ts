/** Market orders: submission, payment, changes, after-sales, send-back, shortages, drop-shipping, claims, notices. */
import type { Count, Id, ListQuery, Loose, Page, SiteInfo } from '../records/common'
import type { PaymentOrder } from '../records/user'
import { get, image, noEndpoint, post, type Reply } from './calls'

/**
 * `id` belongs to the record itself and `order_id` to the market order. `loadOrderRefundDetails`
 * needs both, so the two must not be mixed up.
 */
type WithId = { id: Id }
type OfOrder = { order_id: Id }
/** `shop_id` is the `id` of the user's shop record, except for pulling orders. */
type OfShop = { pt_id: Id; shop_id: Id }
/** A new order; its amount is in fen. */
type NewOrder = { order_id: Id; payment_money: number }

/**
 * Where a method here or below takes a plain `object`, the compiler can't check the fields, and a
 * misspelt one only shows in the server's reply.
 */
const submission = {
  loadSubmitOrderConfig: () => get<Loose>('v1/user/getConfig'),
  saveSubmitOrderConfig: (params: object) => post('v1/user/saveConfig', params),
  loadSubmitOrderPlatform: (params: { type: 1; df_type: 3 }) =>
    get<{ paitai: number; name: string }[]>('v1/getPtList', params),
  /** Couriers by site id; `yf` and `service_price` in fen. */
  loadSiteConfig: (params: { deliver_type: number; df_type?: number; scene?: string }) =>
    get<Record<string, { wp_list?: Loose[]; wp_lp_list?: Loose[] }>>('v1/mrvOrder/getWpListSite', params),
  // The list travels in the JSON body of a POST. A GET would have to squeeze it into the address
  // as JSON text, as `withQuery` does with objects.
  loadCourierAmountByOrder: (params: { list: object[] }) =>
    post<Loose[]>('/v1/logistic/getWpYfListSite', params),
  // Uses the same path as `goods.loadGiftGoodsList`, with the type fixed at 3. There is no `reads`
  // step here, so the reply type is an assumption that isn't checked in this method.
  loadAddedServices: (site?: string) =>
    get<{ site_info: SiteInfo; list: Loose[] }[]>('v1/getLpGoodsListSite', { goods_type: 3 }, site),
  // The empty object keeps the place of the parameters, because the site is the third argument of
  // `get`.
  loadCourierList: (site?: string) =>
    get<{ id: Id; code: string; logistics_company: string }[]>('v1/logistic/getAllList', {}, site),
  loadCourierInfo: (params: { courier_id: Id }) =>
    get<{ rule_list: Loose[] }>('v1/logistic/getWpExplainV2', params),
  // The `order_id` in the reply is what the payment calls below need. `payment_money` has to be
  // divided by 100 for display: 1250 is 12.50 yuan.
  createOrder: (params: object) => post<NewOrder>('v1/mrvOrder/saveOrderV2', params),
  cancelOrder: (params: OfOrder) => post('v1/mrvOrder/cancelOrder', params),
  payOrderByWallet: (params: { type: number; order_id: Id; is_set_df_remark: '' }) =>
    post('v1/mrvOrder/mrvPay', params),
  // Takes a list and so can pay several orders at once, while a wallet payment names a single
  // order.
  payOrderByAlipay: (params: { order_ids: Id[]; type: number; return_url: string }) =>
    post<PaymentOrder>('pay/orderPay', params),
}

/**
 * For the order lists, `Count` describes a total beside `data`. The refund and task lists below
 * have a `Page` inside `data` instead, so code that reads one kind of total doesn't fit the other.
 */
const orders = {
  loadOrderList: (params: ListQuery) => get<Loose[], Count>('v1/mrvOrder/getList', params),
  // Past orders have a path and a total of their own; a search over both kinds takes two calls.
  loadHistoryOrderList: (params: ListQuery) => get<Loose[], Count>('v1/mrvOrderHistory/getList', params),
  loadOrderDetails: (params: OfOrder) => get<Loose>('v1/mrvOrder/getInfo', params),
  getOrderCourierNo: (params: OfOrder) =>
    get<{ shippingSn: string; shippingCompName: string }[]>('v1/mrvOrder/getShippingSn', params),
  updateOrderAddress: (params: OfOrder & Loose) => post('v1/mrvOrder/editOrderInfo', params),
  updateOrderGoods: (params: { order_id: Id; detail_id: Id; goods_id: Id; sku_id: Id }) =>
    post('v1/mrvOrder/editOrderDetail', params),
  updateOrderCourier: (params: { order_id: Id; wp_id: Id }) => post('v1/mrvOrder/editOrderwp', params),
  updateOrderToGift: (params: { order_id: Id; sku_id: Id }) => post('v1/mrvOrder/editOrderToGift', params),
  updateOrderRemark: (params: { order_id: Id; remark: string }) =>
    post('v1/mrvOrder/editOrderRemark', params),
  loadOrderLogistics: (params: object) => get('v1/mrvOrder/getOrderTrace', params),
  // The password is a required field, so the user must be asked for it before this call.
  updateOrderLogistics: (params: { order_id: Id; destination_type: 1 | 3; user_password: string } & Loose) =>
    post('v1/mrvOrder/courierInterceptOrder', params),
  loadOrderLogs: (params: OfOrder) =>
    get<{ id: Id; create_time: string; action: string; content: string }[]>(
      'v1/mrvOrder/getOrderLog',
      params,
    ),
}

/** Amounts in fen, but `apply_refund_money` is sent in yuan. */
const afterSales = {
  calculationApplyRefundMoney: (params: object) => post<Loose>('v1/refund/calculateRefundAmount', params),
  // Convert before sending: a refund of 1250 fen goes into `apply_refund_money` as 12.5. Passed on
  // as it is, it would ask for a hundred times the amount.
  applyRefundOrder: (params: object) => post('v1/refund/save', params),
  loadOrderRefundRecord: (params: OfOrder) => get<Loose[]>('v1/refund/getAllRefundInfo', params),
  // Takes the `id` of one refund together with its order, since an order can have several, as the
  // list above shows.
  loadOrderRefundDetails: (params: { order_id: Id; id: Id }) => get<Loose>('v1/refund/getInfoForId', params),
  loadOrderRefundAddress: (site?: string) => get<Loose>('v1/refund/getRefundAddress', {}, site),
  updateOrderRefundCourier: (params: object) => post('v1/refund/edit', params),
  // If `refund_service_id` is undefined, it drops out of the JSON body and the server sees only
  // the order.
  cancelOrderRefund: (params: { order_id: Id; refund_service_id?: Id }) => post('v1/refund/cancel', params),
  loadRefundOrderList: (params: ListQuery) => get<Page<Loose>>('v1/refund/getList', params),
  loadPlatfromOrderRefundInfo: (params: OfShop & { pt_order_sn: string }) =>
    post<Loose>('pt/ptRefund/getInfo', params),
  /** 1 agrees, 2 refuses. */
  handlerPlatfromOrderRefund: (params: { operateType: 1 | 2; order_id: Id; id: Id }) =>
    post('v1/refund/agreePlatformRefund', params),
}

const refundTasks = {
  loadRefundTaskList: (params: ListQuery) => get<Page<Loose>>('v1/returnTask/getList', params),
  loadRefundTaskDetails: (params: WithId) => get<Loose>('v1/returnTask/getInfo', params),
  addReplyRefundTaskDetails: (params: { id: Id; content: string; image_list: string[] }) =>
    post('v1/returnTask/addLog', params),
  // A task starts without an order id, only with the courier number. `editReturnTaskOrderId` sets
  // the order on an existing task.
  applyReturnTask: (params: { task_type: number; courier_no: string; task_desrc: string }) =>
    post('v1/returnTask/add', params),
  confirmReturnTask: (params: WithId) => post('v1/returnTask/completeTask', params),
  cancelReturnTask: (params: WithId) => post('v1/returnTask/delTask', params),
  editReturnTaskOrderId: (params: { id: Id; order_id: Id }) => post('v1/returnTask/setOrderId', params),
}

/** Returned parcels and stock on their way back to the seller; amounts in fen. */
const sendBack = {
  loadReturnSendBackList: (params: ListQuery) => get<Page<Loose>>('v1/courierReturnOrder/getList', params),
  // The reply tells which site the parcel belongs to. The calls below that calculate and save take
  // a site code.
  checkReturnCourierNo: (params: { courier_no: string }) =>
    get<{ site_info: SiteInfo; courier_no: string; courier_type_arr: Loose[] }>(
      'v1/courierReturnOrder/checkWpCode',
      params,
    ),
  // Nothing ties this result to `addReturnSendBack`. If the user changes a field after the
  // calculation, the amounts shown are out of date until this is called again.
  calculateSendBackAmount: (params: object, site?: string) =>
    post<{ payment_money: number; service_price: number; courier_price: number; rent_price: number }>(
      'v1/courierReturnOrder/calculateAmount',
      params,
      site,
    ),
  addReturnSendBack: (params: object, site?: string) => post('v1/courierReturnOrder/save', params, site),
  // Editing and cancelling go by `id` and take no site, so `http` adds the current site's code to
  // them.
  updateReturnSendBack: (params: WithId & Loose) => post('v1/courierReturnOrder/edit', params),
  cancelReturnSendBack: (params: WithId) => post('v1/courierReturnOrder/cancel', params),
  loadReturnsGoodsList: (params: { goods_no: string; sku_code: string }, site?: string) =>
    post<{ sku_id: Id; sku_code: string; goods_no: string; goods_count: number }[]>(
      'v1/refundPickingGoods/getListGroup',
      params,
      site,
    ),
}

const shortages = {
  loadBackOrderList: (params: ListQuery) => get<Loose[], Count>('v1/mrvOrder/getLackInfoList', params),
  loadBackOrderDetails: (params: WithId) => get<Loose[]>('v1/mrvOrder/getLackDetailInfo', params),
  loadLackGoodsList: (params: { is_group: 1 }) =>
    post<Loose[]>('v1/mrvOrder/getEditDetailBatchOrderGroup', params),
  // The rows lie one level deeper than in the other lists: `data` of the reply is an object whose
  // own `data` is the array.
  loadLackGoodsOrderList: (params: ListQuery) =>
    post<{ data: Loose[] }>('/v1/mrvOrder/getEditDetailBatchOrder', params),
}

const dropShippingShops = {
  loadDropShippingStatisticsList: (params: ListQuery) => get<Loose[]>('v1/mrvOrder/getMyOrderCensus', params),
  // The shops come in `list` beside `data`, not inside it. That is why `data` is `unknown` and the
  // list is in the second type argument.
  loadDropShippingStatisticsPlatfromShopList: (params: { paitai: Id }) =>
    get<unknown, { list: { pt_shop_id: Id; pt_shop_name: string }[] }>(
      'v1/mrvOrder/getOrderShopList',
      params,
    ),
  /** By platform code. */
  loadDropShippingPlatformOrderCount: (params: { is_pt_shop: 1 }) =>
    post<Record<string, { shop_mun: number; num: number }>>('pt/ptOrder/getOrderNumberV2', params),
  // `upload.loadUploadShopList` asks the same path when its `goods_id` is 0, so a change of this
  // path concerns both.
  loadDropShippingPlatformShoprList: (params: object) => get<Loose[], Count>('pt/shop/getList', params),
  updateDropShippingPlatformShopDefaultDF: (params: OfShop & { is_default_order: number }) =>
    post('pt/shop/setDefOrder', params),
  // This path wants `paitai` where its neighbours take `pt_id`, so an `OfShop` object doesn't fit.
  loadDropShippingPlatformShopConfig: (params: { paitai: Id; shop_id: Id }) =>
    get<Loose>('v1/orderConfig/getShopConfig', params),
  updateDropShippingPlatformShopConfig: (params: object) => post('v1/orderConfig/setShopConfig', params),
  loadDropShippingPlatformShopAddress: (params: OfShop) =>
    post<{ address_id: Id; site_id: number; reciever_name: string; pt_address: string }[]>(
      'pt/shop/getRefundAddress',
      params,
    ),
  // Reads from the same group of paths that the update below writes to. After saving, reload this
  // list, not the addresses from `pt/shop`.
  loadDropShippingPlatformShopAddressConfig: (params: OfShop) =>
    post<Loose[]>('pt/mrvPtShopRefundAddress/getList', params),
  updateDropShippingPlatformShopRefundAddress: (params: object) =>
    post('pt/mrvPtShopRefundAddress/add', params),
}

/** What a platform SKU may be bound to, by search type: goods number, picture, outer code, gifts, goods ids. */
function loadDropShippingOrderGoodsBindList(
  type: number,
  params: object,
  site?: string,
): Reply<Loose[], Count> {
  // The type itself is never sent. Goods number, gifts and goods ids share one path, so the
  // difference has to be in the `params` that the caller builds.
  if (type === 0 || type === 4 || type === 5) return get('v1/getGoodsList', params, site)
  // The picture must already be in `params`; `goods.loadGoodsListByImage`, by contrast, adds it to
  // the body itself.
  if (type === 1) return image.post('goodsImgGetGlData_base64', params, site)
  if (type === 3) return get('v1/pddGoods/outCodeGetGlData', params, site)
  // Any other type, such as 2, ends here. The promise is rejected with a text for the user, so
  // callers can handle it like a failed request.
  return noEndpoint()
}

const platformOrders = {
  loadDropShippingOrderList: (params: ListQuery) => post<Loose[], Count>('pt/ptOrder/getList', params),
  // The exception noted at `OfShop`: `shop_id` is not the `id` of the shop record here. The
  // compiler can't tell the two apart, as both are of type `Id`.
  syncDropShoppingOrder: (params: OfShop & { platformOrderIds?: unknown }) =>
    post('pt/ptOrder/syncOrder', params),
  updateDropShippingOrderGuaqi: (params: OfShop & { order_sn: string; daifa_status: number }) =>
    post('pt/ptOrder/setGqStatus', params),
  updateDropShippingOrderGoodsDFStatus: (params: OfShop & { goods_id: Id; sku_id: Id; is_set_df: number }) =>
    post('pt/ptGoods/setIsSkuDf', params),
  loadDropShippingOrderGoodsBindHistoryList: (params: object, site?: string) =>
    get<{ bd_goods_list_info: Loose[] }>('pt/ptGoods/getSkuGlInfo', params, site),
  systemMateDropShippingOrderGoodsBind: (params: object, site?: string) =>
    post<{ bind_status: number; gl_info: Loose[] }>('pt/ptGoods/sysSetSkuGl', params, site),
  loadDropShippingOrderGoodsBindList,
  loadDropShippingOrderGoodsBindSkuList: (params: object) => get('v1/goods/getSkuList', params),
  // Pass the site that was used to search for the goods. If it is left out, the binding is sent
  // with the current site's code, which may be another one.
  updateDropShippingBindGoods: (params: object, site?: string) => post('pt/ptGoods/saveSkuGl', params, site),
  // Replies with a `NewOrder` like `createOrder`, so the result fits the same payment calls.
  createDropShippingOrder: (params: object) => post<NewOrder>('pt/ptOrder/setDf', params),
  changeDropShippingOrderRemark: (params: object) => post('pt/ptOrder/updateSellerRemark', params),
  encodeDropShippingOutGoodsId: (params: { outer_goods_id: string }) =>
    get('v1/pddGoods/decryptBySkuId', params),
}

const claims = {
  loadOrderRedressList: (params: ListQuery) => get<Page<Loose>>('v1/orderQualityService/getList', params),
  loadOrderRedressDetails: (params: WithId) => get<Loose>('v1/orderQualityService/getInfo', params),
  loadOrderNotice: (params: ListQuery) => post<Page<Loose>>('v1/orderNotice/getList', params),
  // `id` is a list despite its name, so several notices can be confirmed in one request; a single
  // one needs an array too.
  confirmOrderNotice: (params: { id: Id[]; check_status: 2 }) =>
    post('v1/orderNotice/setCheckStatus', params),
}

/**
 * The groups are spread into one flat object. If two of them had a method of the same name, the
 * later group would replace the earlier one silently, so a new name must be unique across all
 * nine.
 */
export const order = {
  ...submission,
  ...orders,
  ...afterSales,
  ...refundTasks,
  ...sendBack,
  ...shortages,
  ...dropShippingShops,
  ...platformOrders,
  ...claims,
}
