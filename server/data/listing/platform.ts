import type { Params } from '../../router'
import type { Goods } from '../goods'
import type { OutsideShop } from '../outsideShops'
import type { Owner } from '../owner'

export interface PlatformCategory {
  id: number
  p_id: number
  name: string
  cate_name: string
  is_last: number
  children: PlatformCategory[]
}

/** An outside platform on which goods can be listed. */
export interface ListingPlatform {
  tree: PlatformCategory[]
  /** The id of the platform's category for market goods; 0 if there is none. */
  categoryOf(goods: Pick<Goods, 'id' | 'categories'>): number
  /** The field with the address in the reply to an uploaded picture. */
  addressField: 'url' | 'image_url'
  /** Whether pictures must be uploaded into a folder of the shop. */
  needsFolder?: boolean
  /** Returns the reply to an uploaded video. Default: the video's id and address. */
  addVideo?(video: { id: number; url: string }, shop: OutsideShop, owner: Owner): unknown
  /** Refuses a product that breaks the platform's rules. */
  check(product: Params, shop: OutsideShop, owner: Owner): void
}

/** The path from the top to a category. Empty if the id doesn't exist. */
export function pathTo(tree: PlatformCategory[], id: number): PlatformCategory[] {
  for (const category of tree) {
    if (category.id === id) return [category]
    const below = pathTo(category.children, id)
    if (below.length) return [category, ...below]
  }
  return []
}

export const brands = ['无品牌', '晓晓家', '晓晓家居', '云裳', '木棉小镇', '拾光', 'Mori Lane', '简白'].map(
  (brand_name, at) => ({ brand_id: 46001 + at, brand_name }),
)

export const brandIds = brands.map(({ brand_id }) => brand_id)
