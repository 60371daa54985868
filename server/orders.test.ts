/*
 * Runs orders through their whole life against a server reached by testCaller: creating, paying,
 * changing, cancelling, drop-shipping platform orders, intercepting parcels and listing. Each test
 * calls `buyer`, directly or through `paidOrder`, for its own logged-in session, except the one
 * that only walks the region tree. The tests compare what the server reports before and after a
 * step, such as record, balance and stock. Amounts are compared in whole fen, although many
 * replies give yuan.
 */
import { describe, expect, test } from 'vitest'
import type { Id } from '../src/project/records/common'
import type { AreaPrice, SiteCouriers } from '../src/project/records/courier'
import type { NewOrder } from '../src/project/records/newOrder'
import type { LogisticsTrace, OrderItem, OrderLog, OrderRow } from '../src/project/records/order'
import type { PtOrderItem } from '../src/project/records/platformOrder'
import { receivers } from './data/addresses'
import { monthStart, now, timeText } from './data/clock'
import { orderId } from './data/orders/order'
import { regions } from './data/regions'
import { NEW_MOBILE, testCaller } from './testCaller'

const CREATE = 'v1/mrvOrder/saveOrderV2'
const REPEATED = '该关联订单号已经设置过代发'
/** The demo account's, in fen. */
const BALANCE = 1286_50

/** Goods 10010 cost 39.00 after their discount, and 2.50 more in this large size. */
const SMALL = 701001001
const LARGE = 701001015
const sweaters = (sku_id: number, product_count: number) => [
  { goods_id: 10010, sku_list: [{ sku_id, product_count }] },
]
/**
 * `tags(2, 4)` asks for 4 pieces of SKU 900000002, the hang tag whose remaining number `stock`
 * reads.
 */
const tags = (id: number, product_count: number) => [
  { goods_id: 19101, sku_id: 900_000_000 + id, product_count },
]
/**
 * The valid order that the tests start from. They spread their own fields over it, so a case names
 * just what differs.
 */
const manual = { ...receivers.hangzhou, paitai: 8, wp_id: 11, items: sweaters(SMALL, 1) }

/**
 * Rounding is needed because yuan are not exact in binary: 4.35 * 100 gives 434.99999999999994,
 * which becomes 435.
 */
const fen = (yuan: number | string) => Math.round(Number(yuan) * 100)

async function buyer(mobile?: string) {
  const { call, login } = testCaller()
  await login(mobile)
  // Fails the test at once unless the reply has status 1. Steps that may be refused go through
  // `call` instead, which leaves the status to the test.
  const data = async <T>(path: string, body?: object) => {
    const reply = await call<T>(path, body)
    expect(reply).toMatchObject({ status: 1 })
    return reply.data
  }
  return {
    call,
    data,
    create: (own: object = {}) => data<NewOrder>(CREATE, { ...manual, ...own }),
    order: (id: string | number) => data<OrderItem>(`v1/mrvOrder/getInfo?order_id=${id}`),
    pay: (order_id: string | number) => call('v1/mrvOrder/mrvPay', { order_id }),
    list: (query: string, path = 'mrvOrder') =>
      call<OrderRow[]>(`v1/${path}/getList?page=1&limit=500&${query}`),
    balance: async () =>
      fen((await data<{ accountBalance: string }>('newapi/user/wallets/getAccountBalance')).accountBalance),
    /** The user's remaining pieces of one hang tag and one coupon. */
    stock: async () => [
      (await data<{ data: { num: number }[] }>('v1/erpOrderBrandLabel/getList', {})).data[1].num,
      (await data<{ count: number }[]>('v1/coupon/getCouponList?page=1'))[0].count,
    ],
  }
}

