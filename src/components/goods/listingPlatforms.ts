import { config } from '@/common/config'
import { getPlatformList, platformKind } from '@/project/platformHelper'
import { platformCode, platformName, type UploadPageCode } from '@/project/records/platforms'
import { router, type PageEntry } from '@/project/router'

/** A platform as a menu offers it. */
export interface MenuRow {
  title: string
  icon: string
  code: number
  /** The shop type, which tells 淘宝 (1) from 天猫 (2). */
  type?: number
}

export const menuRow = (title: string, code: number, path: string, type?: number): MenuRow => ({
  title,
  icon: config.getStatic(`/static/${path}.png`),
  code,
  ...(type && { type }),
})

/** The platforms whose shops the app can list goods in. 天猫 is not one of them. */
export const listingPlatforms: MenuRow[] = getPlatformList(platformKind.uploadFromApp).map(
  ({ code, icon, type }) => ({
    title: platformName(code),
    icon,
    code,
    type,
  }),
)

/** The upload pages by platform code. */
export const uploadPages: Record<number, PageEntry> = {
  [platformCode.pinduoduo]: router.ZRGoodsPddUploadPage,
  [platformCode.taobao]: router.ZRGoodsTbUploadPage,
  [platformCode.jd]: router.ZRGoodsJdUploadPage,
  [platformCode.douyin]: router.ZRGoodsDyUploadPage,
  [platformCode.xiaohongshu]: router.ZRGoodsXhsUploadPage,
  [platformCode.kuaishou]: router.ZRGoodsKsUploadPage,
  [platformCode.wechat]: router.ZRGoodsSphUploadPage,
} satisfies Record<UploadPageCode, PageEntry>
