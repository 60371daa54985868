/** A shop's settings for uploads. */
import { optional } from '@/common/shape'
import type { Id } from '../../records/common'
import { platformCode } from '../../records/platforms'
import {
  shownCategoryShape,
  type ShopSettingsBody,
  type ShownCategory,
  type UpGoodsConfig,
} from '../../records/shopSettings'
import type { WaterImageConfig } from '../../records/upload'
import { get, post, reads } from '../calls'

/** The other platforms share one path. */
const categoryTreePaths: Record<number, string | undefined> = {
  [platformCode.pinduoduo]: 'pdd/pddGoods/getShowCate',
  [platformCode.taobao]: 'tb/tbGoods/getShowCate',
}

export const shopSettings = {
  loadUploadCateDatas: (params: { pt_id: Id }, platform: number | string) =>
    get<ShownCategory[]>(categoryTreePaths[Number(platform)] ?? 'pt/goodsCate/getCateTree', params).then(
      reads([shownCategoryShape]),
    ),
  checkUploadCateDatas: (params: { p_id: Id; shop_id: Id }) =>
    get<{ id: Id; dy_cate_id: Id }[] | undefined>('dy/dyUpGoods/getCatList', params).then(
      reads(optional([{}])),
    ),
  /** The server keeps the formula, the stock and the upload mode with the user, the rest with the shop. */
  async saveShopUploadConfig(params: { pt_id: Id; shop_id?: Id } & ShopSettingsBody, onlyShop?: boolean) {
    if (onlyShop !== true) await post('v1/user/setUpGoodsConfig', params)
    return post('pt/shop/setConfig', params)
  },
  loadShopUploadConfig: (params: { paitai: Id; shop_id: Id }) =>
    get<WaterImageConfig | undefined>('v1/user/getUpGoodsConfig', params).then(
      reads(optional({ def_water_image: 'text' })),
    ),
  saveUploadConfig: (params: { shop_id?: Id; paitai: Id } & UpGoodsConfig) =>
    post('v1/user/setUpGoodsConfig', params),
}
