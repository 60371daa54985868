/** Market stalls. */
import type { Count, Id, ListQuery } from '../records/common'
import {
  shopCategoryShape,
  shopContactShape,
  shopShape,
  type ShopCategory,
  type ShopContact,
  type ShopItem,
  type ShopTag,
} from '../records/shop'
import { countedRows, get, post, reads } from './calls'

/**
 * `loadShopList` answers with a counted page, and `loadAllShop` with a plain array of the same
 * stall records. Most methods take an optional `site`; those for contacts, favourites and
 * categories go by `shop_id` alone.
 */
export const shop = {
  loadShopList: (params: ListQuery, site?: string) =>
    get<ShopItem[], Count>('v1/getShopList', params, site)
      .then(reads([shopShape]))
      .then(countedRows),
  // The params type allows no keys, so callers pass an empty object, which keeps `site` in its
  // place as the second argument.
  loadShopTagDatas: (params: Record<string, never>, site?: string) =>
    get<ShopTag[]>('v1/getSellerTagList', params, site).then(reads([{ tag_name: 'text' }])),
  loadAllShop: (params: { sort?: string }, site?: string) =>
    get<ShopItem[]>('v1/getAllShop', params, site).then(reads([shopShape])),
  loadShopDetail: (params: { shop_id: Id }, site?: string) =>
    get<ShopItem>('v1/getShopInfo', params, site).then(reads(shopShape, 'id')),
  loadShopContact: (params: { shop_id: Id }) =>
    get<ShopContact>('v1/getshopContact', params).then(reads(shopContactShape, 'id')),
  // A counter sent with `get`: calling it has an effect, so it shouldn't be repeated just to
  // refresh a page.
  addShopContactStatistics: (params: object, site?: string) => get('v1/addShopContactNum', params, site),
  /** Adds the stall to the favourites, or with `following` 1 removes it. */
  collectionShop: (params: { shop_id: Id }, following?: number) =>
    post(following === 1 ? 'v1/user/delColShop' : 'v1/user/collectShop', params),
  loadShopCategory: (params: { shop_id: Id }) =>
    get<ShopCategory[]>('v1/getShopGoodsCates', params).then(reads([shopCategoryShape])),
}
