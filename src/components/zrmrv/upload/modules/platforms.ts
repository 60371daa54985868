/** The older converters: the present ones, but for what is said here. */
import type { JdSpecRule, JdValueRule } from '@/project/records/jingdong'
import { platformCode } from '@/project/records/platforms'
import type { SourceGoods, UploadSpec } from '@/project/records/upload'
import type { SphAttribute } from '@/project/records/wechatShop'
import { takeOverSpec } from '../common/spec'
import { dyConverter } from '../dy'
import { jdConverter } from '../jd'
import { ksConverter } from '../ks'
import { pddConverter } from '../pdd'
import { shopeeConverter } from '../shopee'
import { sphConverter } from '../sph'
import { convertAttribute } from '../sph/property'
import { tbConverter } from '../tb'
import { convertField } from '../tb/property'
import { xhsConverter } from '../xhs'
import { marketConverter } from './market'

const withoutLock = ({ is_lock: _lock, ...spec }: UploadSpec): UploadSpec => spec

/** A spec of the goods says neither that it is unlocked nor how its standard values are listed. */
const asCopied = ({ property_type: _type, ...spec }: UploadSpec): UploadSpec => withoutLock(spec)

const pdd: typeof pddConverter = {
  ...pddConverter,
  // The goods' specs are never paired with the platform's custom ones.
  createCategorySpecs: (rules, goods) =>
    rules.product_spec_rule.required_spec_details.length > 0
      ? pddConverter.createCategorySpecs(rules, goods)
      : goods.spec.map(takeOverSpec).map(asCopied),
}

const taobao: typeof tbConverter = {
  // A field that can't be converted ends the whole conversion.
  createCategoryProperties: (fields) => fields.map(convertField),
  createCategorySpecs: (rules, goods) => tbConverter.createCategorySpecs(rules, goods).map(withoutLock),
}

/** Only ids and units are read; a later rule overwrites an earlier one. */
function followRule(spec: UploadSpec, { properties: { id, unit } }: JdValueRule): UploadSpec {
  const first = id.enum[0] ?? 0
  return {
    ...spec,
    ...(id.type === 'model' && { property_id: first }),
    ...(unit && { property_unit_id: first, property_unit_list: [...unit.enum] }),
  }
}

const jd = {
  ...jdConverter,
  createCategorySpecs({ product_spec_rule: rule }: { product_spec_rule: JdSpecRule }): UploadSpec[] {
    const sale = rule.required_spec_details
    const required_spec_details = sale.map((attribute) => ({ ...attribute, valueRules: [] }))
    return jdConverter
      .createCategorySpecs({ product_spec_rule: { ...rule, required_spec_details } })
      .map((spec, position) => (sale[position].valueRules ?? []).reduce(followRule, spec))
  },
}

const douyin: typeof dyConverter = {
  ...dyConverter,
  // Only a spec of the goods is marked as unlocked.
  createCategorySpecs: (rules, goods) =>
    dyConverter
      .createCategorySpecs(rules, goods)
      .map((spec) => (spec.is_lock === false ? asCopied(spec) : spec)),
}

const kuaishou = {
  ...ksConverter,
  createCategorySpecs: (rules: unknown, goods: SourceGoods) =>
    ksConverter.createCategorySpecs(rules, goods).map(asCopied),
}

const wechat = {
  ...sphConverter,
  createCategoryProperties: (attributes: SphAttribute[]) =>
    attributes.map((attribute) => convertAttribute(attribute, { keepsBlanks: true })),
}

export const converters = {
  [platformCode.pinduoduo]: pdd,
  [platformCode.taobao]: taobao,
  [platformCode.jd]: jd,
  [platformCode.douyin]: douyin,
  [platformCode.shopee]: shopeeConverter,
  [platformCode.xiaohongshu]: xhsConverter,
  [platformCode.kuaishou]: kuaishou,
  [platformCode.market]: marketConverter,
  [platformCode.wechat]: wechat,
}
