/** The stock in the cloud warehouse, and the applications to send goods out. */
import type { StockGoods, StockOutBody, WarehouseStockGroup } from '../../src/project/records/warehouseStock'
import { now } from '../data/clock'
import { sumOf } from '../data/lists'
import { yuan } from '../data/wallet'
import { findApplication, findOpenApplication, stages } from '../data/warehouse/applications'
import { findOwnSku, type OwnGoods, ownGoodsAt } from '../data/warehouse/goods'
import { atSite, nextId } from '../data/warehouse/site'
import { type StockOutLine, stockOutRecord, stockOutsOf } from '../data/warehouse/stockOut'
import { findSupplier, suppliersAt } from '../data/warehouse/suppliers'
import { allows } from '../filters'
import { ok, refuse, totalled } from '../reply'
import type { Group, MemberCall } from '../router'
import { consigneeOf } from './receiver'

/**
 * `add`, `edit` and `cancel` keep the stock and the applications in step: the pieces of an
 * application leave the stock as soon as it is submitted and come back when it is revoked.
 */
const PATH = 'v1/erpUserhouseOutApply'

/**
 * Reads the first picture without a check, so goods need at least one picture to be listed.
 */
const stockRecord = (goods: OwnGoods): StockGoods => ({
  goods_id: goods.id,
  goods_sn: goods.number,
  thumb_url: goods.pictures[0].url,
  sku_list: goods.skus.map(({ id, code, price, stock }) => ({
    sku_id: id,
    goods_id: goods.id,
    sku_code: code,
    price: yuan(price),
    count: stock,
  })),
})

function stockGroups(call: MemberCall): WarehouseStockGroup[] {
  // One SKU with stock is enough to keep the goods, and `stockRecord` then lists all their SKUs,
  // including those with a `count` of 0. An empty search text matches every number.
  const stocked = ownGoodsAt(call).filter(
    ({ number, skus }) => number.includes(call.text('goods_sn')) && skus.some(({ stock }) => stock),
  )
  return suppliersAt(call)
    .filter(({ id }) => allows(call, 'sellers_id', id))
    .map(({ id, supplier_name }) => ({
      sellers_id: id,
      sellers_name: supplier_name,
      goods_list: stocked.filter(({ supplierId }) => supplierId === id).map(stockRecord),
    }))
    .filter(({ goods_list }) => goods_list.length)
}

/**
 * Adds up several lines, since a request may name the same SKU more than once.
 */
const piecesOf = (lines: StockOutLine[], id: number) =>
  sumOf(
    lines.filter(({ skuId }) => skuId === id),
    ({ count }) => count,
  )

/** `held`: the lines before a change. Their pieces are available again. */
function linesOf(call: MemberCall, supplierId: number, held: StockOutLine[]): StockOutLine[] {
  const requested = call.list('detail_list') as StockOutBody['detail_list']
  if (!requested.length) refuse('请选择出库商品')
  const lines = requested.map(({ user_sku_id, user_goods_id, apply_num: count }) => {
    const { goods, sku } = findOwnSku(call, Number(user_sku_id))
    if (goods.id !== Number(user_goods_id) || goods.supplierId !== supplierId) refuse('商品不属于该供应商')
    if (!Number.isInteger(count) || count < 1) refuse('申请数量有误')
    return { skuId: sku.id, code: sku.code, count, sent: 0 }
  })
  // Compares the sum for each SKU, once all lines are built. With a stock of 5, two lines of 3
  // pieces fit one by one but are refused together, since 6 > 5. In an edit the old pieces count
  // too: with 2 in stock and 4 held, up to 6 can be requested.
  for (const { skuId, code } of lines)
    if (piecesOf(lines, skuId) > findOwnSku(call, skuId).sku.stock + piecesOf(held, skuId))
      refuse(`${code}库存不足`)
  return lines
}

/** The application in the request. */
function draftOf(call: MemberCall, held: StockOutLine[] = []) {
  const supplierId = findSupplier(call, call.number('supplier_id')).id
  // Has no `id`, `site`, `stage` or `createdAt`, so copying a draft over an existing application
  // in `edit` leaves those as they were. Building it moves no stock.
  return {
    supplierId,
    note: call.text('apply_note'),
    consignee: consigneeOf(call),
    lines: linesOf(call, supplierId, held),
    updatedAt: now(),
  }
}

/** Takes the pieces out of the stock (-1), or puts them back (1). Skips SKUs that were deleted. */
function moveStock(call: MemberCall, lines: StockOutLine[], direction: 1 | -1) {
  for (const sku of ownGoodsAt(call).flatMap(({ skus }) => skus))
    sku.stock += direction * piecesOf(lines, sku.id)
}

export const warehouseStock: Group = ({ member }) => {
  member('POST', 'v1/mrvUserGoods/getGoodsStockNumGroup', (call) => ok(stockGroups(call)))

  member('POST', `${PATH}/getList`, (call) =>
    totalled(
      atSite(call, stockOutsOf(call)).map((one) => stockOutRecord(call, one)),
      call,
    ),
  )

  member('POST', `${PATH}/getInfo`, (call) =>
    ok(stockOutRecord(call, findApplication(call, stockOutsOf(call)))),
  )

  member('POST', `${PATH}/add`, (call) => {
    // Must come before `moveStock`: the draft makes all its checks first, so a refused request
    // leaves the stock untouched.
    const draft = draftOf(call)
    moveStock(call, draft.lines, -1)
    stockOutsOf(call).unshift({
      ...draft,
      id: nextId(call),
      site: call.site,
      stage: stages.submitted,
      createdAt: now(),
    })
    return ok({}, '申请成功')
  })

  member('POST', `${PATH}/edit`, (call) => {
    const one = findOpenApplication(call, stockOutsOf(call))
    // Checked while the old pieces are still out of the stock, which is why the old lines are
    // passed along. A refusal here leaves both the application and the stock as they were.
    const draft = draftOf(call, one.lines)
    // Old lines go back before the new ones are taken: with 2 in stock, a change from 4 pieces to
    // 5 gives 6, then 1. `Object.assign` has to stay last, because it replaces `one.lines`, which
    // this step still needs.
    moveStock(call, one.lines, 1)
    moveStock(call, draft.lines, -1)
    Object.assign(one, draft)
    return ok({}, '修改成功')
  })

  member('POST', `${PATH}/cancel`, (call) => {
    const one = findOpenApplication(call, stockOutsOf(call))
    moveStock(call, one.lines, 1)
    Object.assign(one, { stage: stages.revoked, updatedAt: now() })
    return ok({}, '撤销成功')
  })
}
