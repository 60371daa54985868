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

/** An outside platform as far as goods are listed on it. */
export interface ListingPlatform {
  tree: PlatformCategory[]
  /** The id of the category that the market has bound the goods to; 0 for none. */
  categoryOf(goods: Pick<Goods, 'id' | 'way'>): number
  /** Where its reply to a picture names the new address. */
  addressField: 'url' | 'image_url'
  /** It takes pictures only into a folder of the shop. */
  folders?: boolean
  /** Its reply to a video, where that is not the video's id and address. */
  takeVideo?(video: { id: number; url: string }, shop: OutsideShop, owner: Owner): unknown
  /** Refuses a product that the platform would not take. */
  check(product: Params, shop: OutsideShop, owner: Owner): void
}

/** From the top down to the category; empty when there is none of this id. */
export function wayTo(tree: PlatformCategory[], id: number): PlatformCategory[] {
  for (const category of tree) {
    if (category.id === id) return [category]
    const below = wayTo(category.children, id)
    if (below.length) return [category, ...below]
  }
  return []
}

export const brands = ['无品牌', '晓晓家', '晓晓家居', '云裳', '木棉小镇', '拾光', 'Mori Lane', '简白'].map(
  (brand_name, at) => ({ brand_id: 46001 + at, brand_name }),
)

export const brandIds = brands.map(({ brand_id }) => brand_id)
