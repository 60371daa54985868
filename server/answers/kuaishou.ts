import { ksConfig } from '../data/listing/kuaishouCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { requestedActiveShop } from './requestedShops'

/** Requests of Kuaishou's upload page only. */
export const kuaishou: Group = ({ member }) => {
  member('GET', 'ks/ksUpGoods/getCategoryConfig', (call) => {
    requestedActiveShop(call)
    return ok(ksConfig(call.number('cate_id')))
  })
}
