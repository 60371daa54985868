/** The app-wide events: name and payload, `void` for none. Misspelt names are kept as all pages know them. */
import type { Id } from './records/common'
import type { PtOrderItem } from './records/platformOrder'
import type { SiteItem } from './records/site'

/** `result` is 1 on success and 0 on failure. */
export interface Outcome {
  result: 0 | 1
  msg: string
}

declare module '@/platform' {
  interface AppEvents {
    // The user

    /** A login has ended, well or not. */
    loginStatusUpdate_login: Outcome & { status: 1 }
    loginStatusUpdate_logout: Outcome & { status: 0 }
    userAccountInfoUpdate: Outcome
    userWalletInfoUpdate: Outcome
    bindWithdrawalAccount: void
    /** The counts of unread notices in the store have changed. */
    updateNotice: void

    // Markets, goods and stalls

    /** The sites of the first group, in their new order. */
    updateSites: SiteItem[]
    changeCurrentSite: void
    /** From a page of results to the search page: the site chosen there, or nothing when left by the back arrow. */
    updateSearchSiteNotification: SiteItem | undefined
    collectionGoodsUpdate: void
    collectionShopUpdate: void
    /** An application for a stall's discount was changed. */
    updateSellersDiscount: void

    // Orders and after-sales

    /** Cancelled (1 to 0) or paid (1 to 2). */
    updateOrderStatusNotification: { order_ids: Id[]; old_status: number; new_status: number }
    /** There are new orders to pay, or there may be: a reply was lost. */
    ordersCreated: void
    /** These lines of the cart became an order, and are deleted. */
    cartLinesOrdered: Id[]
    /** The order whose goods or courier were changed. */
    updateOrderContentNotification: Id
    /** An order got its courier number ahead of shipping. */
    getOrderCourierNoNotification: { id: Id; shippingSn: string; shippingCompName: string }
    /** A market order was made for this row of the platform order list. */
    platformOrderSubmitted: Pick<PtOrderItem, 'key' | 's_id' | 'orders'>
    /** The request for this row got no reply, so its market order may have been made. */
    platformOrderUnanswered: Pick<PtOrderItem, 'key' | 's_id' | 'orders'>
    /** A refund was applied for (0 to 1) or withdrawn (1 to 0). */
    updateRefundOrderStatusNotification: { order_id: Id; old_re_status: 0 | 1; new_re_status: 0 | 1 }
    /** Returned stock is to be sent back. */
    returnStocking_update: void

    // Uploads and the warehouse

    /** Goods were listed in the user's shops. */
    goodsListed: void
    /** The upload record whose goods were taken off sale. */
    updataPlatformGoodsDownshelfNotification: Id
    /** Warehouse goods were saved: 0 new, 1 changed. */
    updateCloudWarehouseNotification: { editType: 0 | 1 }
  }
}
