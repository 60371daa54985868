/*
 * Builds what an item of a category has to contain: `propertiesOf` gives its properties and
 * `schemaOf` its other fields. Both look at the goods sold in the category through `market.leaf`,
 * which refuses a category with children. All of it consists of plain `Field` objects, and only
 * `asSent` turns them into the platform's nesting. Most value ids are computed from positions in
 * lists, so inserting a name in the middle changes the ids after it.
 */
import type { OutsideShop } from '../outsideShops'
import { colours } from '../wares'
import { copyCategories } from './marketTree'

/*
 * Taobao has the same categories as the market here. They differ in what they ask for:
 *
 *   clothes   materials, grouped sizes, a size chart      女装      also a search title and picture for each SKU
 *   shoes     grouped sizes                               数码周边  a 3C certificate
 *   others    have no specs
 *
 * In all of them some values of 图案 lead to further properties, and the brand 云裳 has an additional one.
 */

export const market = copyCategories(50_000_000)

interface Rule {
  name: string
  value: string
  'depend-group'?: { 'depend-express': { fieldId: string; value: string }[] }
}

/** A field of the item schema. `asSent` adds the nesting that the platform's XML has. */
export interface Field {
  id: string
  name: string
  type: string
  rules?: Rule[]
  options?: { value: string; displayName: string }[]
  /**
   * The parts of a complex field, or the columns of one row in a multiComplex field.
   */
  fields?: Field[]
  property?: object
}

/**
 * ['a'] becomes 'a', while an empty list stays a list.
 */
const oneOrList = <Item>(items: Item[]) => (items.length === 1 ? items[0] : items)

/** As the platform sends it, where a list with one entry is sent as that entry alone. */
export const asSent = ({ rules, options, fields, property, ...plain }: Field): object => ({
  ...plain,
  ...(rules && { rules: { rule: oneOrList(rules) } }),
  ...(options && { options: { option: oneOrList(options) } }),
  ...(fields && { fields: { field: oneOrList(fields.map(asSent)) } }),
  ...(property && { properties: { property } }),
})

/**
 * One shared object: `isRequired` compares by identity, so a copy with the same name and value
 * would not make a field required.
 */
const required: Rule = { name: 'requiredRule', value: 'true' }
/**
 * Only announces child properties. Which ones they are is decided by `children`, so both have to
 * be changed together.
 */
const opensChildren: Rule = { name: 'devTipRule', value: '该属性有子属性' }

export const isRequired = ({ rules = [] }: Field) => rules.includes(required)

const field = (id: string, name: string, type: string, more: Partial<Field> = {}): Field => ({
  id,
  name,
  type,
  ...more,
})

/**
 * Ids count up from `first` and are texts, as sent choices are compared as texts. `choice` starts
 * at number * 100 + 1: p-20603 has 2060301, 2060302 and 2060303. A list with more than 100 names
 * would run into the ids of the next number.
 */
const optionsOf = (first: number, names: string[]) =>
  names.map((displayName, at) => ({ value: String(first + at), displayName }))

/** The id of a value is the property's number followed by two digits from 01. */
const choice = (number: number, name: string, values: string[], more: Partial<Field> = {}) =>
  field(`p-${number}`, name, 'singleCheck', { options: optionsOf(number * 100 + 1, values), ...more })

/**
 * Unlike in `choice`, `more` extends the inner `property` and not the field itself.
 */
const measured = (number: number, name: string, unit: string, more: object) =>
  field(`p-${number}`, name, 'input', { property: { unitNames: { unitName: { value: unit } }, ...more } })

/**
 * Has no options; the ids that are allowed are in `brandIds`.
 */
export const brand = field('p-20000', '品牌', 'singleCheck', { rules: [required] })

const FIBRES = ['棉', '聚酯纤维', '氨纶', '粘胶纤维', '锦纶', '羊毛', '亚麻', '桑蚕丝']

/**
 * Each row is a fibre and its share. `checkProperty` in taobao.ts finds the shares by the id
 * `material_prop_content` and wants them to add up to 100, so that id must stay the same in both
 * places.
 */
const materials = field('p-149422948', '材质成分', 'multiComplex', {
  rules: [{ name: 'maxInputNumRule', value: '5' }],
  fields: [
    field('material_prop_name', '材质', 'singleCheck', {
      options: FIBRES.map((name) => ({ value: name, displayName: name })),
    }),
    field('material_prop_content', '含量(%)', 'input', {
      rules: [
        {
          name: 'disableRule',
          value: 'true',
          'depend-group': { 'depend-express': [{ fieldId: 'material_prop_name', value: '其他' }] },
        },
      ],
    }),
  ],
})

/**
 * Alternates a label and an input, with an operator before each label but the first: 长, input, ×,
 * 宽, input, ×, 高, input.
 */
const sides = ['长', '宽', '高'].flatMap((text, at) => [
  ...(at > 0 ? [{ type: 'operator', text: '×' }] : []),
  { type: 'text', text },
  { type: 'input' },
])

const commonProperties = [
  field('p-13021751', '货号', 'input', { rules: [{ name: 'maxLengthRule', value: '40' }] }),
  choice(122216345, '适用季节', ['春季', '夏季', '秋季', '冬季'], { rules: [required] }),
  choice(20603, '图案', ['纯色', '印花', '条纹'], { rules: [opensChildren] }),
  choice(34272, '流行元素', ['刺绣', '拼接', '字母', '口袋', '抽绳', '做旧'], { type: 'multiCheck' }),
  measured(147956252, '净重', 'kg', { precision: { value: '2' }, tip: { value: '不含包装的重量' } }),
  measured(148242406, '包装尺寸', 'cm', { precision: { value: '0' }, formats: { format: sides } }),
  measured(8560225, '上市时间', '年月', { taoSirType: { value: 'date' } }),
]

