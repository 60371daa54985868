/** Calls that only the upload to JD needs. */
import {
  jdAttributeShape,
  type JdAttributeRecord,
  type JdAttributeType,
  type JdPromise,
} from '../../records/jingdong'
import { ask, get, reads } from '../calls'
import type { ShopFolder } from './files'
import type { OfCategory } from './params'

/**
 * Loads JD's category attributes, delivery templates and brands, and creates picture folders. The
 * first two replies are read through shapes; the brand and folder replies are returned as they
 * come, with no type given.
 */
export const jingdong = {
  // `attribute_type` selects one kind of attribute, so a page that needs several kinds calls this
  // once for each.
  loadJDUploadCategoryPropertyList: (params: OfCategory & { attribute_type: JdAttributeType }) =>
    get<JdAttributeRecord[]>('jd/jdUpGoods/getCategoryPropertyList', params).then(reads([jdAttributeShape])),
  loadJDUploadCategorySendTemplateList: (params: OfCategory) =>
    get<{ promiseTemplateDtoList: JdPromise[] }>('jd/jdUpGoods//selectSendTemplateByCategory', params).then(
      reads({ promiseTemplateDtoList: [{ templateName: 'text' }] }),
    ),
  loadJDUploadBrandPropertyInfo: (params: OfCategory) => get('jd/jdUpGoods/getBrandList', params),
  createJDUploadShopImageFolder: (params: ShopFolder) => ask('jd/jdUpGoods/createFolder', params),
}
