/*
 * Checks the rules that price an order, set its first options and limit what can be chosen for it,
 * by calling them directly without a page or a server. The builders at the top make small records,
 * and each group of tests varies one of their fields at a time. The records `tags`, `bags` and
 * `defaults` are shared between tests, so the functions under test must return copies and leave
 * their input as it is. Ids appear both as numbers and as strings, because the rules have to treat
 * 2 and '2' as the same id.
 */
import { describe, expect, test } from 'vitest'
import type { AddedGoods, AddedSku } from '@/project/records/addedGoods'
import type { CouponItem } from '@/project/records/coupon'
import type { CourierItem } from '@/project/records/courier'
import { withSitePrice } from '@/project/records/courierRules'
import { lineAmount } from '@/project/records/goodsRules'
import type { ShopOrderConfig } from '@/project/records/orderConfig'
import { addedRefusal, lowStockText, toggleAddedSku, withTagStock } from './addedServices'
import { calculateAmounts, goodsFigures } from './amounts'
import { couponChoices } from './coupons'
import { holidayWarning } from './holiday'
import { createOrderConfig, type ConfigContext } from './orderConfig'
import type { ChosenSku, OrderConfig, OrderDraft } from './submission'

/**
 * `yf` and `service_price` are in hundredths of a yuan, and the first includes one service fee:
 * 700 and 50 become a courier price of 6.5 and a fee of 0.5 per piece.
 */
const courier = (id: number, own: Partial<CourierItem> = {}) =>
  withSitePrice({
    id,
    logistics_company: `快递${id}`,
    code: 'ZTO',
    courier_id: id,
    yf: 700,
    service_price: 50,
    site_id: 1,
    ...own,
  })
const sku = (sku_id: number, store_count: number): AddedSku => ({
  sku_id,
  sku_code: `S${sku_id}`,
  key_name: `规格${sku_id}`,
  sku_price: '0.10',
  thumb_url: '',
  sku_img: '',
  store_count,
})
const goods = (id: number, goods_type: number, ...sku_list: AddedSku[]): AddedGoods => ({
  id,
  goods_id: id,
  title: '',
  goods_type,
  sku_list,
})
const chosen = (one: AddedSku, goods_id: number, count: number): ChosenSku => ({ ...one, goods_id, count })
/**
 * The cast allows a record with just the fields that the amounts and the coupon choices read.
 */
const coupon = (activity_id: number, count = 1, coupon_money = '5') =>
  ({ activity_id, count, coupon_money }) as CouponItem

/**
 * Type 4 is a hang tag, whose last number is the stock. The three SKUs stand for a stock that can
 * run short, none, and plenty.
 */
const tags = goods(1, 4, sku(11, 10), sku(12, 0), sku(13, 30))
/**
 * For these the last number is how many pieces one unit serves, not a stock.
 */
const bags = goods(2, 3, sku(21, 5), sku(22, 1), sku(23, 0))

