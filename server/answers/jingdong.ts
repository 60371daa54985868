import { promisesOf } from '../data/listing/jd'
import { jdProperties, jdSaleAttributes } from '../data/listing/jdCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { askedOpenShop } from './askedShops'

const SALE_ATTRIBUTES = 4

/** What only JD's upload page asks. */
export const jingdong: Group = ({ member }) => {
  member('GET', 'jd/jdUpGoods/getCategoryPropertyList', (call) => {
    askedOpenShop(call)
    const attributes = call.number('attribute_type') === SALE_ATTRIBUTES ? jdSaleAttributes : jdProperties
    return ok(attributes(call.number('cate_id')))
  })

  member('GET', 'jd/jdUpGoods//selectSendTemplateByCategory', (call) =>
    ok({ promiseTemplateDtoList: promisesOf(askedOpenShop(call)) }),
  )
}
