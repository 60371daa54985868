import { goodsType, returnPolicy } from '../../src/project/records/goodsRules'
import { type Kind, type Look, pictureAddress, type View } from '../pictures/goods'
import type { Pattern } from '../pictures/svg'
import { refuse } from '../reply'
import { activitiesOf, type Activity, takesPart } from './activities'
import { categoriesOf, type Category, leavesOf } from './categories'
import { between, isOneIn, pick, seededRandom } from './chance'
import { makeShops, type Shop } from './shops'
import { allSites, markets } from './sites'
import { type ColourName, colours, patternWords, type Ware, type WareName, wares } from './wares'

/*
 * Goods for trying special cases. A goods id is the site's id and four digits: 10001 belongs to 广州 (www), 50001 to
 * 沙河 (sh). The same digits are special on every site:
 *
 *   …0001  short today: first colour, second size                …0014  a stall that hides prices from visitors
 *   …0002  first colour sold out; others lack single sizes       …0015  pre-sale, shipping date open ("预售中")
 *   …0003  nothing in stock (the app shows it as off sale)       …0016  pre-sale with a date
 *   …0004  off sale                                              …0017  three specs, some combinations sold out
 *   …0005  not orderable                                         …0018  one spec (colour) only
 *   …0006  data unfinished (is_xiugai -1)                        …0019  ten colours, one without a picture
 *   …0007  with a video                                          …0020  no SKU at all
 *   …0008  cloud disk with a code                                …0021  "<", "&" and quotes in title and remark
 *   …0009  cloud disk, link with a query, no code                …0022  in two activities (www, hz, sh, hqb)
 *   …0010  discount price and a surcharge on large sizes         …0023  one picture, no detail pictures
 *   …0011  no returns                                            …0024  no parameters, a long remark
 *   …0012  returns except opened goods, with a fee               …0025  sold out as soon as it is in a cart
 *   …0013  half of the goods can be returned                     …0026  off sale as soon as it is in a cart
 *                                                                …0027  data unfinished as soon as it is in a cart
 *
 * Only on www, pn and yw: gifts …9001 to …9006, hang tags …9101, added services …9102 and …9103.
 */

export interface Goods {
  id: number
  site: string
  shop: Shop
  /** A `goodsType`. */
  type: number
  ware: Ware
  /** From the top category down to the goods' own. */
  categories: Category[]
  title: string
  /** `goods_sn` */
  number: string
  colours: ColourName[]
  sizes: string[]
  /** A third spec, which few goods have. */
  lengths: string[]
  look: Look
  /** Yuan, as the next three. */
  price: number
  /** Added to the price of the two largest sizes. */
  spread: number
  /** The lower price (`goods_discount`); 0 without a discount. */
  discount: number
  /** `additional_price` of the two largest sizes. */
  surcharge: number
  isRecommended: boolean
  isHot: boolean
  presale: string
  isPass: boolean
  isPerfect: boolean
  hasCopyright: boolean
  hasVideo: boolean
  hasCertificate: boolean
  /** `image_type`: 1 the stall's own photos, 2 pictures from the web, 0 others. */
  imageType: number
  isOrderable: boolean
  isUnfinished: boolean
  isOnSale: boolean
  /** A `returnPolicy`. */
  returnPolicy: number
  refundRate: number
  refundFee: number
  cloudDisk: string
  cloudCode: string
  remark: string
  /** Days since the goods were listed. */
  age: number
  /** Days since the last change. */
  changed: number
  views: number
  favourites: number
  activities: Activity[]
  /** Whether a SKU is sold out, by the indexes of its specs. */
  isOut: (colour: number, size: number, length: number) => boolean
  /** The stall's note about a shortage (`today_lack`), or ''. */
  lack: (colour: number, size: number) => string
}

const LACK = '档口反馈今日缺货，预计2天后到货'
const never = () => false
const none = () => ''

/** Up to this number goods are the special ones of the list above. */
const LAST_SPECIAL = 27

