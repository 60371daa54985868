/*
 * Tells which couriers serve each site and what they charge for an area. The courier data supplies
 * couriers, rates and obstacles, and the functions here turn them into reply records. The two
 * price requests and the explanation share `priceRecord`, so they quote the same sums for a rate.
 */
import {
  GOODS_AND_GIFTS,
  type AreaPrice,
  type AreaPriceQuery,
  type CourierItem,
  type SiteCouriers,
} from '../../src/project/records/courier'
import { deliverType } from '../../src/project/records/order'
import {
  companies,
  type Courier,
  courierOfCompany,
  giftCouriers,
  goodsCouriers,
  obstacleTo,
  type Rate,
  ratesOf,
  rateTo,
} from '../data/couriers'
import { allSites } from '../data/sites'
import { ok } from '../reply'
import type { Group } from '../router'

/** In replies `courier_price` includes the service fee of one piece. */
const priceRecord = ({ freight, service }: Rate) => ({
  courier_price: (freight + service) / 100,
  service_price: service / 100,
})

/**
 * Units differ within the record: `yf` and `service_price` are passed on undivided, while
 * `yf_between` is divided by 100 and leaves out the service fee. Freights of 320 and 580 give
 * "3.2-5.8".
 */
function courierRecord(one: Courier, site_id: number): CourierItem {
  const freights = ratesOf(one).map(({ freight }) => freight / 100)
  return {
    id: one.id,
    logistics_company: one.name,
    code: one.code,
    courier_id: one.companyId,
    yf: one.freight + one.service,
    service_price: one.service,
    yf_between: `${Math.min(...freights)}-${Math.max(...freights)}`,
    is_def: Number(Boolean(one.isDefault)),
    is_scene: Number(Boolean(one.platforms)),
    pt_list: one.platforms ?? [],
    is_spare: Number(Boolean(one.isSpare)),
    site_id,
  }
}

function areaPrice({ site_code, courier_id, province_id, city_id, district_id }: AreaPriceQuery): AreaPrice {
  const one = courierOfCompany(Number(courier_id), site_code)
  // Province 0 means that no area is chosen yet. An empty message makes `status` 1; with any other
  // message it is 0, but the reply has prices in both cases.
  const error_msg = Number(province_id) ? obstacleTo(one, Number(province_id)) : '请先选择收货地区'
  return {
    courier_code: one.code,
    courier_id: one.companyId,
    province_id,
    city_id,
    district_id,
    ...priceRecord(rateTo(one, Number(province_id))),
    status: Number(!error_msg),
    error_msg,
  }
}

export const couriers: Group = ({ answer, member }) => {
  member('GET', 'v1/mrvOrder/getWpListSite', ({ number, text }) => {
    const kind = number('deliver_type')
    const sites = allSites().map(({ id, site_code }): [number, SiteCouriers] => {
      const goods = goodsCouriers(site_code, text('scene')).map((one) => courierRecord(one, id))
      const gifts = giftCouriers(site_code).map((one) => courierRecord(one, id))
      if (kind === GOODS_AND_GIFTS) return [id, { wp_list: goods, wp_lp_list: gifts }]
      // A single kind goes into `wp_list`, gifts too. Any kind other than gifts gets the couriers
      // for goods.
      return [id, { wp_list: kind === deliverType.gift ? gifts : goods }]
    })
    // The reply is an object with site ids as keys, not a list.
    return ok(Object.fromEntries(sites))
  })

  member('POST', 'v1/logistic/getWpYfListSite', ({ list }) =>
    ok((list('list') as AreaPriceQuery[]).map(areaPrice)),
  )

  answer('GET', 'v1/logistic/getWpExplainV2', ({ number, site }) => {
    const rates = ratesOf(courierOfCompany(number('courier_id'), site))
    return ok({ rule_list: rates.map((rate) => ({ area: rate.area, ...priceRecord(rate) })) })
  })

  answer('GET', 'v1/logistic/getAllList', () =>
    ok(companies().map(({ companyId, code, name }) => ({ id: companyId, code, logistics_company: name }))),
  )
}
