import type { KsProperty } from '../../../src/project/records/kuaishou'
import { copyCategories } from './marketTree'

/*
 * Kuaishou has the same categories as the market here. They differ in the services that they ask for:
 *
 *   clothes  refund rules 4 and 1; 破损包退      童装  refund rules 5 and 4; 破损包退 and 过敏包退
 *   others   refund rules sent as texts; no promises
 */

export const ksMarket = copyCategories(70_000)

/** The id of a value is the property's id followed by two digits from 01. */
const property = (
  propId: number,
  propName: string,
  propInputType: string,
  values: string[] = [],
  more: Partial<KsProperty> = {},
): KsProperty => ({
  propId,
  propName,
  propInputType,
  required: false,
  options: values.map((propValue, at) => ({ propValue, propValueId: propId * 100 + at + 1 })),
  ...more,
})

export const BRAND = 102
export const NO_BRAND = 95038

const pattern = property(220, '图案', 'RADIO', ['纯色', '印花', '条纹', '格纹'], { customInput: true })

const commonProperties = [
  property(210, '适用季节', 'RADIO', ['春季', '夏季', '秋季', '冬季', '四季通用'], { required: true }),
  property(211, '货号', 'TEXT'),
  pattern,
  property(221, '印花工艺', 'RADIO', ['数码印花', '胶印', '烫画'], {
    prePropValues: [{ propId: pattern.propId, propValues: [{ propValueId: 22002 }] }],
  }),
  property(230, '适用场景', 'CHECKBOX', ['日常', '通勤', '约会', '运动', '旅行'], { propValueMaximum: 3 }),
  property(231, '净重', 'TEXT', [], { unitProp: [{ unitPropValueName: 'g' }, { unitPropValueName: 'kg' }] }),
  property(232, '上市时间', 'DATETIME'),
  // These two can only be set in the platform's seller backend.
  property(233, '吊牌图', 'IMAGE'),
  property(234, '质检有效期', 'DATETIMERANGE'),
]

/** Any number but 0 means that the service is promised. */
function services(top: string, isClothing: boolean) {
  const none = { allergyRefund: 0, brokenRefund: 0, freshRotRefund: 0 }
  if (top === '童装') return { ...none, refundRuleList: [5, 4], allergyRefund: 1, brokenRefund: 2 }
  return isClothing
    ? { ...none, refundRuleList: [4, 1], brokenRefund: 1 }
    : { ...none, refundRuleList: ['1', '9', '4'] }
}

export function ksConfig(categoryId: number) {
  const { sold, top } = ksMarket.leaf(categoryId)
  const [{ attrs }] = sold
  return {
    categoryConfig: services(top, '面料' in attrs),
    propConfigs: [
      property(BRAND, '品牌', 'RADIO', [], { required: true }),
      ...Object.entries(attrs).map(([name, values], at) =>
        property(300 + at, name, 'RADIO', values, { required: at === 0 }),
      ),
      ...commonProperties,
    ],
  }
}
