/*
 * Checks which buttons an order gets and how its amounts are split, mostly through tables of
 * cases. For the buttons, the fields of a row override those of a base order made by `order`, a
 * rule turns the result into button keys, and `textsOf` joins their texts into one string. So a
 * wrong sequence of buttons fails as well as a wrong set. Time comes from the constant `NOW`, so
 * the results don't depend on the clock.
 */
import { expect, test } from 'vitest'
import {
  awaitsShipping,
  CLAIM_PAID,
  hasLeftWarehouse,
  isPaid,
  type OrderClaim,
  type OrderGoodsItem,
  type OrderItem,
  type OrderServiceItem,
  type OrderStatus,
} from './order'
import {
  barButtons,
  buttonTexts,
  cardButtons,
  claimAmount,
  courierButtons,
  isInterceptable,
  lineButtons,
  orderAmounts,
  type AnyButton,
} from './orderRules'

test('a claim without an amount shows none, not 0', () => {
  const claim = { service_status: 0, apply_pay_price: null, pay_price: 1250 } as unknown as OrderClaim
  // `toEqual` ignores a key that is undefined, but 0 or 12.5 here would fail: an unpaid claim must
  // not fall back to `pay_price`.
  expect(claimAmount(claim)).toEqual({ label: '申请金额', value: undefined })
  expect(claimAmount({ ...claim, service_status: CLAIM_PAID })).toEqual({ label: '理赔金额', value: 12.5 })
})

test.each([
  [0, ''],
  [1, 'awaitsShipping'],
  [2, 'isPaid awaitsShipping'],
  [3, 'isPaid hasLeftWarehouse'],
  [5, 'isPaid hasLeftWarehouse'],
  // States that the app doesn't know: a higher code counts as shipped.
  [-1, ''],
  [4, 'isPaid hasLeftWarehouse'],
  [6, 'isPaid hasLeftWarehouse'],
  [undefined, ''],
])('an order in state %s: %s', (status, expected) => {
  // The names come out in the order of these keys, so the expected strings must keep it.
  const groups = Object.entries({ isPaid, awaitsShipping, hasLeftWarehouse })
  expect(
    groups
      .filter(([, isIn]) => isIn(status as number))
      .map(([name]) => name)
      .join(' '),
  ).toBe(expected)
})

type Fields = Partial<OrderItem>

const DAY = 86400
/**
 * In seconds, like `shipping_time`; `isInterceptable` takes ms, hence the factor 1000 where it is
 * called.
 */
const NOW = 1_800_000_000
/**
 * The base is a paid, unshipped order of the normal type without a tracking number, which
 * `isChangeable` accepts.
 */
const order = (fields: Fields) =>
  ({
    order_status: 2,
    deliver_status: 0,
    deliver_type: 0,
    shipping_sn: '',
    re_status: 0,
    is_refund: 0,
    refund_service_id: 0,
    coupon_id: 0,
    is_courier_intercept: 1,
    ...fields,
  }) as OrderItem
const textsOf = (buttons: AnyButton[]) => buttons.map((button) => buttonTexts[button]).join(' ')

// A refund hides the button for the courier number only if `re_status` is above 0 and `is_refund`
// is 2; either alone leaves it. State 4 counts as paid but isn't a known one, so it gets no refund
// button.
test.each<[Fields, string, string]>([
  [{ order_status: 0, is_refund: 1 }, '', ''],
  [{ order_status: 1 }, '取消订单 支付', '取消订单 支付'],
  [{}, '获取快递单 申请退款', '获取快递单 转礼品单 申请退款'],
  [{ shipping_sn: '7' }, '申请退款', '转礼品单 申请退款'],
  [{ deliver_type: 9 }, '获取快递单 申请退款', '获取快递单 申请退款'],
  [{ re_status: 1, is_refund: 1, refund_service_id: 6 }, '获取快递单 退款详情', '获取快递单 退款详情'],
  [{ re_status: 1, is_refund: 2, refund_service_id: 6 }, '退款详情', '退款详情'],
  [{ is_refund: 2, refund_service_id: 6 }, '获取快递单 退款详情', '获取快递单 退款详情'],
  [{ order_status: 3 }, '申请退款', '申请退款'],
  [{ order_status: 3, re_status: 1 }, '退款详情', '退款详情'],
  [{ order_status: 5 }, '退款详情', '退款详情'],
  [{ order_status: 4 as OrderStatus }, '', ''],
])('buttons of %o: on its card, and at the bottom of its details', (fields, card, bar) => {
  expect([textsOf(cardButtons(order(fields))), textsOf(barButtons(order(fields)))]).toEqual([card, bar])
})

