import { returnAddresses } from '../data/returns'
import { makeSites } from '../data/sites'
import { ok } from '../reply'
import type { Group } from '../router'

/** Where each market takes returns. */
export const returnAddress: Group = ({ answer }) => {
  answer('GET', 'v1/refund/getRefundAddressList', ({ state }) =>
    ok(returnAddresses(state.part(makeSites)[0].site)),
  )
}
