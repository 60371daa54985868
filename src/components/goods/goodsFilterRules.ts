import { markets } from '@/project/records/markets'

/** The flags that the filter sheet offers. */
const flags = [
  { value: 'is_new', label: '近期上新' },
  { value: 'is_recommend', label: '现货' },
  { value: 'is_hot', label: '精选' },
  { value: 'is_pass', label: '精拍' },
  { value: 'is_perfect', label: '完善商品' },
  { value: 'is_copyright', label: '版权' },
  { value: 'is_video', label: '视频' },
  { value: 'is_ccc_code', label: '3C认证' },
] as const

export type GoodsFlag = (typeof flags)[number]['value']

/** What the user has entered in the sheet. Days are "yyyy-MM-dd". An empty text means that nothing is chosen. */
export interface GoodsFilterEntries {
  flags: GoodsFlag[]
  imageType: string
  minPrice: string
  maxPrice: string
  startDay: string
  endDay: string
}

/** The server has no filter for "近期上新". */
export type GoodsFilterParams = Partial<
  Record<Exclude<GoodsFlag, 'is_new'> | 'image_type' | 'price_range' | 'create_time', string>
>

export const noGoodsEntries = (): GoodsFilterEntries => ({
  flags: [],
  imageType: '',
  minPrice: '',
  maxPrice: '',
  startDay: '',
  endDay: '',
})

/** Only goods of 澄海, the market for toys, have 3C certificates. */
export const hasCertificates = (site?: string): boolean => site === markets.chenghai.code

/** The flags offered for a site, without those that the page always sends. */
export const shownFlags = (site: string | undefined, mainFilter: object) =>
  flags.filter(({ value }) => !(value in mainFilter) && (value !== 'is_ccc_code' || hasCertificates(site)))

/** The first error text, if there is one. */
export function goodsFilterError(entries: GoodsFilterEntries): string | undefined {
  const { startDay, endDay, minPrice, maxPrice } = entries
  if (startDay && !endDay) return '结束时间不能为空！'
  if (endDay && !startDay) return '开始时间不能为空！'
  if (startDay > endDay) return '开始时间必须小于结束时间'
  if (!(Number(minPrice) >= 0)) return '最低价必须大于等于0'
  if (maxPrice && !(Number(maxPrice) > 0)) return '最高价必须大于0！'
  if (maxPrice && Number(minPrice) > Number(maxPrice)) return '最高价不能小于最低价！'
  return undefined
}

/** The fields for the server. Flags that are off are sent as ''. Without a maximum price, the minimum isn't sent either. */
export function goodsFilterParams(entries: GoodsFilterEntries, site?: string): GoodsFilterParams {
  const { imageType, startDay, endDay, minPrice, maxPrice } = entries
  const flag = (name: GoodsFlag): string => (entries.flags.includes(name) ? '1' : '')
  return {
    is_hot: flag('is_hot'),
    is_pass: flag('is_pass'),
    is_recommend: flag('is_recommend'),
    is_perfect: flag('is_perfect'),
    is_copyright: flag('is_copyright'),
    is_video: flag('is_video'),
    image_type: imageType,
    ...(hasCertificates(site) && { is_ccc_code: flag('is_ccc_code') }),
    ...(Number(maxPrice) > 0 && { price_range: `${minPrice} - ${maxPrice}` }),
    ...(startDay && endDay && { create_time: `${startDay} - ${endDay}` }),
  }
}
