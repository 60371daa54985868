import type { GoodsDetails, ShownSpec, ShownValue, SkuItem } from './goods'
import { isInStock, isOffShelf, isSameSku, picturesFirst, skuHasValue } from './goodsRules'

/** A choice among the SKUs of goods. It is never changed: each step gives a new one. */
export interface SkuChoice {
  /** In display order, with the chosen value of each as `selectItem`; values marked `disable` are not shown. */
  specList: ShownSpec[]
  /** The SKU that the shown values make; none for goods off the shelf. */
  selectSkuItem?: SkuItem
  /** The SKUs in stock. */
  sku_list: SkuItem[]
  /** Some SKUs are out of stock: the first two specs hide what leads to none. */
  narrows: boolean
}

type Wanted = Partial<ShownValue> | undefined

/** Goes through the specs: each takes its wanted value if a SKU has it with those before, else its first that fits. */
function settle(choice: SkuChoice, wanted: Wanted[]): SkuChoice {
  let fitting = choice.sku_list
  const specList = choice.specList.map((spec, index) => {
    const hides = choice.narrows && index < 2
    const data = spec.data.map((value): ShownValue => {
      const refused = !fitting.some((sku) => skuHasValue(sku, value))
      return { ...value, refused, disable: refused && hides }
    })
    const fits = data.filter(({ refused }) => !refused)
    const selectItem = fits.find(({ value_id }) => value_id === wanted[index]?.value_id) ?? fits[0]
    if (selectItem) fitting = fitting.filter((sku) => skuHasValue(sku, selectItem))
    return { ...spec, data, selectItem: selectItem ?? {} }
  })
  return { ...choice, specList, selectSkuItem: fitting[0] }
}

/**
 * The choice that the SKU popup opens with: the first SKU in stock. When the record was loaded again, hand in the SKU
 * chosen until now: it stays if it is still in stock.
 */
export function startSkuChoice(goods: GoodsDetails, last?: SkuItem): SkuChoice {
  const isOff = isOffShelf(goods)
  const choice: SkuChoice = {
    specList: picturesFirst(goods.spec_list).map((spec) => ({ ...spec, selectItem: {} })),
    sku_list: goods.sku_list.filter(isInStock),
    narrows: !isOff && goods.store_count !== 1,
  }
  if (isOff) return choice
  const start = choice.sku_list.find((sku) => last && isSameSku(sku.key, last.key)) ?? choice.sku_list[0]
  return settle(
    choice,
    choice.specList.map((spec) => spec.data.find((value) => start && skuHasValue(start, value))),
  )
}

/**
 * A tap on a value. The specs before the tapped one keep their values; each one after it keeps its value if a SKU in
 * stock has it together with those, else it takes its first value that one has. If no SKU in stock has the tapped
 * value together with those before it, the choice comes back as it was.
 */
export function chooseSpecValue(choice: SkuChoice, spec: ShownSpec, value: ShownValue): SkuChoice {
  const index = choice.specList.findIndex(({ spec_id }) => spec_id === spec.spec_id)
  const wanted: Wanted[] = choice.specList.map(({ selectItem }) => selectItem)
  if (wanted[index]?.value_id === value.value_id) return choice
  wanted[index] = value
  const next = settle(choice, wanted)
  return next.specList[index]?.selectItem.value_id === value.value_id ? next : choice
}

const GRID_MOST = 6

/** Whether the first spec may be shown as a grid of pictures, and whether it starts as one. */
export function specPictures({ specList }: SkuChoice): { skuSpecsAllImage: boolean; startsAsGrid: boolean } {
  const [first] = specList
  const hasPictures = first?.is_upload_image === 1
  const skuSpecsAllImage = !hasPictures || first.data.every(({ img_src }) => img_src)
  const count = first?.data.length ?? 0
  return {
    skuSpecsAllImage,
    startsAsGrid: hasPictures && skuSpecsAllImage && count > 0 && count <= GRID_MOST,
  }
}

/** Why the chosen SKU can't be taken `count` times, in the words for the user; empty when it can. */
export function skuRefusal(goods: GoodsDetails, sku: SkuItem | undefined, count: number): string {
  if (isOffShelf(goods)) return '非常抱歉，该商品已下架！'
  if (!sku?.id) return '请选择商品规格！'
  if (!isInStock(sku)) return '非常抱歉，当前规格已缺货！'
  return count > 0 ? '' : '商品数量必须大于0'
}
