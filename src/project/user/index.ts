import { account } from './account'
import { caches } from './caches'
import { handOver } from './handOver'
import { histories } from './histories'
import { sites } from './sites'

/**
 * What the phone stores for the user: login, account and wallet, sites, histories, caches, and the records that pages
 * hand to each other. It has no state of its own: each call reads the value anew.
 */
export const $user = { ...account, ...sites, ...caches, ...histories, ...handOver }
