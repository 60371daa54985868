/** Orders of the outside shops, and binding their goods to market goods. */
import type { Count, Id, ListQuery, Loose } from '../../records/common'
import { get, image, noEndpoint, post, type Reply } from '../calls'
import type { NewOrder } from '../../records/newOrder'
import type { OfShop } from './params'

/** What a platform SKU may be bound to, by search type: goods number, picture, outer code, gifts, goods ids. */
function loadDropShippingOrderGoodsBindList(
  type: number,
  params: object,
  site?: string,
): Reply<Loose[], Count> {
  if (type === 0 || type === 4 || type === 5) return get('v1/getGoodsList', params, site)
  if (type === 1) return image.post('goodsImgGetGlData_base64', params, site)
  if (type === 3) return get('v1/pddGoods/outCodeGetGlData', params, site)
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
  loadDropShippingOrderGoodsBindList,
  loadDropShippingOrderGoodsBindSkuList: (params: object) => get('v1/goods/getSkuList', params),
  updateDropShippingBindGoods: (params: object, site?: string) => post('pt/ptGoods/saveSkuGl', params, site),
  createDropShippingOrder: (params: object) => post<NewOrder>('pt/ptOrder/setDf', params),
  changeDropShippingOrderRemark: (params: object) => post('pt/ptOrder/updateSellerRemark', params),
  encodeDropShippingOutGoodsId: (params: { outer_goods_id: string }) =>
    get('v1/pddGoods/decryptBySkuId', params),
}
