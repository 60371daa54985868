import type { PddProduct, PddProductProperty } from '@/project/records/pinduoduoProduct'
import { propertyKind, type PropertyItem, type UploadDatas } from '@/project/records/upload'
import { filledProperties, isBelowWholesale, priceOf, type CheckRules } from '../common/submit/checks'
import type { SubmitSteps } from '../common/submit/steps'
import { skuPictureUrl, uploadedUrls, type UploadTask } from '../common/submit/task'
import { applyValueIds } from '../common/submit/valueIds'
import type { PddForm, PddShop } from './service'

const checks: CheckRules<PddForm> = {
  backendName: '拼多多',
  soldPriceTitle: '参考价',
  brand: 'never',

  shop({ error }, { two_discount }, { uploadRules }) {
    const { min_two_pieces_discount: min, max_two_pieces_discount: max } =
      uploadRules.two_pieces_discount_rule
    if (!two_discount) error('满减折扣不能为空！')
    else if (two_discount < min || two_discount > max)
      error(`满减折扣需要在${min}折-${max}折范围内，请修改！`)
  },

  skuPrices({ error, warning }, sku, form) {
    const inGroup = priceOf(sku.sku_d_price)
    const alone = priceOf(sku.sku_price)
    if (inGroup === 0) error('未设置拼单价！')
    if (alone === 0) error('未设置单买价！')
    if (alone <= inGroup) error('拼单价不能大于单买价！')
    if (isBelowWholesale(sku, form)) warning('单买价小于商品批发价，请谨慎设置！')
  },

  service({ error }, { serviceDatas }) {
    if (!(serviceDatas.weight > 0)) error('商品重量不能为空！')
    if (serviceDatas.order_limit.customer_num < 2) error('团购人数不能少于2人！')
  },
}

const entryOf = (property: PropertyItem, own: Partial<PddProductProperty>): PddProductProperty => ({
  ref_name: property.property_name,
  ref_pid: property.property_id,
  value: '',
  value_unit: '',
  vid: '',
  ...own,
})

function entriesOf(property: PropertyItem): PddProductProperty[] {
  switch (property.property_type) {
    case propertyKind.text:
    case propertyKind.date:
      return [entryOf(property, { value: property.property_value })]
    case propertyKind.number:
      return [entryOf(property, { value: property.property_value, value_unit: property.property_unit })]
    case propertyKind.single:
    case propertyKind.multiple:
      return [property.property_value ?? []]
        .flat()
        .map(({ name, value }) => entryOf(property, { value: name, vid: value }))
    default:
      return []
  }
}

function goodsProperties(datas: UploadDatas, { brand, brand_id }: PddShop): PddProductProperty[] {
  const { brand_property } = datas
  return [
    ...(brand_property && brand_id ? [entryOf(brand_property, { value: brand, vid: brand_id })] : []),
    ...filledProperties(datas).flatMap(entriesOf),
  ]
}

export function pddProduct(form: PddForm, shop: PddShop, task: UploadTask): PddProduct {
  const { uploadDatas: datas, serviceDatas: service } = form
  return {
    goods_id: form.goods_id,
    goods_name: shop.goods_title,
    goods_desc: '',
    shop_id: shop.id,
    shop_name: shop.shop_name,
    cost_template_id: shop.template_id,
    cost_template_id_2: shop.template_id,
    two_pieces_discount: shop.two_discount,
    cat_id: datas.pt_c_id,
    goods_properties: goodsProperties(datas, shop),
    carousel_video: task.goods_videos.map(({ upload_id, upload_url }) => ({
      file_id: upload_id,
      video_url: upload_url,
    })),
    carousel_gallery: uploadedUrls(task.goods_images),
    detail_gallery: uploadedUrls(task.desc_images),
    items: datas.sku_list.map((sku) => ({
      multi_price: sku.sku_d_price,
      price: sku.sku_price,
      sku_img: skuPictureUrl(task, sku),
      spec_id_list: sku.specs.map(({ value_id }) => value_id),
      store_count: sku.store_count,
      out_sku_sn: sku.sku_code,
    })),
    out_goods_id: datas.outer_product_id,
    market_price: datas.sold_price,
    is_folt: service.is_folt.value,
    is_refundable: service.is_refundable.value,
    shipment_limit_second: service.shipment_limit_second.value,
    upload_mode: service.upload_mode.value,
    weight: service.weight,
    ...service.order_limit,
  }
}

export const pddSubmit: SubmitSteps<PddForm> = {
  checks,
  video: 'asks',
  needsFolder: false,
  sendsExtraPictures: true,
  addressField: 'url',

  /** The ids are the same in all shops. */
  async setValueIds(datas, shop, calls) {
    // Set only when all replies have come: after a failure, a late reply must not change the next attempt.
    const replies = await Promise.all(
      datas.spec_list.map(async (spec) => {
        const list = spec.list.map(({ value }) => ({ name: value, parent_spec_id: spec.spec_id }))
        const { data } = await calls.getPddUploadSpecIds({ shop_id: shop.id, list })
        return { spec, ids: new Map(data.list.map(({ name, spec_id }) => [name, spec_id])) }
      }),
    )
    for (const { spec, ids } of replies) applyValueIds(datas, spec, ids)
  },

  payload: (form, shop, task) => ({ up_data: pddProduct(form, shop, task) }),
}
