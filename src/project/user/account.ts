import { config } from '@/common/config'
import { toRequestError } from '@/common/errors'
import { having } from '@/common/shape'
import { stored } from '@/common/stored'
import { appEvents, openPage, storage } from '@/platform'
import { $api } from '../api'
import { http, type RequestError } from '../api/http'
import { accountShape, type AccountInfo, type UserWallet, type WithdrawalAccount } from '../records/user'

const keys = config.loginInfo()

/** The token whose logout is under way. */
let leaving = ''

const getToken = (): string => stored<string>(keys.token, 'text')

function getUser(): AccountInfo | undefined {
  const account = stored<AccountInfo | undefined>(keys.user, having<AccountInfo>('id', accountShape))
  // The server may mark a number that belongs to several accounts with a suffix.
  if (account?.mobile) account.mobile = account.mobile.split('_')[0]!
  return account
}

const getUserWallet = (): UserWallet | undefined =>
  stored<UserWallet | undefined>(keys.user_wallet, having<UserWallet>('accountBalance'))

const loginStatus = (): 0 | 1 => (getToken() && getUser()?.id ? 1 : 0)

const goLogin = (): void => openPage('/pages/account/login/password', { animation: 'slide-up' })

function checkLogin(): boolean {
  if (loginStatus() === 1) return true
  goLogin()
  return false
}

/** An answer counts only for the login that asked: `stands` is false once another token is stored. */
async function loadAccount(): Promise<{ stands: boolean; error?: RequestError }> {
  const token = getToken()
  const stands = () => getToken() === token
  try {
    const { data } = await $api.user.loadAccountInfo()
    if (stands()) storage.set(keys.user, data)
    return { stands: stands() }
  } catch (error) {
    return { stands: stands(), error: toRequestError(error) }
  }
}

/** The outcome comes as the event `loginStatusUpdate_login`. */
async function login(token: string): Promise<void> {
  storage.set(keys.token, token)
  const { stands, error } = await loadAccount()
  if (!stands) return
  if (error) storage.set(keys.token, '')
  appEvents.emit('loginStatusUpdate_login', {
    result: error ? 0 : 1,
    status: 1,
    msg: error ? error.msg : '登录成功！',
  })
}

/** The outcome comes as the event `loginStatusUpdate_logout`; the login on the phone ends whatever the server says. */
async function logout(): Promise<void> {
  const token = getToken()
  if (loginStatus() === 0 || leaving === token) return
  leaving = token
  const msg = await $api.user.logout().then(
    () => '退出登录成功！',
    (error: unknown) => toRequestError(error).msg,
  )
  if (leaving === token) leaving = ''
  // Somebody has logged in again in the meantime.
  if (getToken() !== token) return
  for (const key of [keys.token, keys.user, keys.user_wallet]) storage.remove(key)
  appEvents.emit('loginStatusUpdate_logout', { result: 1, status: 0, msg })
}

/** The outcome comes as the event `userAccountInfoUpdate`. */
async function reloadUserAccountInfo(): Promise<void> {
  const { stands, error } = await loadAccount()
  if (!stands) return
  appEvents.emit('userAccountInfoUpdate', { result: error ? 0 : 1, msg: error ? error.msg : '更新成功！' })
}

async function reloadUserWalletInfo(): Promise<UserWallet> {
  const token = getToken()
  try {
    const { data } = await $api.user.loadWalletBalance()
    if (getToken() === token) {
      storage.set(keys.user_wallet, data)
      appEvents.emit('userWalletInfoUpdate', { result: 1, msg: '更新成功' })
    }
    return data
  } catch (error) {
    if (getToken() === token)
      appEvents.emit('userWalletInfoUpdate', { result: 0, msg: toRequestError(error).msg })
    throw error
  }
}

function reloadLoginUserInfo(): void {
  if (loginStatus() === 0) return
  void reloadUserAccountInfo()
  reloadUserWalletInfo().catch(() => {})
}

/** The Alipay accounts; `status` 1 when one of them is bound. */
async function reloadUserWalletWithdrawalAccounts(): Promise<{ status: 0 | 1; data: WithdrawalAccount[] }> {
  const reply = await $api.user.loadWalletWithdrawalAccounts()
  const data = reply.data.filter((account) => account.payType === 1)
  return { status: data.some((account) => account.payId) ? 1 : 0, data }
}

http.onLoginExpired(() => void logout())

export const account = {
  getToken,
  getUser,
  getUserWallet,
  loginStatus,
  checkLogin,
  goLogin,
  login,
  logout,
  reloadUserAccountInfo,
  reloadUserWalletInfo,
  reloadLoginUserInfo,
  reloadUserWalletWithdrawalAccounts,
}
