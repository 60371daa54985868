/** Market goods: lists, details, search by picture, error feedback, and the user's image space for own goods. */
import { optional } from '@/common/shape'
import { siteGiftsShape, type GiftGoods, type SiteGoods } from '../records/addedGoods'
import type { Count, Id, ListQuery, SiteInfo } from '../records/common'
import {
  goodsRowShape,
  goodsShape,
  outsideGoodsShape,
  type GoodsItem,
  type GoodsRow,
  type OutsideGoods,
} from '../records/goods'
import type { goodsType } from '../records/goodsRules'
import { marketCategoryRulesShape, type MarketCategoryRules } from '../records/marketCategory'
import { allRows, ask, countedRows, get, image, reads, toList } from './calls'

/**
 * Where a reply has a shape, `reads` comes before the step that takes the rows out, because that
 * step returns something other than the server's reply.
 */
export const goods = {
  // `site_info` comes beside `data` in the reply, so it is added to the result of `toList` by
  // hand. It is undefined if the server leaves it out.
  loadGoodsList: (params: ListQuery, site?: string) =>
    get<GoodsRow[], Count & { site_info?: SiteInfo }>('v1/getGoodsList', params, site)
      .then(reads([goodsRowShape]))
      .then(({ data, count, site_info }) => ({ ...toList(data, count), site_info })),
  /** Gifts or added services. `data` is undefined if the server sends no list. */
  loadGiftGoodsList: (params: { goods_type: typeof goodsType.gift | typeof goodsType.service }) =>
    get<SiteGoods<GiftGoods>[] | undefined>('v1/getLpGoodsListSite', params).then(
      reads(optional([siteGiftsShape])),
    ),
  // Unlike `loadGoodsList`, the reply is typed without a count, so don't expect a total from the
  // server here.
  loadActivityGoodsList: (params: ListQuery, site?: string) =>
    get<GoodsRow[]>('v1/getActivityGoodsList', params, site)
      .then(reads([goodsRowShape]))
      .then(allRows),
  loadGoodsDetail: (params: { goods_id: Id }, site?: string) =>
    get<GoodsItem>('v1/getGoodsInfo', params, site).then(reads(goodsShape, 'id')),

  /** `kind` 0 searches in the market, any other on Taobao. */
  loadGoodsListByImage: (params: ListQuery, picture: string, site?: string, kind = 0) => {
    // `params` is spread last, so a field `img_base64` in it would replace `picture`. Page 1,
    // limit 60 and picture 'x' give `{ img_base64: 'x', page: 1, limit: 60 }`.
    const body = { img_base64: picture, ...params }
    // The two searches return rows of different shapes, so callers must remember which `kind` they
    // asked for. The comparison is strict: the text '0' would count as Taobao.
    return kind === 0
      ? image
          .ask<GoodsRow[], Count>('soutu/searchMvrGoodsV2', body, site)
          .then(reads([goodsRowShape]))
          .then(countedRows)
      : image
          .ask<OutsideGoods[], Count>('soutu/searchTbGoods', body, site)
          .then(reads([outsideGoodsShape]))
          .then(countedRows)
  },

  loadErrorFeedbackTypeDatas: (params: { goods_id: Id }) =>
    get<{ id: Id; name: string }[]>('v1/goods/getGoodsLogType', params).then(reads([{ name: 'text' }])),
  submitErrorFeedback: (params: {
    goods_id: Id
    error_types: unknown[]
    error_msg: string
    captcha: string
  }) => ask('v1/goods/addErrorLog', params),
  loadGoodsCatePropertys: (params: { cate_id: Id }) =>
    get<MarketCategoryRules>('v1/goodsCate/getCateAttrAndSpecData', params).then(
      reads(marketCategoryRulesShape),
    ),

  createGoodsImageFolder: (params: { p_id: Id; fol_name: string }) =>
    image.ask<{ id: Id }>('userSpan/addFolder', params).then(reads({}, 'id')),
  /** Adds an uploaded picture to the user's image space. */
  uploadGoodsImage: (params: {
    fol_id: Id
    file_url: string
    filename: string
    /**
     * Spelt as the server expects it; a corrected name would be a different field in the request.
     */
    orign_name: string
    type: 'userGoods'
  }) =>
    image
      .post<{ image_url: string; id: Id }>('userSpan/saveImage', params)
      .then(reads({ image_url: 'text' })),
}
