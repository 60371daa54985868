import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    /** `id` is the request's. */
    '/pages/order/refundDetails/record/record': { order: Id; id: Id }
  }
}
