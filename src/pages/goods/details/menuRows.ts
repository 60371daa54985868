import { config } from '@/common/config'
import type { GoodsDetails } from '@/project/records/goods'
import { goodsType } from '@/project/records/goodsRules'

/** A platform row of the goods menu. */
export interface MenuRow {
  title: string
  icon: string
  code: number
  /** Tells 淘宝 (1) and 天猫 (2) apart. */
  type?: number
}

/** A tool row: its code means something else than the same code of a platform. */
export interface ToolRow {
  title: string
  code: number
  glyph: string
}

/** The platform row "快速上款": into several shops at once, by the server. */
export const FAST_LISTING = 100

export const tool = {
  more: 0,
  copyLink: 1,
  pictures: 2,
  cloudDisk: 3,
  searchSame: 4,
  errorFeedback: 99,
  home: 100,
} as const

/** The market whose goods aren't listed on 淘宝. */
const SITE_WITHOUT_TAOBAO = 'hqb'

const row = (title: string, code: number, path: string, type?: number): MenuRow => ({
  title,
  icon: config.getStatic(`/static/${path}.png`),
  code,
  ...(type && { type }),
})

const taobao = row('淘宝', 2, 'platform/tb', 1)
const uploadList = [
  row('拼多多', 1, 'platform/pdd', 1),
  taobao,
  row('京东', 3, 'platform/jd', 1),
  row('抖音', 4, 'platform/dy', 1),
  row('小红书', 6, 'platform/xhs', 1),
  row('快手', 7, 'platform/ks', 1),
  row('微信小店', 12, 'platform/sph', 1),
  row('快速上款', FAST_LISTING, 'img/icon/auto_upload', 1),
]

/** Platforms that only the web site serves. */
export const noUploadList = [
  row('天猫', 2, 'platform/tm', 2),
  row('虾皮', 5, 'platform/xp', 1),
  row('1688', 9, 'platform/1688', 1),
  row('淘特', 0, 'platform/tt'),
]

export const platformRows = ({ site_code }: Pick<GoodsDetails, 'site_code'>): MenuRow[] =>
  site_code === SITE_WITHOUT_TAOBAO ? uploadList.filter((platform) => platform !== taobao) : uploadList

export function toolRows(goods: Pick<GoodsDetails, 'cloud_disk' | 'goods_type'>): ToolRow[] {
  const rows: [title: string, code: number, glyph: string, shows?: boolean][] = [
    ['返回首页', tool.home, 'U+E858'],
    ['复制链接', tool.copyLink, 'U+E617'],
    ['图片下载', tool.pictures, 'U+E6BF'],
    ['云盘下载', tool.cloudDisk, 'U+E618', Boolean(goods.cloud_disk)],
    ['搜同款', tool.searchSame, 'U+E930', goods.goods_type === goodsType.market],
    ['错误反馈', tool.errorFeedback, 'U+E67B'],
    ['更多', tool.more, 'U+E84A'],
  ]
  return rows.flatMap(([title, code, glyph, shows = true]) => (shows ? [{ title, code, glyph }] : []))
}

export const backRow: ToolRow = { title: '返回', code: tool.more, glyph: 'U+E703' }
