/** What the ticked lines of the cart cost, and what the order page gets of them. */
import { addKnown } from '@/common/money'
import type { CartGoods, CartLine, CartShop } from '@/project/records/cart'
import { isSameId, type Id } from '@/project/records/common'
import { isUnfinished, lineAmount } from '@/project/records/goodsRules'
import type { SubmitSite } from '@/project/records/submitOrder'

type LineFilter = (line: CartLine) => boolean

export const linesOf = (shop: CartShop): CartLine[] => shop.goods_list.flatMap(({ sku }) => sku)

export interface Totals {
  /** Undefined while a price is unknown. */
  amount?: number
  /** The number of ticked lines that are on sale (not of their pieces). */
  count: number
  canCheckOut: boolean
}

export function totalsOf(shops: CartShop[], isTicked: LineFilter): Totals {
  let canCheckOut = true
  const amounts: (number | undefined)[] = []
  for (const goods of shops.flatMap(({ goods_list }) => goods_list))
    for (const line of goods.sku.filter(isTicked)) {
      // The server may send a line without its count; the user can still enter one.
      if (!line.is_onsale || !line.count || isUnfinished(goods)) canCheckOut = false
      if (line.is_onsale) amounts.push(lineAmount(line))
    }
  return { amount: addKnown(...amounts), count: amounts.length, canCheckOut }
}

/** The stalls with only those lines that pass the filter. */
const filterLines = (shops: CartShop[], keep: LineFilter): CartShop[] =>
  shops
    .map((shop) => ({
      ...shop,
      goods_list: shop.goods_list
        .map((goods): CartGoods => ({ ...goods, sku: goods.sku.filter(keep) }))
        .filter(({ sku }) => sku.length),
    }))
    .filter(({ goods_list }) => goods_list.length)

export const withoutLines = (shops: CartShop[], ids: Id[]): CartShop[] =>
  filterLines(shops, (line) => !ids.some((id) => isSameId(id, line.id)))

export interface Checkout {
  /** The ticked lines by site, in the order of the cart. */
  sites: SubmitSite[]
  hasShortage: boolean
  hasOffSale: boolean
}

export function checkoutOf(shops: CartShop[], isTicked: LineFilter): Checkout {
  const ticked = filterLines(shops, isTicked)
  const sites: SubmitSite[] = []
  for (const shop of ticked) {
    const { id, site_name, site_code } = shop.site_info
    let site = sites.find(({ site_id }) => isSameId(site_id, id))
    if (!site) sites.push((site = { site_id: id, site_name, site_code, shop_list: [] }))
    site.shop_list.push(shop)
  }
  return {
    sites,
    hasShortage: ticked.flatMap(linesOf).some((line) => line.today_lack),
    hasOffSale: ticked
      .flatMap(({ goods_list }) => goods_list)
      .some((goods) => !goods.goods_is_onsale || goods.sku.some((line) => !line.is_onsale)),
  }
}
