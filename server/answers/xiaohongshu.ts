/*
 * Answers the upload page's requests for a category's attributes, its variations and the logistics
 * plans, each time resolving the shop of the request first.
 */
import { logisticsPlans, xhsAttributes, xhsVariations } from '../data/listing/xhsCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { requestedActiveShop } from './requestedShops'

/** Requests of Xiaohongshu's upload page only. */
export const xiaohongshu: Group = ({ member }) => {
  member('GET', 'xhs/xhsUpGoods/getAttributeLists', (call) =>
    ok(xhsAttributes(call.number('cate_id'), requestedActiveShop(call))),
  )

  member('GET', 'xhs/xhsUpGoods/getVariations', (call) => {
    // Called for its effect alone: the variations are looked up by category id, without the shop.
    requestedActiveShop(call)
    return ok(xhsVariations(call.number('cate_id')))
  })

  member('GET', 'xhs/xhsUpGoods/getLogisticsList', (call) => ok(logisticsPlans(requestedActiveShop(call))))
}
