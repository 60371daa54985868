/*
 * Sets up the drop-shipping pages with rows fetched from the API and saved in the user store.
 * Pages that need the same state share one sample constant; the others pick their own row, order
 * or item. The returned values are taken from the same platform or row that was saved, so both
 * have to change together.
 */
import type { Samples } from '../sweep/samples'

const platform = { query: { platform: 4, skugl: 1 } }

const shop: Samples[string] = {
  prepare: async ({ $api, $user }) => {
    const { rows } = await $api.order.loadDropShippingPlatformShoprList({
      pt_id: 4,
      is_order_num: 0,
      sq_type: 2,
    })
    // The saved shop and the returned shopId come from the same row, rows[0].
    await $user.savePlatformShopContent(rows[0])
    return { platform: 4, shopId: rows[0].id }
  },
}

const submitted: Samples[string] = {
  prepare: async ({ $api, $user }) => {
    const { rows } = await $api.order.loadDropShippingOrderList({ page: 1, limit: 2, pt_id: 1 })
    // Binds goods to the items by changing them in place, with a count of 1 for each. The row
    // copies below are shallow, so they carry these bindings too; this loop must run before the
    // save.
    for (const { gl_info } of rows.flatMap((row) => row.orders_info).flatMap((order) => order.items))
      gl_info.bind_items = gl_info.gl_info.map((goods) => ({ ...goods, total_count: 1 }))
    await $user.saveSubmitOrderContent(
      rows.map((row) => ({ ...row, site_id: 1, site_code: 'www', site_name: '广州' })),
      1,
    )
    return { platform: 1 }
  },
}

export default {
  'pages/e-commerce/dropshipping/order/order': platform,
  'pages/e-commerce/dropshipping/order/bindGoods/bindGoods': {
    prepare: async ({ $api, $user }) => {
      const [row] = (await $api.order.loadDropShippingOrderList({ page: 1, pt_id: 1 })).rows
      await $user.saveDropShippingOrderGoodsContent(row.orders_info[0].items[0])
      return { platform: 1, shopId: row.s_id }
    },
  },
  'pages/e-commerce/dropshipping/order/splitOrder/splitOrder': {
    prepare: async ({ $api, $user }) => {
      // Takes the second row, index 1, and its first order, so the list needs at least two rows
      // for this platform.
      const [order] = (await $api.order.loadDropShippingOrderList({ page: 1, pt_id: 4 })).rows[1].orders_info
      await $user.saveDropShippingOrderItemContent(order)
      return { platform: 4, order: order.order_sn }
    },
  },
  'pages/e-commerce/dropshipping/shopManagement/shopManagement': platform,
  'pages/e-commerce/dropshipping/shopManagement/setConfig/setConfig': shop,
  'pages/e-commerce/dropshipping/shopManagement/setConfig/setSiteConfig': shop,
  'pages/order/submitOrder/submitDropShippingOrder': submitted,
  'pages/order/submitOrder/submitGiftOrder': submitted,
} satisfies Samples
