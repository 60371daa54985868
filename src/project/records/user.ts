import { optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'
import { receiverShape, type Receiver } from './receiver'

export interface AccountInfo {
  id: Id
  /** The server may add "_" and a suffix, which `$user.getUser()` removes. */
  mobile: string
  email?: string
  nickname?: string
  qq?: string
  image?: string
  /** Set for a user who has a stall himself. */
  sellerId?: Id
  sellerSiteInfo?: { site_code: string } | null
  /** 0: the wallet can't be used for top-ups or withdrawals yet. */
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

/** Balances in yuan: the wallet, the cloud warehouse, and what is waiting for withdrawal. */
export interface UserWallet {
  accountBalance: Money
  cloudBalance: Money
  dtxBalance: Money
}

/** `type` of a `WalletRecord`. The server has further ones. */
export const walletChange = { recharge: 1, withdrawal: 2, payment: 3, refund: 5 } as const

/** A change of the wallet's balance. */
export interface WalletRecord {
  /** The order's id for payments and refunds, otherwise the record's own number. */
  oid: Id
  /** Unix seconds. */
  createTime: number
  type: number
  typeDesc: string
  amount: Money
  balance: Money
}

export interface WithdrawalAccount {
  /** A `payType`. The app offers only Alipay. */
  payType: number
  payTypeDesc: string
  /** The account's number; empty while none is bound. */
  payId: string
  payName: string
  maxAmount: Money
  isDef?: number
  /** The fee in percent. `mfServiceMoney` is free of it, less the `totalMoney` already withdrawn. */
  serviceBl: Money
  mfServiceMoney: Money
  totalMoney: Money
}

export const withdrawalStatus = { waiting: 0, failed: 2 } as const

/** The latest withdrawal; without one, all fields are missing. */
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
  /** Why it was refused, and the details or the error of the payment. */
  rejectMsg?: string
  retError?: string
  createTime?: string
  /** When it was paid out. */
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

export interface ShippingAddress extends Receiver {
  id: Id
  is_default: number
}

export const addressShape: Fields<ShippingAddress> = {
  ...receiverShape,
  is_default: 'number',
}

/** What a verification code is for. */
export const codeType = {
  register: 1,
  forgetPassword: 2,
  login: 3,
  newMobile: 4,
  withdrawal: 5,
  ownMobile: 6,
  leaveMobile: 9,
} as const
export type CodeType = (typeof codeType)[keyof typeof codeType]

/** These codes always go to the account's own number. */
export const isOwnMobileCode = (type: number | string): boolean =>
  [codeType.ownMobile, codeType.leaveMobile].some((own) => own === Number(type))

/** What `pay.paymentWay` takes. */
export interface PaymentOrder {
  form_data: string
}

export const paymentOrderShape: Fields<PaymentOrder> = { form_data: 'text' }
