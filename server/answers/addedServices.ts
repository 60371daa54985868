/*
 * Lists the goods that each site offers by itself, either gifts or services depending on
 * `goods_type`. Each offer becomes a goods row for the current viewer, with its SKUs in the form
 * of the reply.
 */
import type { GiftGoods, SiteGoods } from '../../src/project/records/addedGoods'
import { goodsType } from '../../src/project/records/goodsRules'
import { giftsOf, type Offer, servicesOf } from '../data/addedServices'
import { goodsRow, skuCodeOf } from '../data/goodsRecords'
import { allSites, siteInfo } from '../data/sites'
import { ok } from '../reply'
import type { Group } from '../router'
import { viewerOf } from './viewer'

/** The platform's own goods of each site: gifts, and services such as hang tags and dust bags. */
export const addedServices: Group = ({ answer }) => {
  answer('GET', 'v1/getLpGoodsListSite', (call) => {
    const { user, state } = call
    // Anyone may call this, so `user` can be missing; `servicesOf` then gets no owner. A
    // `goods_type` other than the gift one gives services.
    const offersOf = (site: string) =>
      call.number('goods_type') === goodsType.gift ? giftsOf(site) : servicesOf(site, user && { user, state })
    const record = ({ goods, skus }: Offer): GiftGoods => ({
      ...goodsRow(goods, viewerOf(call)),
      sku_list: skus.map((sku) => ({ ...sku, sku_code: skuCodeOf(goods, sku), sku_price: sku.price })),
    })
    // Sites without `is_gift_order` are left out, but a remaining site with no offers stays in the
    // reply with an empty list.
    const sites = allSites().filter(({ is_gift_order }) => is_gift_order)
    return ok(
      sites.map(({ site_code }): SiteGoods<GiftGoods> => ({
        site_info: siteInfo(site_code),
        list: offersOf(site_code).map(record),
      })),
    )
  })
}
