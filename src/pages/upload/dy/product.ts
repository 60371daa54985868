/** Turns the form into Douyin's product format. */
import { yuanToFenCut } from '@/common/money'
import { isSameId, type Id } from '@/project/records/common'
import type { DyProduct, DyPropertyValue, DySku } from '@/project/records/douyin'
import {
  propertyKind,
  type PropertyItem,
  type PropertyValue,
  type UploadDatas,
  type UploadSku,
} from '@/project/records/upload'
import { filledProperties } from '../common/submit/checks'
import { skuPictureUrl, uploadedUrls, type TransferItem, type UploadTask } from '../common/submit/task'
import { isPresale, NO_BRAND, presellDelay, type DyForm, type DyService, type DyShop } from './service'

const APPOINT_DELIVERY_DAY = 2

/**
 * The value is the id of the chosen option. Typed text and materials have none and are sent with
 * 0.
 */
const entryOf = ({ property_name }: PropertyItem, name: string, value: Id = 0): DyPropertyValue => ({
  diy_type: 0,
  property_name,
  value,
  name,
})

/** A material and its percentage by the platform's template. Undefined if the template lacks one of the two fields. */
function measureInfo(
  property: PropertyItem,
  { name, content }: PropertyValue,
): DyPropertyValue['measure_info'] {
  const template = property.measure_templates
  // For 棉 with 95.5 this looks for an `enum_diy` field to hold "棉" and an `input` field to hold
  // "95.5". An empty share becomes "0". If several fields have the same type, the last one is
  // used.
  const values = Object.entries({ enum_diy: name, input: String(content || 0) }).flatMap(([type, value]) => {
    const found = template?.value_modules.filter(({ input_type }) => input_type === type).at(-1)
    if (!found) return []
    const { module_id, unit, prefix, suffix } = found
    return { module_id, unit_id: unit.unit_id, unit_name: unit.unit_name, prefix, suffix, value }
  })
  // Half a measurement is not sent: with one field missing, the material goes out with its name
  // alone.
  return template && values.length === 2 ? { template_id: template.template_id, values } : undefined
}

/**
 * 棉 with "100" becomes "棉100%". Without a share the name stays bare, although `measureInfo` writes
 * "0" in that case.
 */
const withPercentage = ({ name, content }: PropertyValue): string => (content ? `${name}${content}%` : name)

/**
 * An empty list means that there is nothing to send, and `propertiesOf` then leaves the property
 * out. This covers a choice that is still null, materials without a value and kinds not listed
 * here.
 */
function entriesOf(property: PropertyItem): DyPropertyValue[] {
  switch (property.property_type) {
    case propertyKind.text:
      return [entryOf(property, property.property_value)]
    case propertyKind.number:
      // The unit is joined without a space, as in "50" and "g" to "50g".
      return [entryOf(property, property.property_value + property.property_unit)]
    case propertyKind.single:
    case propertyKind.multiple:
      // A single choice is one value and a multiple choice a list; wrapping and flattening gives a
      // list for both, and an empty one for null.
      return [property.property_value ?? []]
        .flat()
        .map(({ name, value_id }) => entryOf(property, name, value_id))
    case propertyKind.materials:
      return property.property_value.map((material) => ({
        ...entryOf(property, withPercentage(material)),
        diy_type: 1,
        property_id: property.property_id,
        measure_info: measureInfo(property, material),
      }))
    default:
      return []
  }
}

/**
 * Builds the same properties twice: `attr_list` by name with plain values, `property_list` by id
 * with full entries. The brand comes from the shop and not from the form, so each shop can send
 * its own.
 */
function propertiesOf(datas: UploadDatas, { brand, brand_id = '' }: DyShop) {
  const attr_list: DyProduct['attr_list'] = {}
  const property_list: DyProduct['property_list'] = {}
  const { brand_property } = datas
  if (brand_property) {
    // 无 is sent as an empty string here but with its real id in `property_list`. Another brand,
    // such as 46, appears with its id in both.
    attr_list[brand_property.property_name] = isSameId(brand_id, NO_BRAND) ? '' : brand_id
    property_list[brand_property.property_id] = [entryOf(brand_property, brand, brand_id)]
  }
  for (const property of filledProperties(datas)) {
    const { property_id, property_name, property_type: kind } = property
    const entries = entriesOf(property)
    // Also guards `entries[0]` below, which needs at least one entry.
    if (entries.length === 0) continue
    property_list[property_id] = entries
    // A multiple choice keeps all its names, the other kinds just the first. Materials are left
    // out here, as their shares need the entries of `property_list`.
    if (kind === propertyKind.multiple) attr_list[property_name] = entries.map(({ name }) => name)
    else if (kind !== propertyKind.materials) attr_list[property_name] = entries[0].name
  }
  return { attr_list, property_list }
}

