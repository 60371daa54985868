import { requestError } from '@/common/errors'

/** Server calls that throw once another account has logged in. An upload continues after its page has closed. */
export const accountCalls = <Calls extends object>(calls: Calls, isSameAccount: () => boolean): Calls =>
  new Proxy(calls, {
    get(_, name) {
      if (!isSameAccount()) throw requestError('登录账号已更换！')
      return Reflect.get(calls, name) as unknown
    },
  })
