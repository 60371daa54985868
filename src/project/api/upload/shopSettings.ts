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
import { changesFirst } from '../changesFirst'

/** The settings come with several calls, and goods are listed at prices that depend on them. */
export const settings = changesFirst()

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
  saveShopUploadConfig(params: { pt_id: Id; shop_id?: Id } & ShopSettingsBody, onlyShop?: boolean) {
    const saveForShop = () => post('pt/shop/setConfig', params)
    return settings.change(
      onlyShop === true ? saveForShop() : post('v1/user/setUpGoodsConfig', params).then(saveForShop),
    )
  },
  loadShopUploadConfig: (params: { paitai: Id; shop_id: Id }) =>
    settings
      .load(() => get<WaterImageConfig | undefined>('v1/user/getUpGoodsConfig', params))
      .then(reads(optional({ def_water_image: 'text' }))),
  saveUploadConfig: (params: { shop_id?: Id; paitai: Id } & UpGoodsConfig) =>
    settings.change(post('v1/user/setUpGoodsConfig', params)),
}
