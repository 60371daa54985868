/*
 * Fills the order form from the first shop in the cart.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/order/submitOrder/submitOrder': {
    prepare: async ({ $api, $user }) => {
      const { rows } = await $api.shopCart.loadShopCart({ page: 1 })
      // A slice keeps the array form that shop_list has, even for one shop.
      const shop_list = rows.slice(0, 1)
      await $user.saveSubmitOrderContent([{ site_id: 1, site_name: '广州', site_code: 'www', shop_list }], 8)
    },
  },
} satisfies Samples
