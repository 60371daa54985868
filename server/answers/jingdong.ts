import { promisesOf } from '../data/listing/jd'
import { jdProperties, jdSaleAttributes } from '../data/listing/jdCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { requestedActiveShop } from './requestedShops'

/** `attribute_type` */
const SALE_ATTRIBUTES = 4

/** Requests of JD's upload page only. */
export const jingdong: Group = ({ member }) => {
  member('GET', 'jd/jdUpGoods/getCategoryPropertyList', (call) => {
    requestedActiveShop(call)
    const attributes = call.number('attribute_type') === SALE_ATTRIBUTES ? jdSaleAttributes : jdProperties
    return ok(attributes(call.number('cate_id')))
  })

  member('GET', 'jd/jdUpGoods//selectSendTemplateByCategory', (call) =>
    ok({ promiseTemplateDtoList: promisesOf(requestedActiveShop(call)) }),
  )
}