describe('amounts', () => {
  // Three pieces at 19.90 cost 59.7, which is the base of the totals below. Without a
  // `courierItem` the courier and the service cost 0.
  const order = (config: Partial<OrderConfig>, count = 3) => ({
    ...goodsFigures([{ sku_price: '19.90', count }]),
    config_info: {
      check_goods: 0,
      check_goods_price: 0,
      is_refund_insurance: 0,
      added_select_sku: [],
      ...config,
    },
  })
  const refund_insurance = { type: 1, name: '', price: 0.8 }

  // Each row sets one option, so its total differs from 59.7 by that option alone. For the courier
  // this is 59.7 + 6.5 + 3 × 0.5 = 67.7.
  test.each<[string, Partial<OrderConfig>, object]>([
    ['goods alone', {}, { goods_amount: 59.7, courier_amount: 0, service_amount: 0, total_amount: 59.7 }],
    [
      'a courier',
      { courierItem: courier(1) },
      { courier_amount: 6.5, service_amount: 1.5, total_amount: 67.7 },
    ],
    [
      'an inspection',
      { check_goods: 1, check_goods_price: '1.10' },
      { check_goods_amount: 3.3, total_amount: 63 },
    ],
    [
      'returns',
      { refund_insurance, is_refund_insurance: 1 },
      { refund_insurance_amount: 2.4, total_amount: 62.1 },
    ],
    ['returns not chosen', { refund_insurance }, { refund_insurance_amount: 0, total_amount: 59.7 }],
    [
      'added goods',
      { added_select_sku: [chosen(sku(21, 1), 2, 3)] },
      { added_amount: 0.3, total_amount: 60 },
    ],
    [
      'a coupon above the rest',
      { couponItem: coupon(1, 1, '60') },
      { discount_amount: 60, total_amount: -0.3 },
    ],
  ])('%s', (_, config, expected) => expect(calculateAmounts([order(config)])).toMatchObject(expected))

  test('the total is unknown while one amount is', () => {
    // Each entry lacks one price: of the courier, the goods, an added service and the coupon. The
    // complete order beside it shows that one gap is enough to hide the total, while the pieces
    // are still counted as 3 + 3.
    const lacking = [
      order({ courierItem: { ...courier(1), courier_price: undefined } }),
      { ...order({}), ...goodsFigures([{ sku_price: '', count: 3 }]) },
      order({ added_select_sku: [chosen({ ...sku(21, 1), sku_price: '' }, 2, 3)] }),
      order({ couponItem: coupon(1, 1, '') }),
    ]
    for (const one of lacking)
      expect(calculateAmounts([order({}), one])).toMatchObject({ goods_count: 6, total_amount: undefined })
  })

  test('a discount price replaces the price, a surcharge comes on top', () => {
    const line = { sku_price: '19.90', goods_discount: 18, additional_price: 1, count: 2 }
    // Two pieces at the discount price of 18, plus a surcharge of 1 for each, make 38.
    expect(lineAmount(line)).toBe(38)
    // A discount price of '0.00' means that there is none, so the second line costs 3 × 0.1 and
    // the goods come to 36 + 0.3.
    expect(goodsFigures([line, { sku_price: 0.1, goods_discount: '0.00', count: 3 }])).toEqual({
      goods_count: 5,
      goods_amount: 36.3,
      goods_additional_amount: 2,
    })
  })

  test('the total of fifty orders is exact, and a coupon is subtracted once', () => {
    const orders = Array.from({ length: 50 }, (_, index) =>
      order({
        courierItem: courier(1, { yf: 443, service_price: 113 }),
        couponItem: index ? undefined : coupon(1),
      }),
    )
    // One order costs 59.7 for the goods, 3.3 for the courier and 3 × 1.13 = 3.39 for the service,
    // so 66.39. Fifty of them make 3319.5, less 5 for the single coupon.
    expect(calculateAmounts(orders)).toMatchObject({
      goods_count: 150,
      discount_amount: 5,
      total_amount: 3314.5,
    })
  })
})

