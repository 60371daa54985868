/*
 * Turns goods and shops into the records that replies carry. A SKU isn't stored: `skusOf` derives
 * the SKUs from the goods on each call, `findSku` repeats that to resolve an id, and `specsOf`
 * reads the SKU keys back to describe the colours. `goodsRecord` extends the list row of
 * `goodsRow` with SKUs, specs, pictures and the shop, and `shopRecord` shares `shopHead` and
 * `sampleGoods` with it. The viewer is passed down through these functions, so prices are hidden
 * and favourites marked as the reply is built. The one state kept between calls is the cache of
 * sites.
 */
import { goodsType } from '../../src/project/records/goodsRules'
import { badgesOf } from './activities'
import { between, isOneIn, timeBefore } from './chance'
import { attrsOf, categoryPath, findGoods, type Goods, mainView, marketOf, picture, thumbOf } from './goods'
import type { Shop } from './shops'
import { siteInfo } from './sites'
import type { ColourName } from './wares'

/** The user who gets the reply: decides whether hidden prices are shown, and what is marked as a favourite. */
export interface Viewer {
  /**
   * A member sees prices even in shops with `hidesPrices`.
   */
  isMember: boolean
  likes: (goodsId: number) => boolean
  follows: (shopId: number) => boolean
}

/** true → 1 */
const flag = (value: boolean) => Number(value)

/** `siteInfo` is slow for lists of thousands. */
const sites = new Map<string, ReturnType<typeof siteInfo>>()
/**
 * Looks a code up once and then hands out the same object for as long as the process runs. Callers
 * copy the fields they need into a new object, so that changing a reply can't change the cache.
 */
function siteOf(code: string) {
  const known = sites.get(code) ?? siteInfo(code)
  sites.set(code, known)
  return known
}

/**
 * Returns text with two decimals, 12 → '12.00'. Add amounts up as numbers first: `+` on two
 * results would join the texts.
 */
export const money = (yuan: number) => yuan.toFixed(2)

/** For replies in which favourites don't matter: a logged-in user without any. */
export const anyMember: Viewer = { isMember: true, likes: () => false, follows: () => false }

/**
 * Stands in the `price` field itself, so a reader of that field has to expect text that isn't a
 * number.
 */
const HIDDEN = '登录后查看'
const hides = ({ shop }: Goods, viewer: Viewer) => shop.hidesPrices && !viewer.isMember

/** When the goods were taken off sale, in Unix seconds. 0 while they are on sale. */
const offSince = ({ isOnSale, id }: Goods) => (isOnSale ? 0 : 1_700_000_000 + id)

// Spec ids, and the first id of their values. All goods share them.
const COLOUR = { id: 8, first: 101 }
/**
 * A SKU's key holds value ids without their spec, so the three ranges must not meet. Sizes have
 * room for 20 values (11 to 30) and lengths for 70 (31 to 100) before they run into the next
 * range.
 */
const SIZE = { id: 3, first: 11 }
const LENGTH = { id: 5, first: 31 }

/** A SKU's `sku_id` is its `id` plus this. */
const SKU_ID_OFFSET = 700_000_000

/** A SKU in replies. The cart uses its `id`, everything about orders its `sku_id`. */
export interface Sku {
  id: number
  sku_id: number
  /**
   * Value ids joined by '_', such as '11_31_101'. A spec without values is left out and leaves no
   * gap.
   */
  key: string
  /**
   * Colour, size and length in this order, whatever the order in `key`.
   */
  key_name: string
  price: string
  /**
   * 0 when the goods have no discount.
   */
  goods_discount: number
  additional_price: number
  store_count: number
  /**
   * '' when nothing is lacking. `specsOf` takes any other text as a lack.
   */
  today_lack: string
  sku_img: string
  thumb_url: string
  img_url: string
}

/** A spec without values counts as one value, `undefined`. */
const orOne = <T>(list: T[]): (T | undefined)[] => (list.length ? list : [undefined])

/**
 * Combines each colour with each size and length and numbers the results from 1. Goods 1234 with
 * two colours, three sizes and no lengths get the ids 123401 to 123406. The number depends on
 * position, so inserting or reordering values gives existing SKUs other ids. It has two digits:
 * with a hundredth SKU, `findSku` would look in the goods with the next id. Goods without colours
 * have no SKUs.
 */
