import { goodsType } from '../../src/project/records/goodsRules'
import { refuse } from '../reply'
import { existingGoods, findGoods, type Goods } from './goods'
import { type Sku, skusOf } from './goodsRecords'
import { DEMO_ID, type Owner } from './owner'

export interface CartLine {
  id: number
  goods: Goods
  sku: Sku
  count: number
}

const MAX_COUNT = 10_000

export const checkedCount = (count: number) =>
  Number.isInteger(count) && count > 0 && count <= MAX_COUNT ? count : refuse('商品数量不正确')

/** The drop-shipping cart of one user, newest line first. */
export class Cart {
  lines: CartLine[] = []
  private lastId = 3000

  /** A SKU that is already in the cart only gets a higher count. */
  add(goodsId: number, wanted: { sku: number; count: number }[]) {
    const goods = existingGoods(goodsId)
    if (goods.type === goodsType.gift) refuse('礼品商品请直接下单')
    if (!goods.isOnSale) refuse('商品已下架')
    if (!goods.isOrderable) refuse('档口不支持下单')
    if (goods.isUnfinished) refuse('当前商品未完善，请联系客服修改！')
    if (!wanted.length) refuse('请选择商品规格')
    const skus = skusOf(goods)
    const chosen = wanted.map(({ sku: id, count }) => {
      const sku = skus.find((one) => one.id === id) ?? refuse('商品规格不存在')
      if (!sku.store_count) refuse('当前规格已缺货')
      return { sku, count: checkedCount(count) }
    })
    for (const { sku, count } of chosen) {
      const line = this.lines.find((one) => one.sku.id === sku.id)
      if (line) line.count = Math.min(MAX_COUNT, line.count + count)
      else this.lines.unshift({ id: (this.lastId += 1), goods, sku, count })
    }
  }

  change(id: number, count: number) {
    const line = this.lines.find((one) => one.id === id) ?? refuse('该商品已不在代发车中')
    line.count = checkedCount(count)
  }

  remove(ids: number[]) {
    this.lines = this.lines.filter(({ id }) => !ids.includes(id))
  }
}

const emptyCart = () => new Cart()

/** [goods id, index of the SKU, count]. Goods of two sites, among them discounted, short and off-sale ones. */
const demoLines = [
  [10026, 0, 1],
  [20008, 1, 1],
  [20007, 0, 2],
  [10001, 1, 1],
  [10010, -1, 1],
  [10010, 0, 2],
  [10007, 0, 1],
]

function demoCart() {
  const cart = new Cart()
  for (const [id, at, count] of demoLines) cart.add(id, [{ sku: skusOf(findGoods(id)!).at(at)!.id, count }])
  return cart
}

export const cartOf = ({ user, state }: Owner) =>
  state.part(user.id === DEMO_ID ? demoCart : emptyCart, user.id)

/** Some goods change their state as soon as they are in a cart, so that a cart line can have every state. */
export const soldOut = ({ id }: Goods) => id % 10_000 === 25
export const wentOffSale = ({ id }: Goods) => id % 10_000 === 26
export const becameUnfinished = ({ id }: Goods) => id % 10_000 === 27
