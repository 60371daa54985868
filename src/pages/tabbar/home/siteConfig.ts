import { config } from '@/common/config'
import type { ListQuery } from '@/project/records/common'
import type { GoodsRow } from '@/project/records/goods'
import type { ShopItem } from '@/project/records/shop'
import type { Advert, HomeColumn, PopupNotice, SiteConfig } from '@/project/records/site'
import { REFUND_GUARANTEE } from './markets'

/** How a column is drawn. */
export const columnType = { image: 1, shops: 10, goods: 20, goodsRow: 21 } as const
export const contentType = { activity: 1, subject: 2 } as const

interface Kind {
  column_type: (typeof columnType)[keyof typeof columnType]
  content_type: (typeof contentType)[keyof typeof contentType]
  /** The call that its entries come from. */
  source?: 'shops' | 'goods' | 'activityGoods'
}

interface Drawn {
  content_type: Kind['content_type']
  source?: Kind['source']
  /** A column with a list waits for it. */
  show: boolean
}
export type FeedColumn = HomeColumn &
  Drawn &
  (
    | { column_type: 1; list: never[] }
    | { column_type: 10; list: ShopItem[] }
    | { column_type: 20 | 21; list: GoodsRow[] }
  )

const cover: Kind = { column_type: columnType.image, content_type: contentType.activity }
const COVER_HEAD = 'chun-jie'

/** By `column_code`; a `type` is asked for as well where one is named: 1 stalls, 2 goods. */
const kinds: Record<string, Kind & { type?: number }> = {
  'subject-image': { column_type: columnType.image, content_type: contentType.subject },
  'subject-shop': {
    type: 1,
    column_type: columnType.shops,
    content_type: contentType.subject,
    source: 'shops',
  },
  'subject-goods': {
    type: 2,
    column_type: columnType.goods,
    content_type: contentType.subject,
    source: 'goods',
  },
  'subject-goods-row': {
    type: 2,
    column_type: columnType.goodsRow,
    content_type: contentType.subject,
    source: 'goods',
  },
  'column-menus-1': {
    column_type: columnType.goods,
    content_type: contentType.activity,
    source: 'activityGoods',
  },
}

function kindOf({ id, column_code, type }: HomeColumn): Kind | undefined {
  if (Number(id) === REFUND_GUARANTEE || !column_code) return undefined
  if (column_code.startsWith(COVER_HEAD)) return cover
  const kind = Object.hasOwn(kinds, column_code) ? kinds[column_code] : undefined
  return kind?.type === undefined || kind.type === Number(type) ? kind : undefined
}

/** The market's columns in its order: covers for the top, and the others, of which some wait for their lists. */
export function readColumns(columns: HomeColumn[]): { covers: FeedColumn[]; subjects: FeedColumn[] } {
  const drawn = columns.flatMap((column) => {
    const kind = kindOf(column)
    if (!kind) return []
    const { column_type, content_type, source } = kind
    return [{ ...column, column_type, content_type, source, show: !source, list: [] } as FeedColumn]
  })
  const isCover = ({ column_code }: FeedColumn) => column_code?.startsWith(COVER_HEAD)
  return { covers: drawn.filter(isCover), subjects: drawn.filter((column) => !isCover(column)) }
}

export const COLUMN_ROWS = 12

/** What a column's list is asked for with; the market's own fields win. */
export const columnQuery = ({ id, source, column_param }: FeedColumn): ListQuery => ({
  ...(source === 'activityGoods' && { activity_id: id }),
  page: 1,
  limit: COLUMN_ROWS,
  ...column_param,
})

type AdvertList = SiteConfig['m_adv_list']

const placeholder = (): Advert => ({
  title: '临时',
  image: config.getStatic('static/banner/more.jpg'),
  ios_show: 0,
})

/** The adverts to show; a market without any shows the placeholder. */
export function readAdverts(adverts: AdvertList, isIos: boolean): Advert[] {
  const { list } = adverts.index.swiper
  const shown = list.length ? list : [placeholder()]
  const isHidden = ({ ios_show }: Advert) => isIos && String(ios_show) === '0'
  return shown.filter((advert) => !isHidden(advert))
}

export const readNotice = (adverts: AdvertList): PopupNotice | undefined => adverts.popbox.popUps.list[0]
