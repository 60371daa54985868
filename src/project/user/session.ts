/** The login, as stored on the phone. */
import { config, storageKey } from '@/common/config'
import { having } from '@/common/shape'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import { isSameId, type Id } from '../records/common'
import { accountShape, type AccountInfo, type UserWallet } from '../records/user'

const keys = { ...config.loginInfo(), lastAccount: storageKey('lastAccount') }

const getToken = (): string => stored<string>(keys.token, 'text')

function getUser(): AccountInfo | undefined {
  const account = stored<AccountInfo | undefined>(keys.user, having<AccountInfo>('id', accountShape))
  // The server may add a suffix to a number that belongs to several accounts.
  if (account?.mobile) account.mobile = account.mobile.split('_')[0]!
  return account
}

const getUserWallet = (): UserWallet | undefined =>
  stored<UserWallet | undefined>(keys.user_wallet, having<UserWallet>('accountBalance', {}))

/** The id of the logged-in account, or ''. */
const accountId = (): Id => (getToken() && getUser()?.id) || ''

const loginStatus = (): 0 | 1 => (accountId() ? 1 : 0)

const saveUser = (account: AccountInfo): void => storage.set(keys.user, account)
const saveWallet = (wallet: UserWallet): void => storage.set(keys.user_wallet, wallet)

/** Removes the login from the phone. The account's id stays stored, to recognise a login with another account. */
function end(): void {
  const id = getUser()?.id
  if (id) storage.set(keys.lastAccount, id)
  for (const key of [keys.token, keys.user, keys.user_wallet]) storage.remove(key)
}

/** Stores the token of a new login. Its account has to be loaded next. */
function begin(token: string): void {
  end()
  storage.set(keys.token, token)
}

/** Whether this account is another one than the last that was logged in on this phone. */
function hasChanged(): boolean {
  const last = stored<string>(keys.lastAccount, 'text')
  return last !== '' && last !== String(accountId())
}

/** Call this when sending a request. The function it returns tells whether the login is still the same. */
function sameLogin(): () => boolean {
  const token = getToken()
  return () => token === getToken()
}

/**
 * Call this when starting something that may go on after its page has closed. The function it returns tells whether no
 * other account has logged in since: that one must not pay or save what the former one wanted.
 */
function sameAccount(): () => boolean {
  const id = accountId()
  return () => !id || !accountId() || isSameId(id, accountId())
}

/** How many logins have expired since the app was started. */
let expiredLogins = 0
const markExpired = (): void => void (expiredLogins += 1)

/**
 * Call this when loading what visitors get without prices. The function it returns tells whether the present user would
 * get the same: no other account has logged in, and the login has not expired. To an expired one the server replies as
 * to a visitor, often long before a call for members is refused.
 */
function sameViewer(): () => boolean {
  const id = accountId()
  const expiredBefore = expiredLogins
  return () => isSameId(id, accountId()) && expiredBefore === expiredLogins
}

/**
 * For a request that is sent repeatedly. A reply is outdated after another login, or once a later request has got one:
 *
 *     const startRequest = latestAnswers() // once
 *     const isLatest = startRequest() // at each sending
 *     if (isLatest()) … // when the reply comes
 */
function latestAnswers(): () => () => boolean {
  let lastSent = 0
  let lastReplied = 0
  return () => {
    const isSameLogin = sameLogin()
    const number = ++lastSent
    return () => {
      if (!isSameLogin() || number < lastReplied) return false
      lastReplied = number
      return true
    }
  }
}

export const session = {
  getToken,
  getUser,
  getUserWallet,
  accountId,
  loginStatus,
  saveUser,
  saveWallet,
  begin,
  end,
  hasChanged,
  sameLogin,
  sameAccount,
  markExpired,
  sameViewer,
  latestAnswers,
}
