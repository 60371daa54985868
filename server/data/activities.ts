import { isOneIn } from './chance'
import { markets } from './sites'

/** An activity of the market. Its cover pictures are drawn from these fields. */
export interface Activity {
  id: number
  name: string
  desc: string
  /** `column_code`. "column-menus-1" shows the goods that take part; all others what `param` filters. */
  code: string
  lists: 'goods' | 'shops' | 'nothing'
  param?: Record<string, string | number>
  theme: string
  /** Text on the badge of its goods and stalls. Without it no goods take part. */
  badge?: string
  phone?: string
  /** One of this many goods takes part. */
  oneIn: number
  /** Codes of the sites that have it. Default: all. */
  sites?: string[]
}

export const REFUND_GUARANTEE = 7

export const activities: Activity[] = [
  {
    id: REFUND_GUARANTEE,
    name: '退货无忧',
    desc: '退货无忧专区',
    code: 'column-menus-1',
    lists: 'goods',
    theme: '#2f8f6b',
    badge: '无忧',
    oneIn: 5,
    sites: [markets.shahe.code],
  },
  {
    id: 11,
    name: '冬装抢先上',
    desc: '暖冬好货一件起批',
    code: 'chun-jie-winter',
    lists: 'goods',
    param: { sort: 'create_timeBYdesc', is_recommend: 1 },
    theme: '#a93a3a',
    oneIn: 1,
  },
  {
    id: 12,
    name: '年货不打烊',
    desc: '节前照常发货',
    code: 'column-menus-1',
    lists: 'goods',
    theme: '#d1452f',
    badge: '不打烊',
    phone: '020-80000001',
    oneIn: 9,
  },
  {
    id: 13,
    name: '实力工厂',
    desc: '自有工厂 品质稳定',
    code: 'subject-shop',
    lists: 'shops',
    param: { scope_lv: 3 },
    theme: '#b98a3e',
    oneIn: 1,
  },
  {
    id: 14,
    name: '视频好货',
    desc: '真人视频 所见即所得',
    code: 'subject-goods',
    lists: 'goods',
    param: { is_video: 1, limit: 8 },
    theme: '#5668b8',
    oneIn: 1,
  },
  {
    id: 15,
    name: '平价爆款',
    desc: '30元以内随心挑',
    code: 'subject-goods-row',
    lists: 'goods',
    param: { price_range: '0 - 30', sort: 'priceBYasc' },
    theme: '#c9623f',
    oneIn: 1,
  },
  {
    id: 16,
    name: '小众设计专场',
    desc: '原创版权 不撞款',
    code: 'subject-image',
    lists: 'goods',
    param: { is_copyright: 1 },
    theme: '#3f5d63',
    oneIn: 1,
  },
  {
    id: 17,
    name: '优选精拍',
    desc: '精修图片 上架省心',
    code: 'column-menus-1',
    lists: 'goods',
    theme: '#8a5aa8',
    badge: '优选',
    oneIn: 7,
    sites: ['www', 'hz', 'sh', 'hqb'],
  },
  {
    id: 18,
    name: '商家学院',
    desc: '开店课程即将上线',
    code: 'subject-image',
    lists: 'nothing',
    theme: '#4c6f96',
    oneIn: 1,
  },
]

export const activitiesOf = (site: string) => activities.filter(({ sites }) => sites?.includes(site) ?? true)

export const takesPart = (activity: Activity, goodsId: number) =>
  Boolean(activity.badge) && isOneIn(activity.oneIn, goodsId, `activity ${activity.id}`)

const cover = (activity: Activity, shape: string, site: string) =>
  `/api/pictures/activity/${activity.id}-${shape}-${site}.jpg`
const badge = ({ id }: Activity) => `/api/pictures/badge/${id}.png`

/** `activity_info` of goods and stalls. */
export const badgesOf = (list: Activity[]) =>
  list.map((activity) => ({
    name: activity.name,
    goods_list_image_url: badge(activity),
    seller_list_image_url: badge(activity),
  }))

/** For the activity's own page. There `type` 1 means goods and 3 stalls. */
export const activityRecord = (activity: Activity, site: string) => ({
  id: activity.id,
  name: activity.name,
  theme_color: activity.theme,
  column_code: activity.code,
  type: { goods: 1, shops: 3, nothing: 4 }[activity.lists],
  ...(activity.param && { column_param: activity.param }),
  desc_image_url: [
    cover(activity, 'head', site),
    ...(activity.phone ? [cover(activity, 'rules', site)] : []),
  ],
  info_url: activity.phone ? `tel:${activity.phone}` : '',
})

/** For the home tab. There `type` 1 means stalls and 2 goods. */
export const columnRecord = (activity: Activity, site: string) => ({
  id: activity.id,
  column_code: activity.code,
  type: activity.lists === 'shops' ? 1 : 2,
  column_param: activity.param ?? {},
  name: activity.name,
  activity_desc: activity.desc,
  m_bg_image_url: cover(activity, activity.code.startsWith('chun-jie') ? 'wide' : 'column', site),
  theme_color: activity.theme,
})
