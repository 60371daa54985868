import type { State } from '../state'
import type { Account } from './accounts'

/** The account with demo data: orders, shops, coupons, a cart. All others start empty. */
export const DEMO_ID = 10086

/** The user whose data is read, and the server's state. A `MemberCall` is one. */
export interface Owner {
  user: Account
  state: State
}

/**
 * A list for each account: `const couponsOf = ownList(demoCoupons)`, then `couponsOf(call)`. The demo account's starts
 * with the result of `demo`, all others start empty.
 */
export function ownList<T>(demo: () => T[]): (owner: Owner) => T[] {
  const empty = (): T[] => []
  return ({ user, state }) => state.part(user.id === DEMO_ID ? demo : empty, user.id)
}

/** Returns a function that counts up from `last`, for all accounts together. */
export function counter(last: number): (owner: Pick<Owner, 'state'>) => number {
  const make = () => ({ last })
  return ({ state }) => (state.part(make).last += 1)
}
