/*
 * Turns the form, one shop and its uploaded pictures into the product that JD receives.
 * `giveValueIds` has to run before `jdProduct`, because the skus and the picture lists of the
 * colours both read `value_id` and must agree on it. `jdProduct` then collects the properties,
 * builds one sku per combination and takes prices and services from the form.
 */
import type { JdProduct, JdProductProperty, JdSaleValue, JdSku } from '@/project/records/jingdongProduct'
import {
  propertyKind,
  type PropertyItem,
  type UploadDatas,
  type UploadSku,
  type UploadSpec,
  type UploadSpecValue,
} from '@/project/records/upload'
import { filledProperties } from '../common/submit/checks'
import { sentProperties, valuesByName } from '../common/submit/properties'
import type { UploadTask } from '../common/submit/task'
import { detailHtml, guidePictures, picturesByColour, pictureSpec } from './pictures'
import type { JdForm, JdShop } from './service'

/** `main_account_id` of a small shop. It has only the properties with `property_cstore`, and no market price. */
const SMALL_SHOP = 2

/**
 * Values of a spec that allows only standard values have JD's ids. All others are numbered: 00000001000, … in the first
 * spec, 00000002000, … in the second.
 */
export function giveValueIds({ spec_list }: UploadDatas): void {
  spec_list.forEach(({ list, support_diy, property_values }, position) => {
    const isStandard = !support_diy && property_values.length > 0
    list.forEach((entry, at) => {
      // A standard value whose name is not found keeps the id it had. Otherwise the second value
      // of the second spec, for example, gets 1000 * 2 + 1 = 2001, so 00000002001.
      entry.value_id = isStandard
        ? (property_values.find(({ name }) => name === entry.value)?.value ?? entry.value_id)
        : `0000000${1000 * (position + 1) + at}`
    })
  })
}

/**
 * Undefined means that the property is not sent by id, as for an empty choice or a kind without a
 * case here.
 */
function valuesById(property: PropertyItem): Omit<JdProductProperty, 'attrId'> | undefined {
  switch (property.property_type) {
    case propertyKind.text:
      return { attrValueAlias: [property.property_value], attrValues: [] }
    case propertyKind.single:
    case propertyKind.cascade: {
      if (!property.property_value) return undefined
      const { name, value, parent_id, parent_name = '' } = property.property_value
      // The parent comes first: 广州 (52) below 广东 (51) is sent as [51, 52], with the names in the
      // same order.
      return parent_id
        ? { attrValueAlias: [parent_name, name], attrValues: [parent_id, value] }
        : { attrValueAlias: [name], attrValues: [value] }
    }
    case propertyKind.multiple:
      // The alias is the property's own name, not the names of the values: 元素 with two values
      // gives ['元素'] and [31, 32].
      return {
        attrValueAlias: [property.property_name],
        attrValues: property.property_value.map(({ value }) => value),
      }
    case propertyKind.materials:
      // The four lists belong together by position, so all of them must keep the same order and
      // length: 棉 95% and 氨纶 5% give the contents 95 and 5 and a "%" for each.
      return {
        attrValueAlias: property.property_value.map(({ name }) => name),
        attrValues: property.property_value.map(({ value }) => value),
        expands: property.property_value.map(({ content = '' }) => content),
        units: property.property_value.map(() => '%'),
      }
    default:
      return undefined
  }
}

/** The properties by name and by id. Dates are left out. */
const propertyFields = (properties: PropertyItem[]): Pick<JdProduct, 'attr_list' | 'multiCateProps'> => ({
  attr_list: valuesByName(
    sentProperties(properties.filter(({ property_type }) => property_type !== propertyKind.date)),
  ),
  multiCateProps: properties.flatMap((property) => {
    const values = valuesById(property)
    return values ? { attrId: property.property_id, ...values } : []
  }),
})

/**
 * The text of a spec value. If the spec has a value rule, it is JSON, and also contains the quantity if there are
 * units.
 */
function aliasOf({ property_id, property_unit_id, support_diy }: UploadSpec, entry: UploadSpecValue): string {
  const { value, value_id, unit_num = 0, unit_value = '' } = entry
  // Without a value rule the plain text is sent. With one, a standard value also carries its
  // `value_id`, while a free one has only its text.
  if (!property_id) return value
  return JSON.stringify([
    support_diy ? { id: property_id, value } : { id: property_id, value, value_id },
    ...(property_unit_id ? [{ id: property_unit_id, value: unit_num, unit: unit_value }] : []),
  ])
}

function toSku(sku: UploadSku, datas: UploadDatas, task: UploadTask): JdSku {
  const chosen = datas.spec_list.map((spec, position) => {
    // Values are matched by text, and `sku.specs` must have the order of `spec_list`. A value that
    // is missing from the list would leave `entry` undefined, which `aliasOf` cannot read.
    const at = spec.list.findIndex(({ value }) => value === sku.specs[position]?.value)
    return { spec, at, entry: spec.list[at] }
  })
  // Stays undefined if no spec has pictures; the sku then gets an empty guide list.
  const colour = chosen.find(({ spec }) => spec === pictureSpec(datas))
  return {
    guideImageList: colour ? guidePictures(colour.entry, task) : [],
    jdPrice: sku.sku_price,
    outerId: sku.sku_code,
    saleAttrs: chosen.map(({ spec, at, entry }): JdSaleValue => ({
      attrId: spec.spec_id,
      attrValueAlias: [aliasOf(spec, entry)],
      attrValues: [entry.value_id],
      attrValuesSeqNo: [at + 1],
      index: 1,
    })),
    saleAttrTemplateId: 'POP_MODEL',
    stockNum: sku.store_count,
    venderId: 0,
  }
}

export function jdProduct(form: JdForm, shop: JdShop, task: UploadTask): JdProduct {
  const { uploadDatas: datas, serviceDatas: service } = form
  // The id may be text or a number. A shop without one gives NaN and counts as a normal shop.
  const isSmall = Number(shop.main_account_id) === SMALL_SHOP
  return {
    mrv_goods_id: form.goods_id,
    jdShopId: shop.id,
    transportId: shop.template_id,
    title: Number(shop.brand_id) > 0 ? shop.brand + shop.goods_title : shop.goods_title,
    brandId: shop.brand_id,
    promiseId: shop.promise_id,
    sendTempId: shop.promise_id,
    categoryId: datas.pt_c_id,
    ...propertyFields(filledProperties(datas).filter((one) => !isSmall || one.property_cstore)),
    itemNum: datas.goods_sn,
    imageListMap: picturesByColour(datas, task),
    introduction: detailHtml(task),
    skuList: datas.sku_list.map((sku) => toSku(sku, datas, task)),
    jdPrice: datas.sold_price,
    marketPrice: isSmall ? 0 : datas.sold_price,
    is7ToReturn: service.supply_7day_return.value,
    wareStatus: service.ware_status.value,
  }
}