export function skusOf(goods: Goods): Sku[] {
  const { id, colours, sizes, lengths, price, spread, discount, surcharge } = goods
  if (!colours.length) return []
  // Index of the first large size. The last two sizes are large, but the first one isn't: five
  // sizes give 3 (the fourth and fifth), two sizes give 1 (the second).
  const largest = Math.max(1, sizes.length - 2)
  const skus: Sku[] = []
  colours.forEach((colour, colourAt) =>
    orOne(sizes).forEach((size, sizeAt) =>
      orOne(lengths).forEach((length, lengthAt) => {
        // Read before the push, so the first SKU gets 1.
        const number = skus.length + 1
        const isLarge = sizes.length > 1 && sizeAt >= largest
        // 0 marks a spec without values and is filtered out. No real value is lost, since the ids
        // start at 11. The array is new for each SKU, which is why `reverse()` below may change it
        // in place.
        const values = [
          size === undefined ? 0 : SIZE.first + sizeAt,
          length === undefined ? 0 : LENGTH.first + lengthAt,
          COLOUR.first + colourAt,
        ].filter(Boolean)
        // Price and discount of a large size rise by the same `spread`. A discount of 0 stays 0,
        // because adding the spread would turn "no discount" into an amount.
        skus.push({
          id: id * 100 + number,
          sku_id: SKU_ID_OFFSET + id * 100 + number,
          // Clients can't rely on the order of the values: half of the goods have the colour first.
          key: (id % 2 ? values : values.reverse()).join('_'),
          key_name: [colour, size, length].filter(Boolean).join(','),
          price: money(price + (isLarge ? spread : 0)),
          goods_discount: discount && discount + (isLarge ? spread : 0),
          additional_price: isLarge ? surcharge : 0,
          store_count: goods.isOut(colourAt, sizeAt, lengthAt)
            ? 0
            : between(20, 900, id * 100 + number, 'in store'),
          today_lack: goods.lack(colourAt, sizeAt),
          sku_img: picture(goods, 'front', 800, colour),
          thumb_url: picture(goods, 'front', 200, colour),
          img_url: picture(goods, 'front', 800, colour),
        })
      }),
    ),
  )
  return skus
}

/** `sku_code`, by which warehouse and orders name a SKU. */
export const skuCodeOf = (goods: Goods, sku: Sku) =>
  `${goods.shop.name}#${goods.number}#${sku.key_name.replaceAll(',', '#')}`

/** Finds a SKU by its `id` or its `sku_id`. */
export function findSku(id: number) {
  // Undoes the numbering of `skusOf`: 123405 and 700123405 both lead to goods 1234. This needs
  // every plain id to stay below the offset, so goods ids must be under 7,000,000.
  const goods = findGoods(Math.floor((id >= SKU_ID_OFFSET ? id - SKU_ID_OFFSET : id) / 100))
  // The SKUs are built anew and compared, so a number beyond the last SKU finds nothing, even if
  // the goods exist.
  const sku = goods && skusOf(goods).find((one) => one.id === id || one.sku_id === id)
  return sku && { goods, sku }
}

/**
 * Describes the specs by which a client chooses a SKU. The value ids are counted from the same
 * first ids and positions as in `skusOf`; if one of the two changes, the keys no longer match.
 */
function specsOf(goods: Goods, skus: Sku[]) {
  const plain = (values: string[], first: number) =>
    values.map((value, at) => ({ value_id: first + at, value, thumb_url: '', img_src: '', store_out: 0 }))
  const colourValue = (colour: ColourName, at: number) => {
    const value_id = COLOUR.first + at
    // Goods …0019 have one colour without a picture.
    const hasPicture = !(goods.colours.length >= 10 && at === 6)
    // The key is split because the colour may come first or last in it. Below, one SKU of the
    // colour with a text in `today_lack` is enough for `store_out` 1; `store_count` plays no part.
    const own = skus.filter(({ key }) => key.split('_').includes(String(value_id)))
    return {
      value_id,
      value: colour,
      thumb_url: hasPicture ? picture(goods, 'front', 200, colour) : '',
      img_src: hasPicture ? picture(goods, 'front', 800, colour) : '',
      store_out: flag(own.some(({ today_lack }) => today_lack !== '')),
    }
  }
  const specs = [
    {
      spec_id: SIZE.id,
      spec_name: goods.ware.sizeName ?? '尺码',
      is_upload_image: 0,
      data: plain(goods.sizes, SIZE.first),
    },
    { spec_id: LENGTH.id, spec_name: '长度', is_upload_image: 0, data: plain(goods.lengths, LENGTH.first) },
    { spec_id: COLOUR.id, spec_name: '颜色', is_upload_image: 1, data: goods.colours.map(colourValue) },
  ]
  // Specs without values are dropped, as they are in the keys. The result is keyed by spec id, and
  // JavaScript lists such integer keys in ascending order (3, 5, 8), not in the order of the
  // array.
  return Object.fromEntries(specs.filter(({ data }) => data.length).map((spec) => [spec.spec_id, spec]))
}

