/** Orders of the outside shops, and binding their goods to market goods. */
import type { Count, Id, ListQuery, Loose } from '../../records/common'
import { get, image, noEndpoint, post, reads, type Reply } from '../calls'
import { foundGoodsShape, searchMode, type FoundGoods } from '../../records/foundGoods'
import type { NewOrder } from '../../records/newOrder'
import type { OfShop } from './params'

/** What a platform SKU may be bound to, by search type: goods number, picture, outer code, gifts, goods ids. */
function findGoods(mode: number, params: ListQuery, site?: string): Reply<FoundGoods[], Count> {
  if (mode === searchMode.number || mode === searchMode.gift || mode === searchMode.ids)
    return get('v1/getGoodsList', params, site)
  if (mode === searchMode.picture) return image.post('goodsImgGetGlData_base64', params, site)
  if (mode === searchMode.outerCode) return get('v1/pddGoods/outCodeGetGlData', params, site)
  return noEndpoint()
}

export const platformOrders = {
  loadDropShippingOrderList: (params: ListQuery) => post<Loose[], Count>('pt/ptOrder/getList', params),
  syncDropShoppingOrder: (params: OfShop & { platformOrderIds?: unknown }) =>
    post('pt/ptOrder/syncOrder', params),
  updateDropShippingOrderGuaqi: (params: OfShop & { order_sn: string; daifa_status: number }) =>
    post('pt/ptOrder/setGqStatus', params),
  updateDropShippingOrderGoodsDFStatus: (params: OfShop & { goods_id: Id; sku_id: Id; is_set_df: number }) =>
    post('pt/ptGoods/setIsSkuDf', params),
  loadDropShippingOrderGoodsBindHistoryList: (params: object, site?: string) =>
    get<{ bd_goods_list_info: Loose[] }>('pt/ptGoods/getSkuGlInfo', params, site),
  systemMateDropShippingOrderGoodsBind: (params: object, site?: string) =>
    post<{ bind_status: number; gl_info: Loose[] }>('pt/ptGoods/sysSetSkuGl', params, site),
  loadDropShippingOrderGoodsBindList: (mode: number, params: ListQuery, site?: string) =>
    findGoods(mode, params, site).then(reads([foundGoodsShape])),
  loadDropShippingOrderGoodsBindSkuList: (params: object) => get('v1/goods/getSkuList', params),
  updateDropShippingBindGoods: (params: object, site?: string) => post('pt/ptGoods/saveSkuGl', params, site),
  createDropShippingOrder: (params: object) => post<NewOrder>('pt/ptOrder/setDf', params),
  changeDropShippingOrderRemark: (params: object) => post('pt/ptOrder/updateSellerRemark', params),
  encodeDropShippingOutGoodsId: (params: { outer_goods_id: string }) =>
    get('v1/pddGoods/decryptBySkuId', params),
}
