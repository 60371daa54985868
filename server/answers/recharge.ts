import { makePayments } from '../data/payments'
import { fen, walletChange } from '../data/wallet'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

/** Recharging the wallet, and the payment service's report of a payment. */
export const recharge: Group = ({ answer, member }) => {
  const createPayment = ({ state, user, number, origin }: MemberCall) => {
    const amount = fen(number('amount'))
    if (!user.isActivated) refuse('账号还未激活！')
    if (!(amount >= 100)) refuse('充值金额不能低于1元')
    const payments = state.part(makePayments)
    return payments.create('余额充值', amount, origin, () =>
      user.wallet.book(walletChange.recharge, amount, `C${Date.now()}`),
    )
  }

  member('POST', 'pay/rechargePay', (call) => ok({ form_data: createPayment(call) }))

  // Continues a recharge that was started in another client. `user_id` is the account that started it.
  member('POST', 'pay/rechargePayM', (call) => {
    const owner = call.number('user_id')
    if (owner && owner !== call.user.id) refuse('当前登录的账号与支付账号不一致', 800001)
    return ok({ url: `/api/web/pay?${createPayment(call)}` })
  })

  answer('GET', 'pay/notify', ({ state, text }) => {
    state.part(makePayments).confirm(text('out_trade_no'))
    return ok()
  })
}
