/** What `pt_id`, `paitai`, `platform_type` and the query key `platform` carry. */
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

/** `shop_type` of a shop with the code `taobao`. */
export const shopType = { taobao: 1, tmall: 2 } as const
