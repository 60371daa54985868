import { config } from '@/common/config'
import type { ListQuery } from '@/project/records/common'
import type { GoodsRow } from '@/project/records/goods'
import type { ShopItem } from '@/project/records/shop'
import type { Advert, HomeColumn, PopupNotice, SiteConfig } from '@/project/records/site'
import { REFUND_GUARANTEE } from './siteColumns'

/** Decides how a column is drawn. */
export const columnType = { image: 1, shops: 10, goods: 20, goodsRow: 21 } as const
export const contentType = { activity: 1, subject: 2 } as const

interface Kind {
  column_type: (typeof columnType)[keyof typeof columnType]
  content_type: (typeof contentType)[keyof typeof contentType]
  /** Which call loads its rows. */
  source?: 'shops' | 'goods' | 'activityGoods'
}

interface Drawn {
  content_type: Kind['content_type']
  source?: Kind['source']
  /** False until the list of the column has loaded. */
  show: boolean
}
export type FeedColumn = HomeColumn &
  Drawn &
  (
    | { column_type: typeof columnType.image; list: never[] }
    | { column_type: typeof columnType.shops; list: ShopItem[] }
    | { column_type: typeof columnType.goods | typeof columnType.goodsRow; list: GoodsRow[] }
  )

const cover: Kind = { column_type: columnType.image, content_type: contentType.activity }
const COVER_PREFIX = 'chun-jie'

/** By `column_code`. If an entry has a `type` (1 stalls, 2 goods), the column needs the same one. */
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
  if (column_code.startsWith(COVER_PREFIX)) return cover
  const kind = Object.hasOwn(kinds, column_code) ? kinds[column_code] : undefined
  return kind?.type === undefined || kind.type === Number(type) ? kind : undefined
}

/** The columns of a site in the server's order: the covers, which are shown at the top, and all others. */
export function readColumns(columns: HomeColumn[]): { covers: FeedColumn[]; subjects: FeedColumn[] } {
  const drawn = columns.flatMap((column) => {
    const kind = kindOf(column)
    if (!kind) return []
    const { column_type, content_type, source } = kind
    return [{ ...column, column_type, content_type, source, show: !source, list: [] } as FeedColumn]
  })
  const isCover = ({ column_code }: FeedColumn) => column_code?.startsWith(COVER_PREFIX)
  return { covers: drawn.filter(isCover), subjects: drawn.filter((column) => !isCover(column)) }
}

export const COLUMN_ROWS = 12

/** The query for a column's list. Fields from the configuration override the usual ones. */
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

/** The adverts to show, or a placeholder for a site without any. */
export function readAdverts(adverts: AdvertList, isIos: boolean): Advert[] {
  const { list } = adverts.index.swiper
  const all = list.length ? list : [placeholder()]
  const isHidden = ({ ios_show }: Advert) => isIos && String(ios_show) === '0'
  return all.filter((advert) => !isHidden(advert))
}

export const readNotice = (adverts: AdvertList): PopupNotice | undefined => adverts.popbox.popUps.list[0]
