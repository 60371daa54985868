/** The form for a stall discount, its validation and its request body. All prices are in yuan. */
import { add, compare, isNumber, isPrice, toAmount } from '@/common/money'
import { isSameId } from '@/project/records/common'
import {
  discountType,
  type DiscountBody,
  type DiscountLine,
  type SellersDiscountItem,
} from '@/project/records/discount'
import type { GoodsItem, SkuItem } from '@/project/records/goods'
import { hasDiscount } from '@/project/records/goodsRules'

interface SkuLine {
  sku: SkuItem
  select: boolean
  /** The price applied for, as typed. */
  price: string
}

export interface DiscountForm {
  goods: Pick<GoodsItem, 'id' | 'price' | 'sku_list'>
  type: number
  /** The price applied for, for `discountType.goods`, as typed. */
  price: string
  skus: SkuLine[]
  /** Sent back unchanged if the form can't edit the application's `type`. */
  savedLines: DiscountLine[]
  images: string[]
  remark: string
}

export const isWholeGoods = ({ sku_id }: DiscountLine): boolean => Number(sku_id) === 0

/** The distinct prices of the SKUs including surcharges, lowest first. */
const pricesOf = (skus: SkuItem[]): number[] =>
  [...new Set(skus.map((sku) => add(sku.price, sku.additional_price)))].sort((one, other) => one - other)

/** Such as "10" or "10~12". '' if no price is known. */
export function priceRange(skus: SkuItem[]): string {
  const prices = pricesOf(skus.filter(({ price }) => isNumber(price)))
  return prices.length > 1 ? `${prices[0]}~${prices.at(-1)}` : prices.join('')
}

export const newForm = (goods: DiscountForm['goods']): DiscountForm => ({
  goods,
  type: discountType.sku,
  price: '',
  skus: goods.sku_list.map((sku) => ({ sku, select: false, price: '' })),
  savedLines: [],
  images: [],
  remark: '',
})

/** Prices that the application doesn't contain start with the current discount price. */
export function formOf(application: SellersDiscountItem, goods: GoodsItem): DiscountForm {
  const initialPrice = (item: GoodsItem | SkuItem, line?: DiscountLine) => {
    if (line) return String(toAmount(line.apply_sku_price) || '')
    return hasDiscount(item) ? String(item.goods_discount) : ''
  }
  return {
    goods,
    type: application.type,
    price: initialPrice(goods, application.detail.filter(isWholeGoods).pop()),
    skus: goods.sku_list.map((sku) => {
      const line = application.detail.find(({ sku_id }) => isSameId(sku_id, sku.sku_id))
      return { sku, select: Boolean(line), price: initialPrice(sku, line) }
    }),
    savedLines: application.detail.map(({ sku_id, apply_sku_price }) => ({
      sku_id,
      apply_sku_price: toAmount(apply_sku_price),
    })),
    images: [...application.image_list],
    remark: application.content,
  }
}

function validateGoodsPrice({ price, goods }: DiscountForm): string {
  if (!isPrice(price)) return '请填写申请优惠价格！'
  const prices = pricesOf(goods.sku_list)
  return prices.length === 1 && compare(price, prices[0]) >= 0 ? '申请优惠价格不能高于批发价！' : ''
}

function validateSkuPrices({ skus }: DiscountForm): string {
  const chosen = skus.filter(({ select }) => select)
  for (const { sku, price } of chosen) {
    if (!isPrice(price)) return '请填写选中sku的优惠价格!'
    if (compare(price, sku.price) >= 0) return '选中的sku优惠价格不能大于sku批发价!'
  }
  return chosen.length ? '' : '请选择并设置sku的优惠价格！'
}

/** Returns the first validation error, or ''. */
export function validateDiscount(form: DiscountForm): string {
  if (!form.images.length) return '请上传申请凭证！'
  if (!form.remark) return '请填写申请备注！'
  if (form.type === discountType.goods) return validateGoodsPrice(form)
  return form.type === discountType.sku ? validateSkuPrices(form) : ''
}

function linesOf({ type, price, skus, savedLines }: DiscountForm): DiscountLine[] {
  if (type === discountType.goods) return [{ sku_id: 0, apply_sku_price: toAmount(price) }]
  if (type !== discountType.sku) return savedLines
  return skus
    .filter(({ select }) => select)
    .map((line) => ({ sku_id: line.sku.sku_id, apply_sku_price: toAmount(line.price) }))
}

export const discountBody = (form: DiscountForm): DiscountBody => ({
  goods_id: form.goods.id,
  type: form.type,
  content: form.remark,
  image_list: [...form.images],
  detail: linesOf(form),
})
