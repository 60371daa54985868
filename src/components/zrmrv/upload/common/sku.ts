/** The SKU list: one SKU for each combination of spec values, with its prices and stock. */
import { toRaw } from 'vue'
import { safeEval } from '@/common/formula'
import { add, compare, cut, isPrice, subtract, toAmount } from '@/common/money'
import type { Money } from '@/project/records/common'
import {
  type GoodsSkuRule,
  type SkuSpec,
  type SourceGoods,
  type SourceSku,
  type SpecValue,
  type UploadDatas,
  type UploadRules,
  type UploadSku,
  type UploadSpec,
} from '@/project/records/upload'
import { priceRange, wholesalePrice } from './common'

type PriceRules = Pick<UploadRules, 'goods_sku_rule' | 'sold_price_rule'>

export interface Grid {
  datas: UploadDatas
  goods: SourceGoods
  rules: PriceRules
}

function evaluate(formula: string, values: Record<string, number>): number {
  const result = safeEval(formula, values)
  return Number.isFinite(result) ? result : 0
}

/** The supply price by the user's profit formula; 0 if that fails. */
export const calculateSkuPrice = (price: Money, rule: GoodsSkuRule): number =>
  evaluate(rule.lirun_formula, { 批发价: toAmount(price) })

/** The sale price: at least 1 yuan above the supply price, or equal to it if the platform has no formula for it. */
export function calculateSkuRetailPrice(supplyPrice: Money, rule: GoodsSkuRule): number {
  const supply = toAmount(supplyPrice)
  if (!rule.retail_lirun_formula || supply <= 0) return supply
  const price = evaluate(rule.retail_lirun_formula, { 批发价: supply })
  return subtract(price, supply) < 1 ? add(supply, 1) : price
}

/** All combinations with one value of each spec. The last spec changes fastest. */
export const multiplySkuList = (specs: UploadSpec[]): SpecValue[][] =>
  specs.reduce<SpecValue[][]>(
    (combinations, { list }) => combinations.flatMap((values) => list.map((value) => [...values, value])),
    specs.length > 0 ? [[]] : [],
  )

const textInGoods = (value: SpecValue): string => value.source_value ?? value.value

const keyInGoods = (values: SpecValue[]): string =>
  values
    .map((value, index) => ({ text: textInGoods(value), position: value.source_position ?? index }))
    .sort((one, other) => one.position - other.position)
    .map(({ text }) => text)
    .join('_')

const withoutBlanks = (keyName: string): string => keyName.replace(/\s/g, '')

const partsOf = (keyName: string): string[] => withoutBlanks(keyName).split('_')

/** The same text for every order and spacing of the values in a key name. */
const sortKeyName = (keyName: string): string => partsOf(keyName).sort().join('#')

/** Finds combinations of spec values among the SKUs of the goods. */
function createLookup(goods: SourceGoods) {
  // Reversed, so that the first of two SKUs with the same key is kept.
  const skusBy = (keyOf: (keyName: string) => string) =>
    new Map(goods.sku_list.map((sku) => [keyOf(sku.key_name), sku] as const).reverse())
  const inOrder = skusBy(withoutBlanks)
  const inAnyOrder = skusBy(sortKeyName)
  const inStock = goods.sku_list.filter((sku) => sku.store_count).map((sku) => partsOf(sku.key_name))
  const soldOut = goods.sku_list.filter((sku) => !sku.store_count).map((sku) => partsOf(sku.key_name))

  return {
    /** Tries the order of the goods first: if two specs have the same values, "M_L" and "L_M" are different SKUs. */
    find(values: SpecValue[]): SourceSku | undefined {
      const key = keyInGoods(values)
      return inOrder.get(withoutBlanks(key)) ?? inAnyOrder.get(sortKeyName(key))
    },
    /** Whether all SKUs with these values are sold out. The values can be only some of a SKU's. */
    isSoldOut(values: SpecValue[]): boolean {
      const wanted = partsOf(keyInGoods(values))
      const hasAll = (parts: string[]) => wanted.every((part) => parts.includes(part))
      return soldOut.some(hasAll) && !inStock.some(hasAll)
    },
  }
}

/** The `specs` of a SKU that combines these values. */
export const skuSpecs = (specs: UploadSpec[], values: { value: string }[]): SkuSpec[] =>
  specs.map((spec, index) => ({
    spec_id: spec.spec_id,
    spec_name: spec.spec_name,
    value_id: values.length === 1 ? 0 : -1,
    value: values[index]?.value ?? '',
    unit_num: spec.unit_num ?? 0,
    unit_value: spec.unit_value ?? '',
  }))

/** Without a `source` (the goods don't have this combination) the SKU gets the highest price of the goods. */
function createSku(
  { datas, goods, rules }: Grid,
  values: SpecValue[],
  isSoldOut: boolean,
  source?: SourceSku,
): UploadSku {
  const rule = rules.goods_sku_rule
  const key_name = values.map(({ value }) => value).join('_')
  const price = source ? wholesalePrice(source) : rule.max_price
  const sku_d_price = calculateSkuPrice(price, rule)
  return {
    key_name,
    price,
    sku_d_price,
    sku_price: calculateSkuRetailPrice(sku_d_price, rule),
    store_count: isSoldOut ? 0 : rule.store_count,
    sku_code: source ? source.sku_code : `${goods.shop_name}#${goods.goods_sn}#${key_name}`,
    specs: skuSpecs(datas.spec_list, values),
    image: values[0]?.image ?? '',
    status: '',
  }
}

