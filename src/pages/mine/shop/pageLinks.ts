import type { AtSite } from '@/project/pageLinks'
import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    /** `type` is the number of the page, from 0 to 9. `site` is the stall's. */
    '/pages/mine/shop/menu/menu': AtSite & { type: number }
    /** `type` is a platform code. */
    '/pages/mine/shop/upload/upload': { type?: Id }
  }
}
