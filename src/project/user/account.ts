import { toRequestError } from '@/common/errors'
import { appEvents, goBack, openPage } from '@/platform'
import { $api } from '../api'
import { http } from '../api/http'
import type { Outcome } from '../appEvents'
import type { UserWallet, WithdrawalAccount } from '../records/user'
import { caches } from './caches'
import { handOver } from './handOver'
import { session } from './session'

const { getToken, getUser, getUserWallet, accountId, loginStatus, sameLogin, sameAccount, latestAnswers } =
  session

const accountAnswers = latestAnswers()
const walletAnswers = latestAnswers()

const goLogin = (): void => openPage('/pages/account/login/password', { animation: 'slide-up' })

function checkLogin(): boolean {
  if (loginStatus() === 1) return true
  goLogin()
  return false
}

/** Gives nothing when the login that asked has ended meanwhile. */
async function loadAccount(): Promise<Outcome | undefined> {
  const isSameLogin = sameLogin()
  const isLatest = accountAnswers()
  const outcome = await $api.user.loadAccountInfo().then(
    ({ data }): Outcome => {
      if (isLatest()) session.saveUser(data)
      return { result: 1, msg: '更新成功！' }
    },
    (error: unknown): Outcome => ({ result: 0, msg: toRequestError(error).msg }),
  )
  return isSameLogin() ? outcome : undefined
}

/** The outcome comes as the event `loginStatusUpdate_login`. */
async function login(token: string): Promise<void> {
  session.begin(token)
  const outcome = await loadAccount()
  if (!outcome) return
  if (outcome.result === 0) {
    session.end()
    return appEvents.emit('loginStatusUpdate_login', { ...outcome, status: 1 })
  }
  const isOther = session.hasChanged()
  if (isOther) removeRecords()
  appEvents.emit('loginStatusUpdate_login', { result: 1, status: 1, msg: '登录成功！' })
  // The login page has heard it first, and closes in its own way.
  if (isOther) goBack(Infinity)
}

/** What the former account has left on the phone for its next pages. */
function removeRecords(): void {
  handOver.removeAll()
  caches.saveOrderMenus([])
}

/** Ends the login on the phone, which the event `loginStatusUpdate_logout` tells, and then on the server. */
async function logout(msg = '退出登录成功！'): Promise<void> {
  if (loginStatus() === 0) return
  const token = getToken()
  session.end()
  appEvents.emit('loginStatusUpdate_logout', { result: 1, status: 0, msg })
  await $api.user.logout(token).catch(() => {})
}

/** The outcome comes as the event `userAccountInfoUpdate`. */
async function reloadUserAccountInfo(): Promise<void> {
  const outcome = await loadAccount()
  if (outcome) appEvents.emit('userAccountInfoUpdate', outcome)
}

async function reloadUserWalletInfo(): Promise<UserWallet> {
  const isLatest = walletAnswers()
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

/** The Alipay accounts; `status` 1 when one of them is bound. */
async function reloadUserWalletWithdrawalAccounts(): Promise<{ status: 0 | 1; data: WithdrawalAccount[] }> {
  const reply = await $api.user.loadWalletWithdrawalAccounts()
  const data = reply.data.filter((account) => account.payType === 1)
  return { status: data.some((account) => account.payId) ? 1 : 0, data }
}

http.onLoginExpired((msg) => void logout(msg))

export const account = {
  getToken,
  getUser,
  getUserWallet,
  accountId,
  loginStatus,
  sameAccount,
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
