/*
 * Adds the query and answer types of the refund task pages to the platform's interfaces.
 */
import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    '/pages/e-commerce/refundTask/details/details': { id: Id }
  }

  interface PageAnswers {
    '/pages/e-commerce/refundTask/apply/apply': { reloadDatas: () => void }
  }
}
