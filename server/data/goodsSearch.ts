import { timeBefore } from './chance'
import type { Goods } from './goods'

/** What a list of goods can be asked for; an empty text asks for nothing. */
interface Wanted {
  text(name: string): string
  number(name: string): number
}

type Test = (goods: Goods) => boolean

/** Flags are sent as 1; the empty text and a missing field leave them open. */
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

/** "10 - 20"; either end may be missing, and the blank beside it with it. */
const ends = (range: string) => range.split(/(?:^| )-(?: |$)/).map((end) => end.trim())

function tests({ text, number }: Wanted): Test[] {
  const chosen: Test[] = Object.keys(flags)
    .filter((name) => number(name) === 1)
    .map((name) => flags[name])
  // The home's hand-picked goods are those that don't lie in stock.
  if (text('is_recommend') === '0') chosen.push(({ isRecommended }) => !isRecommended)
  const when = (name: string, test: Test) => text(name) && chosen.push(test)

  const words = text('key').toLowerCase().split(/\s+/)
  when('key', ({ title, number: sn, shop }) => {
    const all = `${title} ${sn} ${shop.name}`.toLowerCase()
    return words.every((word) => all.includes(word))
  })
  const wantedNumber = text('goods_sn').toLowerCase()
  when('goods_sn', ({ number: sn }) => sn.toLowerCase().includes(wantedNumber))
  const ids = text('goods_ids').split(/\D+/).map(Number)
  when('goods_ids', ({ id }) => ids.includes(id))
  const category = number('cat_id')
  if (category) chosen.push(({ way }) => way.some(({ id }) => id === category))
  const pictures = number('image_type')
  if (pictures) chosen.push(({ imageType }) => imageType === pictures)

  const [low, high] = ends(text('price_range')).map(Number)
  when(
    'price_range',
    ({ price, discount }) => (discount || price) >= (low || 0) && (!high || (discount || price) <= high),
  )
  const [first, last] = ends(text('create_time'))
  when('create_time', ({ age, id }) => {
    const day = timeBefore(age, id).slice(0, 10)
    return day >= first && (!last || day <= last)
  })
  return chosen
}

const orders: Record<string, (one: Goods, other: Goods) => number> = {
  create_timeBYdesc: (one, other) => one.age - other.age,
  priceBYasc: (one, other) => one.price - other.price,
  priceBYdesc: (one, other) => other.price - one.price,
}

/** Filtered and sorted; equal goods keep the order of the market. */
export function searchGoods(goods: Goods[], wanted: Wanted): Goods[] {
  const chosen = tests(wanted)
  const isOnSale = wanted.text('is_on_sale') !== '0'
  const found = goods.filter((one) => one.isOnSale === isOnSale && chosen.every((test) => test(one)))
  const order = orders[wanted.text('sort')]
  return order ? found.sort(order) : found
}
