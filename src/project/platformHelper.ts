import { config } from '@/common/config'
import { platformCode, shopType } from '@/project/records/platforms'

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
  /** Goods can be listed in its shops; from the app; every day by the server. */
  is_upload: boolean
  is_app_upload: boolean
  is_auto_upload: boolean
}

type Feature = 'order' | 'upload' | 'app' | 'auto'

const icon = (file: string): string => config.getStatic(`/static/platform/${file}.png`)

const row = (code: number, title: string, file: string, ...features: Feature[]): PlatformRow => ({
  title,
  icon: icon(file),
  code,
  type: shopType.taobao,
  shop: [],
  is_order: features.includes('order'),
  is_upload: features.includes('upload'),
  is_app_upload: features.includes('app'),
  is_auto_upload: features.includes('auto'),
})

export const platformList: PlatformRow[] = [
  row(platformCode.pinduoduo, '拼多多', 'pdd', 'order', 'upload', 'app', 'auto'),
  row(platformCode.taobao, '淘宝/天猫', 'tb', 'order', 'upload', 'app', 'auto'),
  row(platformCode.jd, '京东', 'jd', 'order', 'upload', 'app', 'auto'),
  row(platformCode.douyin, '抖音', 'dy', 'order', 'upload', 'app', 'auto'),
  row(platformCode.shopee, '虾皮', 'xp', 'order'),
  row(platformCode.xiaohongshu, '小红书', 'xhs', 'order', 'upload', 'app'),
  row(platformCode.kuaishou, '快手', 'ks', 'order', 'upload', 'app'),
  row(platformCode.alibaba1688, '1688', '1688', 'order', 'upload'),
  row(platformCode.taoFactory, '淘工厂', 'tgc', 'order'),
  row(platformCode.wechat, '微信小店', 'sph', 'order', 'upload', 'app'),
  row(platformCode.tiktok, 'TikTok', 'tiktok', 'order'),
]

const uploadRows = (): PlatformRow[] =>
  platformList.flatMap((platform) =>
    platform.code === platformCode.taobao
      ? [
          { ...platform, title: '淘宝' },
          { ...platform, title: '天猫', type: shopType.tmall, icon: icon('tm') },
        ]
      : platform,
  )

/**
 * Kinds: 1 orders, 2 upload (Taobao and Tmall apart), 3 daily upload, 4 upload from the app; 11, 12, 13 the
 * platforms without orders, upload, daily upload; any other kind all of them. The rows are the table's own.
 */
export function getPlatformList(kind?: number): PlatformRow[] {
  switch (kind) {
    case 1:
      return platformList.filter((platform) => platform.is_order)
    case 2:
      return uploadRows().filter((platform) => platform.is_upload)
    case 3:
      return platformList.filter((platform) => platform.is_auto_upload)
    case 4:
      return platformList.filter((platform) => platform.is_app_upload)
    case 11:
      return platformList.filter((platform) => !platform.is_order)
    case 12:
      return platformList.filter((platform) => !platform.is_upload)
    case 13:
      return platformList.filter((platform) => !platform.is_auto_upload)
    default:
      return platformList
  }
}

export const getPlatformIdsList = (kind?: number): number[] => getPlatformList(kind).map(({ code }) => code)

export const getOrderPlatform = (): PlatformRow[] => getPlatformList(1)

/** An empty record for an unknown code. With a shop type the shared row is named 淘宝 (1) or 天猫. */
export function getPlatform(code: number | string, type: number | string = 0): Partial<PlatformRow> {
  const platform = platformList.find((candidate) => candidate.code === Number(code))
  if (!platform) return {}
  if (platform.code !== platformCode.taobao || !Number(type)) return platform
  return { ...platform, title: Number(type) === shopType.taobao ? '淘宝' : '天猫' }
}

export const platformTitle = (code: number | string): string => getPlatform(code).title ?? '未知'
