/*
 * Lists a member's quality claims and shows one of them. Claims have no store of their own: they
 * are derived from the member's orders at each call, so they follow changes of the orders.
 */
import { claimRecord } from '../data/afterSales/claims'
import { byId } from '../data/lists'
import { ordersOf } from '../data/orders'
import type { Owner } from '../data/owner'
import { searchRows } from '../filters'
import { ok, paged } from '../reply'
import type { Group } from '../router'

/**
 * An order holds at most one claim; orders without one add nothing to the list.
 */
const claimsOf = (owner: Owner) =>
  ordersOf(owner).flatMap((order) => (order.claim ? [claimRecord(order, order.claim)] : []))

export const claims: Group = ({ member }) => {
  member('GET', 'v1/orderQualityService/getList', (call) => {
    const found = searchRows(claimsOf(call), call, {
      equal: ['site_id', 'service_grade', 'service_status', 'service_type'],
      containing: ['order_id'],
    })
    return paged(found, call)
  })

  member('GET', 'v1/orderQualityService/getInfo', (call) =>
    ok(byId(claimsOf(call), call.number('id'), '理赔记录不存在')),
  )
}
