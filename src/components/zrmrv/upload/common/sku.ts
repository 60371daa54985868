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
  type UploadDatas,
  type UploadRules,
  type UploadSku,
  type UploadSpec,
  type UploadSpecValue,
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

/** The supply price by the user's profit formula; 0 if that fails, and without a wholesale price. */
export const calculateSkuPrice = (price: Money, rule: GoodsSkuRule): number =>
  isPrice(price) ? evaluate(rule.lirun_formula, { 批发价: toAmount(price) }) : 0

/** The sale price: at least 1 yuan above the supply price, or equal to it if the platform has no formula for it. */
export function calculateSkuRetailPrice(supplyPrice: Money, rule: GoodsSkuRule): number {
  const supply = toAmount(supplyPrice)
  if (!rule.retail_lirun_formula || supply <= 0) return supply
  const price = evaluate(rule.retail_lirun_formula, { 批发价: supply })
  return subtract(price, supply) < 1 ? add(supply, 1) : price
}

/** All combinations with one value of each spec. The last spec changes fastest. */
export const multiplySkuList = (specs: UploadSpec[]): UploadSpecValue[][] =>
  specs.reduce<UploadSpecValue[][]>(
    (combinations, { list }) => combinations.flatMap((values) => list.map((value) => [...values, value])),
    specs.length > 0 ? [[]] : [],
  )

/** The values in a key name. A value that contains "_" itself counts as several. */
const partsOf = (keyName: string): string[] => keyName.replace(/\s/g, '').split('_')

/** Whether the parts contain all the wanted ones, in the same order. */
function containsAll(parts: string[], wanted: string[]): boolean {
  let found = 0
  for (const part of parts) if (part === wanted[found]) found++
  return found === wanted.length
}

/** Says what the market has for a combination of spec values. */
function createLookup({ datas, goods }: Pick<Grid, 'datas' | 'goods'>) {
  const specOfPart = new Map(
    goods.spec
      .flatMap(({ list }, position) =>
        list.flatMap(({ value }) => partsOf(value)).map((part) => [part, position] as const),
      )
      .reverse(),
  )
  const positionOf = (part: string): number => specOfPart.get(part) ?? goods.spec.length
  /** Key names can list the values in another order than the specs of the goods. */
  const sorted = (parts: string[]): string[] =>
    parts.sort((one, other) => positionOf(one) - positionOf(other))

  const skus = goods.sku_list.map((sku) => ({ sku, parts: sorted(partsOf(sku.key_name)) }))
  const inStock = skus.filter(({ sku }) => sku.store_count)
  const known = new Set([...specOfPart.keys(), ...skus.flatMap(({ parts }) => parts)])
  // Reversed, so that the first of two SKUs with the same values is kept.
  const byParts = new Map(skus.map(({ sku, parts }) => [parts.join('_'), sku] as const).reverse())

  /**
   * The values as the goods name them, in the order of the goods' specs. The specs are sorted before their values, since
   * two specs can have the same values.
   */
  function partsInGoods(values: UploadSpecValue[]): string[] {
    const texts = datas.spec_list.map(({ source_position, source_names }, index) => {
      const { value } = values[index]
      return { text: source_names?.[value] ?? value, position: source_position ?? index }
    })
    texts.sort((one, other) => one.position - other.position)
    return sorted(texts.flatMap(({ text }) => partsOf(text)))
  }

  /** The SKU of the goods with exactly these values. */
  const find = (values: UploadSpecValue[]): SourceSku | undefined =>
    byParts.get(partsInGoods(values).join('_'))

  return {
    find,
    /**
     * Whether the SKU with these values is in stock. If the goods have none: whether one in stock has all values that they
     * know, since the seller can have invented the others.
     */
    canDeliver(values: UploadSpecValue[]): boolean {
      const own = find(values)
      if (own) return Boolean(own.store_count)
      const wanted = partsInGoods(values).filter((part) => known.has(part))
      return inStock.some(({ parts }) => containsAll(parts, wanted))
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

/** The prices and the stock that a SKU has until the user sets others. */
export function usualSkuValues(
  { price, is_sold_out }: Pick<UploadSku, 'price' | 'is_sold_out'>,
  rule: GoodsSkuRule,
): Pick<UploadSku, 'sku_d_price' | 'sku_price' | 'store_count'> {
  const sku_d_price = calculateSkuPrice(price, rule)
  return {
    sku_d_price,
    sku_price: calculateSkuRetailPrice(sku_d_price, rule),
    store_count: is_sold_out ? 0 : rule.store_count,
  }
}

/** Creates the SKU for a combination. Without a `source` it gets the highest price of the goods. */
function createSku(
  { datas, goods, rules }: Grid,
  lookup: ReturnType<typeof createLookup>,
  values: UploadSpecValue[],
  source?: SourceSku,
): UploadSku {
  const rule = rules.goods_sku_rule
  const key_name = values.map(({ value }) => value).join('_')
  const price = source ? wholesalePrice(source) : rule.max_price
  const is_sold_out = !lookup.canDeliver(values)
  return {
    key_name,
    price,
    ...usualSkuValues({ price, is_sold_out }, rule),
    is_sold_out,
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

/** Creates all SKUs anew, with the prices of the goods. */
export function initSkus(grid: Grid): void {
  const lookup = createLookup(grid)
  const skus = multiplySkuList(grid.datas.spec_list).map((values) => {
    const source = lookup.find(values)
    const sku = createSku(grid, lookup, values, source)
    return source && values.length === 1 ? { ...sku, key_name: source.key_name } : sku
  })
  setSkus(grid, skus)
}

/** Call it after a spec value was added or removed. The remaining SKUs keep what the user has set. */
export function updateSkuListBySpecValue(grid: Grid): void {
  const { datas } = grid
  // A new spec changes the SKUs only when it has its first value.
  if (datas.spec_list.some(({ list }) => list.length === 0)) return
  const lookup = createLookup(grid)
  const keyOf = (values: { value: string }[]) => JSON.stringify(values.map(({ value }) => value))
  const present = new Map(datas.sku_list.map((sku) => [keyOf(sku.specs), sku]))
  const specsBefore = datas.sku_list[0]?.specs.length
  const skus = multiplySkuList(datas.spec_list).map((values): UploadSku => {
    const kept = present.get(keyOf(values.slice(0, specsBefore)))
    if (kept?.specs.length === values.length) return { ...kept, status: '' }
    const added = createSku(grid, lookup, values)
    if (!kept) return added
    const { price, sku_d_price, sku_price, store_count } = kept
    return { ...added, price, sku_d_price, sku_price, store_count: added.is_sold_out ? 0 : store_count }
  })
  setSkus(grid, skus)
}

/** Call it after a spec was removed. Creates all SKUs anew, unless the spec had no values. */
export function updateSkuListBySpecs(grid: Grid, removed: Pick<UploadSpec, 'list'>): void {
  const { datas, goods } = grid
  if (removed.list.length === 0 && datas.sku_list.length > 0) return updateSkuListBySpecValue(grid)
  const lookup = createLookup(grid)
  const skus = multiplySkuList(datas.spec_list).map((values) => {
    if (values.length > 1) return createSku(grid, lookup, values, lookup.find(values))
    const sku = createSku(grid, lookup, values)
    return { ...sku, sku_code: `${goods.shop_name}#${sku.key_name}` }
  })
  setSkus(grid, skus)
}

/** Call it after the picture of a value of the first spec has changed: sets it in the SKUs with this value. */
export function updateGoodsSkuImage(
  datas: Pick<UploadDatas, 'sku_list'>,
  { value, image }: UploadSpecValue,
): void {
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
