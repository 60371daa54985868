import { isOpenTask } from '../../src/project/records/refundTask'
import { isUnderWay } from '../data/afterSales/refund'
import { refundsOf } from '../data/afterSales/refunds'
import { tasksOf } from '../data/afterSales/tasks'
import type { Owner } from '../data/owner'
import { isWaiting, sendBacksOf } from '../data/sendBacks'
import { byGoods, shortagesOf } from '../data/shortages'
import { ok } from '../reply'
import type { Group } from '../router'

/** The badges of the mine tab. Each is counted from its owner's records; 0 where the server keeps none. */
const counters: Record<string, (owner: Owner) => number> = {
  /** Returns that are under way. */
  reflist: (owner) => refundsOf(owner).filter(isUnderWay).length,
  /** Open after-sales tasks. */
  saletask: (owner) => tasksOf(owner).filter(isOpenTask).length,
  /** Goods that are short. */
  lanckinfo: (owner) => byGoods(shortagesOf(owner)).length,
  /** Parcels that wait to be sent back. */
  exception: (owner) => sendBacksOf(owner).filter(isWaiting).length,
}

export const afterSalesCounts: Group = ({ member }) => {
  member('GET', 'v1/mrvOrder/getReturnTj', (call) =>
    ok(Object.fromEntries(Object.entries(counters).map(([name, count]) => [name, count(call)]))),
  )
}
