import { account } from './account'
import { caches } from './caches'
import { handOver } from './handOver'
import { sites } from './sites'

export type { HistoryGoods, PictureFile } from './caches'
export type { PaymentOrder, TempDatas } from './handOver'

/**
 * What the phone stores for the user: login, account and wallet, sites, caches, and the records that pages hand to each
 * other. It has no state of its own: each call reads the value anew.
 */
export const $user = { ...account, ...sites, ...caches, ...handOver }
