/*
 * Addresses the activity and shop pages by id, adding a site code where goods are listed or
 * searched. The map page instead gets its shop through local storage.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/common/activity/activity': { query: { id: 12 } },
  'pages/shop/details/details': { query: { id: 1001 } },
  'pages/shop/details/category/category': { query: { id: 1001, site_code: 'www' } },
  'pages/shop/details/goods/goods': { query: { id: 1001, site_code: 'www' } },
  'pages/shop/details/search/search': { query: { id: 1001, site_code: 'www' } },
  'pages/shop/details/info/info': { query: { id: 1001 } },
  'pages/shop/details/map/map': {
    prepare: async ({ $api }) => {
      // Loads the contact of shop 1001, the shop used by the other samples here, and stores it as
      // JSON.
      const { data } = await $api.shop.loadShopContact({ shop_id: 1001 })
      localStorage.setItem('Tolvomrv_shopmap', JSON.stringify(data))
      return {}
    },
  },
} satisfies Samples
