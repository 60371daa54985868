/** What an upload starts from: the goods, the shops and their freight templates. */
import type { Id, Loose } from '../../records/common'
import { get, image, post } from '../calls'
import { type OfShop, isOwnGoods } from './params'

export const preparation = {
  loadUploadGoods: (
    params: { goods_id: Id; pt_id: Id; shop_type: Id },
    kind?: number | string,
    site?: string,
  ) =>
    isOwnGoods(kind)
      ? post<Loose>('v1/mrvUserGoods/getGoodsInfo', params, site)
      : get<Loose>('pt/upGoods/getGoodsInfo', params),
  loadUploadConfig: (params: { pt_id: Id }) =>
    get<{ lirun_formula: string; lirun: number | string; store: number | string }>(
      'v1/pddshop/getUploadGoods',
      params,
    ),
  /** With a goods id the shops tell whether they hold the goods already. */
  loadUploadShopList: (params: { pt_id: Id; shop_type?: Id; goods_id?: Id; sq_type?: Id }) =>
    get<Loose[]>(
      Number(params.goods_id || 0) === 0 ? 'pt/shop/getList' : 'pt/upGoodsV2/getShopsAndUpGoods',
      params,
    ),
  /** Own `shop_id`. */
  deleteUploadShopItem: (params: OfShop) => post('pt/shop/delShop', params),
  loadUploadShopTempateList: (params: OfShop) =>
    post<{ template_id: Id; template_name: string; template_valuation: Id }[]>(
      'pt/shop/getTemplateList',
      params,
    ),
  loadRecommendGoodsTitleList: (params: { type: string; goods_id: Id; cat_id: Id }) =>
    image.get<string[]>('goods/getGoodsTjTitles', params),
}
