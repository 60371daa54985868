/*
 * Opens the goods page by id, and for its image page first loads the same goods, 10001, and saves
 * the details in the user store.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/goods/details/details': { query: { id: 10001 } },
  'pages/goods/details/image/image': {
    prepare: async ({ $api, $user }) => {
      const { data } = await $api.goods.loadGoodsDetail({ goods_id: 10001 })
      await $user.saveGoodsDetails(data)
    },
  },
} satisfies Samples