describe('creating and paying', () => {
  // Uses coupon 702, which needs goods for 50 yuan. Three large sweaters at 41.50 reach that; the
  // single small one in `manual` does not.
  const everything = {
    items: sweaters(LARGE, 3),
    is_check_goods: 1,
    is_refund_insurance: 1,
    lp_list: [...tags(1, 3), { goods_id: 19102, sku_id: 701910201, product_count: 3 }],
    activity_id: 702,
  }
  const gift = {
    deliver_type: 1,
    wp_id: 21,
    items: [{ goods_id: 19001, sku_list: [{ sku_id: 701900101, product_count: 2 }] }],
  }

  // Totals are in fen. Charges per piece are multiplied by the count, while delivery and coupon
  // count once: every option gives 3 * 44.70 + 4.50 - 5.00 = 133.60, or 13360.
  test.each([
    ['one piece', {}, 39_00 + 4_50 + 1_20],
    ['within 广东', receivers.guangzhou, 39_00 + 3_50 + 1_20],
    ['to a far province', { ...receivers.urumqi, items: sweaters(SMALL, 2) }, 2 * (39_00 + 1_70) + 11_50],
    ['every option', everything, 3 * (39_00 + 2_50 + 1_20 + 50 + 80 + 30 + 40) + 4_50 - 5_00],
    ['a gift', gift, 2 * (2_50 + 30) + 3_20],
  ])('%s: the created order, its record and the payment have the same amount', async (_, own, total) => {
    const { create, order, pay, balance, data } = await buyer()
    const { order_id, payment_money } = await create(own)
    expect(order_id).toMatch(/^\d{18}$/)
    expect(payment_money).toBe(total)
    // The creating call answers in fen and the record in yuan, so 4470 there is 44.7 here.
    expect(await order(order_id)).toMatchObject({ order_status: 1, payment_money: total / 100, pay_time: 0 })

    await pay(order_id)
    // The second payment is refused, and the balance below must have fallen by one total, not two.
    expect(await pay(order_id)).toMatchObject({ status: 0, msg: expect.stringContaining('已支付') as string })
    expect(await balance()).toBe(BALANCE - total)
    expect((await order(order_id)).order_status).toBe(2)
    const { details } = await data<{ details: object[] }>('newapi/user/wallets/getDetails?page=1&limit=1')
    // The wallet shows a payment as negative text with two decimals: 4470 fen become "-44.70".
    expect(details).toMatchObject([{ oid: order_id, type: 3, amount: (-total / 100).toFixed(2) }])
  })

  test('an order costs the price that each courier names for the region', async () => {
    const { data, call } = await buyer()
    const sites = await data<Record<number, SiteCouriers>>('v1/mrvOrder/getWpListSite?deliver_type=0')
    const offered = sites[1].wp_list ?? []
    // Asks for the prices in the order of `offered`, because the loop below matches each price to
    // its courier by position.
    const list = offered.map(({ courier_id }) => ({ site_code: 'www', courier_id, ...receivers.urumqi }))
    const prices = await data<AreaPrice[]>('v1/logistic/getWpYfListSite', { list })
    const outcomes = []
    for (const [at, { id }] of offered.entries()) {
      const reply = await call<NewOrder>(CREATE, { ...manual, ...receivers.urumqi, wp_id: id })
      // Runs just for accepted orders. The outcome list below proves that it ran for 11, 12, 15
      // and 17, so it cannot be skipped unnoticed.
      if (reply.status === 1) expect(reply.data.payment_money).toBe(39_00 + fen(prices[at].courier_price))
      outcomes.push(`${id} ${prices[at].status} ${reply.status} ${reply.error_code}`)
    }
    // Each text holds courier id, price status, order status and error code. A quoted price does
    // not guarantee an order: 14 and 16 have one and are still refused, 14 with its own error
    // code.
    expect(outcomes).toEqual([
      '11 1 1 0',
      '12 1 1 0',
      '13 0 0 0',
      '14 1 0 500301',
      '15 1 1 0',
      '16 1 0 0',
      '17 1 1 0',
    ])
  })

  // The hang tag row asks for 4 and 3 pieces of a tag with 6 left. Each line fits alone, so the
  // refusal depends on adding up lines of the same SKU. The last row shows that
  // `no_check_order_sn_list` does not excuse a number that an earlier order already used.
  test.each([
    [{ items: sweaters(SMALL, 0.5) }, '商品数量不正确'],
    [{ items: sweaters(SMALL - 700_000_000, 1) }, '商品规格不存在'],
    [{ items: [{ goods_id: 10026, sku_list: [{ sku_id: 701002601, product_count: 1 }] }] }, '已下架'],
    [
      { items: [...manual.items, { goods_id: 20007, sku_list: [{ sku_id: 702000701, product_count: 1 }] }] },
      '不同站点',
    ],
    [{ lp_list: [...tags(2, 4), ...tags(2, 3)] }, '库存不足'],
    [{ activity_id: 702 }, '满50元'],
    [{ activity_id: 704 }, '优惠券不可用'],
    [{ activity_id: 705 }, '优惠券不可用'],
    [{ wp_id: 21 }, '仅限礼品单'],
    [{ paitai: 2, pt_order_sn: 'TB20260001' }, REPEATED],
    [{ paitai: 2, pt_order_sn: 'TB20260001', no_check_order_sn_list: ['TB20260001'] }, REPEATED],
  ])('a refused order changes no order, hang tag or coupon: %j', async (own, reason) => {
    const { call, list, stock } = await buyer()
    const before = [(await list('')).count, await stock()]
    // The order also asks for one hang tag and coupon 701, unless the case replaces them, so a
    // refusal that came after taking them would show in the stock.
    expect((await call(CREATE, { ...manual, lp_list: tags(2, 1), activity_id: 701, ...own })).msg).toContain(
      reason,
    )
    expect([(await list('')).count, await stock()]).toEqual(before)
  })

  test('a source order number is accepted again after confirmation, or for another site of the same submission', async () => {
    const { create } = await buyer()
    await create({ paitai: 2, pt_order_sn: 'TB20260001', is_ignore_repeat: 1 })
    // Goods 20007 belong to another site than the sweaters, so the second order may carry the
    // number N1 that the first has just used. `create` itself checks that both are accepted.
    const shared = { paitai: 2, pt_order_sn: 'N1', no_check_order_sn_list: ['N1'] }
    await create(shared)
    await create({
      ...shared,
      items: [{ goods_id: 20007, sku_list: [{ sku_id: 702000701, product_count: 1 }] }],
    })
  })

  test('a platform order is listed with the lines that have not been drop-shipped, each of which can be once', async () => {
    const { call, order } = await buyer()
    // Kept as text because a number of this size is beyond the integers that JavaScript holds
    // exactly.
    const number = '6904100000000000002'
    // Gives the SKU ids still waiting, or undefined when the platform order has left the list
    // because no line waits.
    const listed = async () => {
      const query = { pt_id: 4, daifa_status: 0, order_sn: number }
      const [row] = (await call<PtOrderItem[]>('pt/ptOrder/getList', query)).data
      return row?.orders_info[0].items.map(({ sku_id }) => sku_id)
    }
    // Sends one line. With `is_split` 0 on an untouched order the other line is taken along; with
    // 1 it stays open. The delivery time lies 4.5 hours ahead and is recorded as 5, and the half
    // hour keeps the seconds that the test takes from changing that number.
    const send = (pt_sku_id: Id, is_split: number) =>
      call<NewOrder>('pt/ptOrder/setDf', {
        ...manual,
        shop_id: 41,
        order_sns: [number],
        is_split,
        pt_deliver_out_time: timeText(Math.floor(Date.now() / 1000) + 4.5 * 3600),
        items: [{ out_order_sn: number, pt_sku_id, goods_id: 10010, sku_id: SMALL, product_count: 1 }],
      })
    const cancel = ({ data: { order_id } }: { data: NewOrder }) =>
      call('v1/mrvOrder/cancelOrder', { order_id })

    const [one, other] = await listed()
    const whole = await send(one, 0)
    expect(await order(whole.data.order_id)).toMatchObject({
      is_jpdd: 1,
      paitai: 4,
      pt_order_sn: number,
      order_deliver_after_time: 5,
    })
    // Array entries are awaited from left to right, so the list is read before the second attempt.
    // The order has left the list, and its other line is refused as repeated.
    expect([await listed(), (await send(other, 0)).msg]).toEqual([undefined, REPEATED])

    await cancel(whole)
    const part = await send(one, 1)
    expect([await listed(), (await send(one, 1)).msg]).toEqual([[other], REPEATED])
    // Switches drop-shipping for the SKU of the second line. At 0 the line no longer waits, which
    // empties the list because the first one has been sent; at 1 it waits again.
    const setDropShipped = (is_set_df: number) =>
      call('pt/ptGoods/setIsSkuDf', { shop_id: 41, sku_id: other, is_set_df })
    await setDropShipped(0)
    expect(await listed()).toBeUndefined()
    await setDropShipped(1)
    await send(other, 0)
    expect(await listed()).toBeUndefined()
    // Cancelling frees just the line of that order. The other one, sent on its own, stays out of
    // the list.
    await cancel(part)
    expect(await listed()).toEqual([one])
  })

  test('cancelling returns hang tags and the coupon once, and the order can no longer be paid', async () => {
    const { create, call, stock, pay, balance } = await buyer()
    const { order_id } = await create({ lp_list: tags(2, 4), activity_id: 701 })
    // The order took 4 of 6 hang tags and 1 of 3 coupons. After two cancellations the stock is 6
    // and 3 again; returning them twice would give 10 and 4.
    expect(await stock()).toEqual([2, 2])
    for (let time = 0; time < 2; time += 1) await call('v1/mrvOrder/cancelOrder', { order_id })
    expect(await stock()).toEqual([6, 3])
    expect((await pay(order_id)).msg).toBe('订单已取消')
    expect(await balance()).toBe(BALANCE)
  })

  test('an order is not paid with too low a balance, or by another account, which cannot see it either', async () => {
    const { pay, order, balance } = await buyer()
    expect((await pay(orderId(1003))).msg).toContain('余额不足')
    // The refused payment must leave both the order unpaid and the balance whole, so neither is
    // changed before the amount is checked.
    expect([(await order(orderId(1003))).order_status, await balance()]).toEqual([1, BALANCE])

    const other = await buyer(NEW_MOBILE)
    expect((await other.pay(orderId(1001))).msg).toBe('订单不存在')
    expect((await other.list('')).count).toBe(0)
  })

  test('orders are paid when the payment service reports; the money for one already paid stays in the wallet', async () => {
    const { data, call, order, pay, balance } = await buyer()
    // The first of these orders can be paid from the wallet, while the second costs more than the
    // whole balance and needs the payment service.
    const order_ids = [orderId(1001), orderId(1003)]
    const totals = await Promise.all(order_ids.map(async (id) => fen((await order(id)).payment_money)))
    const form = new URLSearchParams(
      (await data<{ form_data: string }>('pay/orderPay', { order_ids })).form_data,
    )
    expect(fen(form.get('total_amount') ?? '')).toBe(totals[0] + totals[1])
    // Asking for the payment form pays nothing yet; the order changes when the service reports.
    expect((await order(order_ids[1])).order_status).toBe(1)

    // Paying the first order from the wallet makes its share of the coming payment surplus.
    await pay(order_ids[0])
    for (let report = 0; report < 2; report += 1)
      await call(`pay/notify?out_trade_no=${form.get('out_trade_no')}`)
    // The report brings both totals and the second order uses its own. The first total is left
    // over and makes up for the wallet payment, so the balance is back at its start. The repeated
    // report must add nothing.
    expect([(await order(order_ids[1])).order_status, await balance()]).toEqual([2, BALANCE])
    expect((await call('pay/orderPay', { order_ids })).status).toBe(0)
  })
})

