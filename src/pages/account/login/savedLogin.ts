import { config } from '@/common/config'
import { stored } from '@/common/stored'
import { secrets, storage } from '@/platform'

const { loginAccountKey, loginMobileKey, loginPasswordKey } = config

const logError = (error: unknown): void => console.error('saved password:', error)

/** Old versions of the app stored the password unencrypted. Moves it to the phone's secret store and returns it. */
async function movePlainPassword(): Promise<string> {
  const password = stored<string>(loginPasswordKey, 'text')
  storage.remove(loginPasswordKey)
  if (password) await secrets.set(loginPasswordKey, password).catch(logError)
  return password
}

/** Remembers the last login for the login page. The password is stored only in the phone's secret store. */
export const savedLogin = {
  getAccount: (): string => stored<string>(loginAccountKey, 'text'),
  getMobileType: (): number => Number(storage.get(loginMobileKey)) || 0,

  async getPassword(): Promise<string> {
    return (await movePlainPassword()) || secrets.get(loginPasswordKey).catch(() => '')
  },

  /** An empty password deletes the saved one. */
  save(account: string, mobileType: number, password: string): void {
    storage.set(loginAccountKey, account)
    storage.set(loginMobileKey, mobileType)
    const saving = password ? secrets.set(loginPasswordKey, password) : secrets.remove(loginPasswordKey)
    saving.catch(logError)
  },
}