/** Goods in lists. */
export function goodsRow(goods: Goods, viewer: Viewer) {
  const { id, shop } = goods
  const isHidden = hides(goods, viewer)
  const { site_id, site_code, site_name } = siteOf(goods.site)
  // `price_range` is filled when sizes differ in price and the viewer may see it: price 50 and
  // spread 10 give '50.00-60.00'. Gifts get `is_perfect` 1 whatever their own `isPerfect` says.
  return {
    id,
    goods_id: id,
    title: goods.title,
    goods_sn: goods.number,
    goods_type: goods.type,
    thumb_url: thumbOf(goods),
    image_url: picture(goods, mainView(goods), 800),
    goods_img: thumbOf(goods),
    price: isHidden ? HIDDEN : money(goods.price),
    price_range:
      goods.spread && !isHidden ? `${money(goods.price)}-${money(goods.price + goods.spread)}` : '',
    is_video: flag(goods.hasVideo),
    is_recommend: flag(goods.isRecommended),
    is_hot: flag(goods.isHot),
    is_presale: goods.presale,
    is_pass: flag(goods.isPass),
    is_order: flag(goods.isOrderable),
    is_perfect: flag(goods.isPerfect || goods.type === goodsType.gift),
    is_xiugai: goods.isUnfinished ? -1 : 0,
    activity_info: badgesOf(goods.activities),
    xj_time: offSince(goods),
    refund_type: goods.returnPolicy,
    refund_additional: goods.refundFee,
    create_time: timeBefore(goods.age, id),
    shop_id: shop.id,
    seller_id: shop.id,
    shop_name: shop.name,
    seller_scope_lv: shop.level,
    goods_site_info: { id: site_id, site_id, site_code, site_name },
  }
}

/** A few goods of a stall, for its card and for the details of its other goods. */
export function sampleGoods(shop: Shop, count: number, viewer: Viewer, except = 0) {
  // Filters before cutting, so goods off sale or excepted don't use up places. The default
  // `except` of 0 relies on no goods having the id 0. A visible price is a plain number here,
  // unlike the text in `goodsRow`.
  return marketOf(shop.site)
    .goodsOf(shop)
    .filter(({ id, isOnSale }) => isOnSale && id !== except)
    .slice(0, count)
    .map((goods) => ({
      goods_id: goods.id,
      goods_sn: goods.number,
      thumb_src: picture(goods, 'front', 200),
      thumb_url: picture(goods, 'front', 200),
      remark: goods.title,
      price: hides(goods, viewer) ? HIDDEN : goods.price,
    }))
}

/**
 * Includes the goods being viewed, which `sampleGoods` can leave out.
 */
export const onSaleCount = (shop: Shop) =>
  marketOf(shop.site)
    .goodsOf(shop)
    .filter(({ isOnSale }) => isOnSale).length

function picturesOf(goods: Goods) {
  const { id, colours } = goods
  // Goods whose id ends in 0023 keep just the main picture: no views, and the slice from 1 to 1 is
  // empty.
  const hasOnePicture = id % 10000 === 23
  const views = hasOnePicture ? [] : (['detail', 'close'] as const)
  const front = colours
    .slice(hasOnePicture ? 1 : 0, hasOnePicture ? 1 : 3)
    .map((colour) => [picture(goods, 'front', 800, colour), picture(goods, 'front', 200, colour)])
  const main = [picture(goods, mainView(goods), 800), picture(goods, mainView(goods), 200)]
  // Each entry is a pair of large picture and thumbnail. The main one comes first, then up to
  // three colours and two views. It may show the same as a later one, so repeated URLs are dropped
  // below and the first is kept.
  const all = [main, ...front, ...views.map((view) => [picture(goods, view, 800), picture(goods, view, 200)])]
  return all
    .filter(([url], at) => all.findIndex(([other]) => other === url) === at)
    .map(([url, thumb_url]) => ({ url, thumb_url }))
}

/** The number of pictures in the description. */
const boardCountOf = ({ id, type }: Goods) => (id % 10000 === 23 ? 0 : type === goodsType.gift ? 2 : 5)

