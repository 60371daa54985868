/*
 * Opens the shop management list and, with one shared sample, both configuration pages of a
 * platform shop.
 */
import type { Sample, Samples } from '../sweep/samples'

const ofDouyinShop: Sample = {
  query: { platform: '4', type: '1', shopId: '41' },
  prepare: async ({ $api, $user }) => {
    const { data } = await $api.upload.loadUploadShopList({ pt_id: 4, sq_type: 3 })
    // Saves the first listed shop, while the query names '41'; they agree as long as that shop
    // heads the list.
    await $user.savePlatformShopContent(data[0])
  },
}

export default {
  'pages/mine/upload/shopManagement/shopManagement': { query: { platform: '1', type: '1' } },
  'pages/mine/upload/shopManagement/setConfig/setConfig': ofDouyinShop,
  'pages/mine/upload/shopManagement/setConfig/setAutoConfig': ofDouyinShop,
} satisfies Samples
