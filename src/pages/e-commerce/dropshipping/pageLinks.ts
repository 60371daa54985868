import type { Id } from '@/project/records/common'
import type { ShopOrderConfig } from '@/project/records/orderConfig'
import type { PtOrderGoodsItem } from '@/project/records/platformOrder'
import type { BindType } from './order/rows'

/** `platform`: the platform's code. `type`: its shop type in the table of platforms, which no page uses. */
type OfPlatform = { platform: Id; type?: Id }
/** `shopId` is the shop's `id`. */
type OfShop = { platform: Id; shopId: Id }

declare module '@/platform' {
  interface PageQueries {
    /** `skugl` 1: lines without a binding are bound automatically. */
    '/pages/e-commerce/dropshipping/order/order': OfPlatform & { skugl?: number }
    '/pages/e-commerce/dropshipping/order/bindGoods/bindGoods': OfShop & { type?: BindType }
    '/pages/e-commerce/dropshipping/order/splitOrder/splitOrder': { platform: Id; order: string }
    '/pages/e-commerce/dropshipping/shopManagement/shopManagement': OfPlatform
    '/pages/e-commerce/dropshipping/shopManagement/setConfig/setConfig': OfShop
    '/pages/e-commerce/dropshipping/shopManagement/setConfig/setSiteConfig': OfShop
  }

  interface PageAnswers {
    /** Returns the line with its new goods in `gl_info.gl_info`, or none if it is unknown whether they were saved. */
    '/pages/e-commerce/dropshipping/order/bindGoods/bindGoods': {
      reloadDatas: (type: number, line?: PtOrderGoodsItem) => void
    }
    /** The first group stays in the order's row. */
    '/pages/e-commerce/dropshipping/order/splitOrder/splitOrder': {
      reloadDatas: (groups: PtOrderGoodsItem[][]) => void
    }
    '/pages/e-commerce/dropshipping/shopManagement/setConfig/setConfig': {
      reloadDatas: (shopId: Id, config: ShopOrderConfig) => void
    }
  }
}
