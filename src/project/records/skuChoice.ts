import type { GoodsDetails, ShownSpec, ShownValue, SkuItem } from './goods'
import { isInStock, isOffShelf, isSameSku, picturesFirst, skuHasValue } from './goodsRules'

/** What is chosen in the SKU popup. Never changed in place: each tap makes a new one. */
export interface SkuChoice {
  /** As shown, each with its chosen value in `selectItem`. */
  specList: ShownSpec[]
  /** The SKU with the chosen values. Undefined for goods off the shelf. */
  selectSkuItem?: SkuItem
  /** The SKUs in stock. */
  sku_list: SkuItem[]
  /** If some SKUs are out of stock, the first two specs hide their unavailable values. */
  hidesUnavailable: boolean
}

type Wanted = Partial<ShownValue> | undefined

/**
 * Chooses a value in each spec, from first to last: the wanted one if a SKU in stock combines it with the values chosen
 * before, else the first for which there is such a SKU.
 */
function chooseValues(choice: SkuChoice, wanted: Wanted[]): SkuChoice {
  let fitting = choice.sku_list
  const specList = choice.specList.map((spec, index) => {
    const hides = choice.hidesUnavailable && index < 2
    const data = spec.data.map((value): ShownValue => {
      const isUnavailable = !fitting.some((sku) => skuHasValue(sku, value))
      return { ...value, isUnavailable, disable: isUnavailable && hides }
    })
    const available = data.filter(({ isUnavailable }) => !isUnavailable)
    const selectItem = available.find(({ value_id }) => value_id === wanted[index]?.value_id) ?? available[0]
    if (selectItem) fitting = fitting.filter((sku) => skuHasValue(sku, selectItem))
    return { ...spec, data, selectItem: selectItem ?? {} }
  })
  return { ...choice, specList, selectSkuItem: fitting[0] }
}

/**
 * What is chosen when the SKU popup opens: the first SKU in stock. `last` is the SKU that was chosen before the goods
 * were loaded again. It stays chosen if it is still in stock.
 */
export function startSkuChoice(goods: GoodsDetails, last?: SkuItem): SkuChoice {
  const isOff = isOffShelf(goods)
  const choice: SkuChoice = {
    specList: picturesFirst(goods.spec_list).map((spec) => ({ ...spec, selectItem: {} })),
    sku_list: goods.sku_list.filter(isInStock),
    hidesUnavailable: !isOff && goods.store_count !== 1,
  }
  if (isOff) return choice
  const start = choice.sku_list.find((sku) => last && isSameSku(sku.key, last.key)) ?? choice.sku_list[0]
  return chooseValues(
    choice,
    choice.specList.map((spec) => spec.data.find((value) => start && skuHasValue(start, value))),
  )
}

/**
 * The choice after a tap on a value. Specs before the tapped one keep their values. Those after it keep theirs if a SKU
 * in stock has this combination, else they change to the first value that gives one. If no SKU in stock combines the
 * tapped value with those before it, nothing changes.
 */
export function chooseSpecValue(choice: SkuChoice, spec: ShownSpec, value: ShownValue): SkuChoice {
  const index = choice.specList.findIndex(({ spec_id }) => spec_id === spec.spec_id)
  const wanted: Wanted[] = choice.specList.map(({ selectItem }) => selectItem)
  if (wanted[index]?.value_id === value.value_id) return choice
  wanted[index] = value
  const next = chooseValues(choice, wanted)
  return next.specList[index]?.selectItem.value_id === value.value_id ? next : choice
}

/** The popup opens with a grid of pictures for up to this many values. */
const MAX_GRID_VALUES = 6

/**
 * `skuSpecsAllImage`: the first spec can be shown as a grid of pictures, since none or all of its values have one.
 * `startsAsGrid`: the popup opens with the grid.
 */
export function specPictures({ specList }: SkuChoice): { skuSpecsAllImage: boolean; startsAsGrid: boolean } {
  const [first] = specList
  const hasPictures = first?.is_upload_image === 1
  const skuSpecsAllImage = !hasPictures || first.data.every(({ img_src }) => img_src)
  const count = first?.data.length ?? 0
  return {
    skuSpecsAllImage,
    startsAsGrid: hasPictures && skuSpecsAllImage && count > 0 && count <= MAX_GRID_VALUES,
  }
}

/** The text for the user if `count` pieces of the SKU can't be bought, else ''. */
export function validateSku(goods: GoodsDetails, sku: SkuItem | undefined, count: number): string {
  if (isOffShelf(goods)) return '非常抱歉，该商品已下架！'
  if (!sku?.id) return '请选择商品规格！'
  if (!isInStock(sku)) return '非常抱歉，当前规格已缺货！'
  return count > 0 ? '' : '商品数量必须大于0'
}
