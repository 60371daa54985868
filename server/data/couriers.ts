import { courierIntercept } from '../../src/project/records/order'
import { platformCode } from '../../src/project/records/platforms'
import { refuse } from '../reply'
import { byId } from './lists'
import { markets } from './sites'

/*
 * The couriers, by `wp_id`:
 *
 *   11 中通快递  the default; not at 普宁              16 中通抖音专线  only for orders from Douyin and Xiaohongshu
 *   12 圆通快递                                        17 邮政快递包裹  offered as a substitute (`is_spare`)
 *   13 韵达快递  does not deliver to 新疆               21, 22           for gift orders
 *   14 极兔速递  has a price, but refuses every order  31 to 33         for the scenes shopee, shopeeLocal, tiktok
 *   15 顺丰速运  only at 广州, 杭州, 沙河 and 华强北
 *
 * 南通 has no couriers. Prices are for 广东. Freight costs 1 yuan more to other provinces and 8 yuan more to the
 * remote ones, where the service fee is also 0.50 higher. From other markets than 广州 freight costs another 0.30, and
 * 韵达快递 delivers everywhere.
 */

export interface Courier {
  /** `wp_id`. */
  id: number
  /** `courier_id`. */
  companyId: number
  code: string
  name: string
  /** Fen per order, without the service fee. */
  freight: number
  /** Fen per piece. */
  service: number
  isDefault?: boolean
  /** Offered when the chosen courier takes no orders. */
  isSpare?: boolean
  isForGifts?: boolean
  /** Codes of the platforms whose orders it takes. Default: all. */
  platforms?: number[]
  /** With this `scene` in the request only its couriers are listed, without it only those that have none. */
  scene?: string
  /** A `courierIntercept`. */
  intercept?: number
  isOn?: (site: string) => boolean
  /** Id of a province that it doesn't deliver to. */
  closedProvince?: number
  /** The reason why it takes no orders at present. */
  outage?: string
}

const GUANGDONG = 440000
const XINJIANG = 650000
const REMOTE = [150000, 540000, 630000, XINJIANG]
/** Fen that each order costs more at other markets than 广州. */
const OTHER_SITE_SURCHARGE = 30

/** `error_code` of a refused order. The app then offers the substitutes. */
const UNAVAILABLE = 500301

const courier = (id: number, code: string, name: string, freight: number, own: Partial<Courier> = {}) => ({
  id,
  companyId: id + 100,
  code,
  name,
  freight,
  service: 120,
  ...own,
})

const couriers: Courier[] = [
  courier(11, 'ZTO', '中通快递', 350, {
    isDefault: true,
    intercept: courierIntercept.both,
    isOn: (site) => site !== markets.puning.code,
  }),
  courier(12, 'YTO', '圆通快递', 330, { service: 110, intercept: courierIntercept.interceptOnly }),
  courier(13, 'YUNDA', '韵达快递', 310, { closedProvince: XINJIANG }),
  courier(14, 'JTSD', '极兔速递', 280, { outage: '该快递电子面单余额不足，暂时无法下单。' }),
  courier(15, 'SF', '顺丰速运', 1200, {
    service: 150,
    isOn: (site) =>
      [markets.guangzhou, markets.hangzhou, markets.shahe, markets.huaqiangbei].some(
        (at) => at.code === site,
      ),
  }),
  courier(16, 'ZTO', '中通抖音专线', 320, {
    platforms: [platformCode.douyin, platformCode.xiaohongshu],
    intercept: courierIntercept.redirectOnly,
  }),
  courier(17, 'YZPY', '邮政快递包裹', 450, { isSpare: true }),
  courier(21, 'ZTO', '中通礼品件', 220, { service: 30, isForGifts: true, isDefault: true }),
  courier(22, 'STO', '申通礼品件', 190, { service: 30, isForGifts: true }),
  courier(31, 'STO', '虾皮转运仓专线', 260, { scene: 'shopee', platforms: [platformCode.shopee] }),
  courier(32, 'STO', '虾皮本土仓专线', 260, { scene: 'shopeeLocal', platforms: [platformCode.shopeeLocal] }),
  courier(33, 'YTO', 'TikTok集运仓专线', 300, { scene: 'tiktok', platforms: [platformCode.tiktok] }),
]

const atSite = (site: string, one: Courier): Courier =>
  site === markets.guangzhou.code
    ? one
    : { ...one, freight: one.freight + OTHER_SITE_SURCHARGE, closedProvince: undefined }

/** The couriers of a site, with its prices. */
const offeredOn = (site: string) =>
  site === markets.nantong.code
    ? []
    : couriers.filter(({ isOn }) => isOn?.(site) ?? true).map((one) => atSite(site, one))

export const goodsCouriers = (site: string, scene = '') =>
  offeredOn(site).filter((one) => !one.isForGifts && (one.scene ?? '') === scene)

export const giftCouriers = (site: string) => offeredOn(site).filter(({ isForGifts }) => isForGifts)

export const courierById = (id: number) => couriers.find((one) => one.id === id) ?? refuse('快递不存在')

export const courierOfCompany = (companyId: number, site: string) =>
  offeredOn(site).find((one) => one.companyId === companyId) ?? refuse('快递不存在')

/** One courier for each company. */
export const companies = () =>
  couriers.filter(({ code }, at) => couriers.findIndex((one) => one.code === code) === at)

const zones = [
  { area: '广东', holds: (province: number) => province === GUANGDONG, freight: 0, service: 0 },
  {
    area: '内蒙古、西藏、青海、新疆',
    holds: (province: number) => REMOTE.includes(province),
    freight: 800,
    service: 50,
  },
  { area: '其他地区', holds: () => true, freight: 100, service: 0 },
]

/** In fen: freight per order, service fee per piece. */
export interface Rate {
  freight: number
  service: number
}

const rateIn = ({ freight, service }: Courier, zone: Rate): Rate => ({
  freight: freight + zone.freight,
  service: service + zone.service,
})

export const ratesOf = (one: Courier) => zones.map((zone) => ({ area: zone.area, ...rateIn(one, zone) }))

export const rateTo = (one: Courier, province: number) =>
  rateIn(
    one,
    zones.find(({ holds }) => holds(province))!,
  )

/** The reason why the courier doesn't deliver there, or ''. */
export const obstacleTo = (one: Courier, province: number) =>
  one.closedProvince === province ? `${one.name}暂不支持配送至该地区` : ''

interface Parcel {
  site: string
  isGift: boolean
  platform: number
  province: number
}

/** The courier and its price for the parcel. Refuses if the courier doesn't take it. */
export function bookCourier(id: number, { site, isGift, platform, province }: Parcel) {
  const one = byId(offeredOn(site), id, '当前站点没有该快递')
  if (Boolean(one.isForGifts) !== isGift) refuse(isGift ? '礼品单请选择礼品快递' : '该快递仅限礼品单使用')
  if (one.platforms && !one.platforms.includes(platform)) refuse(`${one.name}不支持该订单来源`)
  if (obstacleTo(one, province)) refuse(obstacleTo(one, province))
  if (one.outage) refuse(one.outage, UNAVAILABLE)
  return { courier: one, rate: rateTo(one, province) }
}
