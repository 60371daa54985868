/**
 * The markets, also called sites, that have rules of their own. A search for `markets.shahe` finds those of 沙河. An id
 * or a code that no rule needs is missing. Don't make a rule for ids compare codes, or the reverse: that both mean
 * the same market is confirmed only for 沙河.
 */
export const markets = {
  guangzhou: { id: 1, code: 'www', name: '广州' },
  hangzhou: { id: 2, name: '杭州' },
  puning: { id: 3, code: 'pn', name: '普宁' },
  xintang: { id: 4, code: 'xt', name: '新塘' },
  shahe: { id: 5, code: 'sh', name: '沙河' },
  wenzhou: { id: 6, code: 'wz', name: '温州' },
  puyuan: { id: 8, name: '濮院' },
  huaqiangbei: { id: 12, code: 'hqb', name: '华强北' },
  yiwu: { code: 'yw', name: '义乌' },
  taizhou: { code: 'tz', name: '台州' },
  quanzhou: { code: 'qz', name: '泉州' },
  chenghai: { code: 'ch', name: '澄海' },
} as const

/** Requests that name no market go to this one. */
export const defaultMarket = markets.guangzhou
