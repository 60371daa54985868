import { openShop } from '../data/listing/shopSpace'
import { outsideShop } from '../data/outsideShops'
import type { MemberCall } from '../router'

/** The shop in `shop_id`, also when its authorisation has expired. */
export const requestedShop = (call: MemberCall) => outsideShop(call, call.number('shop_id'))

/** The same for requests that need the shop's platform. Refuses a shop whose authorisation is closed or expired. */
export const requestedOpenShop = (call: MemberCall) => openShop(call, call.number('shop_id'))
