/** Checks the form before the upload. The user sees a report: errors have to be corrected, warnings don't. */
import { isPrice, toAmount } from '@/common/money'
import { getTextLength } from '@/components/zrmrv/utils/utils'
import type { Money } from '@/project/records/common'
import {
  hasValue,
  type PropertyItem,
  type TextRule,
  type UploadDatas,
  type UploadSku,
  type UploadSpec,
} from '@/project/records/upload'
import type { UploadForm } from '../form'
import type { ShopOf } from '../platform'
import { addressesOf } from './task'

export type Level = 'error' | 'warning' | 'success'

export interface CheckLine {
  level: Level
  content: string
}

export interface CheckGroup {
  title: string
  info: CheckLine[]
}

/** Adds a line to the group that is being checked. */
export type Report = Record<Level, (text: string) => void>

/** A platform's own checks. Each function adds its lines to the common ones, at the place that its name tells. */
export interface CheckRules<Form extends UploadForm = UploadForm> {
  /** Name of the site where the seller adds freight templates. */
  backendName: string
  soldPriceTitle: string
  brand: 'never' | 'ifRequired' | 'always'
  /** Leaves out the line that says that a shop has no errors. */
  silentShops?: boolean
  shop?(report: Report, shop: ShopOf<Form>, form: Form): void
  /** After the required properties. */
  properties?(report: Report, form: Form): void
  /** After the warning about the optional ones. */
  afterProperties?(report: Report, form: Form): void
  beforePictures?(report: Report, form: Form): void
  afterPictures?(report: Report, form: Form): void
  spec?(report: Report, spec: UploadSpec, form: Form): void
  /** Replaces the common checks of the sale price. */
  skuPrices?(report: Report, sku: UploadSku, form: Form): void
  service?(report: Report, form: Form): void
}

export const chosenShops = <Form extends UploadForm>({ shopList }: Form): ShopOf<Form>[] =>
  shopList.filter((shop) => shop.checked && !shop.disable)

/** Only these are checked and sent. Hidden properties don't apply to the present values. */
export const shownProperties = ({ property_list }: UploadDatas): PropertyItem[] =>
  property_list.list.filter((property) => property.show)

export const filledProperties = (datas: UploadDatas): PropertyItem[] =>
  shownProperties(datas).filter(hasValue)

/** 0 for a price that is not set or not a number. */
export const priceOf = (price: Money): number => (isPrice(price) ? toAmount(price) : 0)

export const isBelowWholesale = (sku: UploadSku, { uploadRules }: UploadForm): boolean =>
  priceOf(sku.sku_price) < uploadRules.goods_sku_rule.min_price

export function checkLength({ error }: Report, name: string, text: string, rule: TextRule | undefined): void {
  if (rule && getTextLength(text) > rule.input_max_num)
    error(`${name}字数不能超过${rule.input_max_num}个字符！`)
}

export const countLines = (lines: CheckLine[], level: Level): number =>
  lines.filter((line) => line.level === level).length

/** What has to be set before the form can be checked at all, as a text for the user. */
export function missingBasics(form: UploadForm): string | undefined {
  const { pt_c_id, goods_images, desc_images, spec_list, sku_list } = form.uploadDatas
  if (!pt_c_id || pt_c_id === '0') return '请先选择商品分类！'
  if (chosenShops(form).length === 0) return '请选择要上传的店铺！'
  if (addressesOf(goods_images).length === 0) return '请设置商品轮播图！'
  if (addressesOf(desc_images).length === 0) return '请设置商品详情图！'
  if (spec_list.every(({ list }) => list.length === 0) || sku_list.length === 0)
    return '请先完善商品规格与sku！'
  return undefined
}

/** The lines that `check` adds, then the line `passed` if none of them is an error. */
function linesOf(check: (report: Report) => void, passed = '', prefix = ''): CheckLine[] {
  const lines: CheckLine[] = []
  const add = (level: Level) => (text: string) => void lines.push({ level, content: prefix + text })
  check({ error: add('error'), warning: add('warning'), success: add('success') })
  if (passed && countLines(lines, 'error') === 0) add('success')(passed)
  return lines
}

function checkShop(report: Report, shop: ShopOf<UploadForm>, form: UploadForm, rules: CheckRules): void {
  if (shop.is_up) report.warning('店铺已上传过该商品！')
  if (!shop.goods_title.trim()) report.error('商品标题未填写，请根据要求填写标题！')
  else if (getTextLength(shop.goods_title) > form.uploadRules.goods_title_rule.input_max_num) {
    report.error('商品标题超过字数限制，请根据要求填写标题！')
  }
  const needsBrand =
    rules.brand === 'always' ||
    (rules.brand === 'ifRequired' && form.uploadDatas.brand_property?.property_required)
  if (needsBrand && !shop.brand) report.error('商品品牌未选择，请选择品牌！')
  if (!shop.template_id)
    report.error(`运费模板不能为空，请选择模板！模板可以到”${rules.backendName}“后台进行添加`)
  rules.shop?.(report, shop, form)
}

