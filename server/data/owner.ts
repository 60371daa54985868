import type { State } from '../state'
import type { Account } from './accounts'

/** The account that has orders, shops, coupons and a cart from the start. All others begin empty. */
export const DEMO_ID = 10086

/** Whose things are meant, on which server. The call of a logged-in user is one. */
export interface Owner {
  user: Account
  state: State
}

/** A list that each account has for itself: `const couponsOf = ownList(demoCoupons)`, then `couponsOf(call)`. */
export function ownList<T>(demo: () => T[]): (owner: Owner) => T[] {
  const empty = (): T[] => []
  return ({ user, state }) => state.part(user.id === DEMO_ID ? demo : empty, user.id)
}

/** Gives the next id after `last` at each call, across all accounts. */
export function counter(last: number): (owner: Pick<Owner, 'state'>) => number {
  const make = () => ({ last })
  return ({ state }) => (state.part(make).last += 1)
}
