/*
 * Checks the amounts and the request of drop-shipping orders without opening a page. `sold` makes
 * a platform order and `orderOf` merges such orders into one row, which runs through the real
 * `dropShippingDraft` and `createOrderConfig`. The tests then compare the profit and the request
 * body with figures that can be worked out by hand.
 */
import { expect, test } from 'vitest'
import type { PricedCourier } from '@/project/records/courier'
import type { DropShippingRow, PtOrderInfo } from '@/project/records/platformOrder'
import { createOrderConfig } from '../core/orderConfig'
import {
  dropShippingBody,
  dropShippingDraft,
  isLoss,
  profitOf,
  type DropShippingOrder,
} from './platformOrders'

/**
 * With the courier of `orderOf` this costs 2 x (10.1 + 0.2 + 1.2) + 3.5 = 26.5, as much as the
 * goods are sold for.
 */
const sku = { sku_price: 12, goods_discount: 10.1, additional_price: 0.2, total_count: 2, goods_type: 1 }
const sold = (order_sn: string, own: Partial<PtOrderInfo> = {}, bind_items = [sku]) =>
  ({
    order_sn,
    items: [{ goods_price: 19.9, goods_amount: 26.5, goods_count: 1, gl_info: { bind_items } }],
    ...own,
  }) as PtOrderInfo

function orderOf(orders_info: PtOrderInfo[], site_id = 1): DropShippingOrder {
  const draft = dropShippingDraft({ orders_info, site_id, site_code: 'www' } as DropShippingRow, 4)
  const courier = { id: 1, courier_price: 3.5, service_price: 1.2 } as PricedCourier
  // The gift is looked up by site code, so the key has to be the `site_code` of the draft.
  const defaults = {
    overtime_shipment_hour: 23,
    overtime_gift_time_hour: 47,
    def_gift_list: { www: { goods_id: 1, sku_id: 77, sku_code: '' } },
  }
  const site = { wp_list: [courier], wp_lp_list: [], added_list: [] }
  return {
    ...draft,
    config_info: createOrderConfig(draft, defaults, { kind: 'dropShipping', site, reserved: [] }),
  }
}

// The last row gives 26.5 + 0.3 - 0.1 - 26.5 = 0.2. Its insurance is a string, because amounts may
// come as text.
test.each<[Partial<PtOrderInfo>, number]>([
  [{}, 0],
  [{ platform_discount: 5 }, 0],
  [{ seller_discount: 0.01 }, -0.01],
  [{ post_amount: 0.3, post_insurance_amount: '0.1' }, 0.2],
])('goods sold for 26.50 that cost 26.50, with %j, make a profit of %d', (own, profit) => {
  const order = orderOf([sold('A', own)])
  expect([profitOf(order), isLoss(order)]).toEqual([profit, profit < 0])
})

test('a merged order is sent with its total in fen and its earliest times, and as split when one of its orders is', () => {
  const orders = [
    sold(
      'A',
      { pay_amount: 0.1, order_pay_time: '2026-01-02 10:00:00', pt_deliver_out_time: '', is_split: 1 },
      [sku, sku],
    ),
    sold('B', {
      pay_amount: 19.9,
      order_pay_time: '2026-01-01 23:00:00',
      pt_deliver_out_time: '2026-01-04 09:00:00',
      order_create_time: 'last',
    }),
  ]
  // The line of A is bound to two SKUs and so gives two items. A has no latest delivery time, so
  // that of B counts.
  expect(dropShippingBody(orderOf(orders))).toMatchObject({
    pt_pay_amount: 2000,
    order_pay_time: '2026-01-01 23:00:00',
    pt_deliver_out_time: '2026-01-04 09:00:00',
    pt_order_time: 'last',
    is_split: 1,
    refund_address_id: '',
    overtime_gift_time_hour: 47,
    gift_sku_id: 77,
    items: ['A', 'A', 'B'].map((out_order_sn) => ({ out_order_sn, pt_sku_price: 1990, product_count: 2 })),
  })
  // On another site an order doesn't turn into a gift: the hours and the SKU of the gift become 0,
  // while the shipment hours stay.
  expect(dropShippingBody(orderOf(orders, 2))).toMatchObject({
    overtime_shipment_hour: 23,
    overtime_gift_time_hour: 0,
    gift_sku_id: 0,
  })
})
