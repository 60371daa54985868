import type { Id } from '@/project/records/common'

/** `site` is a `site_id` here, not a code as on all other pages. */
type Search = { site?: Id; searchkey?: string }

declare module '@/platform' {
  interface PageQueries {
    '/pages/common/search/goods/goods': Search & { goodsSn?: string }
    '/pages/common/search/shop/shop': Search
  }
}