describe('changing a paid order', () => {
  // Creates and pays an order of small sweaters. `change` sends the order id and the id of its
  // first line with each request, and a body can add to them.
  async function paidOrder(count = 2) {
    const app = await buyer()
    const { order_id, payment_money } = await app.create({ items: sweaters(SMALL, count) })
    await app.pay(order_id)
    const [{ order_detail_id: detail_id }] = (await app.order(order_id)).item
    const change = (path: string, body: object) =>
      app.call(`v1/mrvOrder/${path}`, { order_id, detail_id, ...body })
    return { ...app, order_id, paid: payment_money, change }
  }

  // The third column is the change in fen, negative for a refund. Courier 15 costs 8.50 more for
  // delivery and 0.30 more for each of two pieces, so 9.10. The gift replaces both sweaters with
  // one piece: 2.50 - 78.00 - 1.20 = -76.70. Moving to Guangzhou leaves the amount as it was,
  // although a new order there has cheaper delivery.
  test.each([
    ['editOrderwp', { wp_id: 15 }, 8_50 + 2 * 30, '补差价9.10元'],
    ['editOrderwp', { wp_id: 12 }, -20 - 2 * 10, '退差价0.40元'],
    ['editOrderDetail', { goods_id: 10010, sku_id: LARGE }, 2 * 2_50, '补差价5.00元'],
    ['editOrderToGift', { sku_id: 701900101 }, 2_50 - 2 * 39_00 - 1_20, '退差价76.70元'],
    ['editOrderInfo', receivers.guangzhou, 0, '体育西路'],
  ])('%s %j books the price difference and writes the log', async (path, body, more, logged) => {
    const { change, order, order_id, paid, balance, data } = await paidOrder()
    expect((await change(path, body)).status).toBe(1)
    expect(fen((await order(order_id)).payment_money)).toBe(paid + more)
    // `more` is subtracted, so a negative difference raises the balance.
    expect(await balance()).toBe(BALANCE - paid - more)
    const [latest] = await data<OrderLog[]>(`v1/mrvOrder/getOrderLog?order_id=${order_id}`)
    expect(latest.content).toContain(logged)
  })

  test.each([
    ['editOrderDetail', { goods_id: 10010, sku_id: LARGE }, '余额不足'],
    ['editOrderDetail', { goods_id: 20007, sku_id: 702000701 }, '同一站点'],
    ['editOrderwp', { wp_id: 16 }, '不支持该订单来源'],
    ['editOrderInfo', receivers.urumqi, '运费有变更'],
    ['editOrderToGift', { sku_id: LARGE }, '礼品'],
    ['cancelOrder', {}, '已支付'],
  ])('a refused %s %j changes neither the order nor the balance', async (path, body, reason) => {
    // 31 pieces leave too little for the larger size: 31 * 40.20 = 1246.20 before delivery leaves
    // at most 40.30 of 1286.50, while the change costs 31 * 2.50 = 77.50.
    const { change, order, order_id, balance } = await paidOrder(31)
    const before = [await order(order_id), await balance()]
    expect((await change(path, body)).msg).toContain(reason)
    expect([await order(order_id), await balance()]).toEqual(before)
  })

  test('once the courier number is fetched, address and courier are fixed; there is no tracking yet', async () => {
    const { change, order_id, data } = await paidOrder()
    // This request has an effect besides its answer: once the number is handed out, the two
    // changes below are refused. It must come before them.
    const [{ shippingSn }] = await data<{ shippingSn: string }[]>(
      `v1/mrvOrder/getShippingSn?order_id=${order_id}`,
    )
    expect((await change('editOrderwp', { wp_id: 12 })).status).toBe(0)
    expect((await change('editOrderInfo', receivers.wuhan)).status).toBe(0)
    expect(await data('v1/logistic/wpTrajectory', { mailNo: shippingSn })).toEqual({})
  })

  test.each([
    [1031, 1, 'a123456', '操作成功'],
    [1031, 1, 'wrong1', '账号密码不正确'],
    [1032, 1, 'a123456', '发货超过15天'],
    [1036, 3, 'a123456', '不支持'],
    [1037, 3, 'a123456', '操作成功'],
  ])(
    'intercepting the parcel of order %i with destination_type %i and password %s: %s',
    async (serial, destination_type, user_password, msg) => {
      const { call, order, data } = await buyer()
      const body = { order_id: orderId(serial), destination_type, user_password, ...receivers.nanjing }
      const reply = await call('v1/mrvOrder/courierInterceptOrder', body)
      expect(reply.msg).toContain(msg)
      const { shipping_sn: mailNo } = await order(body.order_id)
      const trace = await data<LogisticsTrace>('v1/logistic/wpTrajectory', { mailNo })
      // The first trace entry names the sender's request exactly when the interception was
      // accepted, so a refused one must leave no such entry.
      expect(trace.logisticsTraceDetailList?.[0].desc.includes('寄件人申请')).toBe(reply.status === 1)
    },
  )
})

