import { config } from '@/common/config'
import { platformCode } from '@/project/records/platforms'
import { router, type PageEntry } from '@/project/router'

/** A platform as a menu offers it. */
export interface MenuRow {
  title: string
  icon: string
  code: number
  /** Tells 淘宝 (1) and 天猫 (2) apart. */
  type?: number
}

export const menuRow = (title: string, code: number, path: string, type?: number): MenuRow => ({
  title,
  icon: config.getStatic(`/static/${path}.png`),
  code,
  ...(type && { type }),
})

/** Where goods can be listed from the app. */
export const listingPlatforms = [
  menuRow('拼多多', platformCode.pinduoduo, 'platform/pdd', 1),
  menuRow('淘宝', platformCode.taobao, 'platform/tb', 1),
  menuRow('京东', platformCode.jd, 'platform/jd', 1),
  menuRow('抖音', platformCode.douyin, 'platform/dy', 1),
  menuRow('小红书', platformCode.xiaohongshu, 'platform/xhs', 1),
  menuRow('快手', platformCode.kuaishou, 'platform/ks', 1),
  menuRow('微信小店', platformCode.wechat, 'platform/sph', 1),
]

/** By platform code. */
export const uploadPages: Record<number, PageEntry> = {
  [platformCode.pinduoduo]: router.ZRGoodsPddUploadPage,
  [platformCode.taobao]: router.ZRGoodsTbUploadPage,
  [platformCode.jd]: router.ZRGoodsJdUploadPage,
  [platformCode.douyin]: router.ZRGoodsDyUploadPage,
  [platformCode.xiaohongshu]: router.ZRGoodsXhsUploadPage,
  [platformCode.kuaishou]: router.ZRGoodsKsUploadPage,
  [platformCode.wechat]: router.ZRGoodsSphUploadPage,
}