describe("an order's default options", () => {
  // Limits a courier to platform 4. The orders below have `paitai` 8, so such a courier isn't
  // usable for them.
  const douyinOnly = { is_scene: 1, pt_list: [4] }
  // Only site 2 has its own name, price and note. Site 1 gets the general values.
  const site_config = { 2: { name: '无忧退', price: 0.8, note: '+注' } }
  const defaults: Partial<ShopOrderConfig> = {
    is_def_check_goods: 1,
    check_goods_price_arr: [
      { type: 0, name: '不检查', price: 0 },
      { type: 1, name: '普通', price: 0.5, text_desc: '说明', site_config },
      { type: 2, name: '精细', price: 1.5, disabled_site_id: ['2'] },
    ],
    refund_insurance_arr: [{ type: 1, name: '退货', price: 1, text_desc: '说明', site_config }],
    is_refund_insurance: 1,
    is_hpk: 1,
    is_out_stock_refund: 1,
    overtime_shipment_hour: 23,
    overtime_gift_time_hour: 47,
    def_lp_list: [{ goods_id: 1, sku_id: 11, sku_code: '' }],
    pt_remark: '备注',
  }
  // The different ids show from which of the two lists a courier was taken.
  const site = { wp_list: [courier(1)], wp_lp_list: [courier(9)], added_list: [tags, bags] }
  const configure = (order: Partial<OrderDraft>, own = defaults, context: Partial<ConfigContext> = {}) =>
    createOrderConfig(
      { site_id: 1, site_code: 'www', deliver_type: 0, paitai: 8, goods_count: 6, ...order } as OrderDraft,
      own,
      { kind: 'dropShipping', site, reserved: [], ...context },
    )

  test.each([
    ['the default', 2, [courier(1), courier(2)], 2],
    ['the first when the default is unknown', 7, [courier(1), courier(2)], 1],
    [
      'the first usable when the default is not',
      3,
      [courier(1, douyinOnly), courier(2), courier(3, douyinOnly)],
      2,
    ],
    ['the first usable without a default', 0, [courier(1, douyinOnly), courier(2)], 2],
    ['none when none is usable', 1, [courier(1, douyinOnly)], undefined],
    ['none without any', 1, [], undefined],
  ])('courier: %s', (_, def_wp_id, wp_list, id) =>
    expect(configure({}, { def_wp_id }, { site: { ...site, wp_list } }).courierItem?.id).toBe(id),
  )

  // The first result is dropped on purpose. If the call wrote into the shared records, the second
  // would append the note again and give 说明+注+注.
  test("a site's own price and note don't change the shared records", () => {
    configure({ site_id: 2 })
    expect(configure({ site_id: 2 })).toMatchObject({
      check_goods_list: [{ type: 0 }, { name: '普通', price: 0.8, text_desc: '说明+注' }],
      check_goods_price: 0.8,
      refund_insurance: { name: '无忧退', price: 0.8, text_desc: '说明+注' },
      overtime_gift_time_hour: 0,
    })
    // The saved 47 hours include the 23 before the shipment, so 24 remain for the order. At site 2
    // the same default gives 0, as the change into a gift order is limited to one site.
    expect(configure({})).toMatchObject({
      check_goods_price: 0.5,
      refund_insurance: { name: '退货', price: 1 },
      is_refund_insurance: 1,
      overtime_gift_time_hour: 24,
      remark: '备注',
    })
  })

  // What manual and gift orders have in common, although `defaults` sets all three fields.
  const plain = { is_refund_insurance: 0, overtime_shipment_hour: 0, overtime_gift_time_hour: 0 }

  test('a manual order has no return service and no automatic shipment', () =>
    expect(configure({}, defaults, { kind: 'manual' })).toMatchObject({
      ...plain,
      refund_insurance: undefined,
      check_goods: 1,
      remark: '',
    }))

  test('a gift order has a gift courier and no services', () =>
    expect(configure({ deliver_type: 1 })).toMatchObject({
      ...plain,
      courierItem: { id: 9 },
      check_goods: 0,
      check_goods_price: 0,
      hpk_type: 0,
      is_out_stock_refund: 0,
      added_select_sku: [],
    }))

  // The stock is 10 and the first order takes 6. The remaining 4 are too few for another six
  // pieces, but just enough for four.
  test('the first orders get the hang tags', () => {
    const first = configure({}).added_select_sku
    expect(first).toMatchObject([{ goods_id: 1, sku_id: 11, count: 6 }])
    expect(configure({}, defaults, { reserved: first }).added_select_sku).toEqual([])
    expect(configure({ goods_count: 4 }, defaults, { reserved: first }).added_select_sku).toHaveLength(1)
  })

  test('a default that is saved twice is charged once', () => {
    const entry = { goods_id: 2, sku_id: 22, sku_code: '' }
    expect(configure({}, { def_lp_list: [entry, entry] }).added_select_sku).toHaveLength(1)
  })
})

