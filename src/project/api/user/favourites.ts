/** Favourite goods and stalls. */
import type { Count, Id, ListQuery } from '../../records/common'
import type { CollectGoodsItem } from '../../records/goods'
import type { CollectShopItem } from '../../records/shop'
import { get, post } from '../calls'

export const favourites = {
  loadCollectGoodsList: (params: ListQuery) =>
    get<CollectGoodsItem[], Count>('v1/user/getCollectGoodsList', params),
  /** `remove` 1 takes the goods out. */
  collectGoods: (params: { goods_id: Id | Id[] }, remove?: number) =>
    post(remove === 1 ? 'v1/user/delColGoods' : 'v1/user/collectGoods', params),
  collectGoodsSetIsTop: (params: { goods_id: Id; is_top: number }) =>
    post('v1/user/setCollectGoodsIsTop', params),
  loadCollectShopList: (params: ListQuery) =>
    get<CollectShopItem[], Count>('v1/user/getCollectShopList', params),
  cancelCollectShop: (params: { shop_id: Id[] }) => post('v1/user/delColShop', params),
  collectShop: (params: object) => post('v1/user/collectShop', params),
  collectShopSetIsTop: (params: { seller_id: Id; is_top: number }) =>
    post('v1/user/setCollectSellerIsTop', params),
}
