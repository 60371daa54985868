/** What only Douyin asks. */
import { settings } from '@/settings'
import type { Id, Loose } from '../../records/common'
import type { SizeTemplate } from '../../records/shopSettings'
import { fixed, get, post, reads } from '../calls'
import type { OfShop, OfCategory } from './params'

export const douyin = {
  loadDyShopUploadStatus: (params: OfShop) =>
    post<{ audit_auto_rectify_rule: { is_grant: number; ungranted_reason: string } }>(
      'pt/shop/getProductShopRuleByDySh',
      params,
    ),
  /** Own `shop_id`. 1 grants, 2 refuses, 3 leaves it for now. */
  auditDyShopUploadAutoRectifyGrant: (params: OfShop & { operate: 1 | 2 | 3 }) =>
    post('pt/shop/auditAutoRectifyGrantByDySh', params),
  loadDyShopSizeInfoTemplateList: (params: { shop_id: Id; page: 1; limit: 999 }) =>
    get<SizeTemplate[]>('dy/dyUpGoods/getComponentTemplate', params).then(reads([{ template_name: 'text' }])),
  loadDyUploadCategoryPropertyList: (params: OfCategory) =>
    get<Loose[]>('dy/dyUpGoods/getCategoryPropertyList', params),
  loadDyUploadCategoryRulesList: (params: OfCategory) =>
    get<{ component_template_rule: Loose; product_spec_rule: Loose }>(
      'dy/dyUpGoods/getProductUpdateRule',
      params,
    ),
  loadDyUploadBrandPropertyInfo: (params: object) => get('dy/dyUpGoods/getBrandList', params),
  createDyUploadShopImageFolder: (params: object) => post('dy/dyUpGoods/createFolder', params),
  loadDyUploadVideoInfo: (params: { shopId: Id; materialId: Id }) =>
    fixed.get<{ Vid: string }>(`${settings.douyinMaterialUrl}/api.material/searchVideo`, params),
}
