import type { AtSite } from '@/project/pageLinks'
import type { EditType, Id } from '@/project/records/common'
import type { Consignee } from '@/project/records/receiver'

export type EditedSendBack = Consignee & { id: Id; courier_no: string; courier_type: number }

declare module '@/platform' {
  interface PageQueries {
    /** `editType.change` is for the application that the list page has stored. */
    '/pages/e-commerce/returnSendBack/edit/edit': { type?: EditType }
    '/pages/e-commerce/returnStocking/returnStocking': AtSite
    '/pages/e-commerce/returnStocking/edit/edit': { site_id: Id | undefined; site_code: string | undefined }
  }

  interface PageAnswers {
    /** `record` is empty after a new application, and missing if it is unknown whether a change was saved. */
    '/pages/e-commerce/returnSendBack/edit/edit': {
      reloadDatas: (type: EditType, record?: Partial<EditedSendBack>) => void
    }
  }
}
