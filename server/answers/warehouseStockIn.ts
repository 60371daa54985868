/*
 * Answers the requests to list, read, create, change and revoke applications for sending goods
 * into the warehouse. `add` and `edit` both turn the request into a draft, which checks the
 * courier numbers, the supplier and the lines before anything is stored. A new application starts
 * as waiting with nothing arrived, and no handler here changes a SKU's stock.
 */
import { priceType, type StockInBody, type StockInDetail } from '../../src/project/records/warehouseStock'
import { fen } from '../data/wallet'
import { findApplication, findOpenApplication, stages } from '../data/warehouse/applications'
import { findOwnSku } from '../data/warehouse/goods'
import { atSite, nextId } from '../data/warehouse/site'
import { stockInRecord, stockInsOf } from '../data/warehouse/stockIn'
import { findSupplier } from '../data/warehouse/suppliers'
import { ok, refuse, totalled } from '../reply'
import type { Group, MemberCall } from '../router'

const PATH = 'v1/erpUserhouseEntryApply'

function linesOf(call: MemberCall): StockInDetail[] {
  const lines = call.list('detail_list') as StockInBody['detail_list']
  if (!lines.length) refuse('请选择入库商品规格')
  return lines.map((line) => {
    const amounts = [line.apply_num, line.shop_price, line.shop_total_price]
    // A missing amount or a text that is no number becomes NaN, fails the comparison and is
    // refused. 0 passes.
    if (!amounts.every((amount) => Number(amount) >= 0)) refuse('数量或金额有误')
    // The goods id comes from the SKU that was found. It stands after the spread so that it
    // overrides whatever id the request sent.
    return { ...line, user_goods_id: findOwnSku(call, Number(line.user_sku_id)).goods.id }
  })
}

/** The application in the request. */
function draftOf(call: MemberCall) {
  const courierNumbers = call.list('courier_no').map(String)
  if (!courierNumbers.length || courierNumbers.includes('')) refuse('请填写快递单号')
  // For other price types `batchTotal` is present but undefined, so that `Object.assign` in `edit`
  // clears the total of an application that was priced as a batch before.
  const isBatch = call.number('shop_total_price_type') === priceType.batch
  return {
    supplierId: findSupplier(call, call.number('supplier_id')).id,
    courierNumbers,
    note: call.text('apply_note'),
    batchTotal: isBatch ? fen(call.number('shop_total_price')) : undefined,
    lines: linesOf(call),
  }
}

export const warehouseStockIn: Group = ({ member }) => {
  member('POST', `${PATH}/getList`, (call) =>
    totalled(atSite(call, stockInsOf(call)).map(stockInRecord), call),
  )

  member('POST', `${PATH}/getInfo`, (call) => ok(stockInRecord(findApplication(call, stockInsOf(call)))))

  member('POST', `${PATH}/add`, (call) => {
    stockInsOf(call).unshift({
      ...draftOf(call),
      id: nextId(call),
      site: call.site,
      stage: stages.waiting,
      arrived: 0,
    })
    return ok({}, '申请成功')
  })

  member('POST', `${PATH}/edit`, (call) => {
    // The draft is complete before anything is copied, so a refusal leaves the application
    // unchanged. `id`, `site`, `stage` and `arrived` are not in the draft and keep their values.
    Object.assign(findOpenApplication(call, stockInsOf(call)), draftOf(call))
    return ok({}, '修改成功')
  })

  member('POST', `${PATH}/cancel`, (call) => {
    findOpenApplication(call, stockInsOf(call)).stage = stages.revoked
    return ok({}, '撤销成功')
  })
}
