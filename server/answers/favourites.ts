/*
 * Serves two lists of favourites, goods and stalls, with the same four actions. `favouriteList`
 * holds the logic once; the calls at the end supply the member's list, the lookup by id, the reply
 * record and the names of paths and parameters. A list stores ids and a set of pinned ids, so
 * titles, prices and pictures are looked up anew on each load.
 */
import {
  addFavourite,
  type FavouriteList,
  favouritesOf,
  pinnedFirst,
  removeFavourites,
} from '../data/favourites'
import { findGoods, findShop, marketOf, type Goods } from '../data/goods'
import { anyMember, goodsRow, mainCategories, shopPicture } from '../data/goodsRecords'
import type { Shop } from '../data/shops'
import { siteInfo } from '../data/sites'
import { counted, ok } from '../reply'
import type { Group, MemberCall, Routes } from '../router'

const RECENT_DAYS = 7

function goodsEntry(goods: Goods) {
  // The row is made for `anyMember`, not for the member who asks, so nothing in it depends on the
  // caller.
  const { title, goods_sn, price, thumb_url, shop_name, xj_time } = goodsRow(goods, anyMember)
  const goods_site_info = siteInfo(goods.site)
  return { goods_id: goods.id, title, goods_sn, price, image: thumb_url, shop_name, xj_time, goods_site_info }
}

function shopEntry(shop: Shop) {
  const goods = marketOf(shop.site).goodsOf(shop)
  // `goods` serves only for the count of new goods, where an age of exactly 7 days still counts.
  return {
    id: shop.id,
    shop_name: shop.name,
    image: shopPicture(shop),
    // Only this list has the categories as JSON text.
    main_cate: JSON.stringify(mainCategories(shop)),
    new_goods_count: goods.filter(({ age, isOnSale }) => isOnSale && age <= RECENT_DAYS).length,
    seller_site_info: siteInfo(shop.site),
  }
}

/** Registers the paths of one list of favourites: load, add, remove, pin. */
function favouriteList<Item extends { site: string }>(
  { member }: Routes,
  listOf: (call: MemberCall) => FavouriteList,
  find: (id: number) => Item | undefined,
  entry: (item: Item) => object,
  names: { list: string; add: string; remove: string; pin: string; id: string; pinId: string },
) {
  member('GET', names.list, (call) => {
    const list = listOf(call)
    const site = call.number('site_id')
    // `flatMap` lets an id yield no row: one whose goods or stall can't be found is skipped
    // instead of failing the whole list.
    const rows = pinnedFirst(list).flatMap((id) => {
      const item = find(id)
      // A `site_id` of 0 shows the favourites of all sites.
      if (!item || (site && siteInfo(item.site).site_id !== site)) return []
      return [{ ...entry(item), is_top: Number(list.pinned.has(id)) }]
    })
    return counted(rows, call)
  })
  member('POST', names.add, (call) => {
    for (const id of call.list(names.id)) addFavourite(listOf(call), Number(id))
    return ok()
  })
  member('POST', names.remove, (call) => {
    // The ids are converted to numbers, as when adding, because the lists are searched by number.
    removeFavourites(listOf(call), call.list(names.id).map(Number))
    return ok()
  })
  member('POST', names.pin, (call) => {
    const { pinned } = listOf(call)
    // The pins are a set, so pinning twice or unpinning what isn't pinned changes nothing.
    if (call.number('is_top')) pinned.add(call.number(names.pinId))
    else pinned.delete(call.number(names.pinId))
    return ok()
  })
}

/** Favourite goods and followed stalls. */
export const favourites: Group = (routes) => {
  favouriteList(routes, (call) => favouritesOf(call).goods, findGoods, goodsEntry, {
    list: 'v1/user/getCollectGoodsList',
    add: 'v1/user/collectGoods',
    remove: 'v1/user/delColGoods',
    pin: 'v1/user/setCollectGoodsIsTop',
    id: 'goods_id',
    pinId: 'goods_id',
  })
  // The parameter names differ within this list: adding and removing send `shop_id`, pinning sends
  // `seller_id`.
  favouriteList(routes, (call) => favouritesOf(call).shops, findShop, shopEntry, {
    list: 'v1/user/getCollectShopList',
    add: 'v1/user/collectShop',
    remove: 'v1/user/delColShop',
    pin: 'v1/user/setCollectSellerIsTop',
    id: 'shop_id',
    pinId: 'seller_id',
  })
}