const specials: Record<number, (goods: Goods) => Partial<Goods>> = {
  1: () => ({ isRecommended: true, lack: (colour, size) => (colour === 0 && size === 1 ? LACK : '') }),
  2: () => ({ isOut: (colour, size) => colour === 0 || (colour + size) % 3 === 0 }),
  3: () => ({ isOut: () => true }),
  4: () => ({ isOnSale: false }),
  5: () => ({ isOrderable: false }),
  6: () => ({ isUnfinished: true }),
  7: () => ({ hasVideo: true, isRecommended: true }),
  8: () => ({ cloudDisk: 'https://pan.example.com/s/1kq8Wm2v', cloudCode: '8x2k' }),
  9: () => ({ cloudDisk: 'https://pan.example.com/share/init?surl=7pQeR4n', cloudCode: '' }),
  10: ({ price }) => ({ discount: Math.round(price * 0.85), surcharge: 2.5 }),
  11: () => ({ returnPolicy: returnPolicy.none, refundRate: 0, refundFee: 0 }),
  12: () => ({ returnPolicy: returnPolicy.unopened, refundRate: 100, refundFee: 3 }),
  13: () => ({ returnPolicy: 50, refundRate: 50 }),
  15: () => ({ presale: '预售中', isRecommended: false, isHot: false }),
  16: () => ({ presale: '预售，7天内发货', isRecommended: false, isHot: false }),
  17: () => ({
    lengths: ['常规', '加长'],
    isOut: (colour, size, length) => (colour + size + length) % 4 === 3,
  }),
  18: () => ({ sizes: [] }),
  19: ({ ware }) => ({
    colours: [...new Set([...ware.colours, ...(Object.keys(colours) as ColourName[])])].slice(0, 10),
  }),
  20: () => ({ colours: [], sizes: [] }),
  21: ({ title }) => ({
    title: `${title}【A&B款】"升级版" 100%实拍 <新>`,
    remark: '尺码<b>偏小</b>一码 & 建议拍大；洗涤请看"水洗标"，深浅色分开洗 100%不缩水',
  }),
  22: ({ site }) => ({
    activities: activitiesOf(site)
      .filter(({ badge }) => badge)
      .slice(0, 2),
  }),
  23: () => ({ hasVideo: false }),
  24: () => ({
    remark:
      '此款为档口自主设计，面料为定制纱线，手工测量存在1-3cm误差属于正常现象。下单前请核对颜色和尺码，备注无效。大货与样衣的纽扣颜色可能略有差别，以实物为准。',
  }),
}

const accents = ['#f7f1e3', '#8fa7c4', '#b5483c', '#d8b56a', '#3f6f8f', '#6d8f7a', '#8d5b52', '#c98a9b']

function titleOf(id: number, ware: Ware, style: number, pattern: Pattern) {
  const word = patternWords[pattern] ?? ''
  return `${pick(ware.leads, id, 'lead')}${pick(ware.traits, id, 'trait')}${word}${ware.nouns[style]}${pick(ware.ends, id, 'end')}`
}

function chosenColours(ware: Ware, id: number): ColourName[] {
  const from = Math.floor(seededRandom(id, 'first colour') * ware.colours.length)
  const count = Math.min(ware.colours.length, between(2, 5, id, 'colours'))
  return Array.from(
    { length: count },
    (_, at) => ware.colours[(from + at * (ware.colours.length > 7 ? 3 : 1)) % ware.colours.length],
  ).filter((colour, at, all) => all.indexOf(colour) === at)
}

interface Origin {
  site: string
  shop: Shop
  categories: Category[]
  wareName: WareName
}

