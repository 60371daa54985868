import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    /** `type` is the account's `payType`. */
    '/pages/mine/wallet/withdrawalAccount/edit/edit': { type: Id }
  }
}
