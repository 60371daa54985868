/** Where orders come from and goods are listed, by the platform's codes. `market` is the platform itself. */
export const platforms = {
  pdd: 1,
  taobao: 2,
  jd: 3,
  douyin: 4,
  shopee: 5,
  xhs: 6,
  kuaishou: 7,
  market: 8,
  alibaba: 9,
  shopeeLocal: 10,
  factory: 11,
  wechat: 12,
  tiktok: 13,
}

const names: Record<keyof typeof platforms, string> = {
  pdd: '拼多多',
  taobao: '淘宝',
  jd: '京东',
  douyin: '抖音',
  shopee: '虾皮',
  xhs: '小红书',
  kuaishou: '快手',
  market: 'Mireval（手工单）',
  alibaba: '1688',
  shopeeLocal: '虾皮本土',
  factory: '淘工厂',
  wechat: '微信小店',
  tiktok: 'TikTok',
}

const byCode = new Map(
  Object.entries(names).map(([key, name]) => [platforms[key as keyof typeof names], name]),
)

export const platformName = (code: number) => byCode.get(code) ?? '其他'

const { market, pdd, taobao, jd, douyin, xhs, kuaishou, wechat } = platforms

/** What a manual order may name as its source. */
export const manualSources = [market, pdd, taobao, jd, douyin, xhs, kuaishou, wechat]
