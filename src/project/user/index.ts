import { account } from './account'
import { caches } from './caches'
import { handOver } from './handOver'
import { sites } from './sites'

export type { HistoryGoods, PictureFile } from './caches'
export type { PaymentOrder, TempDatas } from './handOver'

/**
 * Everything that the phone keeps about the user: login, account and wallet, markets, caches and the records that
 * pages hand to each other. It has no state of its own: each value is read from the phone's store when asked for.
 */
export const $user = { ...account, ...sites, ...caches, ...handOver }
