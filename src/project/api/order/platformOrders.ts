/** The orders of the user's shops, and the market goods that are bound to the shops' goods. */
import type { Count, Id, ListQuery } from '../../records/common'
import { foundGoodsShape, searchMode, type FoundGoods } from '../../records/foundGoods'
import { newOrderShape, type NewOrder, type PlatformOrderBody } from '../../records/newOrder'
import {
  boundGoodsShape,
  ptOrderShape,
  type BoundGoodsItem,
  type PtOrderItem,
} from '../../records/platformOrder'
import { ask, confirmedBy, countedRows, get, image, noEndpoint, post, reads } from '../calls'
import type { OfShop } from './params'

/** Searches for market goods to bind. `mode` is a `searchMode`. */
function findGoods(mode: number, params: ListQuery, site?: string) {
  // These three modes share one path, and `mode` itself isn't sent. Whatever tells them apart for
  // the server must already be in `params`.
  if (mode === searchMode.number || mode === searchMode.gift || mode === searchMode.ids)
    return get<FoundGoods[], Count>('v1/getGoodsList', params, site)
  // The picture search goes through `image` and not the plain `get`, but declares the same rows,
  // so the caller can treat its result like the others.
  if (mode === searchMode.picture)
    return image.ask<FoundGoods[], Count>('goodsImgGetGlData_base64', params, site)
  if (mode === searchMode.outerCode)
    return get<FoundGoods[], Count>('v1/pddGoods/outCodeGetGlData', params, site)
  // `mode` is a plain number, so the compiler can't rule out a value that no branch above knows.
  // Such a value ends here without a search path being chosen.
  return noEndpoint()
}

/** A SKU of the user's shop, and the kind of its binding. */
type OfBinding = OfShop & { goods_id: Id; sku_id: Id; gl_type: 'gl_info' }
/**
 * Picked from `BoundGoodsItem`, so the fields sent back keep the names and types of those
 * received.
 */
type SavedBinding = Pick<
  BoundGoodsItem,
  'seller_id' | 'shop_name' | 'goods_id' | 'goods_sn' | 'sku_id' | 'key_name' | 'product_count'
>

/**
 * Names the shop's platform `platform_type` and not `pt_id`, so an `OfShop` can't simply be spread
 * into it.
 */
interface SellerRemark {
  shop_id: Id
  platform_order_id: string
  platform_type: Id
  /**
   * A string flag: the number 1 doesn't pass the type check.
   */
  is_append: '0' | '1'
  remark: string
  star: 0
}

export const platformOrders = {
  loadDropShippingOrderList: (params: ListQuery) =>
    ask<PtOrderItem[], Count>('pt/ptOrder/getList', params)
      .then(reads([ptOrderShape]))
      .then(countedRows),
  // `platformOrderIds` is one string, not an array, and may be left out, in which case the request
  // names just the shop.
  syncDropShoppingOrder: (params: OfShop & { platformOrderIds?: string }) =>
    ask('pt/ptOrder/syncOrder', params),
  updateDropShippingOrderGuaqi: (params: OfShop & { order_sn: string; daifa_status: number }) =>
    post('pt/ptOrder/setGqStatus', params),
  updateDropShippingOrderGoodsDFStatus: (params: OfShop & { goods_id: Id; sku_id: Id; is_set_df: number }) =>
    post('pt/ptGoods/setIsSkuDf', params),
  // The rows sit under `bd_goods_list_info`, whereas `systemMateDropShippingOrderGoodsBind` has
  // the same kind of rows under `gl_info`, next to a `bind_status`.
  loadDropShippingOrderGoodsBindHistoryList: (params: OfBinding, site?: string) =>
    get<{ bd_goods_list_info: BoundGoodsItem[] }>('pt/ptGoods/getSkuGlInfo', params, site).then(
      reads({ bd_goods_list_info: [boundGoodsShape] }),
    ),
  systemMateDropShippingOrderGoodsBind: (params: OfBinding, site?: string) =>
    ask<{ bind_status: number; gl_info: BoundGoodsItem[] }>('pt/ptGoods/sysSetSkuGl', params, site).then(
      reads({ bind_status: 'number', gl_info: [boundGoodsShape] }),
    ),
  // `findGoods` chooses the path, and the steps after it are common to all modes. A new mode
  // therefore needs only a branch there, as long as its rows fit `foundGoodsShape`.
  loadDropShippingOrderGoodsBindList: (mode: number, params: ListQuery, site?: string) =>
    findGoods(mode, params, site)
      .then(reads([foundGoodsShape]))
      .then(countedRows),
  loadDropShippingOrderGoodsBindSkuList: (params: object) => get('v1/goods/getSkuList', params),
  // One SKU of the shop can be bound to several market goods, each entry of `items` with its own
  // `product_count`.
  updateDropShippingBindGoods: (params: OfBinding & { items: SavedBinding[] }, site?: string) =>
    post('pt/ptGoods/saveSkuGl', params, site),
  // The `order_id` is looked at before the shape is applied, so keep `confirmedBy` ahead of
  // `reads`.
  createDropShippingOrder: (params: PlatformOrderBody) =>
    post<NewOrder>('pt/ptOrder/setDf', params).then(confirmedBy('order_id')).then(reads(newOrderShape)),
  changeDropShippingOrderRemark: (params: SellerRemark) => post('pt/ptOrder/updateSellerRemark', params),
  encodeDropShippingOutGoodsId: (params: { outer_goods_id: string }) =>
    get<{ sku_code: string }>('v1/pddGoods/decryptBySkuId', params).then(reads({ sku_code: 'text' })),
}
