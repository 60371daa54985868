import type { Id } from '@/project/records/common'

type OfShop = { id: Id | undefined; site_code?: string }
/** A keyword, or a goods number. */
export type ShopSearch = { searchKey?: string; goodsSn?: string }

declare module '@/platform' {
  interface PageQueries {
    '/pages/shop/details/category/category': OfShop
    /** Any further key of a link is a fixed filter. */
    '/pages/shop/details/goods/goods': OfShop & ShopSearch & { cate_id?: Id; cate_name?: string }
    /** With a stall it gives way to that stall's goods; without one it answers the goods page beneath. */
    '/pages/shop/details/search/search': Partial<OfShop> & ShopSearch
    '/pages/shop/details/info/info': Pick<OfShop, 'id'>
    /** The page reads the stored contact, not these. */
    '/pages/shop/details/map/map': { lat?: Id; lng?: Id }
  }

  interface PageAnswers {
    '/pages/shop/details/search/search': { updateSearchKey: (search: ShopSearch) => void }
  }
}
