import { codeType } from '../../src/project/records/user'
import { makeAccounts, mobileOf, type Account } from '../data/accounts'
import { makeCodes } from '../data/codes'
import { ok, refuse } from '../reply'
import type { Call, Group } from '../router'

const checkPassword = (password: string) => {
  if (password.length < 6 || password.length > 20) refuse('密码长度为6~20位')
}

/** `call.text` would trim the password. */
const untrimmed = (params: Record<string, unknown>, name: string) => {
  const value = params[name]
  return typeof value === 'string' ? value : ''
}

function openAccount(call: Call, mobile: string): Account {
  const user = call.state.part(makeAccounts).byMobile(mobile)
  if (!user) return refuse('该手机号还未注册')
  if (user.isClosed) refuse('该账号已申请注销，如需取消请联系客服')
  return user
}

const logIn = (call: Call, user: Account) =>
  ok({ token: call.state.part(makeAccounts).login(user) }, '登录成功')

/** Login, logout, registration, passwords and closing an account. */
export const login: Group = ({ answer, member }) => {
  answer('POST', 'newapi/user/users/loginByPasswordV2', (call) => {
    const { mobile, password } = call.record('businessParam')
    const user = openAccount(call, String(mobile))
    if (user.password !== password) refuse('密码错误，请重新输入')
    return logIn(call, user)
  })

  answer('POST', 'newapi/user/users/loginByCheckCode', (call) => {
    const to = call.text('mobile')
    const user = openAccount(call, to)
    const proof = { purpose: codeType.login, to, code: call.text('msgCode'), yz_code: call.text('yz_code') }
    call.state.part(makeCodes).use(proof)
    return logIn(call, user)
  })

  answer('POST', 'newapi/user/users/register', (call) => {
    const accounts = call.state.part(makeAccounts)
    const mobile = call.text('mobile')
    const password = untrimmed(call.params, 'password')
    if (accounts.byMobile(mobile)) refuse('该手机号已注册，请直接登录')
    checkPassword(password)
    const proof = { purpose: codeType.register, to: mobile, code: call.text('msgCode') }
    call.state.part(makeCodes).use({ ...proof, yz_code: call.text('yz_code') })
    return logIn(call, accounts.add({ mobile, password, mobileType: call.number('mobileType') }))
  })

  answer('POST', 'newapi/user/users/forgetPassword', (call) => {
    const to = call.text('mobile')
    const user = openAccount(call, to)
    const password = untrimmed(call.params, 'password')
    checkPassword(password)
    const proof = {
      purpose: codeType.forgetPassword,
      to,
      code: call.text('msgCode'),
      yz_code: call.text('yz_code'),
    }
    call.state.part(makeCodes).use(proof)
    user.password = password
    return ok()
  })

  member('POST', 'newapi/user/users/editPassword', ({ user, params }) => {
    const password = untrimmed(params, 'newPassword')
    if (untrimmed(params, 'oldPassword') !== user.password) refuse('旧密码不正确')
    checkPassword(password)
    user.password = password
    return ok()
  })

  member('POST', 'newapi/user/users/logout', ({ state, header }) => {
    state.part(makeAccounts).tokens.delete(header('token'))
    return ok(undefined, '退出登录成功')
  })

  member('POST', 'newapi/user/users/cancellation', (call) => {
    const { user, state, params } = call
    if (untrimmed(params, 'password') !== user.password) refuse('登录密码不正确')
    if (user.wallet.balance + user.wallet.cloud + user.wallet.waiting > 0)
      refuse('账号还有余额未提现，暂时不能注销')
    const proof = { purpose: codeType.leaveMobile, to: mobileOf(user), code: call.text('code') }
    state.part(makeCodes).use({ ...proof, yz_code: call.text('yz_code') })
    user.isClosed = true
    return ok()
  })
}
