/** The app-wide events with their payload, `void` if there is none. Misspelt names stay, since all pages use them. */
import type { EditType, Id } from './records/common'
import type { OrderStatus } from './records/order'
import type { ShopOrderConfig } from './records/orderConfig'
import type { PtOrderItem } from './records/platformOrder'
import type { SiteItem } from './records/site'

/** `result` is 1 on success and 0 on failure. */
export interface AccountResult {
  result: 0 | 1
  msg: string
}

declare module '@/platform' {
  interface AppEvents {
    // The user

    /** Somebody has tried to log in, with or without success. */
    loginStatusUpdate_login: AccountResult & { status: 1 }
    loginStatusUpdate_logout: AccountResult & { status: 0 }
    userAccountInfoUpdate: AccountResult
    userWalletInfoUpdate: AccountResult
    bindWithdrawalAccount: void
    /** The number of notices in the store was loaded or reset. */
    updateNotice: void

    // Markets, goods and stalls

    /** The sites of the first group, in their new order. */
    updateSites: SiteItem[]
    changeCurrentSite: void
    /** From the search results back to the search page: the site chosen there, undefined after the back arrow. */
    updateSearchSiteNotification: SiteItem | undefined
    collectionGoodsUpdate: void
    collectionShopUpdate: void
    /** An application for a discount has changed. */
    updateSellersDiscount: void

    // Orders and after-sales

    /** Orders were cancelled or paid. */
    updateOrderStatusNotification: { order_ids: Id[]; old_status: OrderStatus; new_status: OrderStatus }
    /** There are new orders to pay. Also emitted if that is uncertain, because a reply was lost. */
    ordersCreated: void
    /** These cart lines have been ordered, and removed from the cart if the server could do that. */
    cartLinesOrdered: Id[]
    /** This order has changed, or may have, so it has to be loaded again. */
    updateOrderContentNotification: Id
    /** An order has got its courier number before shipping. */
    getOrderCourierNoNotification: { id: Id; shippingSn: string; shippingCompName: string }
    /** This row of the platform order list has been ordered, with all lines of its orders that were not split. */
    platformOrderSubmitted: Pick<PtOrderItem, 's_id' | 'orders' | 'orders_info'>
    /** This row may have been ordered: there was no reply, or the server refused it as ordered before. */
    platformOrderUncertain: Pick<PtOrderItem, 's_id' | 'orders' | 'orders_info'>
    /** The options that new orders of a shop start with: while they are being saved, and when the server has replied. */
    shopOrderConfigChanged: { shop_id: Id; config: ShopOrderConfig }
    /** The user has applied for a refund (`new_re_status` 1), or withdrawn his request (0). */
    updateRefundOrderStatusNotification: { order_id: Id; old_re_status: 0 | 1; new_re_status: 0 | 1 }
    /** The user has applied to get returned goods back. */
    returnStocking_update: void

    // Uploads and the warehouse

    /** Goods were listed in the user's shops. */
    goodsListed: void
    /** The goods of this upload record are no longer on sale. */
    updataPlatformGoodsDownshelfNotification: Id
    /** Warehouse goods were saved. */
    updateCloudWarehouseNotification: { editType: EditType }
  }
}
