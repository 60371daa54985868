import { activeShop } from '../data/listing/shopSpace'
import { outsideShop } from '../data/outsideShops'
import type { MemberCall } from '../router'

/** The shop in `shop_id`, also when its authorisation has expired. */
export const requestedShop = (call: MemberCall) => outsideShop(call, call.number('shop_id'))

/** The same for requests that need the shop's platform. Refuses one in which no goods can be listed. */
export const requestedActiveShop = (call: MemberCall) => activeShop(call, call.number('shop_id'))
