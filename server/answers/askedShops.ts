import { openShop } from '../data/listing/shopSpace'
import { outsideShop } from '../data/outsideShops'
import type { MemberCall } from '../router'

/** The user's shop that the call names, in whatever state. */
export const askedShop = (call: MemberCall) => outsideShop(call, call.number('shop_id'))

/** The same for a call that goes on to the shop's platform, which refuses a closed or expired shop. */
export const askedOpenShop = (call: MemberCall) => openShop(call, call.number('shop_id'))
