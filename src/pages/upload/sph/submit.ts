/*
 * Turns a filled form and one of its shops into the product that is sent to a WeChat shop, and
 * tells the shared submit steps what to check and transfer for it. The pictures have to be
 * transferred first, since the product takes their addresses from the task. Title, brand and
 * freight template come from the shop, while the rest is the same for each shop of the form.
 */
import { yuanToFenExact } from '@/common/money'
import type { UploadDatas, UploadShop } from '@/project/records/upload'
import type { SphAttributeValue, SphProduct } from '@/project/records/wechatShop'
import { checkDescription, filledProperties, type CheckRules } from '../common/submit/checks'
import { checkMaterialShares } from '../common/submit/materials'
import { plainValue, sentBrand, sentProperties } from '../common/submit/properties'
import { brandRefusalText } from '../common/submit/refusals'
import type { SubmitSteps } from '../common/submit/steps'
import { skuPictureUrl, uploadedUrls, type UploadTask } from '../common/submit/task'
import { giveLocalValueIds } from '../common/submit/valueIds'
import { returnsOption, type SphForm } from './service'

/**
 * With 'ifRequired', a shop without a brand is reported only if the category's brand property is
 * required. The description is checked after the pictures, so its complaint comes after theirs.
 */
const checks: CheckRules<SphForm> = {
  backendName: '微信小店',
  soldPriceTitle: '一口价',
  brand: 'ifRequired',
  properties: checkMaterialShares,
  afterPictures: checkDescription,
}

/**
 * The shop's brand comes first, then the filled properties. `flat` lets single values and lists
 * take the same path: 'V领' stays as it is, and ['通勤', '甜美'] becomes "通勤;甜美".
 */
const attributes = (datas: UploadDatas, shop: UploadShop): SphAttributeValue[] =>
  [...sentBrand(datas, shop), ...sentProperties(filledProperties(datas), { beforeUnit: ' ' })].map(
    (property) => ({
      attr_key: property.name,
      attr_value: [plainValue(property)].flat().join(';'),
    }),
  )

/**
 * `cats` keeps the order of the path, so [1, 7] gives the top level first. The choice for returns
 * goes through `returnsOption` instead of being read from the services directly, because the
 * stored number may be one that the present category does not allow.
 */
function sphProduct(form: SphForm, shop: UploadShop, task: UploadTask): SphProduct {
  const { uploadDatas: datas, serviceDatas: service } = form
  return {
    mrvGoodsId: form.goods_id,
    platform_shop_id: shop.id,
    title: shop.goods_title,
    brand_id: shop.brand_id,
    express_info: { template_id: shop.template_id },
    cats: datas.pt_c_id_path.map((cat_id) => ({ cat_id })),
    attrs: attributes(datas, shop),
    out_product_id: datas.outer_product_id,
    sub_title: datas.short_title,
    head_imgs: uploadedUrls(task.goods_images),
    desc_info: { desc: datas.desc_content, imgs: uploadedUrls(task.desc_images) },
    skus: datas.sku_list.map((sku) => ({
      thumb_img: skuPictureUrl(task, sku),
      sale_price: yuanToFenExact(sku.sku_price),
      stock_num: sku.store_count,
      sku_code: sku.sku_code,
      sku_attrs: sku.specs.map(({ spec_name, value }) => ({ attr_key: spec_name, attr_value: value })),
      sku_deliver_info: { stock_type: 0 },
    })),
    listing: service.start_sale_type.value,
    extra_service: { freight_insurance: 1, seven_day_return: returnsOption(form).value },
  }
}

export const sphSubmit: SubmitSteps<SphForm> = {
  checks,
  video: 'never',
  setValueIds: giveLocalValueIds,
  needsFolder: false,
  sendsExtraPictures: false,
  transferDefaults: { spaceId: '' },
  addressField: 'image_url',
  payload: (form, shop, task) => ({ up_data: sphProduct(form, shop, task) }),
  refusalText: brandRefusalText,
}
