import type { Id } from '@/project/records/common'

declare module '@/platform' {
  interface PageQueries {
    /** `id` of the conversation. `name` is the title of the page. */
    '/pages/notice/customService/chat/chat': { id: Id; name?: string; site_code?: string }
  }
}