describe('added services', () => {
  const choice = { list: [tags, bags], pieces: 12, others: [] }

  // A unit for five pieces is needed 12 / 5 = 2.4 times, rounded up to 3. A `store_count` of 0 is
  // treated as 1, which avoids a division by zero.
  test.each([
    [0, 3],
    [1, 12],
    [2, 12],
  ])('units of SKU %i for twelve pieces: %i', (index, count) =>
    expect(toggleAddedSku(choice, [], bags, bags.sku_list[index])).toMatchObject([{ count }]),
  )

  test('each service has one SKU at most, and a second tap removes it', () => {
    let draft = toggleAddedSku(choice, [], bags, bags.sku_list[0])
    draft = toggleAddedSku(choice, draft, tags, tags.sku_list[2])
    draft = toggleAddedSku(choice, draft, bags, bags.sku_list[1])
    // The tag comes first although it was tapped later, because the result follows the order of
    // the list. SKU 22 has replaced 21 of the same service.
    expect(draft).toMatchObject([{ sku_id: 13, count: 12 }, { sku_id: 22 }])
    expect(toggleAddedSku(choice, draft, tags, tags.sku_list[2])).toMatchObject([{ sku_id: 22 }])
  })

  // Of ten tags six are reserved, so four pieces fit and five don't. The second tag has no stock
  // at all, which is reported before any counting.
  test.each([
    [0, 4, ''],
    [0, 5, '您所选的吊牌可用数量不足，无法满足订单商品数量！'],
    [1, 1, '非常抱歉，您所选的吊牌库存不足！'],
  ])('tag %i for %i pieces, six of the first being reserved', (index, pieces, text) => {
    const others = [chosen(tags.sku_list[0], 1, 6)]
    expect(addedRefusal({ ...choice, pieces, others }, tags, tags.sku_list[index])).toBe(text)
  })

  test('the stock tip names the hang tags of which the user has less than twenty', () => {
    // SKU 13 is missing here, so its stock becomes 0 whatever the list said, and it is named. A
    // stock of exactly 20 isn't low. The bags are left out despite their small numbers, as they
    // aren't hang tags.
    const stock = [
      { sku_id: 11, num: 20 },
      { sku_id: '12', num: 19 },
    ]
    expect(lowStockText('广州', withTagStock([tags, bags], stock))).toBe(
      '广州站吊牌【规格12】【规格13】库存数量过少，为保证能正常使用，请及时补充库存！\n',
    )
  })
})

test('coupons that other orders use are not available', () => {
  // One use is taken from each: 1 - 1 = 0 and 3 - 1 = 2. The used-up coupon stays in the list with
  // 0 left.
  const left = couponChoices([coupon(1), coupon(2, 3)], [coupon(1), coupon(2)])
  expect(left.map((one) => one.allow_use_count)).toEqual([0, 2])
})

describe('holidays', () => {
  const resting = { site_id: 1, site_name: '广州', holiday_time: ['2027-02-01', '2027-02-10'] }
  // A time without an offset is read as local time, like the days off, so the results don't depend
  // on the time zone of the machine.
  const at = (time: string) => new Date(time).getTime()

  // Both days off count in full, from the first second of the first to the last second of the
  // last.
  test.each([
    ['2027-01-31T23:59:59', false],
    ['2027-02-01T00:00:00', true],
    ['2027-02-10T23:59:59', true],
    ['2027-02-11T00:00:00', false],
  ])('%s: %s', (time, warns) => expect(holidayWarning([1], [resting], at(time)) !== '').toBe(warns))

  test("the warning is only for the orders' sites, and names them when the app has several", () => {
    const now = at('2027-02-05T12:00:00')
    const sites = [resting, { site_id: 2, site_name: '杭州' }]
    expect(holidayWarning([2], sites, now)).toBe('')
    // Only the resting site is named, though the order also uses site 2. The names appear because
    // the app has two sites, not because of the number of resting ones.
    expect(holidayWarning(['1', 2], sites, now)).toMatch(
      /^检查到订单中【广州站】的.*\n 广州站: 2027-02-01 至 2027-02-10\n$/,
    )
    expect(holidayWarning([1], [resting], now)).toMatch(/^检查到订单中的.*\n 2027-02-01 至 2027-02-10\n$/)
  })
})
