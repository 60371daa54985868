/*
 * Builds the product for one Taobao shop as a tree of entries, each with an id and a type that
 * tells how its value is stored. `tbProduct` sets the order of the top level and takes the parts
 * from the helpers above it, while the rows for SKUs and the size chart come from `saleEntries`.
 * The pictures must have been transferred before, because their new addresses are read from the
 * task. Parts that depend on the freight template or the category's rules are left out if they do
 * not apply.
 */
import type { Id } from '@/project/records/common'
import type { TbChoice, TbEntry, TbProduct } from '@/project/records/taobao'
import {
  propertyKind,
  type PropertyItem,
  type PropertyValue,
  type UploadDatas,
} from '@/project/records/upload'
import { filledProperties } from '../common/submit/checks'
import { uploadedUrls, type PictureItem, type UploadTask } from '../common/submit/task'
import { complex, input, multiCheck, multiComplex, singleCheck, when } from './entries'
import { sizeChartRows, skuRows, specEntry } from './saleEntries'
import { valuation, type TbForm, type TbService, type TbShop } from './service'

const headOf = (property: PropertyItem): [Id, string] => [property.property_id, property.property_name]

const choiceOf = ({ name, value }: PropertyValue): TbChoice => ({ inputValue: name, value })

/**
 * The content is added only if there is one and the material allows it. Otherwise the row consists
 * of the name alone.
 */
const materialRow = ({ name, content, disableContent }: PropertyValue): TbEntry[] => [
  singleCheck('material_prop_name', name),
  ...when(content && !disableContent, input('material_prop_content', String(content))),
]

/**
 * Gives undefined if there is nothing to send, which is the case for a single choice without a
 * value and for kinds not listed here. A number and its unit are joined without a blank: '200' and
 * 'g' become '200g'.
 */
function propertyEntry(property: PropertyItem): TbEntry | undefined {
  const head = headOf(property)
  switch (property.property_type) {
    case propertyKind.text:
    case propertyKind.date:
      return input(head, String(property.property_value))
    case propertyKind.number:
    case propertyKind.range:
      return input(head, property.property_value + property.property_unit)
    case propertyKind.single:
      return property.property_value && singleCheck(head, choiceOf(property.property_value))
    case propertyKind.multiple:
      return multiCheck(head, property.property_value.map(choiceOf))
    case propertyKind.materials:
      return multiComplex(head, property.property_value.map(materialRow))
    default:
      return undefined
  }
}

/**
 * The brand needs both a brand property in the category and a brand id in the shop. If either is
 * missing, no entry is sent for it. `?? []` makes `flatMap` drop the properties for which
 * `propertyEntry` gives undefined.
 */
function propertyEntries(datas: UploadDatas, { brand, brand_id }: TbShop): TbEntry[] {
  const { brand_property } = datas
  return [
    ...(brand_property && brand_id
      ? [singleCheck(headOf(brand_property), { inputValue: brand, value: brand_id })]
      : []),
    ...filledProperties(datas).flatMap((property) => propertyEntry(property) ?? []),
  ]
}

/**
 * The ids count from 0 in the order of the pictures: images_0, images_1 and so on. Without
 * pictures the entry remains, with an empty list in it.
 */
const pictureEntry = (id: string, name: string, pictures: PictureItem[]): TbEntry =>
  complex(
    [id, name],
    pictures.map(({ upload_url }, position) => input(`${id}_${position}`, upload_url)),
  )

/** The descriptions for computers (HTML) and for phones (XML). */
function descriptions(typed: string, pictures: PictureItem[]): TbEntry[] {
  // The ampersand has to be replaced first. If it came last, the "&lt;" made from "<" would turn
  // into "&amp;lt;" and the buyer would see the code instead of the sign.
  const text = typed.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;')
  const addresses = uploadedUrls(pictures)
  // An empty text stays an empty string and vanishes in the join, so no empty paragraph is left.
  const html = [
    text && `<p style="width: 100%;text-align: center">${text}</p>`,
    ...addresses.map((address) => `<p style="width: 100%;"><img style="width:100%;" src="${address}"></p>`),
  ]
  // The first and last part are there even without text and pictures, so the result is a complete
  // document in that case too.
  const xml = [
    "<?xml version='1.0' encoding='UTF-8'?><wapDesc>",
    text && `<txt style="width: 100%;">${text}</txt>`,
    ...addresses.map((address) => `<img>${address}</img>`),
    '</wapDesc>',
  ]
  return [
    input(['desc', 'PC端详情描述'], html.join('')),
    input(['wirelessDesc', '手机端详情描述'], xml.join('')),
  ]
}

