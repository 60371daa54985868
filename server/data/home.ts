/*
 * Puts together the home tab of a site. The tables for adverts, popups and columns are keyed by
 * site code; `homeOf` resolves the code, reads them and adds categories and shops from the market.
 * Adverts are sent as picture URLs that hold nothing but site and position, so the order of a list
 * decides which advert a URL means. `coverLooks` is separate from that reply and chooses goods to
 * be drawn on a cover.
 */
import { activities, activitiesOf, columnRecord, REFUND_GUARANTEE } from './activities'
import { categoriesOf, categoryTree } from './categories'
import { marketOf } from './goods'
import { springFestival } from './notices'
import { markets, siteInfo } from './sites'

/** An advert on the home tab. Its picture is drawn from these fields and goods of the site. */
export interface Advert {
  /**
   * Not part of the reply, where the position identifies the advert.
   */
  id: number
  title: string
  line: string
  /** Colours of the background, from left to right. */
  from: string
  to: string
  /**
   * Sent unchanged as `m_href`. '' has no target.
   */
  href: string
  /**
   * Turned round in the reply: true becomes `ios_show` 0, and leaving it out gives 1.
   */
  hidesOnIos?: boolean
}

const advert = (
  id: number,
  title: string,
  line: string,
  colours: [string, string],
  href: string,
): Advert => ({
  id,
  title,
  line,
  from: colours[0],
  to: colours[1],
  href,
})

const dusk: [string, string] = ['#2c3150', '#c98a86']
const wine: [string, string] = ['#7e2530', '#d9825f']
const forest: [string, string] = ['#25463d', '#9db58c']
const sea: [string, string] = ['#1f4468', '#86b2c4']
const plum: [string, string] = ['#4b2f57', '#c48fae']
const sand: [string, string] = ['#8d5f3c', '#dcb98a']

/**
 * Shared by several sites. A site that needs a variant spreads the advert into a new object,
 * because a change to the shared one would show everywhere.
 */
const common = {
  winter: advert(1, '秋冬上新', '一件起批 · 当天发货', dusk, 'activity?id=11'),
  gifts: advert(2, '礼品代发', '随单赠品 0.2元起', plum, 'gift'),
  rank: advert(3, '口碑档口榜', '看看大家都在哪家拿货', wine, 'shopRank'),
  shahe: advert(4, '沙河退货无忧', '卖不掉也能退', forest, 'site=sh'),
  spring: advert(5, '年货不打烊', '节前照常发货', wine, 'activity?id=12'),
  picture: advert(6, '实拍看得见', '图包视频免费下载', sea, ''),
  web: advert(7, 'AI一键作图', '换模特 换背景 30秒出图', sea, '/api/web/ai'),
}

/**
 * The position counts from 1 in the picture's URL: the third advert of www is `www-3.jpg`.
 * Inserting one moves the URLs of those after it.
 */
const adverts: Record<string, Advert[]> = {
  www: [common.winter, common.shahe, common.gifts, common.picture, { ...common.web, hidesOnIos: true }],
  hz: [{ ...common.winter, title: '杭派女装', from: sea[0], to: sea[1] }, common.rank],
  // One advert only, to see that it doesn't rotate.
  pn: [advert(8, '舒适睡衣季', '普宁家居服产地直发', plum, 'goodsList?type=1&site=pn')],
  yw: [common.gifts, advert(9, '小商品 大市场', '饰品百货 2元起批', sand, 'goodsList?type=2&site=yw')],
  py: [advert(10, '羊毛衫之都', '濮院毛衫 源头工厂', sand, 'shopList?type=1&site=py'), common.rank],
  xt: [advert(11, '牛仔现货日', '新塘牛仔 当天拿货', sea, 'goodsList?type=3&site=xt'), common.rank],
  sh: [
    advert(12, '平价好穿', '沙河女装 12元起批', wine, 'goodsList?type=3&site=sh'),
    common.spring,
    common.rank,
  ],
  wz: [advert(13, '温州男鞋', '真皮现货 一双起批', sand, 'goodsList?type=3&site=wz')],
  tz: [
    advert(
      14,
      '女鞋童鞋专场',
      '台州鞋城 每日上新',
      plum,
      'goodsList?type=4&site=tz&cate_id=5524&cate_name=女鞋',
    ),
  ],
  qz: [advert(15, '运动装备', '泉州联盟供应商', forest, 'shopRank'), common.picture],
  hqb: [
    advert(
      16,
      '新机壳上市',
      '磁吸防摔 3元起批',
      dusk,
      'goodsList?type=4&site=hqb&cate_id=5779&cate_name=手机保护套/壳',
    ),
    common.web,
  ],
}

