/*
 * Reads and changes the caller's cart, which each handler gets from `cartOf(call)`. Adding,
 * changing and removing are left to the cart itself. The list request regroups the flat lines by
 * stall, then by goods, and turns each line into a SKU record.
 */
import { becameUnfinished, type CartLine, cartOf, wentOffSale, soldOut } from '../data/cart'
import { goodsRow } from '../data/goodsRecords'
import { grouped } from '../data/lists'
import { siteInfo } from '../data/sites'
import { ok } from '../reply'
import type { Call, Group } from '../router'
import { viewerOf } from './viewer'

/**
 * Sold-out goods show a stock of 0, whatever the SKU still says.
 */
const lineRecord = ({ id, sku, count, goods }: CartLine) => ({
  id,
  sku_id: sku.sku_id,
  key: sku.key,
  key_name: sku.key_name,
  sku_price: sku.price,
  goods_discount: sku.goods_discount,
  additional_price: sku.additional_price,
  store_count: soldOut(goods) ? 0 : sku.store_count,
  today_lack: sku.today_lack,
  thumb_url: sku.thumb_url,
  sku_img: sku.sku_img,
  is_onsale: !wentOffSale(goods),
  count,
})

/**
 * Needs at least one line, all of the same goods, because the first supplies the data for the
 * whole entry. The groups from `getList` meet this.
 */
function goodsOf(lines: CartLine[], call: Call) {
  const [{ goods }] = lines
  const viewer = viewerOf(call)
  const row = goodsRow(goods, viewer)
  // The row is spread first so that the fields after it win, such as `remark`.
  return {
    ...row,
    goods_is_onsale: !wentOffSale(goods),
    is_xiugai: becameUnfinished(goods) ? -1 : 0,
    // The order form shows `remark` as the title.
    remark: goods.title,
    is_col: Number(viewer.likes(goods.id)),
    site_id: row.goods_site_info.site_id,
    sku: lines.map(lineRecord),
  }
}

/** Stalls per page. The app sends no `limit`. */
const PAGE_SIZE = 20

/** The drop-shipping cart. SKUs are added by their `id`, but ordered by the `sku_id` of the cart line. */
export const shopCart: Group = ({ member }) => {
  member('POST', 'v1/cart/addNew', (call) => {
    const { number, list } = call
    const wanted = (list('sku_arr') as Record<string, unknown>[]).map(({ sku_id, count }) => ({
      sku: Number(sku_id),
      count: Number(count),
    }))
    cartOf(call).add(number('goods_id'), wanted)
    return ok()
  })

  member('GET', 'v1/cart/getList', (call) => {
    const stalls = grouped(cartOf(call).lines, ({ goods }) => goods.shop)
    // Pages count stalls, not lines. Page 3 starts at index 40, and a missing or zero page counts
    // as 1.
    const from = (Math.max(1, call.number('page')) - 1) * PAGE_SIZE
    const data = stalls.slice(from, from + PAGE_SIZE).map((lines) => {
      const { id, name, site } = lines[0].goods.shop
      return {
        seller_id: id,
        shop_id: id,
        shop_name: name,
        site_info: siteInfo(site),
        goods_list: grouped(lines, ({ goods }) => goods).map((own) => goodsOf(own, call)),
      }
    })
    // Counts all stalls rather than those on this page, in the same unit as the paging.
    return ok({ data, total: stalls.length })
  })

  member('POST', 'v1/cart/editNew', (call) => {
    cartOf(call).change(call.number('c_id'), call.number('count'))
    return ok()
  })

  member('POST', 'v1/cart/delNew', (call) => {
    // Ids may arrive as texts, so they become numbers first.
    cartOf(call).remove(call.list('c_id').map(Number))
    return ok()
  })
}
