/** Sets the first options of an order, and turns them into the request that creates it. */
import { config as appConfig } from '@/common/config'
import { isSameId, type Id } from '@/project/records/common'
import type { PricedCourier } from '@/project/records/courier'
import { defaultCourier } from '@/project/records/courierRules'
import type { NewOrderBody } from '@/project/records/newOrder'
import type { OfferedService, ShopOrderConfig } from '@/project/records/orderConfig'
import { initConfig } from '@/project/records/orderConfigOptions'
import { fromPlatformReceiver, receiverBody } from '@/project/records/receiver'
import { defaultAddedSkus } from './addedServices'
import {
  GIFT_TURN_SITE,
  isGiftOrder,
  type ChosenSku,
  type OrderConfig,
  type OrderDraft,
  type SiteOffer,
  type SubmissionKind,
  type SubmissionOrder,
} from './submission'

const REFUND_INSURANCE = 1

/** Copies of the services that the site offers, with the site's own prices and notes. */
function servicesAt(site_id: Id, options: OfferedService[] = []): OfferedService[] {
  return options
    .filter((option) => !option.disabled_site_id?.some((id) => isSameId(id, site_id)))
    .map((option) => {
      const own = option.site_config?.[site_id]
      const text_desc = (option.text_desc ?? '') + (own?.note ?? '')
      return { ...option, price: own?.price ?? option.price, text_desc }
    })
}

function insuranceAt(site_id: Id, options?: OfferedService[]): OfferedService | undefined {
  const option = servicesAt(site_id, options).find(({ type }) => type === REFUND_INSURANCE)
  return option && { ...option, name: option.site_config?.[site_id]?.name || option.name }
}

export const couriersFor = (order: OrderDraft, site: SiteOffer): PricedCourier[] =>
  isGiftOrder(order) ? site.wp_lp_list : site.wp_list

export interface ConfigContext {
  kind: SubmissionKind
  site: SiteOffer
  /** The user's configuration. Its lists of services are used where the shop's configuration has none. */
  configInfo?: Pick<ShopOrderConfig, 'check_goods_price_arr' | 'refund_insurance_arr'>
  /** The SKUs chosen for the orders above this one, which get the hang tags first. */
  reserved: ChosenSku[]
}

export function createOrderConfig(
  order: OrderDraft,
  defaults: Partial<ShopOrderConfig>,
  { kind, site, configInfo, reserved }: ConfigContext,
): OrderConfig {
  const { site_id, site_code, paitai, goods_count } = order
  // Gift orders have only a courier and a remark. Manual orders have neither the return service nor the options for overdue
  // orders (automatic shipment, change into a gift order).
  const services = isGiftOrder(order) ? {} : defaults
  const isPlatformOrder = kind !== 'manual' && !isGiftOrder(order)
  const listOf = (name: 'check_goods_price_arr' | 'refund_insurance_arr') =>
    defaults[name]?.length ? defaults[name] : configInfo?.[name]

  const check_goods_list = servicesAt(site_id, listOf('check_goods_price_arr'))
  const inspection = check_goods_list.filter(({ type }) => type === services.is_def_check_goods).pop()
  const insurance = isPlatformOrder ? insuranceAt(site_id, listOf('refund_insurance_arr')) : undefined
  const courier_list = couriersFor(order, site)
  const added = { list: site.added_list, pieces: goods_count, others: reserved }
  const mayTurnToGift = isPlatformOrder && isSameId(site_id, GIFT_TURN_SITE)

  const config: OrderConfig = {
    check_goods_list,
    check_goods: inspection?.type ?? 0,
    check_goods_price: inspection ? inspection.price : 0,
    refund_insurance: insurance,
    is_refund_insurance: insurance && defaults.is_refund_insurance ? 1 : 0,
    hpk_type: services.is_hpk ?? 0,
    is_out_stock_refund: services.is_out_stock_refund ?? 0,
    courier_list,
    courierItem: defaultCourier(courier_list, defaults.def_wp_id ?? 0, paitai),
    allow_courier_spare: false,
    added_list: site.added_list,
    added_select_sku: defaultAddedSkus(added, services.def_lp_list ?? []),
    overtime_shipment_hour: (isPlatformOrder && defaults.overtime_shipment_hour) || 0,
    overtime_scan_time_hour: 0,
    overtime_gift_time_hour: (mayTurnToGift && defaults.overtime_gift_time_hour) || 0,
    gift_sku_id: defaults.def_gift_list?.[site_code]?.sku_id ?? 0,
    remark: kind === 'manual' ? '' : (defaults.pt_remark ?? ''),
  }
  initConfig(config)
  return config
}

/** The part of the request that all kinds of orders share. Each page adds the goods, the source and the remark. */
export function newOrderBody(order: SubmissionOrder): Omit<NewOrderBody, 'remark'> {
  const config = order.config_info
  return {
    ...receiverBody(fromPlatformReceiver(order)),
    wp_id: config.courierItem?.id ?? 0,
    courier_id: config.courierItem?.courier_id ?? 0,
    is_check_goods: config.check_goods,
    is_refund_insurance: config.is_refund_insurance,
    is_out_stock_refund: config.is_out_stock_refund,
    comment_type: config.hpk_type > 0 ? 3 : 0,
    brand_label_id: 0,
    brand_label_name: '',
    lp_list: config.added_select_sku.map(({ goods_id, sku_id, sku_code, count, sku_img }) => ({
      goods_id,
      sku_id,
      sku_code,
      product_count: count,
      sku_img,
    })),
    activity_id: config.couponItem?.activity_id ?? 0,
    type: appConfig.projectPlatform(),
    v: 3,
    deliver_type: order.deliver_type,
    dfs_id: 1,
  }
}
