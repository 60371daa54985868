import { config } from '@/common/config'
import { platformCode, platformName, shopType, uploadPageCodes, type PlatformCode } from './records/platforms'

/** An e-commerce platform on which users keep shops of their own. */
export interface PlatformRow {
  title: string
  icon: string
  code: number
  /** 2 only for the Tmall row of the upload list. */
  type: number
  shop: unknown[]
  /** Orders of its shops can be pulled and drop-shipped. */
  is_order: boolean
  /** Goods can be listed in its shops. */
  is_upload: boolean
  /** They can be listed from the app. */
  is_app_upload: boolean
  /** The server can list new goods every day by itself. */
  is_auto_upload: boolean
}

type Feature = 'order' | 'upload' | 'auto'

const icon = (file: string): string => config.getStatic(`/static/platform/${file}.png`)

const row = (code: PlatformCode, iconFile: string, ...features: Feature[]): PlatformRow => ({
  title: platformName(code),
  icon: icon(iconFile),
  code,
  type: shopType.taobao,
  shop: [],
  is_order: features.includes('order'),
  is_upload: features.includes('upload'),
  is_app_upload: uploadPageCodes.some((known) => known === code),
  is_auto_upload: features.includes('auto'),
})

const TMALL = '天猫'

export const platformList: PlatformRow[] = [
  row(platformCode.pinduoduo, 'pdd', 'order', 'upload', 'auto'),
  { ...row(platformCode.taobao, 'tb', 'order', 'upload', 'auto'), title: `淘宝/${TMALL}` },
  row(platformCode.jd, 'jd', 'order', 'upload', 'auto'),
  row(platformCode.douyin, 'dy', 'order', 'upload', 'auto'),
  row(platformCode.shopee, 'xp', 'order'),
  row(platformCode.xiaohongshu, 'xhs', 'order', 'upload'),
  row(platformCode.kuaishou, 'ks', 'order', 'upload'),
  row(platformCode.alibaba1688, '1688', 'order', 'upload'),
  row(platformCode.taoFactory, 'tgc', 'order'),
  row(platformCode.wechat, 'sph', 'order', 'upload'),
  row(platformCode.tiktok, 'tiktok', 'order'),
]

/** The kinds of `getPlatformList`. Those with a `no…` name return the other platforms. */
export const platformKind = {
  orders: 1,
  /** Has Taobao and Tmall as two rows. */
  upload: 2,
  dailyUpload: 3,
  uploadFromApp: 4,
  noOrders: 11,
  noUpload: 12,
  noDailyUpload: 13,
} as const

const uploadRows = (): PlatformRow[] =>
  platformList.flatMap((platform) =>
    platform.code === platformCode.taobao
      ? [
          { ...platform, title: platformName(platform.code) },
          { ...platform, title: TMALL, type: shopType.tmall, icon: icon('tm') },
        ]
      : platform,
  )

/** Returns all platforms if `kind` is no `platformKind`. Callers share the rows, so they must not change them. */
export function getPlatformList(kind?: number): PlatformRow[] {
  switch (kind) {
    case platformKind.orders:
      return platformList.filter((platform) => platform.is_order)
    case platformKind.upload:
      return uploadRows().filter((platform) => platform.is_upload)
    case platformKind.dailyUpload:
      return platformList.filter((platform) => platform.is_auto_upload)
    case platformKind.uploadFromApp:
      return platformList.filter((platform) => platform.is_app_upload)
    case platformKind.noOrders:
      return platformList.filter((platform) => !platform.is_order)
    case platformKind.noUpload:
      return platformList.filter((platform) => !platform.is_upload)
    case platformKind.noDailyUpload:
      return platformList.filter((platform) => !platform.is_auto_upload)
    default:
      return platformList
  }
}

export const getPlatformIdsList = (kind?: number): number[] => getPlatformList(kind).map(({ code }) => code)

export const getOrderPlatform = (): PlatformRow[] => getPlatformList(platformKind.orders)

/** {} for an unknown code. With a `shopType`, the title "淘宝/天猫" becomes one of the two. */
export function getPlatform(code: number | string, type: number | string = 0): Partial<PlatformRow> {
  const platform = platformList.find((candidate) => candidate.code === Number(code))
  if (!platform) return {}
  if (platform.code !== platformCode.taobao || !Number(type)) return platform
  return { ...platform, title: Number(type) === shopType.taobao ? platformName(platform.code) : TMALL }
}

export const platformTitle = (code: number | string): string => getPlatform(code).title ?? '未知'

/** The options of a filter by platform. "其他" finds all other platforms, and is sent as the code of our own market. */
export const platformOptions = (...named: PlatformCode[]): { title: string; value: string }[] => [
  ...named.map((code) => ({ title: platformName(code), value: String(code) })),
  { title: '其他', value: String(platformCode.market) },
]
