import type { AtSite } from '@/project/pageLinks'
import type { EditType, Id } from '@/project/records/common'
import type { PickedGoods } from './applyStockIn/edit/pickedGoods'

/** Without `type`, a new record is created. */
type Form = AtSite & { type?: EditType; id?: Id }

declare module '@/platform' {
  interface PageQueries {
    /** `type` has no effect. */
    '/pages/mine/cloudWarehouse/supplier/supplier': AtSite & { type?: 1 }
    /** With `id`, the page edits the supplier saved by `storeSupplier`. */
    '/pages/mine/cloudWarehouse/supplier/edit/edit': Form
    /** `type` 0 with an `id`: new goods are created, with the values of the goods `id`. */
    '/pages/mine/cloudWarehouse/addGoods/addGoods': Form
    '/pages/mine/cloudWarehouse/applyStockIn/applyStockIn': AtSite
    '/pages/mine/cloudWarehouse/applyStockIn/edit/edit': Form
    '/pages/mine/cloudWarehouse/applyStockIn/edit/selectGoodsList/selectGoodsList': AtSite
    '/pages/mine/cloudWarehouse/applyStockOut/applyStockOut': AtSite
    '/pages/mine/cloudWarehouse/applyStockOut/edit/edit': Form
    '/pages/mine/cloudWarehouse/applyStockOut/details/details': AtSite & { id: Id }
  }

  interface PageAnswers {
    '/pages/mine/cloudWarehouse/supplier/edit/edit': { reloadDatas: () => void }
    '/pages/mine/cloudWarehouse/applyStockIn/edit/edit': { reloadDatas: (type: EditType) => void }
    '/pages/mine/cloudWarehouse/applyStockIn/edit/selectGoodsList/selectGoodsList': {
      reloadDatas: (goods: PickedGoods[]) => void
    }
    '/pages/mine/cloudWarehouse/applyStockOut/edit/edit': { reloadDatas: (type: EditType) => void }
  }
}
