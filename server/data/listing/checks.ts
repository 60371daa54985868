/** Checks for products on all platforms. */
import { refuse } from '../../reply'
import { sumOf } from '../lists'
import type { OutsideShop } from '../outsideShops'
import type { Owner } from '../owner'
import { spaceOf } from './shopSpace'

export function checkTitle(title: string | undefined) {
  const banned = /最低价|销量第一|国家级/.exec(title || refuse('商品标题不能为空'))
  if (banned) refuse(`商品标题含有违禁词：${banned[0]}`)
}

/** Refuses a value that is not among the options of the property with this id. */
export const refuseUnlisted = (id: unknown) =>
  refuse(`${String(id)}:您填写的不是枚举的属性值。请选择枚举的属性值`)

export const refuseUnfilled = (name: string) => refuse(`必填属性[${name}]未填写`)
export const refuseTooManyValues = (name: string) => refuse(`属性[${name}]的值过多`)
export const refuseUnknownValue = (name: string) => refuse(`属性[${name}]的值不存在`)

/** For the percentages of materials, with up to two decimals. */
export const addUpTo100 = (shares: unknown[]) =>
  sumOf(shares, (share) => Math.round(Number(share) * 100)) === 100_00

export const freightTemplate = (shop: OutsideShop, id: unknown) =>
  shop.templates.find(({ template_id }) => template_id === Number(id)) ?? refuse('运费模板不存在')

/** Each SKU is given as its spec values. Every combination of them must occur exactly once. */
export function checkCombinations(skus: unknown[][]) {
  if (!skus.length) refuse('sku不能为空')
  const whole = skus[0].reduce<number>((all, _, at) => all * new Set(skus.map((one) => one[at])).size, 1)
  if (new Set(skus.map(String)).size !== whole || skus.length !== whole) refuse('sku规格组合不完整或有重复')
}

export function checkPricesAndStock(skus: { price: unknown; stock: unknown }[]) {
  if (!skus.every(({ price }) => Number(price) > 0)) refuse('sku价格必须大于0')
  if (!skus.some(({ stock }) => Number(stock) > 0)) refuse('总库存必须大于0')
}

export function checkPictures(
  owner: Owner,
  shop: OutsideShop,
  pictures: Record<'main' | 'detail' | 'other', unknown[]>,
) {
  if (!pictures.main.length || !pictures.detail.length) refuse('轮播图和详情图不能为空')
  if (!Object.values(pictures).flat().every(spaceOf(owner, shop).idOf)) refuse('图片不在店铺的图片空间内')
}
