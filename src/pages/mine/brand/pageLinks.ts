import type { AtSiteId } from '@/project/pageLinks'
import type { editType, Id } from '@/project/records/common'
import type { BrandPosting } from '@/project/records/hangTag'

declare module '@/platform' {
  interface PageQueries {
    /** `site` is selected at first. */
    '/pages/mine/brand/brand': AtSiteId
    /** `id` belongs to a tag or, with `type`, to an application to edit. The record itself is passed in `HAND_OVER`. */
    '/pages/mine/brand/apply/apply': { id?: Id; type?: typeof editType.change }
  }

  interface PageAnswers {
    '/pages/mine/brand/apply/apply': { reloadDatas: (form: BrandPosting) => void }
  }
}
