import { DAY, now } from './clock'
import { findGoods, picture } from './goods'
import { ownList } from './owner'

/** Hang tags with the user's own brand, in stock at one site. Orders include them as an added service. */
export interface HangTag {
  id: number
  site: string
  name: string
  /** '' shows `tagPicture()`. */
  image: string
  stock: number
  isUsable: boolean
  isRecovered: boolean
  createdAt: number
}

const tag = (id: number, site: string, name: string, stock: number): HangTag => ({
  id,
  site,
  name,
  image: '',
  stock,
  isUsable: true,
  isRecovered: false,
  createdAt: now() - (60 - id) * DAY,
})

/** With a stock below 20 the order forms show a warning. */
export const hangTagsOf = ownList(() => [
  tag(1, 'www', '晓晓女装', 260),
  tag(2, 'www', 'CHENXIAO 轻奢', 6),
  tag(3, 'www', '晓家童装', 0),
  tag(4, 'yw', '陈晓好物', 85),
])

/** For tags without a picture: that of the service "hang tag" of 广州. */
export const tagPicture = () => picture(findGoods(19101)!, 'front', 400)

export const skuIdOfTag = ({ id }: HangTag) => 900_000_000 + id
