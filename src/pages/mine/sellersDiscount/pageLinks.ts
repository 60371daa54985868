/*
 * Types the queries of two discount pages, which both require an `id`.
 */
import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    '/pages/mine/sellersDiscount/details/details': { id: Id }
    '/pages/mine/sellersDiscount/edit/edit': { id: Id }
  }
}
