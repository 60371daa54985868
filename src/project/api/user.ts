/** The user's own things: account, wallet, addresses, favourites, messages, stall, warehouse and cloud goods. */
import type { Count, Details, Id, ListQuery, Loose, Page, Rows, SiteInfo, Total } from '../records/common'
import type { CollectGoodsItem } from '../records/goods'
import type { PlatformShops } from '../records/platformShop'
import type { CollectShopItem, ShopTag } from '../records/shop'
import type {
  AccountInfo,
  ShippingAddress,
  UserWallet,
  WalletRecord,
  WithdrawalAccount,
} from '../records/user'
import { cloud, get, post, upload } from './calls'

/**
 * Groups the user's calls by topic and merges the groups into the flat object `user`. Each method
 * picks a path, hands over its parameters and returns the promise, keeping no state. Replies
 * aren't run through `reads` here, so the reply types are only declarations and a changed field
 * shows up first in the caller. Methods with a `site` pass it on as the last argument. Most cloud
 * goods calls use the separate client `cloud`.
 */
type WithId = { id: Id }
type Token = { token: string }
/** 0 domestic, 1 international. */
type MobileType = number

/** The user's image space; `type` says what the picture is for. */
const saveImage = (filePath: string, type: 'pic' | 'orderBrand' | 'other') =>
  upload<{ image_url: string }>('userSpan/saveImage', filePath, 'image', { formData: { type } })

/** Forms that add a record when `kind` is 0 and change one otherwise. */
const addOrEdit = (family: string, kind: number) => `${family}/${kind === 0 ? 'add' : 'edit'}`

/**
 * Both logins and `register` are declared to return a token. Nothing here stores it, so the caller
 * has to keep it, and has to drop it after `logout` or `deleteAccount`.
 */
const account = {
  // The credentials sit inside `businessParam`, with the captcha result beside them, unlike the
  // flat body of the other login.
  loginByPassword: (params: {
    businessParam: { mobile: string; password: string; is_seven: '4'; mobile_type: MobileType }
    captchaVerifyParam: string
  }) => post<Token>('newapi/user/users/loginByPasswordV2', params),
  loginByMessage: (params: { mobile: string; msgCode: string; yz_code: string; mobile_type: MobileType }) =>
    post<Token>('newapi/user/users/loginByCheckCode', params),
  // The key is `mobileType` here and in `forgetPassword`, but `mobile_type` in the logins and the
  // wallet. Parameters are passed on unchanged, so keep each spelling.
  register: (params: {
    mobile: string
    password: string
    msgCode: string
    yz_code: string
    mobileType: MobileType
  }) => post<Token>('newapi/user/users/register', params),
  logout: () => post('newapi/user/users/logout'),
  forgetPassword: (params: {
    mobile: string
    password: string
    msgCode: string
    yz_code: string
    mobileType: MobileType
  }) => post('newapi/user/users/forgetPassword', params),
  deleteAccount: (params: { password: string; code: string; yz_code: string }) =>
    post('newapi/user/users/cancellation', params),
  loadAccountInfo: () => post<AccountInfo>('newapi/user/users/getUserInfo'),
  resetAccountIcon: (params: { imgURL: string }) => post('newapi/user/users/setImg', params),
  resetAccountInfo: (params: { nickName: string; qq: string }) =>
    post('newapi/user/users/setUserInfo', params),
  // Takes two codes, `msgCode` and `newmsgCode`; don't swap them, as both are plain strings and
  // the compiler can't tell.
  resetAccountMobile: (params: {
    msgCode: string
    newMobile: string
    newMobileType: MobileType
    newmsgCode: string
  }) => post('newapi/user/users/editMobile', params),
  resetAccountEmail: (params: { email: string; emailMsgCode: string; msgCode: string }) =>
    post('newapi/user/users/setEmail', params),
  resetAccountPassword: (params: { oldPassword: string; newPassword: string }) =>
    post('newapi/user/users/editPassword', params),
}

