import type { Consignee, Id } from '@/project/records/common'

export type EditedSendBack = Consignee & { id: Id; courier_no: string; courier_type: number }

declare module '@/platform' {
  interface PageQueries {
    /** `type` 1: changes the application that the list page has stored. */
    '/pages/e-commerce/returnSendBack/edit/edit': { type?: 0 | 1 }
    '/pages/e-commerce/returnStocking/returnStocking': { site?: string }
    '/pages/e-commerce/returnStocking/edit/edit': { site_id: Id | undefined; site_code: string | undefined }
  }

  interface PageAnswers {
    /** `record` is empty after a new application. */
    '/pages/e-commerce/returnSendBack/edit/edit': {
      reloadDatas: (type: 0 | 1, record: Partial<EditedSendBack>) => void
    }
  }
}
