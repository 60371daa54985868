/** The login as the phone keeps it. Whoever asks about it asks here. */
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
  // The server may mark a number that belongs to several accounts with a suffix.
  if (account?.mobile) account.mobile = account.mobile.split('_')[0]!
  return account
}

const getUserWallet = (): UserWallet | undefined =>
  stored<UserWallet | undefined>(keys.user_wallet, having<UserWallet>('accountBalance', {}))

/** The id of the account that is logged in, '' for a visitor. */
const accountId = (): Id => (getToken() && getUser()?.id) || ''

const loginStatus = (): 0 | 1 => (accountId() ? 1 : 0)

const saveUser = (account: AccountInfo): void => storage.set(keys.user, account)
const saveWallet = (wallet: UserWallet): void => storage.set(keys.user_wallet, wallet)

/** Removes the login from the phone. Only the account's id stays, to tell whether the next login brings another one. */
function end(): void {
  const id = getUser()?.id
  if (id) storage.set(keys.lastAccount, id)
  for (const key of [keys.token, keys.user, keys.user_wallet]) storage.remove(key)
}

/** The account of this token is still to be loaded. */
function begin(token: string): void {
  end()
  storage.set(keys.token, token)
}

/** Another account was logged in on this phone before. */
function hasChanged(): boolean {
  const last = stored<string>(keys.lastAccount, 'text')
  return last !== '' && last !== String(accountId())
}

/** To be called when a request is sent: the function that it gives tells whether that login still stands. */
function sameLogin(): () => boolean {
  const token = getToken()
  return () => token === getToken()
}

/**
 * To be called when something begins that can outlast its page: the function that it gives is false once another account
 * has logged in. What the former one wanted must not be paid or saved by this one.
 */
function sameAccount(): () => boolean {
  const id = accountId()
  return () => !id || !accountId() || isSameId(id, accountId())
}

/**
 * For a request that is sent again and again. To be called at each sending: the function that it gives takes the
 * answer, and is false if another login has begun or a later request has been answered already.
 */
function latestAnswers(): () => () => boolean {
  let sent = 0
  let answered = 0
  return () => {
    const isSameLogin = sameLogin()
    const turn = ++sent
    return () => {
      if (!isSameLogin() || turn < answered) return false
      answered = turn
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
  latestAnswers,
}
