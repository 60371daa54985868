import { account } from './account'
import { caches } from './caches'
import { handOver } from './handOver'
import { histories } from './histories'
import { sites } from './sites'

/**
 * What the phone stores for the user: login, account and wallet, sites, histories, caches, and the records that pages
 * hand to each other. A few large ones last only until the app closes (project/store.ts).
 */
export const $user = { ...account, ...sites, ...caches, ...histories, ...handOver }
