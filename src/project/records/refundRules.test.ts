import { expect, test } from 'vitest'
import type { OrderGoodsItem } from './order'
import type { RefundAmounts, RefundRecord, RefundRow } from './refund'
import {
  awaitsSellersWord,
  isRequested,
  linePrompt,
  mayToggle,
  previewAmounts,
  recordAmounts,
  refundBreakdown,
  refundTypeOf,
  requestItems,
  toggled,
  toRefundLine,
  withCount,
} from './refundRules'

const NO_RETURNS = '非常抱歉，该商品不支持退货！'
const ALL_REFUNDED = '该商品已全退，无需再申请！'

const line = (policy: number, refunded: number, inAfterSales: number) =>
  ({
    order_detail_id: 7,
    refund_type: policy,
    product_count: 3,
    refund_product_count: refunded,
    all_refund_product_count: inAfterSales,
  }) as OrderGoodsItem

test.each([
  // order status, line: chosen, tappable, pieces sent, prompt
  [2, line(100, 0, 0), true, true, 3, ''],
  [2, line(0, 0, 1), true, true, 2, ''],
  [2, line(100, 3, 3), false, false, undefined, ALL_REFUNDED],
  [2, line(100, 0, 3), true, false, undefined, ''],
  [3, line(0, 0, 0), false, false, undefined, NO_RETURNS],
  [3, line(1, 1, 2), true, true, 1, ''],
  [5, line(100, 3, 3), true, false, undefined, ''],
  [1, line(0, 0, 0), true, true, 3, ''],
])('a line of an order in status %i starts as it may (%#)', (status, goods, ...expected) => {
  const made = toRefundLine(goods, refundTypeOf(status))
  const sent = requestItems([made])[0]?.refund_product_count
  expect([made.isSelect, mayToggle(made), sent, linePrompt(made)]).toEqual(expected)
})

test('a count of 0 drops a line, and only a tap chooses it again', () => {
  const dropped = withCount(toRefundLine(line(100, 0, 0), 2), 0)
  const raised = withCount(dropped, 2)
  expect(requestItems([dropped, raised])).toEqual([])
  expect(requestItems([toggled(dropped), toggled(raised)]).map((item) => item.refund_product_count)).toEqual([
    1, 2,
  ])
})

test.each([
  [2, 0, false],
  [2, 1, false],
  [2, 2, true],
  [3, 2, false],
  [0, 2, false],
])('a request for %i pieces, when %i are in after-sales, counts as filed: %s', (asked, filed, isFiled) => {
  const request = [withCount(toRefundLine(line(100, 0, 0), 2), asked)]
  expect(isRequested(request, [line(100, 0, filed)])).toBe(isFiled)
})

function rowsOf(amounts: RefundAmounts): string {
  const { goods, parts, fees, deductions = [] } = refundBreakdown(amounts)
  return [goods, ...[...parts, ...fees, ...deductions].map(({ label, value }) => label + value)].join(' ')
}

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
])('the preview %j in fen is shown in yuan', (preview, rows) => {
  expect(rowsOf(previewAmounts(preview))).toBe(rows)
})

test.each([
  [1250, 12.5],
  [5710, 57.1],
  ['1999.6', 20],
])('%s fen are filed as %s yuan', (fen, yuan) => {
  expect(previewAmounts({ apply_refund_money: fen }).apply_refund_money).toBe(yuan)
})

test('a record has two fees in fen, and its added services are summed from their lines', () => {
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

test.each([
  [4, -1, 0, true],
  [4, -2, 0, true],
  [1, -1, 0, false],
  [4, 8, 0, false],
  [4, -1, 1, false],
])(
  'platform %i, status %i, passed on %i: the seller is asked: %s',
  (paitai, refund_status, passed, asked) => {
    const row = { order_info: { paitai }, refund_status, platform_refund_status: passed } as RefundRow
    expect(awaitsSellersWord(row)).toBe(asked)
  },
)
