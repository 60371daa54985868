/** Combines a saved order configuration with what the sites offer, and turns the edited one into a request. */
import { escapeHtml } from '@/platform'
import type { AddedGoods, AddedSku, GiftGoods, SiteGoods } from '@/project/records/addedGoods'
import { isSameId, type Id } from '@/project/records/common'
import type { CourierItem, SiteCouriers } from '@/project/records/courier'
import type { OfferedService, OrderDefaults, SavedDefaults, SkuRef } from '@/project/records/orderConfig'
import { storedHours, type ConfigExplanation } from '@/project/records/orderConfigOptions'

export type DefaultCourierChoice = Pick<CourierItem, 'id' | 'logistics_company'>

/** Goods, with the SKU that is chosen of them. */
export type Choosable<Goods> = Goods & { sku?: AddedSku }

export type AddedSite = SiteGoods<Choosable<AddedGoods>>

export interface GiftSite extends SiteGoods<Choosable<GiftGoods>> {
  /** One of `list`. */
  gift?: Choosable<GiftGoods>
}

/** "不设置默认", then the couriers of all sites, each once. */
export function defaultCourierChoices(sites: Record<string, SiteCouriers>): DefaultCourierChoice[] {
  const couriers = Object.values(sites).flatMap((site) => site.wp_list ?? [])
  const isFirst = ({ id }: CourierItem, index: number) =>
    couriers.findIndex((one) => isSameId(one.id, id)) === index
  return [{ id: 0, logistics_company: '不设置默认' }, ...couriers.filter(isFirst)]
}

const findSku = (goods: AddedGoods, { sku_id }: SkuRef) =>
  goods.sku_list.find((sku) => isSameId(sku.sku_id, sku_id))

const isAmong = (ids: Id[], id: Id | undefined): boolean => ids.some((one) => isSameId(one, id))

/** The added services of the user's sites. A saved SKU is chosen in the first site that has it. */
export function addedSitesOf(
  reply: SiteGoods<AddedGoods>[],
  siteIds: Id[],
  stored: SkuRef[] = [],
  { ofShop = false } = {},
): AddedSite[] {
  // For the user's own configuration, a reply with as many sites as the user has is taken whole, whatever their ids.
  const sites = reply
    .filter(
      ({ site_info }) => (!ofShop && reply.length === siteIds.length) || isAmong(siteIds, site_info.site_id),
    )
    .map((site): AddedSite => ({ ...site, list: site.list.map((goods) => ({ ...goods })) }))
  const allGoods = sites.flatMap((site) => site.list)
  for (const entry of stored) {
    const goods = allGoods.find((one) => isSameId(one.goods_id, entry.goods_id) && findSku(one, entry))
    if (goods) goods.sku ??= findSku(goods, entry)
  }
  return sites
}

/** The gifts of the user's sites. The saved gift of a site is chosen if the site still offers it. */
export function giftSitesOf(
  reply: SiteGoods<GiftGoods>[],
  siteIds: Id[],
  stored: Record<string, SkuRef> = {},
): GiftSite[] {
  return reply
    .filter(({ site_info }) => isAmong(siteIds, site_info.id))
    .map((site) => {
      const entry = stored[site.site_info.site_code]
      const list = site.list.map((goods) => ({
        ...goods,
        sku: entry && isSameId(goods.id, entry.goods_id) ? findSku(goods, entry) : undefined,
      }))
      return { ...site, list, gift: list.find((goods) => goods.sku) }
    })
}

const chosenSku = (goods?: Choosable<AddedGoods>): SkuRef[] =>
  goods?.sku ? [{ goods_id: goods.goods_id, sku_id: goods.sku.sku_id, sku_code: goods.sku.sku_code }] : []

/** The configuration as it is saved. Added services and gifts that the form doesn't show are sent back unchanged. */
export function savedDefaults(
  config: OrderDefaults,
  added: AddedSite[] = [],
  gifts: GiftSite[] = [],
): SavedDefaults {
  const services = added.flatMap((site) => site.list)
  const isShown = ({ goods_id }: SkuRef) => services.some((goods) => isSameId(goods.goods_id, goods_id))
  const giftSites = gifts.map(({ site_info }) => site_info.site_code)
  return {
    is_def_check_goods: config.is_def_check_goods || 0,
    is_hpk: config.is_hpk ? 1 : 0,
    is_out_stock_refund: config.is_out_stock_refund ? 1 : 0,
    ...storedHours(config),
    def_lp_list: [
      ...(config.def_lp_list ?? []).filter((entry) => !isShown(entry)),
      ...services.flatMap(chosenSku),
    ],
    def_gift_list: Object.fromEntries([
      ...Object.entries(config.def_gift_list ?? {}).filter(([site]) => !giftSites.includes(site)),
      ...gifts.flatMap((site) => chosenSku(site.gift).map((sku) => [site.site_info.site_code, sku])),
    ]),
  }
}

export const inspectionExplanation = (services: OfferedService[] = []): ConfigExplanation => ({
  title: '检查服务',
  content: services
    .filter(({ type }) => type !== 0)
    .map(({ name, text_desc = '' }) => `<p><b>- ${escapeHtml(name)}</b></p>${text_desc}<br>`)
    .join(''),
})
