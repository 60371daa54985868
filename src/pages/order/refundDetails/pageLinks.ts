import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    /** `id` is that of the refund request. */
    '/pages/order/refundDetails/record/record': { order: Id; id: Id }
  }
}
