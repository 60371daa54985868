/** What the marked lines of the cart come to, and what goes to the order page. */
import { addKnown } from '@/common/money'
import type { CartGoods, CartLine, CartShop } from '@/project/records/cart'
import { isSameId, type Id } from '@/project/records/common'
import { lineAmount } from '@/project/records/goodsRules'
import type { SubmitSite } from '@/project/records/submitOrder'

export type IsMarked = (line: CartLine) => boolean

export const linesOf = (shop: CartShop): CartLine[] => shop.goods_list.flatMap(({ sku }) => sku)

export interface Totals {
  /** Missing while a price is. */
  amount?: number
  /** Of lines on sale, not of pieces. */
  count: number
  maySettle: boolean
}

export function totalsOf(shops: CartShop[], isMarked: IsMarked): Totals {
  let maySettle = true
  const amounts: (number | undefined)[] = []
  for (const goods of shops.flatMap(({ goods_list }) => goods_list))
    for (const line of goods.sku.filter(isMarked)) {
      // A count that the server has left out can still be entered.
      if (!line.is_onsale || !line.count || Number(goods.is_xiugai) < 0) maySettle = false
      if (line.is_onsale) amounts.push(lineAmount(line))
    }
  return { amount: addKnown(...amounts), count: amounts.length, maySettle }
}

export interface Settlement {
  /** In the order in which their stalls appear. */
  sites: SubmitSite[]
  hasShortage: boolean
  /** Something marked can't be ordered. */
  hasOffSale: boolean
}

/** The stalls with only those of their lines that `keeps` names. */
const withLines = (shops: CartShop[], keeps: IsMarked): CartShop[] =>
  shops
    .map((shop) => ({
      ...shop,
      goods_list: shop.goods_list
        .map((goods): CartGoods => ({ ...goods, sku: goods.sku.filter(keeps) }))
        .filter(({ sku }) => sku.length),
    }))
    .filter(({ goods_list }) => goods_list.length)

export const withoutLines = (shops: CartShop[], ids: Id[]): CartShop[] =>
  withLines(shops, (line) => !ids.some((id) => isSameId(id, line.id)))

export function settle(shops: CartShop[], isMarked: IsMarked): Settlement {
  const chosen = withLines(shops, isMarked)
  const sites: SubmitSite[] = []
  for (const shop of chosen) {
    const { id, site_name, site_code } = shop.site_info
    let site = sites.find(({ site_id }) => isSameId(site_id, id))
    if (!site) sites.push((site = { site_id: id, site_name, site_code, shop_list: [] }))
    site.shop_list.push(shop)
  }
  return {
    sites,
    hasShortage: chosen.flatMap(linesOf).some((line) => line.today_lack),
    hasOffSale: chosen
      .flatMap(({ goods_list }) => goods_list)
      .some((goods) => !goods.goods_is_onsale || goods.sku.some((line) => !line.is_onsale)),
  }
}
