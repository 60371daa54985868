import { markets as specialMarkets } from '../../src/project/records/markets'
import { DAY, dayText, now } from './clock'

/** The app's table of markets, with the ids and codes that only this server needs. */
export const markets = {
  ...specialMarkets,
  hangzhou: { ...specialMarkets.hangzhou, code: 'hz' },
  puyuan: { ...specialMarkets.puyuan, code: 'py' },
  yiwu: { ...specialMarkets.yiwu, id: 7 },
  taizhou: { ...specialMarkets.taizhou, id: 9 },
  quanzhou: { ...specialMarkets.quanzhou, id: 10 },
  chenghai: { ...specialMarkets.chenghai, id: 11 },
  nantong: { id: 13, code: 'nt', name: '南通' },
}

/** A market, called site. `id` and `site_id` are the same number. */
export interface Site {
  id: number
  site_id: number
  site_code: string
  site_name: string
  /** What the site mainly sells. The app shows `note` in front. */
  main: string
  note: string
  is_gift_order: number
  /** First and last day of a holiday, when nothing is shipped. Empty without one. */
  holiday_time: string[]
  /** Times at which the warehouse prints the lists of goods to fetch from the stalls. */
  order_time: string[]
  site_config: { is_user_goods: number; goods_user_discount: number }
  company_address: string
}

export interface SiteGroup {
  id: number
  group_name: string
  site: Site[]
}

type Special = Partial<Omit<Site, 'site_config'> & Site['site_config']>

const site = (
  { id, code, name }: { id: number; code: string; name: string },
  main: string,
  { is_user_goods = 0, goods_user_discount = 0, ...special }: Special = {},
): Site => ({
  id,
  site_id: id,
  site_code: code,
  site_name: name,
  main,
  note: '',
  is_gift_order: 0,
  holiday_time: [],
  order_time: ['11:00', '14:30', '17:00'],
  site_config: { is_user_goods, goods_user_discount },
  company_address: '',
  ...special,
})

const day = (fromToday: number) => dayText(now() + fromToday * DAY)

const commonSites: Site[] = [
  site(markets.guangzhou, '潮流女装', {
    note: '女装 男装',
    is_gift_order: 1,
    is_user_goods: 1,
    goods_user_discount: 1,
    company_address: '广东省广州市白云区石井街道庆丰路88号代发仓3楼 收货组 020-80000001',
  }),
  site(markets.hangzhou, '轻熟女装', {
    goods_user_discount: 1,
    company_address: '浙江省杭州市临平区九环路36号代发仓2楼 收货组 0571-80000002',
  }),
  site(markets.puning, '内衣 家居服', { is_gift_order: 1 }),
  site(markets.yiwu, '饰品 日用百货', { is_gift_order: 1, order_time: ['10:30', '15:00'] }),
  site(markets.puyuan, '毛衣 针织衫', { note: '羊毛衫' }),
  site(markets.xintang, '牛仔服装', { is_user_goods: 1 }),
  site(markets.shahe, '平价女装', {
    note: '退货无忧',
    is_user_goods: 1,
    company_address: '广东省广州市天河区沙河大街12号代发仓1楼 收货组 020-80000005',
  }),
  site(markets.wenzhou, '男鞋 皮具'),
  site(markets.taizhou, '女鞋 童鞋'),
  site(markets.quanzhou, '运动鞋服', { note: '供应商联盟' }),
  site(markets.chenghai, '玩具'),
  site(markets.huaqiangbei, '手机壳 数码配件', { note: '手机配件' }),
]

/** Only in the second group of sites. */
const textiles = site(markets.nantong, '家纺 床品')
const trades = [markets.wenzhou, markets.taizhou, markets.quanzhou, markets.chenghai, markets.huaqiangbei]

export function makeSites(): SiteGroup[] {
  // 泉州 always has a holiday, to see the warning on the order form.
  const sites = commonSites.map((one) =>
    one.site_code === markets.quanzhou.code ? { ...one, holiday_time: [day(-1), day(3)] } : one,
  )
  return [
    { id: 0, group_name: '全部站点', site: sites },
    {
      id: 1,
      group_name: '特色产业',
      site: [...sites.filter((one) => trades.some(({ code }) => code === one.site_code)), textiles],
    },
  ]
}

const everySite = [...commonSites, textiles]
export const allSites = () => everySite

/** `site_info` of goods, stalls and orders. */
export function siteInfo(code: string) {
  const { id, site_id, site_code, site_name } =
    everySite.find((one) => one.site_code === code) ?? everySite[0]
  return { id, site_id, site_code, site_name, name: site_name }
}
