import { deliverStatus, orderStatus } from '../../src/project/records/order'
import { ordersOf } from '../data/orders'
import { deliveryStateOf } from '../data/orders/order'
import { deliveryNames, orderRow } from '../data/orders/records'
import { searchOrders } from '../data/orders/search'
import { counted, ok } from '../reply'
import type { Group, MemberCall } from '../router'

function listed(call: MemberCall, isArchived: boolean) {
  const found = searchOrders(ordersOf(call), call.text).filter((order) => order.isArchived === isArchived)
  return counted(found, call, orderRow)
}

export const orderList: Group = ({ member }) => {
  member('GET', 'v1/mrvOrder/getList', (call) => listed(call, false))
  member('GET', 'v1/mrvOrderHistory/getList', (call) => listed(call, true))

  member('GET', 'v1/mrvOrder/getMyOrderDeliverNum', (call) => {
    const having = (status: number) => ordersOf(call).filter((order) => order.status === status)
    const states = having(orderStatus.unshipped).map(deliveryStateOf)
    return ok({
      order_num_data: [orderStatus.unpaid, orderStatus.unshipped].map((status) => ({
        status,
        order_num: having(status).length,
      })),
      deliver_num_data: Object.values(deliverStatus).map((status) => ({
        status,
        status_text: deliveryNames[status],
        order_num: states.filter((state) => state === status).length,
      })),
    })
  })
}