const wallet = {
  loadWalletBalance: () => get<UserWallet>('newapi/user/wallets/getAccountBalance'),
  loadWalletRecords: (params: ListQuery) =>
    get<Details<WalletRecord>>('newapi/user/wallets/getDetails', params),
  loadWalletWithdrawalAccounts: () => get<WithdrawalAccount[]>('newapi/user/wallets/getWithdrawalIdInfo'),
  // The literal type allows only 0 for `is_def`, so this call can't be used with another value.
  bindWalletWithdrawalAccount: (params: {
    pay_user_name: string
    pay_id: string
    code: string
    pay_type: number
    is_def: 0
    mobile_type: MobileType
  }) => post('v1/wallet/setWithdrawalIdInfo', params),
  applyWithdrawalAmount: (params: {
    amount: number
    code: string
    pay_type: number
    mobile_type: MobileType
  }) => post('v1/wallet/saveWithdrawal', params),
  loadWalletWithdrawalInfo: (params: { type: 1 }) =>
    get<Loose>('newapi/user/wallets/getWithdrawalInfo', params),
}

const pictures = {
  // `site_info` may be missing from a row, so check it before use.
  loadChatDatas: (params: object) =>
    post<Rows<{ site_info?: SiteInfo }>>('kf/chatMessage/getChatList', params),
  // This and the next two methods differ only in the `type` they give `saveImage`; the reply has
  // the picture in `image_url`.
  uploadUserImage: (filePath: string) => saveImage(filePath, 'pic'),
  uploadUserBrandImage: (filePath: string) => saveImage(filePath, 'orderBrand'),
  uploadUserOtherImage: (filePath: string) => saveImage(filePath, 'other'),
}

const addresses = {
  /** The whole book at once, whatever the paging list asks for. */
  loadShippingAddressList: (_params?: object) =>
    get<{ list: ShippingAddress[] }>('v1/user/colAddress/getList'),
  // The type leaves out `id`, which a new address doesn't have yet.
  addShippingAddress: (params: Omit<ShippingAddress, 'id'>) => post('v1/user/colAddress/add', params),
  // Expects the complete address, not just the changed fields, and its `id` says which one to
  // change.
  editShippingAddress: (params: ShippingAddress) => post('v1/user/colAddress/editColAddress', params),
  deleteShippingAddress: (params: WithId) => post('v1/user/colAddress/del', params),
}

const favourites = {
  // The list is typed as a bare array, with `Count` as a second type argument in place of a
  // wrapper such as `Rows`.
  loadCollectGoodsList: (params: ListQuery) =>
    get<CollectGoodsItem[], Count>('v1/user/getCollectGoodsList', params),
  /** `remove` 1 takes the goods out. */
  collectGoods: (params: { goods_id: Id | Id[] }, remove?: number) =>
    post(remove === 1 ? 'v1/user/delColGoods' : 'v1/user/collectGoods', params),
  collectGoodsSetIsTop: (params: { goods_id: Id; is_top: number }) =>
    post('v1/user/setCollectGoodsIsTop', params),
  loadCollectShopList: (params: ListQuery) =>
    get<CollectShopItem[], Count>('v1/user/getCollectShopList', params),
  // Takes a list of ids even for a single shop: to cancel shop 5, pass `[5]`.
  cancelCollectShop: (params: { shop_id: Id[] }) => post('v1/user/delColShop', params),
  collectShop: (params: object) => post('v1/user/collectShop', params),
  // The shop is given as `seller_id` here, but as `shop_id` when cancelling.
  collectShopSetIsTop: (params: { seller_id: Id; is_top: number }) =>
    post('v1/user/setCollectSellerIsTop', params),
}

