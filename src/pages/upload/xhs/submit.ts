import { yuanToFenCut } from '@/common/money'
import type { XhsAttributeValue, XhsProduct } from '@/project/records/xiaohongshu'
import { checkLength, filledProperties, type CheckRules } from '../common/submit/checks'
import { sentProperties, valuesByName, type Choice, type SentProperty } from '../common/submit/properties'
import { brandRefusalText } from '../common/submit/refusals'
import type { SubmitSteps } from '../common/submit/steps'
import { skuPictureUrl, uploadedUrls, type TransferItem, type UploadTask } from '../common/submit/task'
import type { XhsForm, XhsShop } from './service'

/** The type of a shipping time in hours. */
const IN_HOURS = 4

const checks: CheckRules<XhsForm> = {
  backendName: '小红书',
  soldPriceTitle: '划线价',
  brand: 'ifRequired',
  silentShops: true,

  shop({ error }, { logisticsPlanId }) {
    if (!logisticsPlanId) error('物流模板不能为空，请选择模板！模板可以到”小红书“后台进行添加')
  },

  beforePictures(report, { uploadDatas, uploadRules }) {
    checkLength(report, '货号', uploadDatas.goods_sn, uploadRules.goods_sn_rule)
  },
}

const toXhsValue = ({ value_id, name }: Choice) => ({ valueId: value_id, value: name })

function toAttribute({ id, name, value }: SentProperty): XhsAttributeValue {
  const empty = { propertyId: id, name, valueId: '', value: '' }
  if (Array.isArray(value)) return { ...empty, valueList: value.map(toXhsValue) }
  return { ...empty, ...(typeof value === 'object' ? toXhsValue(value) : { value }) }
}

const links = (pictures: TransferItem[]) => uploadedUrls(pictures).map((link) => ({ link }))

function xhsProduct(form: XhsForm, shop: XhsShop, task: UploadTask): XhsProduct {
  const { uploadDatas: datas, serviceDatas: service } = form
  const properties = sentProperties(filledProperties(datas))
  return {
    mrvGoodsId: form.goods_id,
    articleNo: datas.goods_sn,
    sellerId: shop.id,
    name: shop.goods_title,
    brandId: shop.brand_id,
    shippingTemplateId: shop.template_id,
    categoryId: datas.pt_c_id,
    attr_list: valuesByName(properties),
    attributes: properties.map(toAttribute),
    outer_product_id: datas.outer_product_id,
    shortName: datas.short_title,
    imageUrls: links(task.goods_images),
    transparentImageUrl: '',
    desc: '',
    imageDescUrls: links(task.desc_images),
    videoUrl: task.goods_videos[0]?.upload_url ?? '',
    itemList: datas.sku_list.map((sku) => ({
      deliveryTime: { type: IN_HOURS, time: service.deliveryTime.value },
      erpCode: sku.sku_code,
      ipq: 0,
      logisticsPlanId: shop.logisticsPlanId,
      originalPrice: '',
      price: yuanToFenCut(sku.sku_price),
      priceType: service.priceType.value,
      specImage: skuPictureUrl(task, sku),
      stock: sku.store_count,
      variants: sku.specs.map(({ spec_id, spec_name, value }) => ({
        id: spec_id,
        name: spec_name,
        valueId: '',
        value,
      })),
      whcode: '',
    })),
    variantIds: datas.spec_list.map(({ spec_id }) => spec_id),
    isStore: service.isStore.value,
  }
}

export const xhsSubmit: SubmitSteps<XhsForm> = {
  checks,
  video: 'asks',
  needsFolder: false,
  sendsExtraPictures: true,
  transferDefaults: { water_image_url: '' },
  addressField: 'url',
  refusalText: brandRefusalText,

  payload(form, shop, task) {
    const up_data = xhsProduct(form, shop, task)
    return { attr_list: up_data.attr_list, upGoods_version: 2, up_data }
  },
}
