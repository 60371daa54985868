import type { Owner } from '../data/owner'
import { ok } from '../reply'
import type { Group } from '../router'

/** The badges of the mine tab. Each is counted from its owner's records; 0 where the server keeps none. */
const counters: Record<string, (owner: Owner) => number> = {
  /** Returns that are under way. */
  reflist: () => 0,
  /** Open after-sales tasks. */
  saletask: () => 0,
  /** Goods that are short. */
  lanckinfo: () => 0,
  /** Parcels that wait to be sent back. */
  exception: () => 0,
}

export const afterSalesCounts: Group = ({ member }) => {
  member('GET', 'v1/mrvOrder/getReturnTj', (call) =>
    ok(Object.fromEntries(Object.entries(counters).map(([name, count]) => [name, count(call)]))),
  )
}
