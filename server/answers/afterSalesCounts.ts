import { isOpenTask } from '../../src/project/records/refundTask'
import { isUnderWay } from '../data/afterSales/refund'
import { refundsOf } from '../data/afterSales/refunds'
import { tasksOf } from '../data/afterSales/tasks'
import type { Owner } from '../data/owner'
import { isWaiting, sendBacksOf } from '../data/sendBacks'
import { byGoods, shortagesOf } from '../data/shortages'
import { ok } from '../reply'
import type { Group } from '../router'

/** The badge numbers of the after-sales entries on the mine tab, by their name in the reply. */
const counters: Record<string, (owner: Owner) => number> = {
  /** Refund requests that are not finished. */
  reflist: (owner) => refundsOf(owner).filter(isUnderWay).length,
  /** Open after-sales tasks. */
  saletask: (owner) => tasksOf(owner).filter(isOpenTask).length,
  /** Goods that the stalls lack for the user's orders. */
  lanckinfo: (owner) => byGoods(shortagesOf(owner)).length,
  /** Applications to get a parcel sent back that the courier has not collected. */
  exception: (owner) => sendBacksOf(owner).filter(isWaiting).length,
}

export const afterSalesCounts: Group = ({ member }) => {
  member('GET', 'v1/mrvOrder/getReturnTj', (call) =>
    ok(Object.fromEntries(Object.entries(counters).map(([name, count]) => [name, count(call)]))),
  )
}
