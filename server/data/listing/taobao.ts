/*
 * Reads a product sent as nested entries and refuses it at the first rule it breaks. Small readers
 * turn missing entries into empty lists or texts, so the checks can chain them without testing
 * each level. `check` passes the top fields to one helper per subject; what a category asks for
 * comes from `propertiesOf` and `schemaOf`, and entries are matched to it by `id`. Nothing is
 * stored between calls.
 */
import type { TbChoice, TbEntry, TbProduct } from '../../../src/project/records/taobao'
import { refuse } from '../../reply'
import { sumOf } from '../lists'
import type { OutsideShop } from '../outsideShops'
import type { Owner } from '../owner'
import {
  addUpTo100,
  checkCombinations,
  checkPictures,
  checkPricesAndStock,
  checkTitle,
  freightTemplate,
  refuseUnlisted,
} from './checks'
import { brandIds, type ListingPlatform } from './platform'
import {
  brand,
  childrenOf,
  type Field,
  isRequired,
  market,
  needsCertificate,
  propertiesOf,
  schemaOf,
  shopCategories,
} from './taobaoCategories'

/** "其它/other" */
const OTHER_BRAND = 29534

const find = (entries: TbEntry[], id: string) => entries.find((entry) => entry.id === id)
/**
 * `field` may be a single entry or a list; wrapping and `flat` make both a list.
 */
const childrenOfEntry = (entry?: TbEntry): TbEntry[] => [entry?.['complex-value']?.field ?? []].flat()
const rowsOf = (entry?: TbEntry): TbEntry[][] => (entry?.['complex-values'] ?? []).map(({ field }) => field)

/** Refuses typed values that are not sent as a text. */
function textOf(entry?: TbEntry): string {
  // A missing entry reads as an empty text, which `Number` turns into 0. The numeric checks below
  // therefore see 0 and not NaN.
  const value = entry?.value ?? ''
  return typeof value === 'string' ? value : refuse(`${entry?.id}:类型不正确`)
}

/**
 * Several choices are nested in `values.value`, a single one is in `value` itself. Both end up as
 * a list.
 */
const choicesOf = (entry?: TbEntry) => (entry?.values?.value ?? [entry?.value ?? []].flat()) as TbChoice[]
const idsOf = (entry?: TbEntry) => choicesOf(entry).map(({ value }) => String(value))

function checkProperty(property: Field, sent: TbEntry[]) {
  const { id, name, type, options } = property
  const entry = find(sent, id)
  if (!entry) return isRequired(property) ? refuse(`${id}:${name}不能为空`) : undefined
  if (entry.type !== type) refuse(`${id}:类型不正确`)

  // Only rows that have a share are counted, so a property without shares skips the sum. Rows with
  // 80 and 20 pass.
  const shares = rowsOf(entry).flatMap((row) => find(row, 'material_prop_content') ?? [])
  if (shares.length && !addUpTo100(shares.map(textOf))) refuse(`${id}:材质含量之和必须等于100`)

  for (const chosen of options ? idsOf(entry) : []) {
    if (!options?.some(({ value }) => value === chosen)) refuseUnlisted(id)
    // Child properties are sent beside their parent, not inside it, so the same `sent` is
    // searched. Choosing 2060302 for p-20603, for example, makes p-20610 required.
    for (const child of childrenOf(id, chosen)) checkProperty(child, sent)
  }
}

function checkProperties(sent: TbEntry[], categoryId: number) {
  // Read before the loop because the brand decides which properties are asked for. Without a brand
  // this is NaN, and the loop refuses the missing entry.
  const brandId = Number(idsOf(find(sent, brand.id))[0])
  for (const property of propertiesOf(categoryId, brandId)) checkProperty(property, sent)
  // The brand field has no options, so `checkProperty` can't tell whether its value exists.
  if (brandId !== OTHER_BRAND && !brandIds.includes(brandId)) refuseUnlisted(brand.id)
}

/** Sizes are grouped: their values are two levels further down. */
const specValues = (spec: TbEntry): TbChoice[] =>
  spec.type === 'multiCheck' ? choicesOf(spec) : childrenOfEntry(spec).flatMap(specValues)

