/** The platforms' codes: what `pt_id`, `paitai`, `platform_type` and the query key `platform` carry. */
export const platformCode = {
  /** An order made by hand, without a platform. */
  manual: 0,
  pinduoduo: 1,
  /** Also Tmall: a shop's `shop_type` tells them apart. */
  taobao: 2,
  jd: 3,
  douyin: 4,
  shopee: 5,
  xiaohongshu: 6,
  kuaishou: 7,
  /** Our own market. */
  market: 8,
  alibaba1688: 9,
  shopeeLocal: 10,
  taoFactory: 11,
  wechat: 12,
  tiktok: 13,
} as const

export type PlatformCode = (typeof platformCode)[keyof typeof platformCode]

/** `shop_type` of a shop with the code `taobao`. The shops of all other platforms have 1 too. */
export const shopType = { taobao: 1, tmall: 2 } as const

const names: Record<PlatformCode, string> = {
  [platformCode.manual]: '',
  [platformCode.pinduoduo]: '拼多多',
  [platformCode.taobao]: '淘宝',
  [platformCode.jd]: '京东',
  [platformCode.douyin]: '抖音',
  [platformCode.shopee]: '虾皮',
  [platformCode.xiaohongshu]: '小红书',
  [platformCode.kuaishou]: '快手',
  [platformCode.market]: 'Mireval',
  [platformCode.alibaba1688]: '1688',
  [platformCode.shopeeLocal]: '虾皮本土',
  [platformCode.taoFactory]: '淘工厂',
  [platformCode.wechat]: '微信小店',
  [platformCode.tiktok]: 'TikTok',
}

/** Empty for an unknown code. */
export const platformName = (code: number): string =>
  (names as Record<number, string | undefined>)[code] ?? ''

/** The platforms with an upload page: goods can be listed there from the app. */
export const uploadPageCodes = [
  platformCode.pinduoduo,
  platformCode.taobao,
  platformCode.jd,
  platformCode.douyin,
  platformCode.xiaohongshu,
  platformCode.kuaishou,
  platformCode.wechat,
] as const

/** A table by this type has an entry for each upload page: the compiler finds the one that is missing. */
export type UploadPageCode = (typeof uploadPageCodes)[number]
