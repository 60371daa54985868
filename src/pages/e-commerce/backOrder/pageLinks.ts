/*
 * Adds the query of the details page, whose `id` is required.
 */
import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    '/pages/e-commerce/backOrder/details/details': { id: Id }
  }
}
