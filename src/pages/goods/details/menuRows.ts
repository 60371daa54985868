import { listingPlatforms, menuRow, type MenuRow } from '@/components/goods/listingPlatforms'
import type { GoodsDetails } from '@/project/records/goods'
import { goodsType } from '@/project/records/goodsRules'
import { markets } from '@/project/records/markets'
import { platformCode, shopType } from '@/project/records/platforms'

/** A tool of the goods menu. Its code is one of `tool`, not a platform's. */
export interface ToolRow {
  title: string
  code: number
  glyph: string
}

/** The code of "快速上款", where the server lists the goods in several shops. */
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

const uploadList = [...listingPlatforms, menuRow('快速上款', FAST_LISTING, 'img/icon/auto_upload', 1)]

/** Platforms where goods can be listed only on the web site. */
export const noUploadList = [
  menuRow('天猫', platformCode.taobao, 'platform/tm', shopType.tmall),
  menuRow('虾皮', platformCode.shopee, 'platform/xp', 1),
  menuRow('1688', platformCode.alibaba1688, 'platform/1688', 1),
  menuRow('淘特', 0, 'platform/tt'),
]

/** Goods of 华强北 can't be listed on Taobao. */
export const platformRows = ({ site_code }: Pick<GoodsDetails, 'site_code'>): MenuRow[] =>
  site_code === markets.huaqiangbei.code
    ? uploadList.filter(({ code }) => code !== platformCode.taobao)
    : uploadList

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
