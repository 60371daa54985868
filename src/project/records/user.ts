import { optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'

export interface AccountInfo {
  id: Id
  /** As sent it may carry a suffix after "_"; the user store takes it off. */
  mobile: string
  email?: string
  nickname?: string
  qq?: string
  image?: string
  /** The user's own stall. */
  sellerId?: Id
  sellerSiteInfo?: { site_code: string } | null
  /** 0: neither top-ups nor withdrawals. */
  isActivatedAccount?: number
  goodsColCount?: number
}

export const accountShape: Fields<AccountInfo> = {
  mobile: 'text',
  email: 'text',
  nickname: 'text',
  qq: 'text',
  image: 'text',
  sellerSiteInfo: optional({ site_code: 'text' }),
  isActivatedAccount: 'number',
  goodsColCount: 'number',
}

/** Yuan: wallet, cloud warehouse, waiting for withdrawal. */
export interface UserWallet {
  accountBalance: Money
  cloudBalance: Money
  dtxBalance: Money
}

/** The kinds of balance changes that the app tells apart; others may come. */
export const walletChange = { recharge: 1, withdrawal: 2, payment: 3, refund: 5 } as const

export interface WalletRecord {
  /** The order's id for payments and refunds, else a number of its own. */
  oid: Id
  /** Unix seconds. */
  createTime: number
  type: number
  typeDesc: string
  amount: Money
  balance: Money
}

export interface WithdrawalAccount {
  /** 1 Alipay, the only way the app offers. */
  payType: number
  payTypeDesc: string
  /** Empty while no account is bound. */
  payId: string
  payName: string
  maxAmount: Money
  isDef?: number
  /** Fee in percent, on what exceeds `mfServiceMoney` less `totalMoney`. */
  serviceBl: Money
  mfServiceMoney: Money
  totalMoney: Money
}

export const withdrawalStatus = { waiting: 0, failed: 2 } as const

/** The latest withdrawal. Without one the record is empty. */
export interface WithdrawalInfo {
  status?: number | null
  statusDesc: string
  applyAmount?: Money
  arrivalAmount?: Money
  serviceAmount?: Money
  payTypeDesc: string
  name?: string
  /** The account's number. */
  identity?: string
  /** The kind of refusal, and its reason or the payout's error. */
  rejectMsg?: string
  retError?: string
  createTime?: string
  /** Empty until paid. */
  txTime?: string
}

export const withdrawalInfoShape: Fields<WithdrawalInfo> = {
  status: 'number',
  statusDesc: 'text',
  payTypeDesc: 'text',
  name: 'text',
  identity: 'text',
  rejectMsg: 'text',
  retError: 'text',
  createTime: 'text',
  txTime: 'text',
}

export interface ShippingAddress {
  id: Id
  shipping_name: string
  mobile: string
  province: string
  province_id: Id
  city: string
  city_id: Id
  district: string
  district_id: Id
  address: string
  is_default: number
}

/** Who gets a parcel, as forms hold and send it. */
export type Receiver = Omit<ShippingAddress, 'id' | 'is_default'>

export const addressShape: Fields<ShippingAddress> = {
  shipping_name: 'text',
  mobile: 'text',
  province: 'text',
  city: 'text',
  district: 'text',
  address: 'text',
  is_default: 'number',
}

/** The purposes of a verification code. */
export const codeType = {
  register: 1,
  forgetPassword: 2,
  login: 3,
  newMobile: 4,
  withdrawal: 5,
  ownMobile: 6,
  leaveMobile: 9,
} as const

/** These codes go to the account's own number, whatever a page says. */
export const isOwnMobileCode = (type: number | string): boolean =>
  [codeType.ownMobile, codeType.leaveMobile].some((own) => own === Number(type))

/** What the payment function takes. */
export interface PaymentOrder {
  form_data: string
}

export const paymentOrderShape: Fields<PaymentOrder> = { form_data: 'text' }
