/*
 * Registers the requests for signing in, the account's own data, its wallet and its chats.
 * Handlers under answer have no signed-in user and find the account by mobile, while those under
 * member receive it as call.user. Where a verification code is needed, the handler passes it to
 * use on the makeCodes part before it changes the account. Nothing reads the result of use, so the
 * steps after it rely on use to stop a wrong code.
 */
import { makeAccounts, mobileOf, type Account } from '../data/accounts'
import { makeCodes, NEW_EMAIL, purposes } from '../data/codes'
import { makeFavourites } from '../data/favourites'
import { siteInfo } from '../data/sites'
import { fen } from '../data/wallet'
import { detailed, ok, refuse } from '../reply'
import type { Call, Group, Routes } from '../router'

/**
 * Both limits are allowed: 6 and 20 characters pass, 5 and 21 are refused.
 */
const checkPassword = (password: string) => {
  if (password.length < 6 || password.length > 20) refuse('密码长度为6~20位')
}

/** A password is taken as it was typed, blanks included. */
const typed = (params: Record<string, unknown>, name: string) => {
  // A missing value or one that is not a string becomes an empty text, which checkPassword refuses
  // as too short.
  const value = params[name]
  return typeof value === 'string' ? value : ''
}

/**
 * Finds the account for a visitor who is not signed in. Password login, code login and password
 * reset all go through it, so a closed account is refused in each of them.
 */
function openAccount(call: Call, mobile: string): Account {
  const user = call.state.part(makeAccounts).byMobile(mobile)
  // The return tells TypeScript that user is set from here on.
  if (!user) return refuse('该手机号还未注册')
  if (user.isClosed) refuse('该账号已申请注销，如需取消请联系客服')
  return user
}

/**
 * Password login, code login and registration all end here, so a new account is signed in at once.
 */
const token = (call: Call, user: Account) =>
  ok({ token: call.state.part(makeAccounts).login(user) }, '登录成功')

function credentials({ answer, member }: Routes) {
  answer('POST', 'newapi/user/users/loginByPasswordV2', (call) => {
    const { mobile, password } = call.record('businessParam')
    const user = openAccount(call, String(mobile))
    // The comparison is strict and the password is not converted, so a number never matches a
    // text.
    if (user.password !== password) refuse('密码错误，请重新输入')
    return token(call, user)
  })

  answer('POST', 'newapi/user/users/loginByCheckCode', (call) => {
    const to = call.text('mobile')
    const user = openAccount(call, to)
    const proof = { purpose: purposes.login, to, code: call.text('msgCode'), yz_code: call.text('yz_code') }
    call.state.part(makeCodes).use(proof)
    return token(call, user)
  })

  answer('POST', 'newapi/user/users/register', (call) => {
    const accounts = call.state.part(makeAccounts)
    const mobile = call.text('mobile')
    const password = typed(call.params, 'password')
    if (accounts.byMobile(mobile)) refuse('该手机号已注册，请直接登录')
    // The number and the password are checked before the code, so a form refused for either does
    // not reach use.
    checkPassword(password)
    const proof = { purpose: purposes.register, to: mobile, code: call.text('msgCode') }
    call.state.part(makeCodes).use({ ...proof, yz_code: call.text('yz_code') })
    return token(call, accounts.add({ mobile, password, mobileType: call.number('mobileType') }))
  })

  answer('POST', 'newapi/user/users/forgetPassword', (call) => {
    const to = call.text('mobile')
    const user = openAccount(call, to)
    const password = typed(call.params, 'password')
    checkPassword(password)
    const proof = {
      purpose: purposes.forgotten,
      to,
      code: call.text('msgCode'),
      yz_code: call.text('yz_code'),
    }
    // The new password is stored only after this call; moving the assignment above it would let a
    // wrong code change the password.
    call.state.part(makeCodes).use(proof)
    user.password = password
    return ok()
  })

  member('POST', 'newapi/user/users/editPassword', ({ user, params }) => {
    const password = typed(params, 'newPassword')
    // The old password is compared exactly as typed, and before the new one is checked for length.
    if (typed(params, 'oldPassword') !== user.password) refuse('旧密码不正确')
    checkPassword(password)
    user.password = password
    return ok()
  })

  member('POST', 'newapi/user/users/logout', ({ state, header }) => {
    // Removes the token that this request came with, not the account's other tokens.
    state.part(makeAccounts).tokens.delete(header('token'))
    return ok(undefined, '退出登录成功')
  })

  member('POST', 'newapi/user/users/cancellation', (call) => {
    const { user, state, params } = call
    if (typed(params, 'password') !== user.password) refuse('登录密码不正确')
    // The three amounts are added up, so 0 in balance and 500 in cloud still prevent closing.
    if (user.wallet.balance + user.wallet.cloud + user.wallet.waiting > 0)
      refuse('账号还有余额未提现，暂时不能注销')
    const proof = { purpose: purposes.ownChange, to: mobileOf(user), code: call.text('code') }
    state.part(makeCodes).use({ ...proof, yz_code: call.text('yz_code') })
    // The account stays in the data. openAccount refuses it from now on, and register still finds
    // its mobile taken.
    user.isClosed = true
    return ok()
  })
}

