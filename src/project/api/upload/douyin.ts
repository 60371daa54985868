/** Calls that only the upload to Douyin needs. */
import { optional } from '@/common/shape'
import { settings } from '@/settings'
import type { Id } from '../../records/common'
import {
  dyProductRuleShape,
  dyPropertyShape,
  rectifyRuleShape,
  type DyProductRule,
  type DyProperty,
  type GrantAnswer,
  type RectifyRule,
} from '../../records/douyin'
import type { SizeTemplate } from '../../records/shopSettings'
import { ask, byUrl, get, reads } from '../calls'
import type { OfShop, OfCategory } from './params'

/**
 * Wraps the Douyin calls for rectify rules, size templates, category properties, brands, folders
 * and videos. Most take a path on the server, while the video lookup goes to an address from the
 * settings. Shapes mark what may be absent with `optional`, and extra arguments of `reads` name
 * what must be there.
 */
export const douyin = {
  // A reply without `audit_auto_rectify_rule` passes, so callers must expect it to be undefined.
  loadDyShopUploadStatus: (params: OfShop) =>
    ask<{ audit_auto_rectify_rule?: RectifyRule }>('pt/shop/getProductShopRuleByDySh', params).then(
      reads({ audit_auto_rectify_rule: optional<RectifyRule>(rectifyRuleShape) }),
    ),
  /** Here `shop_id` is the shop's own, not the record's `id`. */
  auditDyShopUploadAutoRectifyGrant: (params: OfShop & { operate: GrantAnswer }) =>
    ask('pt/shop/auditAutoRectifyGrantByDySh', params),
  // The literal types pin the query to page 1 with 999 rows, so callers get one list and do no
  // paging.
  loadDyShopSizeInfoTemplateList: (params: { shop_id: Id; page: 1; limit: 999 }) =>
    get<SizeTemplate[]>('dy/dyUpGoods/getComponentTemplate', params).then(reads([{ template_name: 'text' }])),
  loadDyUploadCategoryPropertyList: (params: OfCategory) =>
    get<DyProperty[]>('dy/dyUpGoods/getCategoryPropertyList', params).then(reads([dyPropertyShape])),
  /** Fails if one of the two rules is missing. */
  loadDyUploadCategoryRulesList: (params: OfCategory) =>
    get<DyProductRule>('dy/dyUpGoods/getProductUpdateRule', params).then(
      reads(dyProductRuleShape, 'component_template_rule', 'product_spec_rule'),
    ),
  loadDyUploadBrandPropertyInfo: (params: object) => get('dy/dyUpGoods/getBrandList', params),
  createDyUploadShopImageFolder: (params: object) => ask('dy/dyUpGoods/createFolder', params),
  // The address is built at each call from `settings`. `Vid` is named as required, so a reply
  // without it fails here and not later in the caller.
  loadDyUploadVideoInfo: (params: { shopId: Id; materialId: Id }) =>
    byUrl
      .get<{ Vid: string }>(`${settings.douyinMaterialUrl}/api.material/searchVideo`, params)
      .then(reads({ Vid: 'text' }, 'Vid')),
}
