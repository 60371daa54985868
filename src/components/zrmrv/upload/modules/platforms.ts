/** The older converters, like the newer ones except for what this file changes. A new platform needs none of them. */
import type { JdSpecRule, JdValueRule } from '@/project/records/jingdong'
import { platformCode } from '@/project/records/platforms'
import type { SourceGoods, UploadSpec } from '@/project/records/upload'
import type { SphAttribute } from '@/project/records/wechatShop'
import { copySpec } from '../common/spec'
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

/** Specs of the goods have neither `is_lock` nor `property_type` here. */
const withoutLockAndType = ({ property_type: _type, ...spec }: UploadSpec): UploadSpec => withoutLock(spec)

const pdd: typeof pddConverter = {
  ...pddConverter,
  // The specs of the goods never get ids and names from the platform's custom specs.
  createCategorySpecs: (rules, goods) =>
    rules.product_spec_rule.required_spec_details.length > 0
      ? pddConverter.createCategorySpecs(rules, goods)
      : goods.spec.map(copySpec).map(withoutLockAndType),
}

const taobao: typeof tbConverter = {
  // Throws if one field can't be converted.
  createCategoryProperties: (fields) => fields.map(convertField),
  createCategorySpecs: (rules, goods) => tbConverter.createCategorySpecs(rules, goods).map(withoutLock),
}

/** Uses only the rule's ids and units. Later rules overwrite earlier ones. */
function applyRule(spec: UploadSpec, { properties: { id, unit } }: JdValueRule): UploadSpec {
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
      .map((spec, position) => (sale[position].valueRules ?? []).reduce(applyRule, spec))
  },
}

const douyin: typeof dyConverter = {
  ...dyConverter,
  // `is_lock` is false only in specs of the goods.
  createCategorySpecs: (rules, goods) =>
    dyConverter
      .createCategorySpecs(rules, goods)
      .map((spec) => (spec.is_lock === false ? withoutLockAndType(spec) : spec)),
}

const kuaishou = {
  ...ksConverter,
  createCategorySpecs: (rules: unknown, goods: SourceGoods) =>
    ksConverter.createCategorySpecs(rules, goods).map(withoutLockAndType),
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
