import type { Id } from '@/project/records/common'
import type { ServiceOption, ShopPlan, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { serviceOption } from '../common/services'

export interface XhsService {
  isStore: ServiceOption<number>
  priceType: ServiceOption<number>
  /** In hours. */
  deliveryTime: ServiceOption<number>
}

export interface XhsShop extends UploadShop {
  logistics_List: ShopPlan[]
  /** Empty if no plan is chosen. */
  logisticsPlanId: Id
  logisticsPlanName: string
}

export type XhsForm = UploadForm<XhsService, XhsShop>

export const createService = (): XhsService => ({
  isStore: serviceOption(0, { 下架商品: 0, 立即上架: 1 }),
  priceType: serviceOption(0, { 不包税: 0, 包税: 1 }),
  deliveryTime: serviceOption(48, { '24小时': 24, '48小时': 48 }),
})
