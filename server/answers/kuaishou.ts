import { ksConfig } from '../data/listing/kuaishouCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { askedOpenShop } from './askedShops'

/** What only Kuaishou's upload page asks. */
export const kuaishou: Group = ({ member }) => {
  member('GET', 'ks/ksUpGoods/getCategoryConfig', (call) => {
    askedOpenShop(call)
    return ok(ksConfig(call.number('cate_id')))
  })
}
