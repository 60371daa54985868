import type { Id } from '@/project/records/common'

type OfShop = { id: Id | undefined; site_code?: string }
/** Either a keyword or a goods number. */
export type ShopSearch = { searchKey?: string; goodsSn?: string }

declare module '@/platform' {
  interface PageQueries {
    '/pages/shop/details/category/category': OfShop
    /** All other keys of a link are sent as filters that the user can't change. */
    '/pages/shop/details/goods/goods': OfShop & ShopSearch & { cate_id?: Id; cate_name?: string }
    /** With `id` the stall's goods open in its place. Without, it returns the search to the goods page below. */
    '/pages/shop/details/search/search': Partial<OfShop> & ShopSearch
    '/pages/shop/details/info/info': Pick<OfShop, 'id'>
    /** Not read: the page shows the contact that was stored for it. */
    '/pages/shop/details/map/map': { lat?: Id; lng?: Id }
  }

  interface PageAnswers {
    '/pages/shop/details/search/search': { updateSearchKey: (search: ShopSearch) => void }
  }
}