/** Some sites have no adverts. */
export const advertsOf = (site: string) => adverts[site] ?? []

const popups: Record<string, { id: number; title: string; line: string; lines: string[]; href: string }> = {
  www: {
    id: 501,
    title: springFestival.title,
    line: '请合理安排备货时间',
    lines: springFestival.dates,
    href: `systemDetails?id=${springFestival.id}`,
  },
  sh: {
    id: 502,
    title: '退货无忧来了',
    line: '放心上架，放心卖',
    lines: ['7天内可退', '平台先行退款', '认准无忧标志'],
    href: `activity?id=${REFUND_GUARANTEE}`,
  },
  // Has the same id as the popup of another site, and no link.
  hqb: {
    id: 501,
    title: '新站开业',
    line: '手机配件一站拿齐',
    lines: ['手机壳 3元起批', '一件代发', '当天发货'],
    href: '',
  },
}
/**
 * Undefined for sites without a popup, although the type doesn't say so. Check before use.
 */
export const popupOf = (site: string) => popups[site]

const cover = (site: string, number: number) => `/api/pictures/advert/${site}-${number}.jpg`

function advertRecords(site: string) {
  // This return comes before the popup, so a site needs at least one advert for its popup to be
  // sent.
  const list = advertsOf(site)
  // As on the platform: an empty list in place of the record.
  if (!list.length) return []
  const notice = popupOf(site)
  // Without a notice nothing is spread, and `popbox` is missing rather than empty.
  return {
    index: {
      swiper: {
        list: list.map(({ title, href, hidesOnIos }, at) => ({
          title,
          image: cover(site, at + 1),
          m_href: href,
          ios_show: hidesOnIos ? 0 : 1,
        })),
      },
    },
    ...(notice && {
      popbox: {
        popUps: { list: [{ id: notice.id, image: `/api/pictures/popup/${site}.png`, m_href: notice.href }] },
      },
    }),
  }
}

/** Columns that the app has to skip: a `column_code` with the wrong `type`, and an unknown one. */
const unsupported = (column: ReturnType<typeof columnRecord>) => [
  { ...column, id: 91, column_code: 'subject-goods', type: 1, name: '旧版专题' },
  { ...column, id: 92, column_code: 'pc-floor-3', name: '电脑端楼层' },
]

/**
 * Activity ids in the order of the columns. A site that isn't listed gets 13 and 14, but an empty
 * list counts as listed and gives no columns.
 */
const columnIds: Record<string, number[]> = {
  www: [11, 16, 13, 14, 15, 12, 17],
  sh: [REFUND_GUARANTEE, 12, 14, 15, 13],
  hz: [11, 13, 17],
  hqb: [17, 15, 13],
  qz: [],
  ch: [15],
}

export function homeOf(site: string) {
  const { site_code } = siteInfo(site)
  const ids = columnIds[site_code] ?? [13, 14]
  // An id that no activity has falls back to the site's first activity, so the number of columns
  // stays the same.
  const columns = ids.map((id) =>
    columnRecord(activities.find((activity) => activity.id === id) ?? activitiesOf(site_code)[0], site_code),
  )
  const { shops } = marketOf(site_code)
  // The unsupported columns are copies of the first one, so the list for 广州 must not be empty.
  // Categories go out without their children, and `yz_shop` takes the shops of level 3.
  return {
    m_adv_list: advertRecords(site_code),
    activity_list: site_code === markets.guangzhou.code ? [...columns, ...unsupported(columns[0])] : columns,
    cate_list: categoryTree(categoriesOf(site_code)).map((category) => ({ ...category, children: [] })),
    yz_shop: shops.filter(({ level }) => level === 3).map(({ id, name }) => ({ id, shop_name: name })),
  }
}

/** The looks of goods for cover pictures: all of different kinds, and not the same ones on each cover. */
export function coverLooks(site: string, cover: number, count: number) {
  const looks = marketOf(site)
    .goods.filter(({ isOnSale, isHot }) => isOnSale && isHot)
    .map(({ look }) => look)
  // Each cover starts five looks further on, wrapping at the end: with 12 looks, cover 3 starts at
  // 15 % 12 = 3. Without looks this is NaN, which `slice` treats as 0, and the result is empty.
  const from = (cover * 5) % looks.length
  const chosen: typeof looks = []
  // Goes round the whole list once from the start. A kind already chosen is passed over, so there
  // can be fewer looks than `count`.
  for (const look of [...looks.slice(from), ...looks.slice(0, from)])
    if (chosen.length < count && !chosen.some(({ kind }) => kind === look.kind)) chosen.push(look)
  return chosen
}
