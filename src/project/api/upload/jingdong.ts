/** What only JD asks. */
import type { Id, Loose } from '../../records/common'
import { get, post } from '../calls'
import type { OfCategory } from './params'

export const jingdong = {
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