/**
 * One field for both patterns below, so it keeps its id whichever of them is chosen.
 */
const place = choice(20612, '图案位置', ['前胸', '后背', '满身'])

/** Properties that depend on a value of another one, by "<id of that property> <id of the value>". */
const children: Record<string, Field[] | undefined> = {
  'p-20603 2060302': [choice(20610, '印花工艺', ['数码印花', '胶印', '烫画'], { rules: [required] }), place],
  'p-20603 2060303': [choice(20611, '条纹方向', ['横条纹', '竖条纹']), place],
}

/**
 * The keys contain computed ids: 印花 is second in the list of 图案 and thus 2060302. Reordering that
 * list would attach the children to the wrong pattern. Values without children, like 纯色, give an
 * empty list.
 */
export const childrenOf = (property: string, value: string) => children[`${property} ${value}`] ?? []

/** 云裳 */
const BRAND_WITH_SERIES = 46004

export function propertiesOf(categoryId: number, brandId: number): Field[] {
  // The first ware stands for the whole category, so a category needs at least one. 面料 is taken
  // out because `materials` replaces it.
  const { 面料: fabrics, ...attrs } = market.leaf(categoryId).sold[0].attrs
  // An attribute that is also a common property is left out, or it would be asked for twice. The
  // rest are numbered from p-30000 in each category, so the same id can be another property
  // elsewhere. The first of them is required.
  const own = Object.entries(attrs).filter(([name]) => !commonProperties.some((one) => one.name === name))
  return [
    brand,
    ...(fabrics ? [materials] : []),
    ...own.map(([name, values], at) => choice(30_000 + at, name, values, at ? {} : { rules: [required] })),
    ...commonProperties,
    ...(brandId === BRAND_WITH_SERIES ? [choice(20620, '系列', ['经典系列', '轻奢系列'])] : []),
  ]
}

export const needsCertificate = (categoryId: number) => market.leaf(categoryId).top === '数码周边'

/**
 * `check` in taobao.ts reads the certificate number from the first entry in here, so a further
 * field would have to come after it.
 */
export const qualification = field('qualification', '商品资质', 'complex', {
  fields: [field('org_auth_tri_c_code', '3C证书编号', 'input')],
})

/**
 * The ids follow the order of `colours`, from 162720701.
 */
const colourSpec = choice(1627207, '颜色分类', Object.keys(colours), {
  type: 'multiCheck',
  rules: [{ name: 'tipRule', value: '该属性支持自定义输入' }],
})

function sizeSpec(usual: string[]): Field {
  // Each group has its own block of 100 value ids. 通用 is group 27001 with sizes from 28301; 中国号型
  // is 27002 with sizes from 28401, so 160/84A is 28402.
  const groups = Object.entries({
    通用: usual,
    中国号型: ['155/80A', '160/84A', '165/88A', '170/92A'],
  })
  const names = groups.map(([name]) => name)
  return field('p-20509', '尺码', 'complex', {
    fields: [
      field('p-20509_group', '尺码分组', 'singleCheck', { options: optionsOf(27001, names) }),
      field('p-20509_values', '尺码', 'complex', {
        fields: groups.map(([name, sizes], at) =>
          field(`p-20509_${27001 + at}`, name, 'multiCheck', { options: optionsOf(28301 + 100 * at, sizes) }),
        ),
      }),
    ],
  })
}

/**
 * Its presence in the schema is what makes `checkSales` ask for at least one row.
 */
const sizeChart = field('sizeMapping', '设置尺码表', 'multiComplex', {
  rules: [required],
  fields: [
    field('sizeMapping_p-20509', '尺码', 'complex', { rules: [required] }),
    field('sizeMapping_shengao', '身高', 'input'),
    field('sizeMapping_tizhong', '体重', 'input'),
    field('sizeMapping_xiongwei', '胸围', 'input'),
  ],
})

/**
 * The shop's id is part of each value: shop 21 would have 21001 to 21007. A category of another
 * shop is therefore not found in the list and is refused.
 */
export const shopCategories = ({ id }: OutsideShop) =>
  optionsOf(id * 1000 + 1, ['当季新品', '热卖推荐', '上装', '下装', '裙装', '鞋包配饰', '清仓特惠'])

export function schemaOf(categoryId: number, shop: OutsideShop): Field[] {
  const { sold, top, sizes, isWorn } = market.leaf(categoryId)
  // Narrower than `isWorn`, which includes shoes: they get sizes and colours but no size chart.
  const isClothing = '面料' in sold[0].attrs
  const sale = isWorn ? [sizeSpec(sizes), colourSpec] : []
  // The same ids as in `saleProp`, but with a single choice, as a SKU has one value for each spec.
  // `checkSales` matches the two by id.
  const props = sale.map(({ id, name }) => field(id, name, 'singleCheck'))
  return [
    field('title', '宝贝标题', 'input', { rules: [required] }),
    field('shopcat', '店铺中分类', 'multiCheck', { options: shopCategories(shop) }),
    field('saleProp', '销售属性', 'complex', { fields: sale }),
    field('sku', '宝贝销售规格', 'multiComplex', {
      fields: [
        field('skuPrice', '价格(元)', 'input'),
        field('skuStock', '数量(件)', 'input'),
        field('props', '属性对', 'complex', { fields: [...props, field('custom', '自定义属性', 'input')] }),
        ...(top === '女装'
          ? [field('skuTitle', 'SKU搜索标题', 'complex'), field('skuPicture', 'SKU搜索主图', 'complex')]
          : []),
      ],
    }),
    ...(isClothing ? [sizeChart] : []),
  ]
}
