/*
 * Sends verification codes and takes recharges. Each sending handler checks the captcha and ends
 * in the shared send, which replies with a yz_code. A recharge has two steps: order registers a
 * payment together with a callback that books the amount, and pay/notify later settles that
 * payment by its out_trade_no.
 */
import { makeAccounts, mobileOf } from '../data/accounts'
import { makeCaptchas, visitorOf } from '../data/captcha'
import { makeCodes, purposes } from '../data/codes'
import { makePayments } from '../data/payments'
import { changes, fen } from '../data/wallet'
import { ok, refuse } from '../reply'
import type { Call, Group, MemberCall, Routes } from '../router'

const checkCaptcha = ({ state, header, text }: Call) =>
  state.part(makeCaptchas).check(visitorOf(header('cookie')), text('imageCode'))

function codes({ answer, member }: Routes) {
  const send = ({ state, number }: Call, to: string) =>
    ok({ yz_code: state.part(makeCodes).send(number('type'), to) }, '验证码已发送')

  answer('POST', 'newapi/user/users/sendMsgCodeNoLogin', (call) => {
    const mobile = call.text('mobile')
    // The captcha comes before the account look-up, so the replies that tell whether a number is
    // registered are reached only after it.
    checkCaptcha(call)
    if (!/^\d{5,15}$/.test(mobile)) refuse('手机号格式不正确')
    const isKnown = Boolean(call.state.part(makeAccounts).byMobile(mobile))
    const purpose = call.number('type')
    // The purpose decides what the number must be: unknown for register and newMobile, known for
    // login and forgotten. Other purposes pass without this test.
    if (purpose === purposes.register && isKnown) refuse('该手机号已注册，请直接登录')
    if (purpose === purposes.newMobile && isKnown) refuse('该手机号已绑定其他账号')
    if ([purposes.login, purposes.forgotten].includes(purpose) && !isKnown) refuse('该手机号还未注册')
    return send(call, mobile)
  })

  member('POST', 'newapi/user/users/sendMsgCode', (call) => {
    checkCaptcha(call)
    // The code goes to the account's own mobile; a number in the request is not read.
    return send(call, mobileOf(call.user))
  })

  const sendMail = (call: Call) => {
    const email = call.text('email')
    checkCaptcha(call)
    if (!/^\S+@\S+\.\S+$/.test(email)) refuse('邮箱格式不正确')
    return send(call, email)
  }
  answer('POST', 'newapi/user/users/sendMsgCodeEmailNoLogin', sendMail)
  member('POST', 'newapi/user/users/sendMsgCodeEmail', sendMail)
}

function recharge({ answer, member }: Routes) {
  const order = ({ state, user, number, origin }: MemberCall) => {
    const amount = fen(number('amount'))
    if (!user.isActivated) refuse('账号还未激活！')
    // fen turns yuan into hundredths, so 0.99 gives 99 and is refused. The negated form also
    // refuses NaN, which amount < 100 would let through.
    if (!(amount >= 100)) refuse('充值金额不能低于1元')
    const payments = state.part(makePayments)
    // The wallet is booked inside the callback, not when the order is made, and the number after C
    // is the time at which the callback runs.
    return payments.order('余额充值', amount, origin, () =>
      user.wallet.book(changes.recharge, amount, `C${Date.now()}`),
    )
  }

  member('POST', 'pay/rechargePay', (call) => ok({ form_data: order(call) }))

  // A recharge that was begun elsewhere: its record names the account that began it.
  member('POST', 'pay/rechargePayM', (call) => {
    const owner = call.number('user_id')
    // Without a user_id, or with 0, the check is skipped and the signed-in member pays for their
    // own account.
    if (owner && owner !== call.user.id) refuse('当前登录的账号与支付账号不一致', 800001)
    return ok({ url: `/api/web/pay?${order(call)}` })
  })

  answer('GET', 'pay/notify', ({ state, text }) => {
    state.part(makePayments).settle(text('out_trade_no'))
    return ok()
  })
}

/** Verification codes, recharge and small services. */
export const utils: Group = (routes) => {
  codes(routes)
  recharge(routes)
}
