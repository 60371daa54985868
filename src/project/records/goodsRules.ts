import { DAY_MS, parseTime } from '@/common/date'
import { add, addKnown, compare, isNumber, times, type Amount } from '@/common/money'
import type { Money } from './common'
import type { GoodsDetails, GoodsItem, GoodsRow, ShownSpec, SkuItem, SpecItem, SpecValue } from './goods'

const OLD_DAYS = 100

/** `goods_type`: goods of the stalls, and gifts, which can only be bought at once. */
export const goodsType = { market: 1, gift: 2 } as const

/** What the server sends as the price of goods that only members may see. */
export const HIDDEN_PRICE = '登录后查看'

/** A price as sent, behind its "￥"; a hidden price is its words alone. */
export const priceText = (price: Money | undefined): string =>
  price === HIDDEN_PRICE ? price : `￥${price ?? ''}`

interface Priced {
  price: Money
  goods_discount?: Money
}

/** Whether the stall gives a discount price, of goods or of a SKU. */
export const hasDiscount = ({ goods_discount }: Priced): boolean => compare(goods_discount, 0) > 0

/** The price that counts, as sent: the discount price where there is one. */
export const currentPrice = (item: Priced): Money => (hasDiscount(item) ? item.goods_discount! : item.price)

/** What one piece of a SKU costs, its surcharge included. */
export const skuUnitPrice = (sku: Priced & Pick<SkuItem, 'additional_price'>): number =>
  add(currentPrice(sku), sku.additional_price)

/** A line of the cart or of an order. */
export interface GoodsLine {
  sku_price: Money
  goods_discount?: Money
  additional_price?: Money
  count: number
}

/** Unknown with its price. */
export const costOf = (count: number, price: Amount): number | undefined =>
  isNumber(price) ? times(count, price) : undefined

/** What a line costs without its surcharges. */
export const goodsAmount = ({ sku_price, goods_discount, count }: GoodsLine): number | undefined =>
  costOf(count, currentPrice({ price: sku_price, goods_discount }))

export const lineAmount = (line: GoodsLine): number | undefined =>
  addKnown(goodsAmount(line), times(line.count, line.additional_price))

/** Only the number 0 means on sale: rows without the field are off the shelf too. */
export const isOffShelf = ({ xj_time }: Pick<GoodsRow, 'xj_time'>): boolean => xj_time !== 0

/** The one sale mark that goods carry, the first that applies. */
export function saleMark(
  goods: Pick<GoodsRow, 'is_recommend' | 'is_hot' | 'is_presale'>,
): '现货' | '精选' | '预售' | '' {
  if (goods.is_recommend) return '现货'
  if (goods.is_hot) return '精选'
  return goods.is_presale ? '预售' : ''
}

/** How the label "退" looks: struck out without returns, a warning where only some goods go back. */
export const returnLook = (refundType: number): { disable: boolean; warning: boolean } => ({
  disable: refundType <= 0,
  warning: refundType < 100,
})

/** Whether the stall charges for a return: label "需退货费". */
export const hasReturnFee = ({ refund_additional }: Pick<GoodsRow, 'refund_additional'>): boolean =>
  compare(refund_additional, 0) > 0

/** "12-24 上新"; after a hundred days the whole date. */
export function listedText(createTime: string | undefined, now: number): string {
  if (!createTime) return ''
  const days = Math.floor((now - parseTime(createTime).getTime()) / DAY_MS)
  return days > OLD_DAYS ? createTime.slice(0, 10) : `${createTime.slice(5, 10)} 上新`
}

const sortedParts = (key: string): string => key.split('_').sort().join('_')

/** Whether two SKU keys name the same combination: the ids of a key stand in any order. */
export const isSameSku = (key: string, other: string): boolean => sortedParts(key) === sortedParts(other)

/** Whether the SKU has the spec value. */
export const skuHasValue = (sku: Pick<SkuItem, 'key'>, value: Pick<SpecValue, 'value_id'>): boolean =>
  sku.key.split('_').includes(String(value.value_id))

/** Whether a SKU can be had. */
export const isInStock = (sku: Pick<SkuItem, 'store_count'>): boolean => Number(sku.store_count) !== 0

/** Each spec with pictures goes in front of all before it. */
export const picturesFirst = <Spec extends SpecItem>(specs: Spec[]): Spec[] =>
  specs.reduce<Spec[]>((list, spec) => (spec.is_upload_image === 1 ? [spec, ...list] : [...list, spec]), [])

const imageTypes: Record<number, string> = { 1: '自家图', 2: '网络图' }

/**
 * The goods record as its page draws it, hands it on and remembers it. Without a SKU in stock the goods count as off
 * the shelf since `now` (ms). While a part of the SKUs is out, the values of the first spec that lead to none in
 * stock are disabled.
 */
export function prepareGoods(goods: GoodsItem, now: number): GoodsDetails {
  const inStock = goods.sku_list.filter(isInStock)
  const xj_time = inStock.length ? goods.xj_time : now
  const isComplete = inStock.length === goods.sku_list.length
  const isOff = isOffShelf({ xj_time })

  const spec_list = picturesFirst(Object.values(goods.specs)).map((spec, index): ShownSpec => {
    const narrowed = !isComplete && !isOff && index === 0
    const isDisabled = (value: SpecValue) =>
      narrowed ? !inStock.some((sku) => skuHasValue(sku, value)) : !isComplete && isOff
    const data = spec.data.map((value) => ({ ...value, disable: isDisabled(value) }))
    return { ...spec, data, selectItem: (narrowed && data[0]) || {} }
  })

  return {
    ...goods,
    xj_time,
    store_count: isComplete ? 1 : 0,
    image_type_desc: imageTypes[goods.image_type] ?? '自定义',
    spec_list,
  }
}
