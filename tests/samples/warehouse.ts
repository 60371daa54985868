/*
 * Covers the supplier pages with and without parameters, and the upload form for goods from the
 * warehouse.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/mine/cloudWarehouse/supplier/supplier': [{}, { query: { site: 'xt' } }],
  'pages/mine/cloudWarehouse/supplier/edit/edit': [
    {},
    {
      // Stores the first supplier of site www and returns its id, so that the stored record and
      // the parameters describe the same supplier.
      prepare: async ({ $api }) => {
        const [supplier] = (await $api.user.loadCloudWarehouseSupplierList({}, 'www')).rows
        localStorage.setItem('storageKey__Tolvo_cloudWarehouse_supplier', JSON.stringify(supplier))
        return { type: 1, site: 'www', id: supplier.id }
      },
    },
  ],
  'pages/upload/pdd/pdd': { query: { id: 5004, site: 'www', type: 1 } },
} satisfies Samples
