import type { Id } from '@/project/records/common'

/** Unlike on all other pages, `site` is a `site_id` here. */
type Search = { site?: Id; searchkey?: string }

declare module '@/platform' {
  interface PageQueries {
    '/pages/common/search/goods/goods': Search & { goodsSn?: string }
    '/pages/common/search/shop/shop': Search
  }
}
