import { goodsType } from '../../src/project/records/goodsRules'
import { type Goods, marketOf } from './goods'
import { type Sku, skusOf } from './goodsRecords'
import { hangTagsOf, skuIdOfTag } from './hangTags'
import type { Owner } from './owner'

/** A gift or an added service with its SKUs. */
export interface Offer {
  goods: Goods
  skus: Sku[]
}

export const giftsOf = (site: string): Offer[] =>
  marketOf(site)
    .extras.filter(({ type }) => type === goodsType.gift)
    .map((goods) => ({ goods, skus: skusOf(goods) }))

/**
 * The added services of a site. Their `store_count` is how many pieces of goods one unit is enough for. The service
 * "hang tag" has the user's own tags on that site as its SKUs, with their stock as `store_count`.
 */
export function servicesOf(site: string, owner?: Owner): Offer[] {
  const tags = owner ? hangTagsOf(owner).filter((tag) => tag.site === site && tag.isUsable) : []
  const offer = (goods: Goods): Offer => {
    const [plain] = skusOf(goods)
    if (goods.type !== goodsType.hangTag)
      return { goods, skus: [{ ...plain, key_name: goods.title, store_count: 1 }] }
    const skus = tags.map((tag) => ({
      ...plain,
      id: plain.id - 1 + tag.id,
      sku_id: skuIdOfTag(tag),
      key_name: tag.name,
      store_count: tag.stock,
      ...(tag.image && { thumb_url: tag.image, sku_img: tag.image, img_url: tag.image }),
    }))
    return { goods, skus }
  }
  return marketOf(site)
    .extras.filter(({ type }) => type !== goodsType.gift)
    .map(offer)
}
