/*
 * Answers a member's wallet requests: four read the balance, its changes, the bound accounts and
 * the withdrawal data, and two make changes. Both changes first pass a code for the account's own
 * mobile to the makeCodes part.
 */
import { codeType } from '../../src/project/records/user'
import { mobileOf } from '../data/accounts'
import { makeCodes } from '../data/codes'
import { fen } from '../data/wallet'
import { detailed, ok, refuse } from '../reply'
import type { Group } from '../router'

/** Balance, its records and withdrawals. */
export const wallet: Group = ({ member }) => {
  member('GET', 'newapi/user/wallets/getAccountBalance', ({ user }) => ok(user.wallet.balanceRecord()))
  member('GET', 'newapi/user/wallets/getDetails', (call) =>
    detailed(call.user.wallet.changeRecords(call.number('type')), call),
  )
  member('GET', 'newapi/user/wallets/getWithdrawalIdInfo', ({ user }) => ok(user.wallet.accountRecords()))
  member('GET', 'newapi/user/wallets/getWithdrawalInfo', ({ user }) => ok(user.wallet.withdrawalRecord()))

  member('POST', 'v1/wallet/setWithdrawalIdInfo', (call) => {
    const { user, state } = call
    const bound = user.wallet.accounts.find(({ payType }) => payType === call.number('pay_type'))
    // An unsupported pay type is refused before the code is looked at, and the return tells
    // TypeScript that bound is set below.
    if (!bound) return refuse('暂不支持该提现方式')
    state.part(makeCodes).use({ purpose: codeType.ownMobile, to: mobileOf(user), code: call.text('code') })
    bound.payName = call.text('pay_user_name')
    bound.payId = call.text('pay_id')
    return ok()
  })

  member('POST', 'v1/wallet/saveWithdrawal', (call) => {
    const { user, state } = call
    if (!user.isActivated) refuse('账号还未激活！')
    // The purpose differs from the one for binding an account. withdraw runs last, with the amount
    // converted by fen.
    state.part(makeCodes).use({ purpose: codeType.withdrawal, to: mobileOf(user), code: call.text('code') })
    user.wallet.withdraw(fen(call.number('amount')), call.number('pay_type'))
    return ok()
  })
}
