/**
 * Putting goods into the user's shops on outside platforms: categories, properties, transfer of pictures,
 * submission, records and automatic uploads. `shop_id` is the `id` of the shop record, except where a method says
 * "own": there it is the record's own `shop_id`.
 */
import { settings } from '@/settings'
import type { Id, ListQuery, Loose, Page } from '../records/common'
import { fixed, get, image, post, transfer, upload as sendFile } from './calls'

type OfShop = { pt_id: Id; shop_id: Id }
/**
 * There's no `pt_id` here: the methods that take this type have a path of their own for each
 * platform.
 */
type OfCategory = { shop_id: Id; cate_id: Id }
/** Goods kind 1 is the user's own warehouse goods, bound to their site; any other is market goods. */
const isOwnGoods = (kind?: number | string) => Number(kind) === 1

/**
 * What the upload form needs before a category is chosen. In `loadUploadShopList` a `goods_id`
 * that is undefined, 0 or '0' counts as none and gives the plain shop list; '15' becomes 15 and
 * takes the path that also looks at the goods.
 */
const preparation = {
  // `kind` may come as text, for instance from a page's address: 1 and '1' both mean own goods.
  // Undefined becomes NaN, which equals nothing, so it falls to market goods. `site` is passed on
  // only for own goods.
  loadUploadGoods: (
    params: { goods_id: Id; pt_id: Id; shop_type: Id },
    kind?: number | string,
    site?: string,
  ) =>
    isOwnGoods(kind)
      ? post<Loose>('v1/mrvUserGoods/getGoodsInfo', params, site)
      : get<Loose>('pt/upGoods/getGoodsInfo', params),
  // `lirun` and `store` can arrive as text, so convert them before calculating: '5' + 1 gives
  // '51', not 6.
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

/**
 * Serves the choice of a category and the templates saved for it. The tree and the attributes are
 * separate requests, so the attributes must be loaded anew whenever another category is picked.
 */
const categories = {
  loadUploadCategoryList: (params: { pt_id: Id; version?: number }) =>
    get<Loose[]>('pt/goodsCate/getCateTree', params),
  loadUploadCategoryTemplate: (params: { pt_cat_id: Id; pt_id: Id }) =>
    post<Loose[]>('pt/ptUpGoodsCatTemplate/getList', params),
  recommendUploadCategory: (params: object) =>
    post<{ categoryDetails: Loose[]; recommend_id: Id }>('pt/upGoodsV2/getRecommendCategory', params),
  submitRejectionRecommendCategoryReason: (params: object) =>
    post('pt/upGoodsV2/submitRejectionReason', params),
  loadUploadCategoryAttribute: (params: OfShop & { cate_id: Id }) =>
    post<Loose>('pt/upGoods/getCategoryAttribute', params),
  loadUploadBrandList: (params: object) =>
    post<{ brand_id: Id; brand_name: string }[]>('pt/shop/getBrandList', params),
  /** A record with an `id` key, whatever it holds, changes a template. */
  saveUploadCategoryTemplate: (params: object) =>
    post<Loose>('id' in params ? 'pt/ptUpGoodsCatTemplate/edit' : 'pt/ptUpGoodsCatTemplate/add', params),
  deleteUploadCategoryTemplate: (params: { id: Id }) => post('pt/ptUpGoodsCatTemplate/del', params),
}

/**
 * Pictures and videos take two routes. A local file is sent by its path with `sendFile`, while the
 * platform uploads go through `transfer` with a record of params and no file path.
 */
const files = {
  uploadImageToTemp: (filePath: string) =>
    sendFile<{ image_url: string }>('saveTmpImg', filePath, 'file_upload', { formData: { thumb_size: 400 } }),
  // Uses the same path and field name as the picture upload; `fileType` marks the file as a video,
  // and no thumbnail size is sent.
  uploadVideoToTemp: (filePath: string) =>
    sendFile('saveTmpImg', filePath, 'file_upload', { fileType: 'video' }),
  createImageFolderToPlatform: (params: object) => post<{ id: Id }>('pt/upGoods/createFolder', params),
  getImageSpaceToPlatform: (params: object) => post('/pt/upGoods/getPictureSpace', params),
  /** Some platforms answer `url`, the others `image_url`. */
  uploadImageToPlatform: (params: object) =>
    transfer.post<{ image_url?: string; url?: string }>('upPtImg', params),
  // All three fields are optional, so callers must check which of them came back before using one.
  uploadVideoToPlatform: (params: object) =>
    transfer.post<{ url?: string; id?: Id; material_id?: Id }>('upPtVideo', params),
  uploadWaterImage: (filePath: string) =>
    sendFile<{ img_path: string }>('saveWaterImage', filePath, 'file_upload'),
}

const submission = {
  // The kind has to be the one that was given to `loadUploadGoods`, as both methods choose by it.
  // Loading with 1 and submitting without a kind would send own goods down the market path.
  uploadGoods: (params: object, kind?: number | string, site?: string) =>
    isOwnGoods(kind) ? post('pt/upGoods/upGoodsUser', params, site) : post('/pt/upGoodsV2/upGoods', params),
  // `ids` is a single string, not an array. A request that succeeds can still list goods in
  // `failDataList`, so callers have to look there before reporting success.
  downshelfGoods: (params: { pt_id: Id; user_password: string; ids: string }, site?: string) =>
    post<{ failDataList: Loose[] }>('pt/upGoodsV2/downGoods', params, site),
}

const pinduoduo = {
  // The properties lie two levels down, in `goods_properties_rule` inside `cat_rule_get_response`.
  loadPddUploadCategoryPropertyListAndRule: (params: OfCategory) =>
    get<{ cat_rule_get_response: { goods_properties_rule: Loose } }>('pdd/pddGoods/getCatRule', params),
  loadPddUploadBrandPropertyInfo: (params: object) => get('pdd/pddGoods/searchBrandList', params),
  loadPddUploadCustomSpecList: (params: OfCategory & { mrv_spec_ids: unknown }) =>
    post<{ pt_goods_spec_list: Loose[]; mrv_goods_spec_list: Loose[] }>(
      'pdd/pddGoods/getPddGoodsSpec',
      params,
    ),
  // The answer pairs a `name` with a `spec_id` but doesn't repeat the parent. If the same name is
  // sent under parents 1 and 2, the name alone can't tell which id belongs to which.
  getPddUploadSpecIds: (params: { shop_id: Id; list: { name: string; parent_spec_id: Id }[] }) =>
    post<{ list: { name: string; spec_id: Id }[] }>('pdd/pddGoods/getSpecValueIds', params),
}

const taobao = {
  // `brandValue` is part of the query, so the properties have to be loaded again when the brand
  // changes, not just the category.
  loadTbUploadCategoryPropertyList: (params: OfCategory & { brandValue: Id }) =>
    get<{ field: Loose[] }>('tb/tbGoods/getAlibabaProps', params),
  loadTbUploadCategoryChildrenPropertyList: (params: object) =>
    get<Loose[]>('tb/tbGoods/getAlibabaItemPublihProps', params),
  // An array whose entries each hold their fields in `itemSchema.field`, unlike the property list
  // above, where `field` is at the top.
  loadTbUploadCategoryRulesList: (params: OfCategory) =>
    get<{ itemSchema: { field: Loose[] } }[]>('tb/tbGoods/getPublicRule', params),
  loadTbUploadBrandPropertyInfo: (params: object) => get('tb/tbGoods/getBrandList', params),
  createTbUploadShopImageFolder: (params: object, site?: string) =>
    get('tb/tbGoods/getPictureSpaceId', params, site),
}

const jingdong = {
  // One call loads one `attribute_type`; a form that shows both 3 and 4 has to call twice and join
  // the results.
  loadJDUploadCategoryPropertyList: (params: OfCategory & { attribute_type: 3 | 4 }) =>
    get<Loose[]>('jd/jdUpGoods/getCategoryPropertyList', params),
  loadJDUploadCategorySendTemplateList: (params: OfCategory) =>
    get<{ promiseTemplateDtoList: { templateId: Id; templateName: string }[] }>(
      'jd/jdUpGoods//selectSendTemplateByCategory',
      params,
    ),
  loadJDUploadBrandPropertyInfo: (params: object) => get('jd/jdUpGoods/getBrandList', params),
  createJDUploadShopImageFolder: (params: object) => post('jd/jdUpGoods/createFolder', params),
}

const douyin = {
  // The reason sits beside `is_grant`, so a form can explain a missing grant before it sends the
  // user's choice with `auditDyShopUploadAutoRectifyGrant`.
  loadDyShopUploadStatus: (params: OfShop) =>
    post<{ audit_auto_rectify_rule: { is_grant: number; ungranted_reason: string } }>(
      'pt/shop/getProductShopRuleByDySh',
      params,
    ),
  /** Own `shop_id`. 1 grants, 2 refuses, 3 leaves it for now. */
  auditDyShopUploadAutoRectifyGrant: (params: OfShop & { operate: 1 | 2 | 3 }) =>
    post('pt/shop/auditAutoRectifyGrantByDySh', params),
  // The types fix page 1 and a limit of 999, so the templates are fetched in one request and
  // there's no paging. A shop with 1,200 templates would get at most 999 of them.
  loadDyShopSizeInfoTemplateList: (params: { shop_id: Id; page: 1; limit: 999 }) =>
    get<{ template_id: Id; template_name: string; template_sub_type: Id }[]>(
      'dy/dyUpGoods/getComponentTemplate',
      params,
    ),
  loadDyUploadCategoryPropertyList: (params: OfCategory) =>
    get<Loose[]>('dy/dyUpGoods/getCategoryPropertyList', params),
  loadDyUploadCategoryRulesList: (params: OfCategory) =>
    get<{ component_template_rule: Loose; product_spec_rule: Loose }>(
      'dy/dyUpGoods/getProductUpdateRule',
      params,
    ),
  loadDyUploadBrandPropertyInfo: (params: object) => get('dy/dyUpGoods/getBrandList', params),
  createDyUploadShopImageFolder: (params: object) => post('dy/dyUpGoods/createFolder', params),
  // The address is built from `settings.douyinMaterialUrl`, so the request uses `fixed` and a full
  // address where the others pass a short path. Its keys are in camel case, `shopId` and not
  // `shop_id`.
  loadDyUploadVideoInfo: (params: { shopId: Id; materialId: Id }) =>
    fixed.get<{ Vid: string }>(`${settings.douyinMaterialUrl}/api.material/searchVideo`, params),
}

const xiaohongshu = {
  loadXhsUploadCategoryPropertyList: (params: OfCategory) =>
    get<Loose[]>('xhs/xhsUpGoods/getAttributeLists', params),
  loadXhsUploadCategoryRuleList: (params: OfCategory) =>
    get<{ id: Id; name: string }[]>('xhs/xhsUpGoods/getVariations', params),
  loadXhsUploadBrandPropertyInfo: (params: object) => get('xhs/xhsUpGoods/getBrandList', params),
  // Depends on the shop alone, so the plans needn't be loaded again when the category changes.
  loadXhsUploadShopLogistics: (params: { shop_id: Id }) =>
    get<{ planInfoId: Id; planInfoName: string }[]>('xhs/xhsUpGoods/getLogisticsList', params),
}

const kuaishou = {
  // One answer brings both the category's settings and its properties, so they always belong to
  // the same category.
  loadKsUploadCategoryPropertyList: (params: OfCategory) =>
    get<{ categoryConfig: Loose; propConfigs: Loose[] }>('ks/ksUpGoods/getCategoryConfig', params),
  loadKsUploadBrandPropertyInfo: (params: object) => post('ks/ksUpGoods/getBrandList', params),
}

/**
 * The list is a page and the details are a separate request by `id` and `pt_id`. Changing a remark
 * or marking a notice as read returns no new record, so the list has to be refreshed by the
 * caller.
 */
const uploadRecords = {
  loadUploadRecordDatas: (params: ListQuery) => get<Page<Loose>>('pt/upGoodsV2/getUpList', params),
  loadUploadRecordDetail: (params: { id: Id; pt_id: Id }) => post<Loose>('pt/upGoodsV2/getInfo', params),
  setUploadRecordRemark: (params: OfShop & { id: Id; remark: string }) =>
    post('pt/upGoodsV2/setRemark', params),
  readUploadRecordNotice: (params: OfShop & { id: Id }) => post('pt/upGoods/delNotification', params),
  /** 1 ignores the notices, 2 takes the goods off sale. */
  dealActionRecordNotice: (params: { pt_id: Id; id: string; action: 1 | 2 }) =>
    post('pt/upGoodsV2/dealAction', params),
}

/**
 * Platforms that have a path of their own for shop categories. Those not listed fall back to the
 * common tree in `loadUploadCateDatas`.
 */
const showCategories: Record<number, string> = { 1: 'pdd/pddGoods/getShowCate', 2: 'tb/tbGoods/getShowCate' }

const shopSettings = {
  // The platform may be text: '2' becomes 2 and finds the Taobao path. 5 has no entry, and text
  // that isn't a number becomes NaN and finds none either, so both use the common tree.
  loadUploadCateDatas: (params: { pt_id: Id }, platform: number | string) =>
    get<Loose[]>(showCategories[Number(platform)] ?? 'pt/goodsCate/getCateTree', params),
  checkUploadCateDatas: (params: { p_id: Id; shop_id: Id }) =>
    get<{ id: Id; dy_cate_id: Id }[]>('dy/dyUpGoods/getCatList', params),
  /** Upload defaults are also noted for the user, whatever comes of that; the shop's answer alone counts. */
  saveShopUploadConfig(params: object, onlyShop?: boolean) {
    // Only an explicit true skips this request; leaving `onlyShop` out sends both. It isn't
    // awaited, and the empty `catch` keeps a failure from surfacing as an unhandled rejection.
    if (onlyShop !== true) post('v1/user/setUpGoodsConfig', params).catch(() => {})
    // The caller gets this promise alone. When it settles, the request above may still be running,
    // so the user's defaults aren't certain to be stored yet.
    return post('pt/shop/setConfig', params)
  },
  loadShopUploadConfig: (params: { paitai: Id; shop_id: Id }) =>
    get<Loose>('v1/user/getUpGoodsConfig', params),
  // Calls the same path as the side request in `saveShopUploadConfig`, but returns the promise, so
  // here a failure does reach the caller.
  saveUploadConfig: (params: object) => post('v1/user/setUpGoodsConfig', params),
}

const automaticUploads = {
  loadUploadTaskDatas: (params: ListQuery) => get<Page<Loose>>('pt/autoUpGoods/upGoodsLog', params),
  // One task can cover several shops, as `shop_list` is an array whose entries name both the
  // platform and the shop.
  addAutoUploadTask: (params: {
    goods_id: Id
    shop_list: { pt_id: Id; shop_id: Id; shop_name: string }[]
    is_more: number
  }) => post('pt/autoUpGoods/addAutoUpGoodsTask', params),
}

/**
 * Only this object is exported, so a method added to one of the groups becomes public here by
 * itself. Names must differ between groups, since a later spread replaces an earlier one silently.
 * The answers aren't matched against shapes: the declared types are unchecked at run time, and
 * fields typed `Loose` need care.
 */
export const upload = {
  ...preparation,
  ...categories,
  ...files,
  ...submission,
  ...pinduoduo,
  ...taobao,
  ...jingdong,
  ...douyin,
  ...xiaohongshu,
  ...kuaishou,
  ...uploadRecords,
  ...shopSettings,
  ...automaticUploads,
}
