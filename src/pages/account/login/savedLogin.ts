import { config } from '@/common/config'
import { stored } from '@/common/stored'
import { secrets, storage } from '@/platform'

const { loginAccountKey, loginMobileKey, loginPasswordKey } = config

const report = (fault: unknown): void => console.error('saved password:', fault)

/** Versions before the secret store left the password in the plain one: it moves once. */
async function movedPassword(): Promise<string> {
  const password = stored<string>(loginPasswordKey, 'text')
  storage.remove(loginPasswordKey)
  if (password) await secrets.set(loginPasswordKey, password).catch(report)
  return password
}

/** What the last password login leaves for the next one. The password lives in the phone's secret store or nowhere. */
export const savedLogin = {
  getAccount: (): string => stored<string>(loginAccountKey, 'text'),
  getMobileType: (): number => Number(storage.get(loginMobileKey)) || 0,

  async getPassword(): Promise<string> {
    return (await movedPassword()) || secrets.get(loginPasswordKey).catch(() => '')
  },

  /** Without a password the former one is forgotten. */
  save(account: string, mobileType: number, password: string): void {
    storage.set(loginAccountKey, account)
    storage.set(loginMobileKey, mobileType)
    const saving = password ? secrets.set(loginPasswordKey, password) : secrets.remove(loginPasswordKey)
    saving.catch(report)
  },
}
