/*
 * Answers requests for verification codes by text message and by mail, each in a form with and
 * without a login. A handler checks the captcha, then the target, and ends in `send`, which hands
 * the number in `type` and the target to the code store of the server's state.
 */
import { codeType } from '../../src/project/records/user'
import { makeAccounts, mobileOf } from '../data/accounts'
import { makeCaptchas, visitorOf } from '../data/captcha'
import { makeCodes } from '../data/codes'
import { ok, refuse } from '../reply'
import type { Call, Group } from '../router'

const checkCaptcha = ({ state, header, text }: Call) =>
  state.part(makeCaptchas).check(visitorOf(header('cookie')), text('imageCode'))

/** Sends verification codes. Each request needs the text of a captcha. */
export const codes: Group = ({ answer, member }) => {
  const send = ({ state, number }: Call, to: string) =>
    ok({ yz_code: state.part(makeCodes).send(number('type'), to) }, '验证码已发送')

  answer('POST', 'newapi/user/users/sendMsgCodeNoLogin', (call) => {
    const mobile = call.text('mobile')
    // Comes before the account lookup, because the refusals below tell whether a number is
    // registered.
    checkCaptcha(call)
    if (!/^\d{5,15}$/.test(mobile)) refuse('手机号格式不正确')
    const isKnown = Boolean(call.state.part(makeAccounts).byMobile(mobile))
    const purpose = call.number('type')
    if (purpose === codeType.register && isKnown) refuse('该手机号已注册，请直接登录')
    if (purpose === codeType.newMobile && isKnown) refuse('该手机号已绑定其他账号')
    // Types other than the four named here pass whether or not the number has an account.
    if ((purpose === codeType.login || purpose === codeType.forgetPassword) && !isKnown)
      refuse('该手机号还未注册')
    return send(call, mobile)
  })

  member('POST', 'newapi/user/users/sendMsgCode', (call) => {
    checkCaptcha(call)
    // The target is the number of the member's own account; a number in the request is not read.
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
