/*
 * Tells where returned goods go: one request lists addresses, the other answers for the request's
 * own site and refuses an unknown one.
 */
import { returnAddresses, returnAddressOf } from '../data/returns'
import { allSites, makeSites } from '../data/sites'
import { ok, refuse } from '../reply'
import type { Group } from '../router'

/** The address of each site for returned goods. */
export const returnAddress: Group = ({ answer }) => {
  // Starts from the first site in the state, not the request's.
  answer('GET', 'v1/refund/getRefundAddressList', ({ state }) =>
    ok(returnAddresses(state.part(makeSites)[0].site)),
  )

  answer('GET', 'v1/refund/getRefundAddress', ({ site }) =>
    ok(returnAddressOf(allSites().find(({ site_code }) => site_code === site) ?? refuse('站点不存在'))),
  )
}