function checkProperties(report: Report, form: UploadForm, rules: CheckRules): void {
  const empty = shownProperties(form.uploadDatas).filter((property) => !hasValue(property))
  const required = empty.filter((property) => property.property_required)
  for (const { property_name } of required) report.error(`必填属性 [${property_name}] 不能为空`)
  rules.properties?.(report, form)
  const optional = empty.length - required.length
  if (optional > 0) report.warning(`分类属性还有${optional}项”非必填“属性未填，填写完整可提升曝光概率！`)
  rules.afterProperties?.(report, form)
}

function checkPictures(report: Report, form: UploadForm, rules: CheckRules): void {
  const { uploadDatas, uploadRules } = form
  const mostMain = uploadRules.goods_images_rule.select_max_num
  const mostDetails = uploadRules.desc_images_rule.select_max_num
  rules.beforePictures?.(report, form)
  if (addressesOf(uploadDatas.goods_images).length > mostMain) report.error(`商品主图不能超过${mostMain}张`)
  else report.success('商品主图准备完成！')
  if (addressesOf(uploadDatas.desc_images).length > mostDetails)
    report.error(`商品详情图不能超过${mostDetails}张！`)
  else report.success('商品详情图准备完成！')
  rules.afterPictures?.(report, form)
}

/** For platforms with a description text above the detail pictures. */
export function checkDescription({ error }: Report, { uploadDatas, uploadRules }: UploadForm): void {
  const longest = uploadRules.desc_text_rule?.input_max_num ?? Infinity
  if (getTextLength(uploadDatas.desc_content) > longest) error(`商品详情描述长度不能超过${longest}！`)
}

/**
 * Checks a SKU's sale price. Some platforms call it differently in the error (`missing`) and in the warning (`name`).
 */
export const salePriceCheck =
  (name: string, missing = '售卖价') =>
  (report: Report, sku: UploadSku, form: UploadForm): void => {
    if (!isPrice(sku.sku_price)) report.error(`未设置${missing}！`)
    if (isBelowWholesale(sku, form)) report.warning(`${name}小于商品批发价，请谨慎设置！`)
  }

export function checkStandardValues(report: Report, spec: UploadSpec): void {
  for (const { value } of spec.support_diy ? [] : spec.list) {
    if (!spec.property_values.some(({ name }) => name === value))
      report.error(`规格[${spec.spec_name}]不支持自定义规格值“${value}”，请根据标准规格值修改！`)
  }
}

function checkSales(report: Report, form: UploadForm, rules: CheckRules): void {
  const { spec_list, sku_list, store_count, sold_price } = form.uploadDatas
  spec_list.forEach((spec, position) => {
    if (spec.list.length === 0) report.error(`规格[${spec.spec_name}]未添加规格值，请完善！`)
    for (const { value, image } of position === 0 ? spec.list : []) {
      if (!image) report.error(`规格[${spec.spec_name}]内规格值“${value}”未添加规格图片，请添加！`)
    }
    rules.spec?.(report, spec, form)
  })

  const { skuPrices = salePriceCheck('单买价') } = rules
  for (const sku of sku_list) {
    const checkSku = (own: Report): void => {
      skuPrices(own, sku, form)
      if (!sku.sku_code) own.error('未设置规格编码！')
    }
    for (const { level, content } of linesOf(checkSku)) report[level](`销售sku [${sku.key_name}]${content}`)
  }

  if (!(store_count > 0)) report.error('商品销售总库存不能为0！')
  if (!isPrice(sold_price)) report.error(`商品${rules.soldPriceTitle}不能为空！`)
}

export function checkSubmitDatas(form: UploadForm, rules: CheckRules): CheckGroup[] {
  const shopLines = chosenShops(form).flatMap((shop) =>
    linesOf(
      (report) => checkShop(report, shop, form, rules),
      rules.silentShops ? '' : '准备完成！',
      `[${shop.shop_name}]: `,
    ),
  )
  return [
    { title: '店铺列表', info: shopLines },
    {
      title: '分类信息',
      info: linesOf((report) => checkProperties(report, form, rules), '分类属性准备完成！'),
    },
    { title: '图文信息', info: linesOf((report) => checkPictures(report, form, rules)) },
    { title: '销售信息', info: linesOf((report) => checkSales(report, form, rules), '销售信息准备完成！') },
    { title: '服务信息', info: linesOf((report) => rules.service?.(report, form), '服务信息准备完成！') },
  ]
}

export const hasErrors = (groups: CheckGroup[]): boolean =>
  groups.some(({ info }) => countLines(info, 'error') > 0)
