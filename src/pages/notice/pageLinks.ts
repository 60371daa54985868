import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    /** `id` is the dialogue's, `name` the page's title. */
    '/pages/notice/customService/chat/chat': { id: Id; name?: string; site_code?: string }
  }
}