function setSkus({ datas, rules }: Grid, skus: UploadSku[]): void {
  datas.sku_list = skus
  statisticsSkuInfo(datas, rules)
}

/** Creates all SKUs anew, with the prices and the stock of the goods. */
export function initSkus(grid: Grid): void {
  const { datas, goods } = grid
  const lookup = createLookup(goods)
  const skus = multiplySkuList(datas.spec_list).map((values, index) => {
    // A single spec has one value for each SKU of the goods, in the same order (see `matchSpacValue`).
    const own = values.length === 1 ? goods.sku_list[index] : undefined
    if (own) return { ...createSku(grid, values, !own.store_count, own), key_name: own.key_name }
    const source = lookup.find(values)
    return createSku(grid, values, source ? !source.store_count : lookup.isSoldOut(values), source)
  })
  setSkus(grid, skus)
}

/** Call it after a spec value was added or removed. The remaining SKUs keep what the user has set. */
export function updateSkuListBySpecValue(grid: Grid): void {
  const { datas, goods } = grid
  // A new spec changes the SKUs only when it has its first value.
  if (datas.spec_list.some(({ list }) => list.length === 0)) return
  const lookup = createLookup(goods)
  const keyOf = (values: { value: string }[]) => JSON.stringify(values.map(({ value }) => value))
  const present = new Map(datas.sku_list.map((sku) => [keyOf(sku.specs), sku]))
  const specsBefore = datas.sku_list[0]?.specs.length
  const skus = multiplySkuList(datas.spec_list).map((values): UploadSku => {
    const kept = present.get(keyOf(values.slice(0, specsBefore)))
    if (kept?.specs.length === values.length) return { ...kept, status: '' }
    const added = createSku(grid, values, lookup.isSoldOut(values))
    if (!kept) return added
    const { price, sku_d_price, sku_price, store_count } = kept
    return { ...added, price, sku_d_price, sku_price, store_count }
  })
  setSkus(grid, skus)
}

/** Call it after a spec was removed. Creates all SKUs anew, unless the spec had no values. */
export function updateSkuListBySpecs(grid: Grid, removed: Pick<UploadSpec, 'list'>): void {
  const { datas, goods } = grid
  if (removed.list.length === 0 && datas.sku_list.length > 0) return updateSkuListBySpecValue(grid)
  const lookup = createLookup(goods)
  const skus = multiplySkuList(datas.spec_list).map((values) => {
    const isSoldOut = lookup.isSoldOut(values)
    if (values.length > 1) return createSku(grid, values, isSoldOut, lookup.find(values))
    const sku = createSku(grid, values, isSoldOut)
    return { ...sku, sku_code: `${goods.shop_name}#${sku.key_name}` }
  })
  setSkus(grid, skus)
}

/** Call it after the picture of a value of the first spec has changed: sets it in the SKUs with this value. */
export function updateGoodsSkuImage(datas: Pick<UploadDatas, 'sku_list'>, { value, image }: SpecValue): void {
  for (const sku of datas.sku_list) if (sku.specs[0]?.value === value) sku.image = image
}

/** The lowest and the highest sale price. */
export function priceLimits(skus: UploadSku[]): [min: number, max: number] {
  let min = 0
  let max = 0
  for (const sku of skus) {
    const price = toAmount(sku.sku_price)
    // 0 means that no price was found yet.
    if (min === 0 || min > price) min = price
    if (max === 0 || max < price) max = price
  }
  return [min, max]
}

/** Call it after any change of SKUs: sets the total stock, the price range and, if that has changed, the sold price. */
export function statisticsSkuInfo(datas: UploadDatas, rules: Pick<UploadRules, 'sold_price_rule'>): void {
  // Reading hundreds of SKUs is several times faster without Vue's proxies.
  const skus = toRaw(datas.sku_list).map(toRaw)
  const stock = skus.reduce((sum, sku) => sum + (Number(sku.store_count) || 0), 0)
  const [min, max] = priceLimits(skus)
  const formula = rules.sold_price_rule.price_formula
  if (min !== datas.min_price || max !== datas.max_price || datas.sold_price === '')
    datas.sold_price = cut(formula ? evaluate(formula, { 最高价: max }) : max)
  datas.store_count = stock
  datas.min_price = min
  datas.max_price = max
  datas.between_price = priceRange(min, max)
}

/** Sets each SKU's `status`. Returns whether no SKU has an error. */
export function checkSkuInfo(skus: UploadSku[]): boolean {
  for (const sku of skus) {
    if (!(Math.trunc(sku.store_count) >= 0 && isPrice(sku.sku_price))) sku.status = 'error'
    else sku.status = compare(sku.sku_price, sku.price) < 0 ? 'warning' : ''
  }
  return skus.every(({ status }) => status !== 'error')
}