const messages = {
  // Serves two uses: paging through the coupons with a `ListQuery`, or asking for usable ones with
  // `is_can_use` 1 and a `use_scene`.
  loadCouponList: (params: ListQuery | { is_can_use: 1; use_scene: Id }) =>
    get<Loose[], Count>('v1/coupon/getCouponList', params),
  // Two separate lists of counts by status; only the entries of `deliver_num_data` carry a text to
  // show.
  loadOrderNoticeCount: () =>
    get<{
      order_num_data: { status: number; order_num: number }[]
      deliver_num_data: { status: number; status_text: string; order_num: number }[]
    }>('v1/mrvOrder/getMyOrderDeliverNum'),
  loadRefundNoticeCount: () =>
    get<{ reflist: number; saletask: number; lanckinfo: number; exception: number }>(
      'v1/mrvOrder/getReturnTj',
    ),
  loadNoticeList: (params: ListQuery) => get<Loose[], Count>('v1/message/getList', params),
  readNotice: (params: { msg_id: Id[] }) => post('v1/message/setRead', params),
}

const ownShop = {
  loadShopApplyInfoDatas: () => get<Loose>('v1/seller/getOpenInfo'),
  /** `edit` 1 changes the application that exists. */
  applyShop: (params: object, edit?: number) =>
    post(edit === 1 ? 'v1/seller/editOpen' : 'v1/seller/saveOpen', params),
  // Not interchangeable with `saveImage`: the form field is `file_upload`, and the picture comes
  // back as `img_path` instead of `image_url`.
  uploadShopImage: (filePath: string) =>
    upload<{ img_path: string }>('savePic', filePath, 'file_upload', { formData: { type: 'user' } }),
  // The empty object holds the place of the parameters, so that `site` stays the third argument;
  // the next two shop loaders that take a site do the same.
  loadShopInfoDatas: (site?: string) => get<Loose>('v1/seller/getSellerInfo', {}, site),
  loadShopScopeDatas: (site?: string) =>
    get<{ scope: { scope_lv: number } }>('v1/seller/indexData', {}, site),
  loadShopTagDatas: (site?: string) => get<ShopTag[]>('v1/seller/getSellerTag', {}, site),
}

/** Hang tags of the seller's own; the fee of an application is in fen. */
const hangTags = {
  loadBrandList: (params: ListQuery) => post<Page<Loose>>('v1/erpOrderBrandLabel/getList', params),
  // Changes either `is_recovery` or `status`; at least one must accompany the `id`.
  recoveryBrand: (params: { id: Id; is_recovery: number } | { id: Id; status: number }) =>
    post('v1/erpOrderBrandLabel/edit', params),
  loadApplyBrandList: (params: ListQuery) => post<Page<Loose>>('v1/erpOrderBrandApply/getList', params),
  // Adding and paying are two steps: the `id` returned here goes to `payApplyBrand`. With
  // `pay_amount` 1250, the fee is 12.50 yuan.
  applyBrand: (params: object) => post<{ id: Id; pay_amount: number }>('v1/erpOrderBrandApply/add', params),
  payApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/doPay', params),
  cancelApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/cancel', params),
  deleteApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/del', params),
  editApplyBrand: (
    params: WithId & { image_url: string; courier_no: string; wp_name: string; remark: string },
  ) => post('v1/erpOrderBrandApply/edit', params),
}

const discounts = {
  loadSellersDiscountList: (params: ListQuery | { goods_id: Id }) =>
    post<Page<Loose>>('v1/userGoodsDiscount/getList', params),
  loadSellersDiscountDetails: (params: WithId) => post<Loose>('v1/userGoodsDiscount/getInfo', params),
  // Returns the `id` of the new discount, which `loadSellersDiscountDetails` and
  // `editSellersDiscount` need.
  applySellersDiscount: (params: object) => post<WithId>('v1/userGoodsDiscount/add', params),
  // Beyond `id` the fields are loosely typed, so the compiler won't catch a misspelt one.
  editSellersDiscount: (params: WithId & Loose) => post('v1/userGoodsDiscount/edit', params),
}