function makeGoods(id: number, { site, shop, categories, wareName }: Origin): Goods {
  const ware: Ware = wares[wareName]
  const number = id % 10000
  const style = Number(pick(Object.keys(ware.nouns), id, 'style'))
  const pattern = pick(ware.patterns, id, 'pattern')
  const [low, high] = ware.price
  const price =
    Math.round(low + seededRandom(id, 'price') ** 1.6 * (high - low)) +
    pick([0, 0, 0, -0.1, 0.5], id, 'cents')
  const isOld = isOneIn(3, id, 'old')
  const { all, unopened } = returnPolicy
  const goods: Goods = {
    id,
    site,
    shop,
    type: goodsType.market,
    ware,
    categories,
    title: titleOf(id, ware, style, pattern),
    number: `${pick(['A', 'B', 'K', 'M', 'X'], id, 'letter')}${between(1, 9, id, 'row')}-${between(1000, 9999, id, 'number')}`,
    colours: chosenColours(ware, id),
    sizes: ware.sizes,
    lengths: [],
    look: {
      kind: ware.kind,
      style,
      pattern,
      accent: pick(accents, id, 'accent'),
      scene: between(0, 47, id, 'scene'),
      colours: [],
    },
    price,
    spread: isOneIn(9, id, 'spread') ? pick([3, 5, 8], id, 'spread of') : 0,
    discount: isOneIn(12, id, 'discount') ? Math.round(price * 0.9) : 0,
    surcharge: 0,
    isRecommended: isOneIn(5, id, 'stock'),
    isHot: isOneIn(5, id, 'hot'),
    presale: isOneIn(30, id, 'presale') ? '预售中' : '',
    isPass: isOneIn(3, id, 'pass'),
    isPerfect: isOneIn(2, id, 'perfect'),
    hasCopyright: isOneIn(8, id, 'copyright'),
    hasVideo: isOneIn(9, id, 'video'),
    hasCertificate: site === markets.chenghai.code && isOneIn(2, id, 'certificate'),
    imageType: pick([1, 1, 1, 2, 0], id, 'pictures'),
    isOrderable: true,
    isUnfinished: false,
    isOnSale: !isOneIn(25, id, 'off'),
    returnPolicy: shop.refundRate === 0 ? returnPolicy.none : pick([all, all, all, unopened], id, 'refund'),
    refundRate: shop.refundRate,
    refundFee: shop.refundFee,
    cloudDisk: isOneIn(10, id, 'disk') ? `https://pan.example.com/s/1${id.toString(36)}Xw` : '',
    cloudCode: (id % 46656).toString(36).padStart(4, 'a'),
    remark: isOneIn(3, id, 'remark')
      ? pick(
          ['尺码标准，按平时尺码拍即可。', '浅色有货，深色两天到货。', '模特图仅供参考，以实物为准。'],
          id,
          'remark of',
        )
      : '',
    age: isOld ? between(60, 420, id, 'age') : between(0, 45, id, 'age'),
    changed: 0,
    views: between(60, 9800, id, 'views'),
    favourites: between(0, 640, id, 'favourites'),
    activities: activitiesOf(site).filter((activity) => takesPart(activity, id)),
    isOut: isOneIn(7, id, 'gaps')
      ? (colour, size) => isOneIn(5, id * 100 + colour * 10 + size, 'out')
      : never,
    lack: isOneIn(14, id, 'lacks')
      ? (colour, size) => (isOneIn(6, id * 100 + colour * 10 + size, 'lack') ? LACK : '')
      : none,
  }
  if (number <= LAST_SPECIAL) {
    // Remove random peculiarities, so that each of these goods has only its special one.
    Object.assign(goods, { isOnSale: true, isOut: never, lack: none, spread: 0, discount: 0, presale: '' })
    if (goods.sizes.length < 3) goods.sizes = ['小号', '中号', '大号']
    if (goods.colours.length < 3) goods.colours = ware.colours.slice(0, 4)
    Object.assign(goods, specials[number]?.(goods))
  }
  goods.changed = Math.min(goods.age, between(0, 20, id, 'changed'))
  const shown = goods.colours.length ? goods.colours : ware.colours.slice(0, 1)
  goods.look.colours = shown.slice(0, 3).map((colour) => colours[colour])
  return goods
}

const gifts: [string, WareName | 'box' | 'card', number][] = [
  ['定制礼品盒 送礼包装盒', 'box', 2.5],
  ['感谢卡 好评售后卡片', 'card', 0.2],
  ['中筒棉袜 随单小礼品', 'socks', 1.8],
  ['串珠手链 闺蜜小礼物', 'beads', 2.2],
  ['小熊公仔挂件', 'bear', 3.5],
  ['陶瓷马克杯 伴手礼', 'mug', 5.9],
]
const services: [string, 'box' | 'card', number][] = [
  ['吊牌', 'card', 0.3],
  ['加装防尘袋', 'box', 0.4],
  ['放置售后卡', 'card', 0.1],
]

/** Gifts and added services belong to one stall of the site. They have colours, but no sizes. */
function makeExtras(first: number, origin: Origin): Goods[] {
  const extra = (id: number, type: number, [title, thing, price]: (typeof gifts)[number]): Goods => {
    const ware: Ware = thing === 'box' || thing === 'card' ? wares.socks : wares[thing]
    const style = thing === 'box' ? 0 : thing === 'card' ? 2 : Number(Object.keys(ware.nouns)[0])
    const goods = makeGoods(id, origin)
    const chosen = ware.colours.slice(0, type === goodsType.gift ? 2 : 1)
    return {
      ...goods,
      type,
      ware,
      title,
      price,
      sizes: [],
      colours: chosen,
      spread: 0,
      discount: 0,
      presale: '',
      isOnSale: true,
      hasVideo: false,
      isOut: never,
      lack: none,
      returnPolicy: returnPolicy.none,
      refundRate: 0,
      refundFee: 0,
      isRecommended: false,
      isHot: false,
      activities: [],
      remark: '',
      cloudDisk: '',
      look: {
        ...goods.look,
        kind: ware.kind as Kind,
        style,
        pattern: 'plain',
        colours: chosen.map((colour) => colours[colour]),
      },
    }
  }
  return [
    ...gifts.map((gift, at) => extra(first + 9001 + at, goodsType.gift, gift)),
    ...services.map((service, at) =>
      extra(first + 9101 + at, at ? goodsType.service : goodsType.hangTag, service),
    ),
  ]
}