function checkSales(fields: TbEntry[], schema: Field[]) {
  const specs = childrenOfEntry(find(fields, 'saleProp'))
  for (const { id, name, type } of schema.find(({ id }) => id === 'saleProp')?.fields ?? [])
    if (find(specs, id)?.type !== type) refuse(`${id}:销售属性${name}不能为空`)

  const skus = rowsOf(find(fields, 'sku')).map((row) => ({
    price: Number(textOf(find(row, 'skuPrice'))),
    stock: Number(textOf(find(row, 'skuStock'))),
    values: specs.map((spec) => {
      // A SKU has one value for each spec, found by the spec's id. It must be among the values
      // chosen in `saleProp`. Going through `specs` gives the values of all SKUs the same order,
      // whatever order they were sent in.
      const [id] = idsOf(childrenOfEntry(find(row, 'props')).find((prop) => prop.id === spec.id))
      return specValues(spec).some(({ value }) => value === id) ? id : refuse('sku的属性值不在销售属性中')
    }),
  }))
  checkCombinations(skus.map(({ values }) => values))
  checkPricesAndStock(skus)
  if (Number(textOf(find(fields, 'quantity'))) !== sumOf(skus, ({ stock }) => stock))
    refuse('总数量必须等于各sku数量之和')
  const prices = skus.map(({ price }) => price)
  const price = Number(textOf(find(fields, 'price')))
  // The price has two decimals, while those of SKUs can have more: allow the rounding.
  if (!(price > Math.min(...prices) - 0.01 && price <= Math.max(...prices)))
    refuse('一口价必须在sku价格区间内')

  // Only the schema of clothes has this field; for other goods a missing chart is fine.
  if (schema.some(({ id }) => id === 'sizeMapping') && !rowsOf(find(fields, 'sizeMapping')).length)
    refuse('sizeMapping:尺码表不能为空')
}

function checkMedia(fields: TbEntry[], shop: OutsideShop, owner: Owner) {
  const wireless = textOf(find(fields, 'wirelessDesc'))
  // The match is greedy and `s` lets it cross line breaks. It runs to the last closing tag, so a
  // second text block ends up inside `text` and is refused for its `<`.
  const [, text = ''] = /<txt[^>]*>(.*)<\/txt>/s.exec(wireless) ?? []
  if (/<|&(?!amp;|lt;|gt;)/.test(text)) refuse('wirelessDesc:XML格式不正确')
  checkPictures(owner, shop, {
    main: childrenOfEntry(find(fields, 'images')).map(textOf),
    detail: [...wireless.matchAll(/<img>(.*?)<\/img>/g)].map(([, address]) => address),
    other: childrenOfEntry(find(fields, 'saleProp'))
      .flatMap(specValues)
      .flatMap(({ img }) => img ?? []),
  })
}

/** The field that a freight template needs, by its `template_valuation`. */
const measures: Record<number, string | undefined> = { 1: 'deliverWeight', 3: 'deliverVolumn' }

function checkShop(fields: TbEntry[], shop: OutsideShop) {
  const template = freightTemplate(shop, textOf(childrenOfEntry(find(fields, 'tbExtractWay'))[0]))
  const measure = measures[template.template_valuation]
  // Weight or volume is only needed if the template charges by it. A missing one reads as 0 and is
  // refused.
  if (measure && !(Number(textOf(find(fields, measure))) > 0)) refuse(`${measure}:运费模板需要此项`)
  const own = shopCategories(shop).map(({ value }) => value)
  if (!idsOf(find(fields, 'shopcat')).every((id) => own.includes(id))) refuse('shopcat:店铺分类不存在')
}

export const taobao: ListingPlatform = {
  tree: market.tree,
  categoryOf: market.categoryOf,
  addressField: 'image_url',
  needsFolder: true,

  check({ typeIds, goodsInfo }: Partial<TbProduct>, shop, owner) {
    const categoryId = Number(typeIds)
    const fields = goodsInfo?.field ?? []
    checkTitle(textOf(find(fields, 'title')))
    checkShop(fields, shop)
    // The first step that looks up the category: `propertiesOf` refuses an id that isn't a leaf,
    // so the steps below can rely on it.
    checkProperties(childrenOfEntry(find(fields, 'catProp')), categoryId)
    if (needsCertificate(categoryId) && !textOf(childrenOfEntry(find(fields, 'qualification'))[0]))
      refuse('qualification:3C证书编号不能为空')
    checkSales(fields, schemaOf(categoryId, shop))
    checkMedia(fields, shop, owner)
  },
}
