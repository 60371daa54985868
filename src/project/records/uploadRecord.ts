import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'

/** Market goods that were listed in one of the user's outside shops. */
export interface UploadRecordItem {
  id: Id
  pt_id: Id
  pt_shop_name: string
  /** Whether it is on sale in that shop, in the server's words. */
  platform_is_xj_text: string
  goods_id: Id
  goods_img: string
  mrv_shop_name: string
  goods_sn: string
  price: Money
  create_time: string
}

export const uploadRecordShape: Fields<UploadRecordItem> = {
  pt_shop_name: 'text',
  goods_img: 'text',
  mrv_shop_name: 'text',
  goods_sn: 'text',
}
