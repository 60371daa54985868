import { drop, favouritesOf, inOrder, keep, type Kept } from '../data/favourites'
import { findGoods, findShop, marketOf, type Goods } from '../data/goods'
import { anyMember, goodsRow, mainCategories, shopPicture } from '../data/goodsRecords'
import type { Shop } from '../data/shops'
import { siteInfo } from '../data/sites'
import { counted, ok } from '../reply'
import type { Group, MemberCall, Routes } from '../router'

const RECENT_DAYS = 7

function goodsEntry(goods: Goods) {
  const { title, goods_sn, price, thumb_url, shop_name, xj_time } = goodsRow(goods, anyMember)
  const goods_site_info = siteInfo(goods.site)
  return { goods_id: goods.id, title, goods_sn, price, image: thumb_url, shop_name, xj_time, goods_site_info }
}

function shopEntry(shop: Shop) {
  const recent = marketOf(shop.site).of(shop)
  return {
    id: shop.id,
    shop_name: shop.name,
    image: shopPicture(shop),
    // This list alone sends the categories as a text.
    main_cate: JSON.stringify(mainCategories(shop)),
    new_goods_count: recent.filter(({ age, isOnSale }) => isOnSale && age <= RECENT_DAYS).length,
    seller_site_info: siteInfo(shop.site),
  }
}

/** One list of favourites with its calls: show, add, take away, pin. */
function list<Item extends { site: string }>(
  { member }: Routes,
  part: (call: MemberCall) => Kept,
  find: (id: number) => Item | undefined,
  entry: (item: Item) => object,
  names: { list: string; add: string; remove: string; pin: string; id: string; pinId: string },
) {
  member('GET', names.list, (call) => {
    const kept = part(call)
    const site = call.number('site_id')
    const rows = inOrder(kept).flatMap((id) => {
      const item = find(id)
      if (!item || (site && siteInfo(item.site).site_id !== site)) return []
      return [{ ...entry(item), is_top: Number(kept.top.has(id)) }]
    })
    return counted(rows, call)
  })
  member('POST', names.add, (call) => {
    for (const id of call.list(names.id)) keep(part(call), Number(id))
    return ok()
  })
  member('POST', names.remove, (call) => {
    drop(part(call), call.list(names.id).map(Number))
    return ok()
  })
  member('POST', names.pin, (call) => {
    const { top } = part(call)
    if (call.number('is_top')) top.add(call.number(names.pinId))
    else top.delete(call.number(names.pinId))
    return ok()
  })
}

/** Favourite goods and followed stalls. */
export const favourites: Group = (routes) => {
  list(routes, (call) => favouritesOf(call).goods, findGoods, goodsEntry, {
    list: 'v1/user/getCollectGoodsList',
    add: 'v1/user/collectGoods',
    remove: 'v1/user/delColGoods',
    pin: 'v1/user/setCollectGoodsIsTop',
    id: 'goods_id',
    pinId: 'goods_id',
  })
  list(routes, (call) => favouritesOf(call).shops, findShop, shopEntry, {
    list: 'v1/user/getCollectShopList',
    add: 'v1/user/collectShop',
    remove: 'v1/user/delColShop',
    pin: 'v1/user/setCollectSellerIsTop',
    id: 'shop_id',
    pinId: 'seller_id',
  })
}
