import type { JdAttribute, JdAttributeRecord, JdFeature } from '../../../src/project/records/jingdong'
import { colours } from '../wares'
import { allFabrics, copyCategories } from './marketTree'

/*
 * JD has the same categories as the market here. Each has a property of every input type. The specs ("sale attributes")
 * are grouped colours and, for clothes and shoes, fixed sizes; the others have "规格" with quantity and unit instead.
 */

export const jdMarket = copyCategories(30_000)

export const inputType = {
  single: 1,
  multiple: 2,
  text: 3,
  year: 4,
  month: 5,
  day: 6,
  number: 7,
  picture: 10,
  cascade: 15,
}

const featuresOf = (features: Record<string, string | number>): JdFeature[] =>
  Object.entries(features).map(([key, value]) => ({ key, fvalue: String(value) }))

/** The id of a value is the attribute's id followed by two digits from 01. */
const attribute = (
  id: number,
  name: string,
  type: number,
  values: string[] = [],
  { isRequired = false, ...features }: { isRequired?: boolean; [key: string]: unknown } = {},
): JdAttribute => ({
  id,
  name,
  isRequired,
  inputType: type,
  features: featuresOf(features as Record<string, number>),
  attrValueList: values.map((value, at) => ({ id: id * 100 + at + 1, name: value, features: [] })),
})

/** Small shops have only the attributes with `isCStore`. */
const requiredEverywhere = { isRequired: true, isCStore: 1 }

const origin: JdAttribute = {
  ...attribute(1010, '产地', inputType.cascade),
  attrValueList: (
    [
      [101011, '广州', 101001],
      [101001, '广东'],
      [101012, '汕头', 101001],
      [101013, '东莞', 101001],
      [101002, '浙江'],
      [101021, '杭州', 101002],
      [101022, '义乌', 101002],
      [101003, '其他'],
    ] as const
  ).map(([id, name, businessParentId]) => ({
    id,
    name,
    features: businessParentId ? featuresOf({ businessParentId }) : [],
  })),
}

export function jdProperties(categoryId: number): JdAttribute[] {
  const { 面料: fabrics, 产地: _origin, ...attrs } = jdMarket.leaf(categoryId).sold[0].attrs
  return [
    ...(fabrics ? [attribute(1001, '面料', inputType.single, allFabrics, requiredEverywhere)] : []),
    ...Object.entries(attrs).map(([name, values], at) =>
      attribute(1100 + at, name, inputType.single, values),
    ),
    attribute(1002, '上市时间', inputType.single, ['春季', '夏季', '秋季', '冬季'], requiredEverywhere),
    attribute(1003, '货号', inputType.text, [], { isCStore: 1 }),
    attribute(1004, '流行元素', inputType.multiple, ['纯色', '印花', '条纹', '刺绣', '拼接'], {
      valCount: 3,
    }),
    attribute(1005, '材质成分', inputType.multiple, ['棉', '聚酯纤维', '氨纶', '锦纶', '羊毛'], {
      inputPercent: 1,
    }),
    attribute(1006, '克重', inputType.number),
    attribute(1007, '上市年份', inputType.year),
    attribute(1008, '上市月份', inputType.month),
    attribute(1009, '生产日期', inputType.day),
    origin,
    attribute(1011, '吊牌图', inputType.picture),
    attribute(1012, '条形码', inputType.text, [], { attrLevel: 1 }),
  ]
}

const colourGroups = Object.entries({ 黑白灰: /[黑白灰银]/, 蓝绿色系: /[蓝青绿茶]/, 红黄色系: /./ })

const colourTemplate = colourGroups.map(([name], group) => ({
  id: 2091 + group,
  name,
  children: Object.entries(colours)
    .map(([name, hex], at) => ({ id: 200_101 + at, name, features: { class: hex } }))
    .filter((colour) => colourGroups.findIndex(([, pattern]) => pattern.test(colour.name)) === group),
}))

/** The rule for a sale attribute's values. The values refer to it by `model`. */
export interface SaleRule {
  attribute: JdAttribute
  model: number
  /** Whether only the listed values are allowed. */
  isLocked?: boolean
  units?: string[]
  template?: unknown[]
}

export function jdSaleRules(categoryId: number): SaleRule[] {
  const { sizes, isWorn } = jdMarket.leaf(categoryId)
  return [
    isWorn
      ? { attribute: attribute(2002, '尺码', inputType.multiple, sizes), model: 3002, isLocked: true }
      : {
          attribute: attribute(2003, '规格', inputType.multiple, sizes),
          model: 3003,
          units: ['件', '个', '套', '包'],
        },
    {
      attribute: attribute(2001, '颜色', inputType.multiple, [], { color: 1 }),
      model: 3001,
      template: colourTemplate,
    },
  ]
}

/** The rules come after the attributes in an entry of their own, as JSON text that contains JSON text. */
export function jdSaleAttributes(categoryId: number): JdAttributeRecord[] {
  const rules = jdSaleRules(categoryId)
  const templates = rules.map(({ attribute, model, isLocked, units, template }) => {
    const properties = {
      id: { type: 'model', enum: [model] },
      unit: units && { enum: units },
      value: template && { enum: [{ preprocessingSaleAttrValTemplateValueList: template }] },
    }
    const items = [{ features: { isLocked: isLocked ? '1' : '0' }, properties }]
    return { valueRules: JSON.stringify({ title: attribute.name, items }) }
  })
  return [...rules.map(({ attribute }) => attribute), { templateData: JSON.stringify(templates) }]
}
