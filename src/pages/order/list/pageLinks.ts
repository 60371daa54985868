/*
 * Merges the query types of three pages into the platform's `PageQueries`; it exists for the type
 * checker alone.
 */
import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    /** `status` is one of `deliverStatus`. */
    '/pages/order/list/waitDeliver': { status?: Id }
    '/pages/order/details/logistics/logistics': { id: Id | undefined }
    '/pages/order/details/video/video': { url: string }
  }
}
