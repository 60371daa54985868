import type { Samples } from '../sweep/samples'

export default {
  'pages/mine/cloudWarehouse/addGoods/addGoods': [{}, { query: { type: 1, id: 5001, site: 'www' } }],
} satisfies Samples
