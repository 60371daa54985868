/** A shop's upload defaults. */
import type { Id, Loose } from '../../records/common'
import { get, post } from '../calls'

const showCategories: Record<number, string> = { 1: 'pdd/pddGoods/getShowCate', 2: 'tb/tbGoods/getShowCate' }

export const shopSettings = {
  loadUploadCateDatas: (params: { pt_id: Id }, platform: number | string) =>
    get<Loose[]>(showCategories[Number(platform)] ?? 'pt/goodsCate/getCateTree', params),
  checkUploadCateDatas: (params: { p_id: Id; shop_id: Id }) =>
    get<{ id: Id; dy_cate_id: Id }[]>('dy/dyUpGoods/getCatList', params),
  /** Upload defaults are also noted for the user, whatever comes of that; the shop's answer alone counts. */
  saveShopUploadConfig(params: object, onlyShop?: boolean) {
    if (onlyShop !== true) post('v1/user/setUpGoodsConfig', params).catch(() => {})
    return post('pt/shop/setConfig', params)
  },
  loadShopUploadConfig: (params: { paitai: Id; shop_id: Id }) =>
    get<Loose>('v1/user/getUpGoodsConfig', params),
  saveUploadConfig: (params: object) => post('v1/user/setUpGoodsConfig', params),
}
