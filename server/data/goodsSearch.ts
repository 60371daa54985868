/*
 * Picks and orders the goods that match the parameters of a request. `tests` turns the parameters
 * that were sent into a list of predicates, and `searchGoods` keeps the goods that pass all of
 * them before it sorts. The filter makes a new array, so sorting in place leaves the caller's list
 * as it was.
 */
import { timeBefore } from './chance'
import type { Goods } from './goods'

/** Reads the filter parameters. Empty ones filter nothing. */
interface Query {
  text(name: string): string
  number(name: string): number
}

type Test = (goods: Goods) => boolean

/** Filters that are switched on with 1. */
const flags: Record<string, Test> = {
  is_hot: ({ isHot }) => isHot,
  is_recommend: ({ isRecommended }) => isRecommended,
  is_order: ({ isOrderable }) => isOrderable,
  is_pass: ({ isPass }) => isPass,
  is_perfect: ({ isPerfect }) => isPerfect,
  is_copyright: ({ hasCopyright }) => hasCopyright,
  is_video: ({ hasVideo }) => hasVideo,
  is_ccc_code: ({ hasCertificate }) => hasCertificate,
}

/** Splits "10 - 20", "10 -" or "- 20". */
const ends = (range: string) => range.split(/(?:^| )-(?: |$)/).map((end) => end.trim())

/**
 * Parameters are parsed once here, not for each goods. Parsing an empty one gives useless values,
 * such as [0] for `goods_ids`, but `addIfSent` then adds no test that would use them.
 */
function tests({ text, number }: Query): Test[] {
  const chosen: Test[] = Object.keys(flags)
    .filter((name) => number(name) === 1)
    .map((name) => flags[name])
  // The home tab's "精选商品" are loaded with `is_recommend` 0.
  if (text('is_recommend') === '0') chosen.push(({ isRecommended }) => !isRecommended)
  const addIfSent = (name: string, test: Test) => text(name) && chosen.push(test)

  // Each word may match in a different field, in any order.
  const words = text('key').toLowerCase().split(/\s+/)
  addIfSent('key', ({ title, number: sn, shop }) => {
    const all = `${title} ${sn} ${shop.name}`.toLowerCase()
    return words.every((word) => all.includes(word))
  })
  const wantedNumber = text('goods_sn').toLowerCase()
  addIfSent('goods_sn', ({ number: sn }) => sn.toLowerCase().includes(wantedNumber))
  const ids = text('goods_ids').split(/\D+/).map(Number)
  addIfSent('goods_ids', ({ id }) => ids.includes(id))
  const category = number('cat_id')
  // Matches at any level, so a parent category finds the goods below it.
  if (category) chosen.push(({ categories }) => categories.some(({ id }) => id === category))
  const pictures = number('image_type')
  if (pictures) chosen.push(({ imageType }) => imageType === pictures)

  // '10 -' gives 10 and 0, and a high end of 0 means no limit. A discount, if there is one, is
  // compared in place of the price.
  const [low, high] = ends(text('price_range')).map(Number)
  addIfSent(
    'price_range',
    ({ price, discount }) => (discount || price) >= (low || 0) && (!high || (discount || price) <= high),
  )
  // Days are compared as text, so the parameter must be written like the first ten characters of
  // `timeBefore`.
  const [first, last] = ends(text('create_time'))
  addIfSent('create_time', ({ age, id }) => {
    const day = timeBefore(age, id).slice(0, 10)
    return day >= first && (!last || day <= last)
  })
  return chosen
}

const sorts: Record<string, (one: Goods, other: Goods) => number> = {
  // The lowest age is the newest, so ascending age puts new goods first.
  create_timeBYdesc: (one, other) => one.age - other.age,
  priceBYasc: (one, other) => one.price - other.price,
  priceBYdesc: (one, other) => other.price - one.price,
}

/** Filters and sorts. Equal goods keep the market's order. */
export function searchGoods(goods: Goods[], query: Query): Goods[] {
  const chosen = tests(query)
  // Anything but '0', even nothing, means on sale.
  const isOnSale = query.text('is_on_sale') !== '0'
  const found = goods.filter((one) => one.isOnSale === isOnSale && chosen.every((test) => test(one)))
  const sort = sorts[query.text('sort')]
  return sort ? found.sort(sort) : found
}
