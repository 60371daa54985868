/*
 * Adds by declaration merging the queries that the two pages of search results accept.
 */
import type { AtSiteId } from '@/project/pageLinks'

type Search = AtSiteId & { searchkey?: string }

declare module '@/platform' {
  interface PageQueries {
    '/pages/common/search/goods/goods': Search & { goodsSn?: string }
    '/pages/common/search/shop/shop': Search
  }
}
