/** Favourite goods and stalls. */
import type { Count, Id } from '../../records/common'
import { collectGoodsShape, type CollectGoodsItem } from '../../records/goods'
import { collectShopShape, type CollectShopItem } from '../../records/shop'
import { countedRows, get, post, reads } from '../calls'

export type FavouritesQuery = { page: number; limit: number; site_id?: number }

export const favourites = {
  loadCollectGoodsList: (params: FavouritesQuery & { type: 1 }) =>
    get<CollectGoodsItem[], Count>('v1/user/getCollectGoodsList', params)
      .then(reads([collectGoodsShape]))
      .then(countedRows),
  /** Adds goods to the favourites, or with `remove` 1 removes them. */
  collectGoods: (params: { goods_id: Id | Id[] }, remove?: number) =>
    post(remove === 1 ? 'v1/user/delColGoods' : 'v1/user/collectGoods', params),
  collectGoodsSetIsTop: (params: { goods_id: Id; is_top: number }) =>
    post('v1/user/setCollectGoodsIsTop', params),
  loadCollectShopList: (params: FavouritesQuery) =>
    get<CollectShopItem[], Count>('v1/user/getCollectShopList', params)
      .then(reads([collectShopShape]))
      .then(countedRows),
  cancelCollectShop: (params: { shop_id: Id[] }) => post('v1/user/delColShop', params),
  collectShop: (params: { shop_id: Id }) => post('v1/user/collectShop', params),
  collectShopSetIsTop: (params: { seller_id: Id; is_top: number }) =>
    post('v1/user/setCollectSellerIsTop', params),
}