/**
 * Goods, stock-in and stock-out requests, suppliers and funds. The calls up to the suppliers take
 * a `site`, and records belong to the site they were loaded from, so pass the same one when
 * opening or changing them; the two funds calls take none.
 */
const warehouse = {
  loadCloudWarehouseGoodsList: (params: ListQuery, site?: string) =>
    post<Rows<Loose>, Total>('v1/mrvUserGoods/getList', params, site),
  loadCloudWarehouseGoodsDetails: (params: WithId, site?: string) =>
    post<Loose>('v1/mrvUserGoods/getInfo', params, site),
  // `kind` 0 gives `v1/mrvUserGoods/add`, while 1 or any other number gives
  // `v1/mrvUserGoods/edit`.
  editCloudWarehouseGoods: (params: object, kind: number, site?: string) =>
    post(addOrEdit('v1/mrvUserGoods', kind), params, site),
  deleteCloudWarehouseGoods: (params: WithId, site?: string) => post('v1/mrvUserGoods/del', params, site),

  loadCloudWarehouseApplyStockInList: (params: ListQuery, site?: string) =>
    post<Rows<Loose>, Total>('v1/erpUserhouseEntryApply/getList', params, site),
  loadCloudWarehouseApplyStockInDetails: (params: WithId, site?: string) =>
    post<Loose>('v1/erpUserhouseEntryApply/getInfo', params, site),
  edtiCloudWarehouseApplyStockIn: (params: object, kind: number, site?: string) =>
    post(addOrEdit('v1/erpUserhouseEntryApply', kind), params, site),
  cancelCloudWarehouseApplyStockIn: (params: WithId, site?: string) =>
    post('v1/erpUserhouseEntryApply/cancel', params, site),

  // Stock comes grouped: one entry for each `sellers_id`, with its goods in `goods_list`, and no
  // total for paging.
  loadCloudWarehouseStockList: (params: object, site?: string) =>
    post<{ sellers_id: Id; goods_list: Loose[] }[]>('v1/mrvUserGoods/getGoodsStockNumGroup', params, site),

  loadCloudWarehouseApplyStockOutList: (params: ListQuery, site?: string) =>
    post<Rows<Loose>, Total>('v1/erpUserhouseOutApply/getList', params, site),
  loadCloudWarehouseApplyStockOutDetails: (params: WithId, site?: string) =>
    post<Loose>('v1/erpUserhouseOutApply/getInfo', params, site),
  cancelCloudWarehouseApplyStockOut: (params: WithId, site?: string) =>
    post('v1/erpUserhouseOutApply/cancel', params, site),
  editCloudWarehouseApplyStockOut: (params: object, kind: number, site?: string) =>
    post(addOrEdit('v1/erpUserhouseOutApply', kind), params, site),

  loadCloudWarehouseSupplierList: (params: object, site?: string) =>
    post<Loose[]>('v1/erpUserGoodsSupplier/getList', params, site),
  // Returns the new status with its `updata_time`, so a caller can update the row without loading
  // the list again.
  changeCloudWarehouseSupplierStatus: (params: { id: Id; status: number }, site?: string) =>
    post<{ status: number; updata_time: string }>('v1/erpUserGoodsSupplier/setStatus', params, site),
  editCloudWarehouseSupplierInfo: (params: object, kind: number, site?: string) =>
    post(addOrEdit('v1/erpUserGoodsSupplier', kind), params, site),

  loadCloudFundsRecordList: (params: ListQuery) =>
    post<Rows<Loose>, Total>('v1/erpUserCloudFlows/getList', params),
  /** Direction 0 moves money from the wallet to the cloud balance, any other back. */
  cloudFundsTransfer: (params: { amount: number }, direction: number) =>
    post(
      direction === 0 ? 'v1/erpUserCloudFlows/addCloudBalance' : 'v1/erpUserCloudFlows/decCloudBalance',
      params,
    ),
}