/**
 * Specs are told apart by position, so their order must match `spec_list`. Missing ones become
 * null, and a fourth would be dropped. Fractions of a fen are cut off: 55.559 yuan become 5555.
 */
const toSku = ({ specs, sku_price, store_count, sku_code }: UploadSku): DySku => ({
  spec_detail_name1: specs[0]?.value ?? null,
  spec_detail_name2: specs[1]?.value ?? null,
  spec_detail_name3: specs[2]?.value ?? null,
  price: yuanToFenCut(sku_price),
  stock_num: store_count,
  code: sku_code,
  step_stock_num: 0,
  supplier_id: null,
  out_sku_id: null,
})

/**
 * The form keeps the presale's date and delay when the user switches to another shipping mode.
 * They are therefore replaced by an empty date and the smallest delay unless the mode is presale.
 */
const servicesOf = (service: DyService) => ({
  commit: true,
  supply_7day_return: service.supply_7day_return.value,
  pay_type: service.pay_type.value,
  presell_type: service.presell_type.value,
  delivery_delay_day: service.delivery_delay_day.value,
  appoint_delivery_day: APPOINT_DELIVERY_DAY,
  presell_end_time: isPresale(service) ? service.presell_end_time : '',
  presell_delay: isPresale(service) ? service.presell_delay : presellDelay.min,
  reduce_type: service.reduce_type.value,
  start_sale_type: service.start_sale_type.value,
  ...service.order_limit,
})

/** The picture's address on our market. */
const marketUrl = ({ image }: TransferItem): string => image
/** The address in the shop's storage, or the id of a video. */
const shopUrl = (item?: TransferItem): string => item?.upload_url ?? ''

/**
 * Has to run after the uploads of `task`, because `shopUrl` turns a missing address into an empty
 * string without complaint. The `mrv_` fields name the pictures on our market, the later picture
 * fields their copies in the shop's storage.
 */
export function dyProduct(form: DyForm, shop: DyShop, task: UploadTask): DyProduct {
  const { uploadDatas: datas } = form
  // Pictures belong to the values of the first spec, for example the colours. Without specs both
  // picture maps are empty.
  const pictured = datas.spec_list[0]?.list ?? []
  return {
    mrv_goods_id: form.goods_id,
    mrv_goods_image_url: task.goods_images.map(marketUrl),
    mrv_image_desc_url: task.desc_images.map(marketUrl),
    mrv_sku_image_url: Object.fromEntries(pictured.map(({ value, image }) => [value, image])),
    shop_id: shop.id,
    freight_id: shop.template_id,
    size_info_template_id: form.uploadRules.component_template_rule.is_show ? shop.size_info_template_id : '',
    name: shop.goods_title,
    standard_brand_id: shop.brand_id ?? '',
    mobile: shop.server_mobile.trim(),
    recommend_id: form.prediction?.id ?? '',
    category_leaf_id: datas.pt_c_id,
    ...propertiesOf(datas, shop),
    pic_images: uploadedUrls(task.goods_images),
    description_images: uploadedUrls(task.desc_images),
    spec_pic_list: Object.fromEntries(pictured.map((one) => [one.value, skuPictureUrl(task, one)])),
    material_video_id: shopUrl(task.goods_videos.at(-1)),
    main_image_three_to_four: shopUrl(task.vertical_images.at(-1)),
    white_back_ground_pic_url: shopUrl(task.baidi_images.at(-1)),
    spec_list: Object.fromEntries(
      datas.spec_list.map(({ spec_name, list }) => [spec_name, list.map(({ value }) => value)]),
    ),
    spec_prices: datas.sku_list.map(toSku),
    outer_product_id: datas.outer_product_id,
    ...servicesOf(form.serviceDatas),
  }
}
