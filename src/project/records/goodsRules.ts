import { DAY_MS, parseTime } from '@/common/date'
import { add, addKnown, isNumber, isPrice, times, type Amount } from '@/common/money'
import type { Money } from './common'
import type { GoodsDetails, GoodsItem, GoodsRow, ShownSpec, SkuItem, SpecItem, SpecValue } from './goods'

/** Older goods show the date with its year. */
const OLD_DAYS = 100

/** `goods_type` */
export const goodsType = {
  /** From a stall. */
  market: 1,
  /** Can't be put into the cart. */
  gift: 2,
  /** An added service, such as a dust bag. */
  service: 3,
  /** The user's own hang tags. They are offered among the added services. */
  hangTag: 4,
} as const

/** `refund_type` of goods: what the stall takes back. */
export const returnPolicy = {
  none: 0,
  /** Clothes only while their button holes are uncut. */
  unopened: 1,
  /** Higher values mean the same. */
  all: 100,
} as const

/** What the server sends in place of a price that only logged-in users may see. */
export const HIDDEN_PRICE = '登录后查看'

export const hidesPrices = ({ price }: { price: Money }): boolean => price === HIDDEN_PRICE

/** The price as sent, after a "￥"; a hidden price without one. */
export const priceText = (price: Money | undefined): string =>
  price === HIDDEN_PRICE ? price : `￥${price ?? ''}`

interface Priced {
  price: Money
  goods_discount?: Money
}

/** Whether the stall has set a discount price for these goods or this SKU. */
export const hasDiscount = ({ goods_discount }: Priced): boolean => isPrice(goods_discount)

/** The price that applies, as sent: the discount price if there is one. */
export const currentPrice = (item: Priced): Money => (hasDiscount(item) ? item.goods_discount! : item.price)

/** What a piece costs, surcharge included. */
export const skuUnitPrice = (sku: Priced & Pick<SkuItem, 'additional_price'>): number =>
  add(currentPrice(sku), sku.additional_price)

/** A line of the cart or of an order. */
export interface GoodsLine {
  sku_price: Money
  goods_discount?: Money
  additional_price?: Money
  count: number
}

/** What the pieces cost; undefined while the price is unknown. */
export const costOf = (count: number, price: Amount): number | undefined =>
  isNumber(price) ? times(count, price) : undefined

/** What a line costs without surcharges; undefined while its price is unknown. */
export const goodsAmount = ({ sku_price, goods_discount, count }: GoodsLine): number | undefined =>
  costOf(count, currentPrice({ price: sku_price, goods_discount }))

/** What a line costs, surcharges included; undefined while its price is unknown. */
export const lineAmount = (line: GoodsLine): number | undefined =>
  addKnown(goodsAmount(line), times(line.count, line.additional_price))

/** Only the number 0 means on sale: goods without the field are off the shelf too. */
export const isOffShelf = ({ xj_time }: Pick<GoodsRow, 'xj_time'>): boolean => xj_time !== 0

/** The label on the goods' picture. Only the first that applies is shown. */
export function saleMark(
  goods: Pick<GoodsRow, 'is_recommend' | 'is_hot' | 'is_presale'>,
): '现货' | '精选' | '预售' | '' {
  if (goods.is_recommend) return '现货'
  if (goods.is_hot) return '精选'
  return goods.is_presale ? '预售' : ''
}

/** Whether the stall hasn't finished the goods' information, so that they can't be ordered. */
export const isUnfinished = ({ is_xiugai }: { is_xiugai?: number }): boolean => Number(is_xiugai) < 0

/** Whether the stall charges for a return. */
export const hasReturnFee = ({ refund_additional }: Pick<GoodsRow, 'refund_additional'>): boolean =>
  isPrice(refund_additional)

/** "12-24 上新", or "2024-12-24" if that is over 100 days ago. `now` is in ms. */
export function listedText(createTime: string | undefined, now: number): string {
  if (!createTime) return ''
  const days = Math.floor((now - parseTime(createTime).getTime()) / DAY_MS)
  return days > OLD_DAYS ? createTime.slice(0, 10) : `${createTime.slice(5, 10)} 上新`
}

const sortedParts = (key: string): string => key.split('_').sort().join('_')

/** Whether two SKU keys mean the same SKU: the server sends their ids in any order. */
export const isSameSku = (key: string, other: string): boolean => sortedParts(key) === sortedParts(other)

export const skuHasValue = (sku: Pick<SkuItem, 'key'>, value: Pick<SpecValue, 'value_id'>): boolean =>
  sku.key.split('_').includes(String(value.value_id))

export const isInStock = (sku: Pick<SkuItem, 'store_count'>): boolean => Number(sku.store_count) !== 0

/** Puts specs with pictures first, in reverse order. */
export const picturesFirst = <Spec extends SpecItem>(specs: Spec[]): Spec[] =>
  specs.reduce<Spec[]>((list, spec) => (spec.is_upload_image === 1 ? [spec, ...list] : [...list, spec]), [])

const imageTypes: Record<number, string> = { 1: '自家图', 2: '网络图' }

/**
 * Prepares goods for their page. Without any SKU in stock they count as off the shelf since `now` (in ms). If some SKUs
 * are out of stock, the first spec hides the values that only those have.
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