const cloudGoods = {
  loadCloudGoodsLibraryList: (params: object) => cloud.post<Loose[]>('api/warehouse/list', params),
  // The library goes into the path and only the title into the body: library 7 gives
  // `api/warehouse/update/7`.
  editCloudGoodsLibrary: (params: { title: string }, library: Id) =>
    cloud.post(`api/warehouse/update/${library}`, params),
  /** Kind 0 makes a library, any other adds one that somebody shares. */
  addCloudGoodsLibrary: (params: { title: string } | { share_code: string }, kind: number) =>
    cloud.post(kind === 0 ? 'api/warehouse/create' : 'api/warehouse_share/add_by_share_code', params),
  /** A library of somebody else (`own` 0) is only dropped from the list. */
  deleteCloudGoodsLibrary: (library: Id, own: number) =>
    own === 0
      ? cloud.post('api/warehouse_share/del_by_wh_id', { wh_id: library })
      : cloud.remove(`api/warehouse/delete/${library}`),
  /** The new code comes in `msg`. */
  updateCloudGoodsLibraryShareCode: (params: { wh_id: Id }) =>
    cloud.post('api/warehouse_share/gen_share_code', params),
  // The default covers only an omitted or undefined argument; null would be passed on.
  loadCloudGoodsLibraryOptions: (params: object = {}) =>
    cloud.get<{ value: Id; label: string }[]>('api/warehouse/options', params),
  // This and the platform shops below use the plain `post`, not `cloud`, so their paths must not
  // be moved to the other client.
  loadCloudGoodsCategory: (params: { p_id: 0; pt_id: 2 }) =>
    post<Loose[]>('pt/cloudGoods/getCateList', params),
  loadCloudGoodsPlatformShop: (params: object) => post<PlatformShops[]>('pt/cloudGoods/getShopList', params),
  loadCloudGoodsList: (params: ListQuery) => cloud.post<Rows<Loose>, Total>('api/goods/list', params),
  // `wh_id` is the library, as in `deleteCloudGoodsLibrary`, so the remark is addressed by goods
  // and library together.
  remarkCloudGoods: (params: { goods_id: Id; remark: string; wh_id: Id }) =>
    cloud.post('/api/goods_action/remark', params),
  // Needs only the goods id, placed in the path: 42 gives `api/goods/delete/42`.
  deleteCloudGoods: (goods: Id) => cloud.remove(`api/goods/delete/${goods}`),
  markCloudGoods: (params: { goods_id: Id; wh_id: Id }) => cloud.post('api/goods_action/mark', params),
  syncCloudGoodsImage: (params: { goods_ids: Id[]; wh_ids: Id[] }) =>
    cloud.post('api/goods_action/sync_goods_image', params),
  loadCloudGoodsTaskList: (params: ListQuery) =>
    cloud.post<Rows<Loose>, Total>('api/goods_up_task/list', params),
  // The body has a list under its own key `params`. Each entry pairs one goods with one shop, so 2
  // goods for 3 shops take 6 entries.
  createCloudGoodsTask: (params: { params: { goods_id: Id; pt_id: Id; shop_id: Id; shop_name: string }[] }) =>
    cloud.post('api/goods_up_task/create', params),
  deleteCloudGoodsTask: (params: { task_ids: Id[] }) => cloud.post('api/goods_up_task/delete', params),
  resetCloudGoodsTask: (params: { task_ids: Id[] }) => cloud.post('api/goods_up_task/reset_status', params),
}

/**
 * All groups share one namespace. Where two groups use the same name, the later spread silently
 * replaces the earlier, so a new method needs a name that no other group has.
 */
export const user = {
  ...account,
  ...wallet,
  ...pictures,
  ...addresses,
  ...favourites,
  ...messages,
  ...ownShop,
  ...hangTags,
  ...discounts,
  ...warehouse,
  ...cloudGoods,
}
