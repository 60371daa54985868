import { platformCode, platformName as commonName } from '../../src/project/records/platforms'

/** The server's texts call an order of our own market one that was made by hand. */
export const platformName = (code: number) =>
  code === platformCode.market ? 'Mireval（手工单）' : commonName(code) || '其他'

/** The platforms that the user can choose as the source of a manual order. */
export const manualSources: number[] = [
  platformCode.market,
  platformCode.pinduoduo,
  platformCode.taobao,
  platformCode.jd,
  platformCode.douyin,
  platformCode.xiaohongshu,
  platformCode.kuaishou,
  platformCode.wechat,
]
