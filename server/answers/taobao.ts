/*
 * Supplies the fields of Taobao's upload form: the schema of a category, its properties, and the
 * child properties that belong to a chosen value. Each handler calls requestedActiveShop, and the
 * fields pass through asSent on their way out.
 */
import {
  asSent,
  childrenOf,
  needsCertificate,
  propertiesOf,
  qualification,
  schemaOf,
} from '../data/listing/taobaoCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { requestedActiveShop } from './requestedShops'

/** Requests of Taobao's upload page only. */
export const taobao: Group = ({ member }) => {
  member('GET', 'tb/tbGoods/getPublicRule', (call) =>
    ok([{ itemSchema: { field: schemaOf(call.number('cate_id'), requestedActiveShop(call)).map(asSent) } }]),
  )

  member('GET', 'tb/tbGoods/getAlibabaProps', (call) => {
    // The returned shop is not used here; the call is made for its check of the request.
    requestedActiveShop(call)
    const categoryId = call.number('cate_id')
    const fields = propertiesOf(categoryId, call.number('brandValue'))
    const catProp = { id: 'catProp', name: '类目属性', type: 'complex', fields }
    // The qualification field stands before catProp, and only for categories that need a
    // certificate.
    return ok({ field: [...(needsCertificate(categoryId) ? [qualification] : []), catProp].map(asSent) })
  })

  member('GET', 'tb/tbGoods/getAlibabaItemPublihProps', (call) => {
    requestedActiveShop(call)
    return ok(childrenOf(call.text('prop_id'), call.text('prop_value')).map(asSent))
  })
}
