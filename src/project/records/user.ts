import { optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'

export interface AccountInfo {
  id: number
  /** As sent it may carry a suffix after "_"; the user store takes it off. */
  mobile: string
  email?: string
  nickname?: string
  qq?: string
  image?: string
  /** The user's own stall. */
  sellerId?: number
  sellerSiteInfo?: { site_code: string } | null
  /** 0: neither top-ups nor withdrawals. */
  isActivatedAccount?: number
  goodsColCount?: number
}

export const accountShape: Fields<AccountInfo> = {
  mobile: 'text',
  sellerSiteInfo: optional({}),
  isActivatedAccount: 'number',
}

/** Yuan: wallet, cloud warehouse, waiting for withdrawal. */
export interface UserWallet {
  accountBalance: Money
  cloudBalance: Money
  dtxBalance: Money
}

export interface WalletRecord {
  /** Unix seconds. */
  createTime: number
  type: number | string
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
  /** Fee in percent, on what exceeds `mfServiceMoney` less `totalMoney`. */
  serviceBl: Money
  mfServiceMoney: Money
  totalMoney: Money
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

export const addressShape: Fields<ShippingAddress> = {
  shipping_name: 'text',
  mobile: 'text',
  province: 'text',
  city: 'text',
  district: 'text',
  address: 'text',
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
