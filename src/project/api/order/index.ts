/** Market orders: submission, payment, changes, after-sales, send-back, shortages, drop-shipping, claims, notices. */
import { afterSales } from './afterSales'
import { claims } from './claims'
import { dropShippingShops } from './dropShippingShops'
import { orders } from './orders'
import { platformOrders } from './platformOrders'
import { refundTasks } from './refundTasks'
import { sendBack } from './sendBack'
import { shortages } from './shortages'
import { submission } from './submission'

/**
 * Joins the groups into one flat object. Method names have to be unique across the groups: if two
 * shared a name, the later spread would win and the compiler wouldn't complain.
 */
export const order = {
  ...submission,
  ...orders,
  ...afterSales,
  ...refundTasks,
  ...sendBack,
  ...shortages,
  ...dropShippingShops,
  ...platformOrders,
  ...claims,
}
