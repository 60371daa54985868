import { activitiesOf, type Activity } from './activities'
import { between, isOneIn, pick, seededRandom } from './chance'
import { markets } from './sites'

export interface Shop {
  id: number
  site: string
  name: string
  isOnly: boolean
  isNew: boolean
  printsItself: boolean
  /** `scope_lv`: 0 none, 3 the best. */
  level: number
  /** `scope_sort`: place among the site's stalls in this season. The rank list shows the first 100. 0 for none. */
  rank: number
  popularity: number
  /** Days since it joined the site. */
  age: number
  followers: number
  /** How many percent of the goods it takes back. */
  refundRate: number
  /** Whether it takes back opened goods. */
  takesOpened: boolean
  refundFee: number
  tags: number[]
  activities: Activity[]
  /** Prices are only shown to logged-in users. */
  hidesPrices: boolean
  showsContact: boolean
  announcement: string
  address: string
  /** Coordinates; "0" if unknown. */
  place: { lng: string; lat: string }
}

const shopTags = [
  { id: 1, tag_name: '自家实拍' },
  { id: 2, tag_name: '源头工厂' },
  { id: 3, tag_name: '爆款现货' },
  { id: 4, tag_name: '每日上新' },
  { id: 5, tag_name: '支持退换' },
]

const first = [
  '米可',
  '衣诺',
  '素言',
  '南风',
  '锦瑟',
  '小鹿',
  '木子',
  '青禾',
  '初夏',
  '拾光',
  '沐晴',
  '千寻',
  '洛一',
  '知夏',
  '云上',
  '安歌',
  '白茶',
  '橙子',
  '半糖',
  '七月',
  '花间',
  '可颂',
  '麦田',
  '栀子',
  '森野',
  '一格',
  '简默',
  '慕雅',
  '朵拉',
  '鲸落',
]
const second: Record<string, string[]> = {
  www: ['服饰', '女装', '制衣', '衣橱'],
  hz: ['服饰', '女装', '成衣'],
  pn: ['内衣', '家居服'],
  yw: ['饰品', '百货', '小商品'],
  py: ['毛衫', '针织'],
  xt: ['牛仔', '牛仔工厂'],
  sh: ['服饰', '制衣', '女装'],
  wz: ['男鞋', '皮具'],
  tz: ['鞋业', '女鞋'],
  qz: ['体育', '鞋服'],
  ch: ['玩具'],
  hqb: ['数码', '手机配件', '科技'],
  nt: ['家纺'],
}
const halls: Record<string, string> = {
  www: '国际服装城',
  hz: '四季服装城',
  pn: '流沙内衣城',
  yw: '国际商贸城',
  py: '羊毛衫市场',
  xt: '牛仔城',
  sh: '南城服装市场',
  wz: '国际鞋城',
  tz: '温岭鞋城',
  qz: '晋江鞋都',
  ch: '玩具城',
  hqb: '通讯市场',
  nt: '家纺城',
}

const notices = [
  '每天16:00前的订单当天出货，周日休息一天。',
  '新款每周二、周五上架，图包在云盘，提取码见商品页。',
  '所有商品支持一件起批，量大可联系档口谈价。',
  '年前最后发货时间以平台公告为准，请提前备货。退货请保持吊牌完好，不影响二次销售。',
]

/** The number of stalls on a site's rank list. */
const ranked = (site: string, count: number) => (site === markets.chenghai.code ? 3 : Math.min(count, 34))

/** Id of a stall that has no rank. */
const UNRANKED = 1030

function makeShop(site: string, siteId: number, index: number, count: number): Shop {
  const id = siteId * 1000 + index + 1
  // A fixed shuffle, so that the best stalls are not those with the lowest ids.
  const place = (index * 101 + 3) % count
  const isRanked = place < ranked(site, count)
  const hall = halls[site] ?? halls.www
  const room = `${pick(['A', 'B', 'C', 'D'], id, 'wing')}${between(1, 6, id, 'floor')}-${between(101, 188, id, 'room')}`
  const isPlaced = !isOneIn(6, id, 'place')
  return {
    id,
    site,
    name: `${first[index % first.length]}${index >= first.length ? '优品' : ''}${pick(second[site] ?? second.www, id, 'name')}`,
    isOnly: isOneIn(5, id, 'only'),
    isNew: isOneIn(6, id, 'new'),
    printsItself: isOneIn(4, id, 'prints'),
    level: place < count * 0.2 ? 3 : place < count * 0.45 ? 2 : place < count * 0.7 ? 1 : 0,
    rank: id === UNRANKED ? 0 : isRanked ? place + 1 : 120 + place * 9,
    popularity: isRanked ? 9800 - place * 237 : 0,
    age: isOneIn(6, id, 'new') ? between(5, 60, id, 'age') : between(200, 2600, id, 'age'),
    followers: between(12, 3200, id, 'followers'),
    refundRate: pick([100, 100, 100, 50, 30, 0], id, 'refunds'),
    takesOpened: !isOneIn(4, id, 'opened'),
    refundFee: isOneIn(5, id, 'fee') ? between(1, 5, id, 'fee of') : 0,
    tags: shopTagsOn(siteId)
      .filter((_, at) => isOneIn(2, id, `tag ${at + 1}`))
      .map((tag) => tag.id),
    activities: activitiesOf(site).filter(({ badge, id: of }) => badge && isOneIn(4, id, `activity ${of}`)),
    hidesPrices: index === 1 || isOneIn(7, id, 'hides prices'),
    showsContact: !isOneIn(5, id, 'contact'),
    announcement: pick(notices, id, 'notice'),
    address: `${hall}${room}档`,
    place: isPlaced
      ? {
          lng: (113.2 + seededRandom(id, 'lng') / 10).toFixed(6),
          lat: (23.1 + seededRandom(id, 'lat') / 10).toFixed(6),
        }
      : { lng: '0', lat: '0' },
  }
}

/** Every site has the same tags, but with different ids. */
export const shopTagsOn = (siteId: number) =>
  shopTags.map((tag) => ({ ...tag, id: (siteId - 1) * 100 + tag.id }))

export const makeShops = (site: string, siteId: number, count: number) =>
  Array.from({ length: count }, (_, index) => makeShop(site, siteId, index, count))
