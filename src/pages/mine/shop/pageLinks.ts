import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    /** `type` is the number of the page, from 0 to 9. `site` is the stall's site code. */
    '/pages/mine/shop/menu/menu': { type: number; site?: string }
    /** `type` is a platform code. */
    '/pages/mine/shop/upload/upload': { type?: Id }
  }
}
