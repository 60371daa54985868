/*
 * Answers member requests about refunds: calculating, filing, reading, sending goods back,
 * cancelling and reporting a decision to the outside platform. Handlers read the request, find the
 * order or refund among the caller's data and leave calculation and filing to the refund data
 * functions. Type, status and an earlier decision limit the later steps: a return parcel needs a
 * refund with return that is under way, and a decision must fit the status.
 */
import {
  platformDecision,
  type RefundChoice,
  refundStatus,
  refundType,
} from '../../src/project/records/refund'
import { platformCode } from '../../src/project/records/platforms'
import { isUnderWay } from '../data/afterSales/refund'
import { platformRefund, refundItem, refundRecord, refundRow } from '../data/afterSales/refundRecords'
import {
  addEntry,
  draftRefund,
  fileRefund,
  findRefund,
  refundsFor,
  refundsOf,
  withdrawRefund,
} from '../data/afterSales/refunds'
import { companies } from '../data/couriers'
import { findOrder, ordersFor } from '../data/orders'
import { fen } from '../data/wallet'
import { searchRows } from '../filters'
import { ok, paged, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

/**
 * Shared by calculation and filing, so both read the same fields. The cast on `items` converts
 * nothing.
 */
const choiceOf = ({ text, number, list }: MemberCall): RefundChoice => ({
  order_id: text('order_id'),
  refund_type: number('refund_type'),
  items: list('items') as RefundChoice['items'],
})

/** The decision that may be sent to the outside platform, by the request's status here. */
const decisionFor: Record<number, number> = {
  [refundStatus.completed]: platformDecision.agree,
  [refundStatus.closed]: platformDecision.refuse,
}

export const refunds: Group = ({ member }) => {
  member('POST', 'v1/refund/calculateRefundAmount', (call) => ok(draftRefund(call, choiceOf(call)).amounts))

  member('POST', 'v1/refund/save', (call) => {
    // The requested amount arrives in yuan and `fen` converts it, so 12.5 becomes 1250.
    fileRefund(call, choiceOf(call), fen(call.number('apply_refund_money')), call.text('content'))
    return ok()
  })

  member('GET', 'v1/refund/getAllRefundInfo', (call) => {
    const order = findOrder(call, call.text('order_id'))
    return ok(refundsFor(call, order.id).map((refund) => refundItem(refund, order)))
  })

  member('GET', 'v1/refund/getInfoForId', (call) => {
    const order = findOrder(call, call.text('order_id'))
    return ok(refundRecord(findRefund(call, order.id, call.number('id')), order))
  })

  member('POST', 'v1/refund/edit', (call) => {
    // The request is matched by order alone, so the first refund that `refundsFor` gives receives
    // the parcel.
    const refund = refundsFor(call, call.text('order_id')).at(0) ?? refuse('售后记录不存在')
    if (refund.type !== refundType.withReturn || !isUnderWay(refund)) refuse('当前售后不能填写快递单号')
    // Company and number are checked before the assignment, so a refusal keeps the parcel entered
    // earlier. A valid repeat replaces it and adds another entry.
    const { companyId, code, name } =
      companies().find((one) => one.companyId === call.number('courier_id')) ?? refuse('快递公司不存在')
    const courier_no = call.text('courier_no') || refuse('请填写快递单号')
    refund.parcel = { courier_id: companyId, courier_code: code, courier_name: name, courier_no }
    addEntry(refund, '填写单号', `${name} ${courier_no}`)
    return ok()
  })

  member('POST', 'v1/refund/cancel', (call) => {
    withdrawRefund(call, findRefund(call, call.text('order_id'), call.number('refund_service_id')))
    return ok()
  })

  member('GET', 'v1/refund/getList', (call) => {
    // Rows are built before searching because the conditions name fields of the row, not of the
    // stored refund.
    const rows = refundsOf(call).map((refund) => refundRow(refund, findOrder(call, refund.orderId)))
    const found = searchRows(rows, call, {
      equal: [
        'site_id',
        'refund_type',
        'refund_status',
        'courier_type',
        'refund_goods_type',
        'is_order_remark',
      ],
      containing: ['order_id', 'courier_no'],
    })
    return paged(found, call)
  })

  member('POST', 'common/setRead', (call) => {
    // For another `type` the list is empty, and the request succeeds without changing a refund.
    // Ids become numbers because `includes` compares strictly and would miss "7" for 7.
    const ids = call.text('type') === 'refund' ? call.list('id_list').map(Number) : []
    for (const refund of refundsOf(call)) if (ids.includes(refund.id)) refund.isRead = true
    return ok()
  })

  member('POST', 'pt/ptRefund/getInfo', (call) => {
    // One outside number can lead to several orders here. Those of another platform or shop are
    // dropped, then the first refund of the remaining orders is taken.
    const refund = ordersFor(call, call.text('pt_order_sn'))
      .filter(
        ({ source }) => source.platform === call.number('pt_id') && source.shopId === call.number('shop_id'),
      )
      .flatMap(({ id }) => refundsFor(call, id))
      .at(0)
    return ok(platformRefund(refund ?? refuse('平台上没有该订单的退款申请')))
  })

  member('POST', 'v1/refund/agreePlatformRefund', (call) => {
    const order = findOrder(call, call.text('order_id'))
    const refund = findRefund(call, order.id, call.number('id'))
    const decision = call.number('operateType')
    if (order.source.platform !== platformCode.douyin) refuse('该平台不支持同步退款')
    // A stored decision blocks a second one, so it can be set only once per refund.
    if (refund.decision) refuse('已同步过平台，请勿重复操作')
    // A completed refund accepts only `agree`, a closed one only `refuse`. Other statuses have no
    // entry, and undefined equals no number, so they are refused.
    if (decisionFor[refund.status] !== decision) refuse('当前售后状态不能执行该操作')
    refund.decision = decision
    return ok({}, '已同步至平台')
  })
}
