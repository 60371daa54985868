import { logisticsPlans, xhsAttributes, xhsVariations } from '../data/listing/xhsCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { askedOpenShop } from './askedShops'

/** What only Xiaohongshu's upload page asks. */
export const xiaohongshu: Group = ({ member }) => {
  member('GET', 'xhs/xhsUpGoods/getAttributeLists', (call) =>
    ok(xhsAttributes(call.number('cate_id'), askedOpenShop(call))),
  )

  member('GET', 'xhs/xhsUpGoods/getVariations', (call) => {
    askedOpenShop(call)
    return ok(xhsVariations(call.number('cate_id')))
  })

  member('GET', 'xhs/xhsUpGoods/getLogisticsList', (call) => ok(logisticsPlans(askedOpenShop(call))))
}