const shipped = (days: number, is_courier_intercept = 1): Fields => ({
  order_status: 3,
  shipping_sn: '7',
  shipping_time: NOW - days * DAY,
  is_courier_intercept,
})

// The limit is inclusive: 15 days still pass, 15.01 are 864 seconds too many. Ids can come as '0',
// which is truthy, so the rules convert them with `Number` first.
test.each<[Fields, string]>([
  [{ order_status: 0 }, ''],
  [{ order_status: 1 }, '修改发货地址'],
  [{}, '修改发货地址 修改发货快递'],
  [{ coupon_id: '0', refund_service_id: '0' }, '修改发货地址 修改发货快递'],
  [{ coupon_id: 701 }, '修改发货地址'],
  [{ refund_service_id: 6 }, '修改发货地址'],
  [{ shipping_sn: '7', shipping_time: NOW }, '物流详情'],
  [shipped(15), '快递拦截 修改派件地址 物流详情'],
  [shipped(15.01), '物流详情'],
  [shipped(3, 0), '物流详情'],
  [shipped(3, 2), '快递拦截 物流详情'],
  [shipped(3, 3), '修改派件地址 物流详情'],
])('buttons for the courier of %o', (fields, buttons) => {
  expect(textsOf(courierButtons(order(fields), isInterceptable(order(fields), NOW * 1000)))).toBe(buttons)
})

// Returned pieces block an exchange at once, but after-sales only when none are left: of 2 pieces,
// 1 returned leaves 2 > 1, while 2 returned give 2 > 2, which is false.
test.each<[Fields, Partial<OrderGoodsItem>, string]>([
  ...[0, 5, 6, 16, 17, 18].map((deliver_status): [Fields, object, string] => [
    { deliver_status },
    {},
    '换货 售后',
  ]),
  [{ deliver_status: 2 }, {}, '售后'],
  [{ deliver_type: 1 }, {}, '售后'],
  [{ refund_service_id: 6 }, {}, '售后'],
  [{}, { refund_product_count: 1, all_refund_product_count: 1 }, '售后'],
  [{ order_status: 3 }, { all_refund_product_count: 2 }, ''],
  [{ order_status: 0 }, {}, '售后'],
  [{ order_status: 1 }, {}, ''],
  [{ order_status: 5 }, {}, ''],
])('buttons for a line of %o with %o', (fields, counts, buttons) => {
  const line = { product_count: 2, refund_product_count: 0, all_refund_product_count: 0, ...counts }
  expect(textsOf(lineButtons(order(fields), line as OrderGoodsItem))).toBe(buttons)
})

test('the goods total is split exactly, and only if it has several parts', () => {
  const goods_service_list = [{ product_price: 0.1, product_count: 3 }] as OrderServiceItem[]
  const { goods, parts } = orderAmounts(
    order({ order_money: 20.2, additional_money: 0.1, goods_service_list }),
  )
  // 20.2 + 0.1 = 20.3 in total; the services are 3 × 0.1 = 0.3, which leaves 20.2 - 0.3 = 19.9 for
  // the price. Plain floats would give 0.30000000000000004 for the services, and `toEqual` would
  // reject it.
  expect([goods, ...parts.map(({ value }) => value)]).toEqual([20.3, 19.9, 0.3, 0.1])
  expect(orderAmounts(order({ order_money: 20, additional_money: 0, goods_service_list: [] })).parts).toEqual(
    [],
  )
})
