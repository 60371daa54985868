import type { Id } from '@/project/records/common'
import type { BrandPosting } from '@/project/records/hangTag'

declare module '@/platform' {
  interface PageQueries {
    /** `site` is the `site_id` to start with. */
    '/pages/mine/brand/brand': { site?: Id }
    /** With `type` the id is that of the application to change. Tag or application is handed over beside it. */
    '/pages/mine/brand/apply/apply': { id?: Id; type?: 1 }
  }

  interface PageAnswers {
    '/pages/mine/brand/apply/apply': { reloadDatas: (form: BrandPosting) => void }
  }
}
