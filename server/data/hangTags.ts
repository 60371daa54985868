import { DAY, now } from './clock'
import { findGoods, picture } from './goods'
import { ownList } from './owner'

/** A brand tag of the user's own, kept in stock at one site. Orders take it as an added service. */
export interface HangTag {
  id: number
  site: string
  name: string
  /** Empty: the picture of the site's hang-tag goods stands for it. */
  image: string
  stock: number
  isUsable: boolean
  isRecycled: boolean
  createdAt: number
}

const tag = (id: number, site: string, name: string, stock: number): HangTag => ({
  id,
  site,
  name,
  image: '',
  stock,
  isUsable: true,
  isRecycled: false,
  createdAt: now() - (60 - id) * DAY,
})

/** Below 20 in stock the order pages warn. */
export const hangTagsOf = ownList(() => [
  tag(1, 'www', '晓晓女装', 260),
  tag(2, 'www', 'CHENXIAO 轻奢', 6),
  tag(3, 'www', '晓家童装', 0),
  tag(4, 'yw', '陈晓好物', 85),
])

/** The picture of the hang-tag goods of 广州: it stands for a tag that has none. */
export const tagPicture = () => picture(findGoods(19101)!, 'front', 400)

export const skuIdOfTag = ({ id }: HangTag) => 900_000_000 + id
