import type { Id } from '@/project/records/common'
import type { EditType } from '@/project/records/warehouse'
import type { PickedGoods } from './applyStockIn/edit/pickedGoods'

type AtSite = { site?: string }
/** Without `type` the form makes a new record. */
type Form = AtSite & { type?: EditType; id?: Id }

declare module '@/platform' {
  interface PageQueries {
    /** The page doesn't read `type`. */
    '/pages/mine/cloudWarehouse/supplier/supplier': AtSite & { type?: 1 }
    /** With `id` it changes the supplier that was handed over. */
    '/pages/mine/cloudWarehouse/supplier/edit/edit': Form
    /** `type` 0 with an `id`: those goods are the template of new ones. */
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
