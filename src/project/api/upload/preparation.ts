/** What an upload page loads first: the goods, the shops and their freight templates. */
import type { Id } from '../../records/common'
import { managedShopShape, type ManagedShop } from '../../records/shopSettings'
import {
  sourceGoodsShape,
  type FreightTemplate,
  type SourceGoods,
  type UploadConfig,
} from '../../records/upload'
import { ask, get, image, post, reads } from '../calls'
import { type OfShop, isOwnGoods } from './params'
import { settings } from './shopSettings'

export const preparation = {
  loadUploadGoods: (
    params: { goods_id: Id; pt_id: Id; shop_type: Id },
    kind?: number | string,
    site?: string,
  ) =>
    (isOwnGoods(kind)
      ? ask<SourceGoods>('v1/mrvUserGoods/getGoodsInfo', params, site)
      : get<SourceGoods>('pt/upGoods/getGoodsInfo', params)
    ).then(reads(sourceGoodsShape)),
  loadUploadConfig: (params: { pt_id: Id }) =>
    settings
      .load(() => get<UploadConfig>('v1/pddshop/getUploadGoods', params))
      .then(reads({ lirun_formula: 'text' })),
  /** With `goods_id`, each shop has `is_up`: whether the goods have been listed in it. */
  loadUploadShopList: (params: { pt_id: Id; shop_type?: Id; goods_id?: Id; sq_type?: Id }) =>
    settings
      .load(() =>
        get<ManagedShop[]>(
          Number(params.goods_id || 0) === 0 ? 'pt/shop/getList' : 'pt/upGoodsV2/getShopsAndUpGoods',
          params,
        ),
      )
      .then(reads([managedShopShape])),
  /** Here `shop_id` is the shop's own, not the record's `id`. */
  deleteUploadShopItem: (params: OfShop) => post('pt/shop/delShop', params),
  loadUploadShopTempateList: (params: OfShop) =>
    ask<FreightTemplate[]>('pt/shop/getTemplateList', params).then(reads([{ template_name: 'text' }])),
  loadRecommendGoodsTitleList: (params: { type: string; goods_id: Id; cat_id: Id }) =>
    image.get<string[]>('goods/getGoodsTjTitles', params).then(reads(['text'])),
}
