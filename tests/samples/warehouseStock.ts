/*
 * Samples the stock-in and stock-out editors both empty and with an existing application; the
 * goods picker needs just a site, and the details page an id with its site.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/mine/cloudWarehouse/applyStockIn/edit/edit': [{}, { query: { type: 1, id: 7107, site: 'www' } }],
  'pages/mine/cloudWarehouse/applyStockIn/edit/selectGoodsList/selectGoodsList': { query: { site: 'www' } },
  'pages/mine/cloudWarehouse/applyStockOut/edit/edit': [{}, { query: { type: 1, id: 7207, site: 'www' } }],
  'pages/mine/cloudWarehouse/applyStockOut/details/details': { query: { id: 7201, site: 'sh' } },
} satisfies Samples
