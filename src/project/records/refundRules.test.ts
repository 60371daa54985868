/*
 * Checks the refund rules with small hand-made records that hold little more than the fields the
 * rules read. Goods lines go through the application page's path: ticked at first, toggled or
 * recounted, turned into request items, then looked for among the order's later lines. Amounts are
 * flattened into one string, so that a single comparison covers values, labels and order.
 */
import { expect, test } from 'vitest'
import type { OrderGoodsItem } from './order'
import type { RefundAmounts, RefundRecord, RefundRow } from './refund'
import {
  awaitsSellersDecision,
  hasArrived,
  whyNotRefundable,
  canToggle,
  previewAmounts,
  recordAmounts,
  refundBreakdown,
  refundTypeOf,
  requestItems,
  toggleLine,
  toRefundLine,
  changeCount,
} from './refundRules'

/**
 * Must match the text in `whyNotRefundable` character for character.
 */
const NO_RETURNS = '非常抱歉，该商品不支持退货！'
const ALL_REFUNDED = '该商品已全退，无需再申请！'

/**
 * Each line has 3 pieces and the same id, by which `hasArrived` pairs the lines before and after a
 * request.
 */
const line = (policy: number, refunded: number, inAfterSales: number) =>
  ({
    order_detail_id: 7,
    refund_type: policy,
    product_count: 3,
    refund_product_count: refunded,
    all_refund_product_count: inAfterSales,
  }) as OrderGoodsItem

// Ticked doesn't mean sent: with all 3 pieces in after-sales, a line that isn't barred starts
// ticked with a count of 0, so `requestItems` drops it.
test.each([
  // order state, line: ticked, can be toggled, pieces sent, why it can't be refunded
  [2, line(100, 0, 0), true, true, 3, ''],
  [2, line(0, 0, 1), true, true, 2, ''],
  [2, line(100, 3, 3), false, false, undefined, ALL_REFUNDED],
  [2, line(100, 0, 3), true, false, undefined, ''],
  [3, line(0, 0, 0), false, false, undefined, NO_RETURNS],
  [3, line(1, 1, 2), true, true, 1, ''],
  [5, line(100, 3, 3), true, false, undefined, ''],
  [1, line(0, 0, 0), true, true, 3, ''],
])('a line of an order in state %i: what is ticked at first (%#)', (status, goods, ...expected) => {
  const made = toRefundLine(goods, refundTypeOf(status))
  const sent = requestItems([made])[0]?.refund_product_count
  expect([made.isSelect, canToggle(made), sent, whyNotRefundable(made)]).toEqual(expected)
})

// Toggling turns a count of 0 into 1 but keeps the 2.
test('a count of 0 unticks a line, and only a tap ticks it again', () => {
  const dropped = changeCount(toRefundLine(line(100, 0, 0), 2), 0)
  const raised = changeCount(dropped, 2)
  expect(requestItems([dropped, raised])).toEqual([])
  expect(
    requestItems([toggleLine(dropped), toggleLine(raised)]).map((item) => item.refund_product_count),
  ).toEqual([1, 2])
})

// Of 3 pieces, a request for 2 may leave at most 1. With 1 filed, 2 are left: not arrived. A
// request for 0 has no items, which never counts as arrived.
test.each([
  [2, 0, false],
  [2, 1, false],
  [2, 2, true],
  [3, 2, false],
  [0, 2, false],
])('a request for %i pieces has arrived if %i are in after-sales: %s', (asked, filed, isFiled) => {
  const before = changeCount(toRefundLine(line(100, 0, 0), 2), asked)
  expect(hasArrived(requestItems([before]), [before], [line(100, 0, filed)])).toBe(isFiled)
})

function rowsOf(amounts: RefundAmounts): string {
  const { goods, parts, fees, deductions = [] } = refundBreakdown(amounts)
  return [goods, ...[...parts, ...fees, ...deductions].map(({ label, value }) => label + value)].join(' ')
}

// Surcharges add to the goods total: 10 + 20 fen give 0.3. Added services are already inside it:
// 57.1 - 0.7 leaves 56.4.
test.each([
  [{}, '0'],
  [{ goods_refund_money: 1990, express_refund_money: '350' }, '19.9 快递费3.5'],
  [{ goods_refund_money: 10, additional_refund_money: 20 }, '0.3 商品货款0.1 附加费0.2'],
  [
    { goods_refund_money: 5710, goods_refund_service_money: 70, waste_money: 300 },
    '57.1 商品货款56.4 增值服务费0.7 耗损费3',
  ],
  [
    {
      service_refund_money: 1,
      check_goods_refund_money: 2,
      refund_insurance_money: 3,
      brand_label_refund_money: 4,
    },
    '0 服务费0.01 检查费0.02 退货服务费0.03 吊牌费0.04',
  ],
])('the preview %j is in fen and shown in yuan', (preview, rows) => {
  expect(rowsOf(previewAmounts(preview))).toBe(rows)
})

// Fractions of a fen are rounded: 19.996 becomes 20.
test.each([
  [1250, 12.5],
  [5710, 57.1],
  ['1999.6', 20],
])('a refund of %s fen is requested as %s yuan', (fen, yuan) => {
  expect(previewAmounts({ apply_refund_money: fen }).apply_refund_money).toBe(yuan)
})

// The services come to 5 × 2 + 3 × 1 = 13, whatever the server's 999 says, and 63.1 - 13 leaves
// 50.1.
test('two fees of a request are in fen, and its added services are summed up from their lines', () => {
  const record = {
    goods_refund_money: '63.10',
    goods_refund_service_money: 999,
    express_refund_money: 3.5,
    service_refund_money: 150,
    waste_money: 300,
    goods_service_list: [
      { refund_product_price: 5, refund_product_count: 2 },
      { refund_product_price: '3', refund_product_count: 1 },
    ],
  } as unknown as RefundRecord
  expect(rowsOf(recordAmounts(record))).toBe('63.1 商品货款50.1 增值服务费13 快递费3.5 服务费1.5 耗损费3')
})

// Each false case breaks just one condition: another platform, a state that isn't negative, or a
// decision already passed on.
test.each([
  [4, -1, 0, true],
  [4, -2, 0, true],
  [1, -1, 0, false],
  [4, 8, 0, false],
  [4, -1, 1, false],
])(
  'platform %i, refund state %i, platform told %i: the user is asked: %s',
  (paitai, refund_status, passed, asked) => {
    const row = { order_info: { paitai }, refund_status, platform_refund_status: passed } as RefundRow
    expect(awaitsSellersDecision(row)).toBe(asked)
  },
)
