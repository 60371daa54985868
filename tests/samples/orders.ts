/*
 * Pairs the order pages with one of two orders: the viewing pages use the shipped one, and the
 * pages that change address, courier or goods use the unshipped one.
 */
import type { Samples } from '../sweep/samples'

const shipped = { query: { id: '861204573920181031' } }

const unshipped = { query: { id: '861204573920181011' } }

export default {
  'pages/order/details/details': shipped,
  'pages/order/details/logs/logs': shipped,
  'pages/order/details/logistics/logistics': shipped,
  'pages/order/details/resetAddress/resetAddress': unshipped,
  'pages/order/details/resetCourier/resetCourier': unshipped,
  'pages/order/details/resetGiftOrder/resetGiftOrder': unshipped,
  'pages/order/details/resetGoods/resetGoods': {
    // Loads the unshipped order so that the saved item, the order id and the site all come from
    // one reply.
    prepare: async ({ $api, $user }) => {
      const { data } = await $api.order.loadOrderDetails({ order_id: '861204573920181011' })
      await $user.saveOrderGoodsItem(data.id, data.item[0])
      return { id: data.id, site: data.site_id }
    },
  },
} satisfies Samples
