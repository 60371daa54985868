import type { ConfigInfo, OrderDefaults } from '../../src/project/records/orderConfig'
import { platformCode } from '../../src/project/records/platforms'
import { refuse } from '../reply'
import type { Owner } from './owner'
import { markets, siteInfo } from './sites'

/*
 * The user's defaults for new orders, and the services to choose from. Inspection 1 costs 0.50 yuan per piece (0.80 on
 * site hz), inspection 2 costs 1.50 and is not available on yw and hqb. The return service costs 0.80 per piece (0.60
 * on sh) and is not available on hz.
 */

/** A level of a service. Prices are fen per piece. */
export interface Option {
  type: number
  name: string
  price: number
  text: string
  /** Ids of the sites where it is not available. */
  closedSites: number[]
  /** Different values on some sites, by the site's id. */
  sites: Record<number, { price: number; note: string; name?: string }>
}

const option = (
  type: number,
  name: string,
  price: number,
  text: string,
  own: Partial<Option> = {},
): Option => ({
  type,
  name,
  price,
  text: text && `<p>${text}</p>`,
  closedSites: [],
  sites: {},
  ...own,
})

/** Each option's index equals its `type`. */
export const inspections = [
  option(0, '不检查', 0, ''),
  option(1, '普通检查', 50, '核对款式、颜色和尺码，检查外包装是否完好，不拆包装。', {
    sites: { [markets.hangzhou.id]: { price: 80, note: '<p>杭州站由专人逐件核对，每件0.8元。</p>' } },
  }),
  option(2, '精细检查', 150, '拆包检查污渍、破损和做工，剪除线头后重新折叠包装。', {
    closedSites: [markets.yiwu.id, markets.huaqiangbei.id],
  }),
]

export const returnServices = [
  option(0, '不使用', 0, ''),
  option(1, '退货服务', 80, '买家退回的商品由仓库签收并代为退还档口，不再另收退货服务费。', {
    closedSites: [markets.hangzhou.id],
    sites: {
      [markets.shahe.id]: { name: '退货无忧', price: 60, note: '<p>沙河站需档口同意后才能退款。</p>' },
    },
  }),
]

/** The option chosen for an order. */
export interface Chosen {
  type: number
  name: string
  /** Fen per piece. */
  price: number
}

/** The option with the site's name and price. Refuses if it is not available there. */
export function optionOn(site: string, options: Option[], type: number): Chosen {
  const { id } = siteInfo(site)
  const found = options.find((one) => one.type === type) ?? refuse('所选服务不存在')
  if (found.closedSites.includes(id)) refuse(`当前站点不支持${found.name}`)
  return { type, name: found.sites[id]?.name ?? found.name, price: found.sites[id]?.price ?? found.price }
}

/** The defaults as in replies, but without the lists of options. */
export const plainDefaults = (): OrderDefaults => ({
  def_wp_id: 11,
  is_def_check_goods: 0,
  is_refund_insurance: 0,
  is_out_stock_refund: 0,
  is_hpk: 0,
  overtime_shipment_hour: 0,
  overtime_scan_time_hour: 0,
  overtime_gift_time_hour: 0,
  def_lp_list: [],
  def_gift_list: {},
})

const makeConfig = (): ConfigInfo => ({
  ...plainDefaults(),
  def_order_type: platformCode.market,
  def_pt_shop_name: '',
  def_pt_shop_id: '',
  def_df_remark: '',
  is_sys_set_sku_gl: 1,
})

export const orderConfigOf = ({ state, user }: Owner) => state.part(makeConfig, user.id)

const optionRecord = ({ type, name, price, text, closedSites, sites }: Option) => ({
  type,
  name,
  price: price / 100,
  text_desc: text,
  disabled_site_id: closedSites,
  site_config: Object.fromEntries(
    Object.entries(sites).map(([id, own]) => [id, { ...own, price: own.price / 100 }]),
  ),
})

/** The defaults of the user or a shop in replies, with the options to choose from. */
export const configRecord = <Defaults extends OrderDefaults>(defaults: Defaults) => ({
  ...defaults,
  check_goods_price_arr: inspections.map(optionRecord),
  refund_insurance_arr: returnServices.map(optionRecord),
})
