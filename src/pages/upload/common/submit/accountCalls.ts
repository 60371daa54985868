import { requestError } from '@/common/errors'

/** The calls of a run, which outlasts its page and its login: once another account has logged in, none goes out. */
export const accountCalls = <Calls extends object>(calls: Calls, isSameAccount: () => boolean): Calls =>
  new Proxy(calls, {
    get(_, name) {
      if (!isSameAccount()) throw requestError('登录账号已更换！')
      return Reflect.get(calls, name) as unknown
    },
  })