/**
 * The forms of the values differ: returns go out as true or false instead of 1 or 0, the start
 * time as text, and the other three as they are stored.
 */
const serviceEntries = (service: TbService): TbEntry[] => [
  singleCheck(['subStock', '库存扣减方式'], service.sub_stock.value),
  singleCheck(['warranty', '保修服务'], service.warranty.value),
  singleCheck(['sellPromise', '退换货承诺'], service.sell_promise.value),
  singleCheck(
    ['sevenDayOptional', '服务承诺：该类商品，可支持【七天退货】服务'],
    service.seven_day_optional.value === 1,
  ),
  singleCheck(['startTime', '上架时间'], String(service.start_time.value)),
]

export function tbProduct(form: TbForm, shop: TbShop, task: UploadTask): TbProduct {
  const { uploadDatas: datas, uploadRules: rules } = form
  // Converted so that a number that arrives as text also passes the strict comparisons with
  // `valuation` below.
  const chargedBy = Number(shop.template_valuation)
  // `when` gives a list with one entry or none, so a part that does not apply leaves no trace in
  // the product. Its second argument is worked out in either case, so `sizeChartRows` also runs
  // for categories that need no size chart and has to cope with them. `template_value` is sent as
  // a weight or as a volume, depending on how the template charges, and not at all for other
  // templates.
  const field = [
    // New goods, bought in mainland China and sent from there.
    singleCheck(['stuffStatus', '宝贝类型'], '5'),
    complex(['globalStock', '采购地'], singleCheck(['globalStockNav', '采购地'], '0')),
    singleCheck(['departurePlace', '发货地'], '0'),
    input(['title', '宝贝标题'], shop.goods_title),
    complex(['tbExtractWay', '运费'], input(['template', '运费模板'], String(shop.template_id))),
    multiCheck(
      ['shopcat', '店铺中分类'],
      shop.category_list.map(({ value }) => ({ value })),
    ),
    complex(['catProp', '类目属性'], propertyEntries(datas, shop)),
    pictureEntry('images', '主图图片', task.goods_images),
    pictureEntry('verticalImage', '宝贝长图', task.vertical_images),
    ...descriptions(datas.desc_content, task.desc_images),
    complex(
      ['saleProp', '销售属性'],
      datas.spec_list.map((spec) => specEntry(spec, task)),
    ),
    multiComplex(['sku', '宝贝销售规格'], skuRows(form, task)),
    input(['quantity', '总数量'], String(datas.store_count)),
    input(['price', '一口价'], String(datas.sold_price)),
    input(['outerId', '商家编码'], datas.outer_product_id),
    ...serviceEntries(form.serviceDatas),
    ...when(
      chargedBy === valuation.weight,
      input(['deliverWeight', '物流重量'], String(shop.template_value)),
    ),
    ...when(
      chargedBy === valuation.volume,
      input(['deliverVolumn', '物流体积'], String(shop.template_value)),
    ),
    ...when(
      rules.auth_ccc_code_rule?.is_required,
      complex(['qualification', '商品资质'], input(['org_auth_tri_c_code', '3C证书编号'], datas.ccc_code)),
    ),
    ...when(
      rules.size_mapping_rule?.is_required,
      multiComplex(['sizeMapping', '设置尺码表'], sizeChartRows(form, task)),
    ),
  ]
  return {
    mrvGoodsId: form.goods_id,
    tb_shop_id: shop.id,
    typeIds: datas.pt_c_id,
    v: 2,
    goodsInfo: { field },
  }
}
