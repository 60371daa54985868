import type { Id, SiteInfo } from './common'
import type { OrderClaim } from './order'

export const serviceGradeList = [
  { title: '初级检查', value: '1' },
  { title: '高级检查', value: '2' },
]

export const serviceStatusList = [
  { title: '待审核', value: '0' },
  { title: '审核挂起', value: '1' },
  { title: '审核成功', value: '2' },
  { title: '审核拒绝', value: '3' },
]

export const serviceTypeList = [
  { title: '其他', value: '0' },
  { title: '尺码错误', value: '1' },
  { title: '颜色错', value: '2' },
  { title: '货号错', value: '3' },
  { title: '款式错', value: '4' },
]

/** A claim for a fault that the inspection of an order has missed, in a list. */
export interface RedressRow extends OrderClaim {
  order_id: Id
  site_info: SiteInfo
  apply_type_text: string
  apply_reason: string
  create_time: string
}

/** The same claim in full. */
export interface RedressItem extends RedressRow {
  pay_time: string
  order_quality_service_detail: { sku_code: string; spec: string; error_product_num: number }[]
  image_list: string[]
}
