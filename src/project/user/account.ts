import { toRequestError } from '@/common/errors'
import { payType } from '@/common/pay'
import { appEvents, goBack, openPage } from '@/platform'
import { $api } from '../api'
import { http } from '../api/http'
import type { AccountResult } from '../appEvents'
import type { UserWallet, WithdrawalAccount } from '../records/user'
import { caches } from './caches'
import { handOver } from './handOver'
import { session } from './session'

const {
  getToken,
  getUser,
  getUserWallet,
  accountId,
  loginStatus,
  sameLogin,
  sameAccount,
  sameViewer,
  latestAnswers,
} = session

const startAccountRequest = latestAnswers()
const startWalletRequest = latestAnswers()

const goLogin = (): void => void openPage('/pages/account/login/password', { animation: 'slide-up' })

function checkLogin(): boolean {
  if (loginStatus() === 1) return true
  goLogin()
  return false
}

/** Returns undefined if the login has changed before the reply came. */
async function loadAccount(): Promise<AccountResult | undefined> {
  const isSameLogin = sameLogin()
  const isLatest = startAccountRequest()
  const outcome = await $api.user.loadAccountInfo().then(
    ({ data }): AccountResult => {
      if (isLatest()) session.saveUser(data)
      return { result: 1, msg: '更新成功！' }
    },
    (error: unknown): AccountResult => ({ result: 0, msg: toRequestError(error).msg }),
  )
  return isSameLogin() ? outcome : undefined
}

/** Emits the result as `loginStatusUpdate_login`. */
async function login(token: string): Promise<void> {
  session.begin(token)
  const outcome = await loadAccount()
  if (!outcome) return
  if (outcome.result === 0) {
    session.end()
    return appEvents.emit('loginStatusUpdate_login', { ...outcome, status: 1 })
  }
  const isOtherAccount = session.hasChanged()
  if (isOtherAccount) removeRecords()
  appEvents.emit('loginStatusUpdate_login', { result: 1, status: 1, msg: '登录成功！' })
  // Closes the former account's pages. The login page has closed itself on the event.
  if (isOtherAccount) goBack(Infinity)
}

/** Removes what pages of the former account have stored for the next page. */
function removeRecords(): void {
  handOver.removeAll()
  caches.saveOrderMenus([])
}

/** Ends the login first on the phone, with the event `loginStatusUpdate_logout`, then on the server. */
async function logout(msg = '退出登录成功！'): Promise<void> {
  if (loginStatus() === 0) return
  const token = getToken()
  session.end()
  appEvents.emit('loginStatusUpdate_logout', { result: 1, status: 0, msg })
  await $api.user.logout(token).catch(() => {})
}

/** Emits the result as `userAccountInfoUpdate`. */
async function reloadUserAccountInfo(): Promise<void> {
  const outcome = await loadAccount()
  if (outcome) appEvents.emit('userAccountInfoUpdate', outcome)
}

async function reloadUserWalletInfo(): Promise<UserWallet> {
  const isLatest = startWalletRequest()
  try {
    const { data } = await $api.user.loadWalletBalance()
    if (isLatest()) {
      session.saveWallet(data)
      appEvents.emit('userWalletInfoUpdate', { result: 1, msg: '更新成功' })
    }
    return getUserWallet() ?? data
  } catch (error) {
    if (isLatest()) appEvents.emit('userWalletInfoUpdate', { result: 0, msg: toRequestError(error).msg })
    throw error
  }
}

function reloadLoginUserInfo(): void {
  if (loginStatus() === 0) return
  void reloadUserAccountInfo()
  reloadUserWalletInfo().catch(() => {})
}

/** The user's Alipay accounts for withdrawals. `status` is 1 if one of them is bound. */
async function reloadUserWalletWithdrawalAccounts(): Promise<{ status: 0 | 1; data: WithdrawalAccount[] }> {
  const reply = await $api.user.loadWalletWithdrawalAccounts()
  const data = reply.data.filter((account) => account.payType === payType.alipay)
  return { status: data.some((account) => account.payId) ? 1 : 0, data }
}

http.onLoginExpired((msg) => {
  session.markExpired()
  void logout(msg)
})

export const account = {
  getToken,
  getUser,
  getUserWallet,
  accountId,
  loginStatus,
  sameAccount,
  sameViewer,
  latestAnswers,
  checkLogin,
  goLogin,
  login,
  logout,
  reloadUserAccountInfo,
  reloadUserWalletInfo,
  reloadLoginUserInfo,
  reloadUserWalletWithdrawalAccounts,
}
