/*
 * Prepares the pages for returned and missing goods, mostly by loading a list and storing part of
 * it. Edit pages read their input from temporary data, so the storage names here have to stay in
 * step with the pages.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/e-commerce/returnSendBack/edit/edit': [
    {},
    {
      query: { type: 1 },
      // The first sample is the bare form; this one saves the first listed record beside type 1.
      prepare: async ({ $api, $user }) => {
        const { rows } = await $api.order.loadReturnSendBackList({ page: 1 })
        await $user.saveTempDatas(rows[0], 'returnSendBack')
      },
    },
  ],
  'pages/e-commerce/returnStocking/edit/edit': {
    query: { site_id: 5, site_code: 'sh' },
    prepare: async ({ $api, $user }) => {
      const { rows } = await $api.order.loadReturnsGoodsList({ goods_no: '', sku_code: '' }, 'sh')
      // Repeats the site of the query, because the goods are saved together with it. The list
      // above is also loaded for 'sh', so all three must agree.
      const site = { site_id: 5, site_code: 'sh', site_name: '沙河' }
      await $user.saveTempDatas({ list: rows.slice(0, 2), site }, 'sendBack_returns')
    },
  },
  'pages/e-commerce/lackGoodsList/resetGoods/resetGoods': {
    prepare: async ({ $api }) => {
      const [{ seller_name, site_info, goods_list }] = (await $api.order.loadLackGoodsList({ is_group: 1 }))
        .rows
      // Flattens the group: its seller_name becomes shop_name on the first goods, next to
      // site_info.
      const goods = { ...goods_list[0], shop_name: seller_name, site_info }
      localStorage.setItem('storageKey__Tolvo_lack_resetGoods', JSON.stringify(goods))
    },
  },
  'pages/e-commerce/backOrder/details/details': { query: { id: 301 } },
} satisfies Samples
