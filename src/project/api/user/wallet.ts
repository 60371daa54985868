/** The wallet: balance, records and withdrawals. */
import type { Details, Id, ListQuery } from '../../records/common'
import {
  withdrawalInfoShape,
  type UserWallet,
  type WalletRecord,
  type WithdrawalAccount,
  type WithdrawalInfo,
} from '../../records/user'
import { get, post, reads, toList } from '../calls'
import type { MobileType } from './params'

export const wallet = {
  loadWalletBalance: () =>
    get<UserWallet>('newapi/user/wallets/getAccountBalance').then(reads({}, 'accountBalance')),
  loadWalletRecords: (params: ListQuery) =>
    get<Details<WalletRecord>>('newapi/user/wallets/getDetails', params)
      .then(reads({ count: 'number', details: [{ type: 'number', typeDesc: 'text', createTime: 'number' }] }))
      .then(({ data }) => toList(data.details, data.count)),
  loadWalletWithdrawalAccounts: () =>
    get<WithdrawalAccount[]>('newapi/user/wallets/getWithdrawalIdInfo').then(
      reads([{ payType: 'number', isDef: 'number', payTypeDesc: 'text', payId: 'text', payName: 'text' }]),
    ),
  bindWalletWithdrawalAccount: (params: {
    pay_user_name: string
    pay_id: string
    code: string
    pay_type: Id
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
    get<WithdrawalInfo>('newapi/user/wallets/getWithdrawalInfo', params).then(reads(withdrawalInfoShape)),
}