describe('the demo account', () => {
  test('its counts match its order lists, and every delivery state has an order', async () => {
    const { data, list } = await buyer()
    type Counts = Record<string, { status: number; order_num: number }[]>
    const counts = await data<Counts>('v1/mrvOrder/getMyOrderDeliverNum')
    for (const { status, order_num } of counts.order_num_data)
      expect((await list(`order_status=${status}`)).count).toBe(order_num)
    // Delivery states are counted among orders of status 2, so the list needs both filters. A
    // state without orders fails, which keeps the demo data complete.
    for (const { status, order_num } of counts.deliver_num_data) {
      expect(order_num).toBeGreaterThan(0)
      expect((await list(`order_status=2&deliver_status=${status}`)).count).toBe(order_num)
    }
  })

  // The serials are in the order of the list, so sorting is checked too. An empty `site_id` or
  // `paitai` does not filter, and part of an order number is enough to find it.
  test.each([
    ['re_status=0', [1020, 1021, 1055, 1041, 1051, 1057, 1054, 1038, 1052, 1056, 1058, 1053]],
    ['field=pt_order_sn&value=TB2026&site_id=&paitai=', [1016]],
    ['order_status=1&site_id=2&paitai=1&field=order_id&value=181002', [1002]],
    ['paitai=8&site_id=5&pt_deliver_out_status=4', [1015]],
    ['pt_deliver_out_status=3&field=order_id&value=1810', [1013]],
    ['is_remark=1&field=remark&value=老客户', [1012]],
    ['create_time=2020-01-01 00:00:00 - 2020-01-02 23:59:59', []],
  ])('the order list filters by %s', async (query, serials) => {
    const { list } = await buyer()
    expect((await list(query)).data.map(({ id }) => id)).toEqual(serials.map(orderId))
  })

  test('archived orders are listed by month, and missing in the normal list', async () => {
    const { list } = await buyer()
    // Takes year and month from the front of the time text and drops the dash between them, the
    // form that the history list expects.
    const month = timeText(monthStart(now(), 6)).slice(0, 7).replace('-', '')
    expect((await list(`month=${month}`, 'mrvOrderHistory')).count).toBe(64)
    expect((await list(`field=order_id&value=${orderId(3001)}`)).count).toBe(0)
  })

  test('its addresses exist in the region tree', () => {
    for (const { province, province_id, city, city_id, district, district_id } of Object.values(receivers)) {
      // Each step looks for an id among the children of the one before, so the ids must go from
      // province to district. An unknown id gives an undefined name and an empty level, which
      // fails the comparison instead of throwing.
      let level = regions()
      const names = [province_id, city_id, district_id].map((wanted) => {
        const found = level.find(({ id }) => id === wanted)
        level = Object.values(found?.children ?? [])
        return found?.name
      })
      expect(names).toEqual([province, city, district])
    }
  })

  test('saving a part of the order configuration keeps the rest', async () => {
    const { data } = await buyer()
    await data('v1/user/saveConfig', { def_kd_id: 12, def_df_remark: '已代发' })
    // Sends one field only; the two saved before must survive. The courier saved as `def_kd_id` is
    // read back as `def_wp_id`.
    await data('v1/user/saveConfig', { is_sys_set_sku_gl: 1 })
    expect(await data('v1/user/getConfig')).toMatchObject({
      def_wp_id: 12,
      def_df_remark: '已代发',
      is_sys_set_sku_gl: 1,
    })
  })
})