/** [number of goods, number of stalls]. The first site has enough goods to try very long lists. */
const marketSizes: Record<string, [number, number]> = {
  www: [3200, 42],
  hz: [240, 32],
  pn: [120, 14],
  yw: [210, 28],
  py: [150, 18],
  xt: [220, 30],
  sh: [320, 34],
  wz: [140, 16],
  tz: [180, 20],
  qz: [90, 10],
  ch: [60, 8],
  hqb: [240, 30],
  nt: [36, 5],
}

/** The stalls and goods of a site. */
export class Market {
  readonly shops: Shop[]
  /** In the default order of the goods list. */
  readonly goods: Goods[]
  /** Gifts and added services. */
  readonly extras: Goods[]
  private readonly byId: Map<number, Goods>
  private readonly byShop = new Map<number, Goods[]>()

  constructor(
    readonly site: string,
    siteId: number,
  ) {
    const [count, shopCount] = marketSizes[site]
    const first = siteId * 10000
    const paths = leavesOf(categoriesOf(site))
    this.shops = makeShops(site, siteId, shopCount)
    const hiding = this.shops.find(({ hidesPrices }) => hidesPrices)
    const open = this.shops.find(({ hidesPrices }) => !hidesPrices) ?? this.shops[0]
    const made = Array.from({ length: count }, (_, at) => {
      const id = first + at + 1
      // Each stall sells goods of up to five neighbouring categories.
      const shopAt = Math.floor(seededRandom(id, 'shop') * shopCount)
      const categories =
        paths[(shopAt * 3 + between(0, Math.min(4, paths.length - 1), id, 'category')) % paths.length]
      const shop =
        at + 1 === 14
          ? (hiding ?? open)
          : at < LAST_SPECIAL && this.shops[shopAt].hidesPrices
            ? open
            : this.shops[shopAt]
      const wareName = pick(categories[categories.length - 1].sells!, id, 'ware')
      return makeGoods(id, { site, shop, categories, wareName })
    })
    const weight = ({ id, age }: Goods) => seededRandom(id, 'turn') - age / 900
    this.goods = made.sort((one, other) => weight(other) - weight(one))
    this.extras = allSites().some(({ id, is_gift_order }) => id === siteId && is_gift_order)
      ? makeExtras(first, {
          site,
          shop: open,
          categories: paths[0],
          wareName: paths[0][paths[0].length - 1].sells![0],
        })
      : []
    this.byId = new Map([...this.goods, ...this.extras].map((goods) => [goods.id, goods]))
    for (const shop of this.shops) this.byShop.set(shop.id, [])
    for (const goods of this.goods) this.byShop.get(goods.shop.id)?.push(goods)
  }

  find = (id: number) => this.byId.get(id)
  goodsOf = (shop: Shop) => this.byShop.get(shop.id) ?? []
}

const siteIds = new Map(allSites().map(({ site_code, id }) => [site_code, id]))
const created = new Map<string, Market>()

/** The goods of a site, created at first use. They are the same for every server. */
export function marketOf(code: string): Market {
  const known = siteIds.has(code) ? code : markets.guangzhou.code
  const found = created.get(known) ?? new Market(known, siteIds.get(known) ?? 1)
  created.set(known, found)
  return found
}

const siteOfId = (id: number) => [...siteIds].find(([, site]) => site === id)?.[0]

/** Finds goods of any site. */
export function findGoods(id: number) {
  const site = siteOfId(Math.floor(id / 10000))
  return site ? marketOf(site).find(id) : undefined
}

export const existingGoods = (id: number) => findGoods(id) ?? refuse('商品不存在或已被删除')

export function findShop(id: number) {
  const site = siteOfId(Math.floor(id / 1000))
  return site ? marketOf(site).shops.find((shop) => shop.id === id) : undefined
}

export const picture = (goods: Goods, view: View, size: number, colour?: ColourName) =>
  pictureAddress(
    colour ? { ...goods.look, colours: [colours[colour]] } : goods.look,
    view === 'colours' && goods.look.colours.length < 2 ? 'front' : view,
    size,
  )

/** Which picture lists show: the front, or for some goods all colours side by side. */
export const mainView = ({ id, look }: Goods): View =>
  look.colours.length > 1 && isOneIn(5, id, 'main picture') ? 'colours' : 'front'

export const thumbOf = (goods: Goods) => picture(goods, mainView(goods), 400)

export const categoryPath = ({ categories }: Pick<Goods, 'categories'>) =>
  categories.map(({ title }) => title).join(' > ')

/** The parameters of the goods, such as their fabric. */
export const attrsOf = ({ id, ware }: Goods) =>
  Object.entries(ware.attrs).map(([attr_name, values]) => ({ attr_name, value: pick(values, id, attr_name) }))