function account({ member }: Routes) {
  member('POST', 'newapi/user/users/getUserInfo', ({ user, mine }) => {
    // The fields are picked by name, so a field added to the account, like the password already
    // there, is not sent unless it is listed here.
    const { id, mobile, email, nickname, qq, image, sellerId, sellerSite, isActivated } = user
    return ok({
      id,
      mobile,
      email,
      nickname,
      qq,
      image,
      sellerId,
      sellerSiteInfo: { site_code: sellerSite },
      isActivatedAccount: isActivated ? 1 : 0,
      goodsColCount: mine(makeFavourites).goods.ids.length,
    })
  })

  member('POST', 'newapi/user/users/setImg', (call) => {
    if (!call.text('imgURL')) refuse('请选择一张图片')
    call.user.image = call.text('imgURL')
    return ok()
  })

  member('POST', 'newapi/user/users/setUserInfo', (call) => {
    if (!call.text('nickName')) refuse('昵称不能为空')
    call.user.nickname = call.text('nickName')
    // Unlike the nickname, qq may be empty, which clears the former value.
    call.user.qq = call.text('qq')
    return ok()
  })

  member('POST', 'newapi/user/users/editMobile', (call) => {
    const { user, state } = call
    const mobile = call.text('newMobile')
    if (state.part(makeAccounts).byMobile(mobile)) refuse('该手机号已绑定其他账号')
    // Both codes go into one call: one for the current mobile, one for the new one. It must run
    // before user.mobile is assigned, because mobileOf(user) has to give the old number here.
    state
      .part(makeCodes)
      .use(
        { purpose: purposes.ownChange, to: mobileOf(user), code: call.text('msgCode'), name: '旧手机' },
        { purpose: purposes.newMobile, to: mobile, code: call.text('newmsgCode'), name: '新手机' },
      )
    user.mobile = mobile
    user.mobileType = call.number('newMobileType')
    return ok()
  })

  member('POST', 'newapi/user/users/setEmail', (call) => {
    const { user, state } = call
    const email = call.text('email')
    // The new address and the account's mobile are both proven in one call, and the address is
    // stored only after that.
    state
      .part(makeCodes)
      .use(
        { purpose: NEW_EMAIL, to: email, code: call.text('emailMsgCode'), name: '邮箱' },
        { purpose: purposes.own, to: mobileOf(user), code: call.text('msgCode'), name: '手机' },
      )
    user.email = email
    return ok()
  })
}

function wallet({ member }: Routes) {
  member('GET', 'newapi/user/wallets/getAccountBalance', ({ user }) => ok(user.wallet.balanceRecord()))
  member('GET', 'newapi/user/wallets/getDetails', (call) =>
    detailed(call.user.wallet.changeRecords(call.number('type')), call),
  )
  member('GET', 'newapi/user/wallets/getWithdrawalIdInfo', ({ user }) => ok(user.wallet.accountRecords()))
  member('GET', 'newapi/user/wallets/getWithdrawalInfo', ({ user }) => ok(user.wallet.withdrawalRecord()))

  member('POST', 'v1/wallet/setWithdrawalIdInfo', (call) => {
    const { user, state } = call
    // The pay type must already be among the wallet's accounts; this request fills in such an
    // entry and does not add one.
    const bound = user.wallet.accounts.find(({ payType }) => payType === call.number('pay_type'))
    if (!bound) return refuse('暂不支持该提现方式')
    state.part(makeCodes).use({ purpose: purposes.own, to: mobileOf(user), code: call.text('code') })
    bound.payName = call.text('pay_user_name')
    bound.payId = call.text('pay_id')
    return ok()
  })

  member('POST', 'v1/wallet/saveWithdrawal', (call) => {
    const { user, state } = call
    if (!user.isActivated) refuse('账号还未激活！')
    // withdraw comes after the activation check and the code, so a request that fails either
    // leaves the wallet as it was.
    state.part(makeCodes).use({ purpose: purposes.withdraw, to: mobileOf(user), code: call.text('code') })
    user.wallet.withdraw(fen(call.number('amount')), call.number('pay_type'))
    return ok()
  })
}

function messages({ member }: Routes) {
  member('POST', 'kf/chatMessage/getChatList', ({ state }) => ok({ data: state.part(makeChats) }))
}

/**
 * This constant stands below its use in messages, which works because the handler reads it only
 * when a request arrives.
 */
const makeChats = () => [
  { id: 1, name: '系统通知', last_message: '欢迎使用' },
  { id: 2, name: '广州站客服', site_info: siteInfo('www') },
  { id: 3, name: '沙河站客服', site_info: siteInfo('sh') },
  { id: 4, name: '义乌站客服', site_info: siteInfo('yw') },
]

/** The account and what belongs to it. */
export const user: Group = (routes) => {
  credentials(routes)
  account(routes)
  wallet(routes)
  messages(routes)
}