/** The details of goods. */
export function goodsRecord(goods: Goods, viewer: Viewer) {
  const { id, shop } = goods
  // `skusOf` leaves `sku_code` out; it is added for the details.
  const skus = skusOf(goods).map((sku) => ({ ...sku, sku_code: skuCodeOf(goods, sku) }))
  const isHidden = hides(goods, viewer)
  const likes = viewer.likes(id)
  const hasAttrs = id % 10000 !== 24
  const row = goodsRow(goods, viewer)
  // The row is spread first, so fields named again below replace its values. `image_id` has one
  // digit for the position, enough for the five pictures at most. `cat_id` needs at least one
  // category. With hidden prices the SKUs carry '0.00' and a discount of 0, while the row's
  // `price` carries the text.
  return {
    ...row,
    goods_discount: isHidden || !goods.discount ? '' : money(goods.discount),
    video_url: goods.hasVideo ? '/api/pictures/video/goods.mp4' : '',
    goods_image: picturesOf(goods),
    image_desc: Array.from({ length: boardCountOf(goods) }, (_, at) => ({
      image_id: id * 10 + at,
      url: `/api/pictures/boards/${id}-${at + 1}.jpg`,
    })),
    image_type: goods.imageType,
    is_copyright: flag(goods.hasCopyright),
    cloud_disk: goods.cloudDisk,
    cd_code: goods.cloudDisk ? goods.cloudCode : '',
    remark: goods.remark,
    cat_id: goods.categories[goods.categories.length - 1].id,
    cate_path: categoryPath(goods),
    attrs: hasAttrs ? attrsOf(goods) : [],
    update_time: timeBefore(goods.changed, id + 1),
    click_count: goods.views,
    collect_count: goods.favourites + flag(likes),
    is_colGoods: flag(likes),
    is_on_sale: flag(goods.isOnSale),
    site_id: row.goods_site_info.site_id,
    site_code: row.goods_site_info.site_code,
    seller_id: shop.id,
    seller_service: { is_hold_refund_rate: goods.refundRate, print_type: flag(shop.printsItself) },
    shop_info: {
      ...shopHead(shop),
      goods_count: onSaleCount(shop),
      site_info: row.goods_site_info,
      goods: sampleGoods(shop, 6, viewer, id),
    },
    specs: specsOf(goods, skus),
    sku_list: isHidden ? skus.map((sku) => ({ ...sku, price: money(0), goods_discount: 0 })) : skus,
  }
}

export const shopPicture = ({ id }: Shop) => `/api/pictures/shop/${id}.jpg`

/**
 * Used by `goodsRecord` above as well. That works because the functions are called after the
 * module has loaded; calling one at the top level before this line would throw.
 */
const shopHead = (shop: Shop) => ({
  id: shop.id,
  shop_name: shop.name,
  image: shopPicture(shop),
  is_only: flag(shop.isOnly),
  is_new: flag(shop.isNew),
  seller_print_type: flag(shop.printsItself),
  scope_lv: shop.level,
  scope_sort: shop.rank,
})

/** The four categories in which a stall has most goods. Some stalls have not named any. */
export function mainCategories(shop: Shop) {
  const counts = new Map<number, { cate_id: number; cate_name: string; num: number }>()
  // Counts by the last, most specific category. Goods off sale add 0 but still create an entry, so
  // a category with nothing on sale can fill one of the four places.
  for (const { categories, isOnSale } of marketOf(shop.site).goodsOf(shop)) {
    const { id, title } = categories[categories.length - 1]
    const entry = counts.get(id) ?? { cate_id: id, cate_name: title, num: 0 }
    counts.set(id, { ...entry, num: entry.num + flag(isOnSale) })
  }
  // The sort is stable: categories with equal counts stay in the order in which the shop's goods
  // first named them.
  return isOneIn(12, shop.id, 'no main categories')
    ? []
    : [...counts.values()].sort((one, other) => other.num - one.num).slice(0, 4)
}

/**
 * `samples` limits the goods on the card. The follower count includes the viewer's own follow.
 */
export function shopRecord(shop: Shop, viewer: Viewer, samples = 4) {
  const { site_id, site_code, site_name } = siteOf(shop.site)
  const follows = viewer.follows(shop.id)
  return {
    ...shopHead(shop),
    scope: shop.popularity,
    create_time: timeBefore(shop.age, shop.id),
    main_cate: mainCategories(shop),
    goods: sampleGoods(shop, samples, viewer),
    goods_count: onSaleCount(shop),
    activity_info: badgesOf(shop.activities),
    site_info: { id: site_id, site_id, site_code, site_name },
    col_shop_count: shop.followers + flag(follows),
    is_colSeller: flag(follows),
    seller_service: {
      is_hold_refund_rate: shop.refundRate,
      is_hold_open_eye: flag(shop.takesOpened),
      print_type: flag(shop.printsItself),
    },
    refund_additional: shop.refundFee,
    address: shop.address,
    announcement: shop.announcement,
    is_show_seller_info: flag(shop.showsContact),
  }
}
