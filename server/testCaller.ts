import { makeServer } from './app'
import type { Reply } from './reply'

/** A demo account without money, orders or cart lines. */
export const NEW_MOBILE = '13800138001'

/** For tests: sends requests to a new server as the app does, by POST when there is a body. */
export function testCaller(server = makeServer()) {
  let token = ''
  const call = async <T>(path: string, body?: object) => {
    const request = new Request(`http://market.test/platform/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: { token },
      body: body && JSON.stringify(body),
    })
    return (await (await server.fetch(request)).json()) as Reply & { data: T }
  }
  const login = async (mobile = '13800138000') => {
    const businessParam = { mobile, password: 'a123456' }
    token = (await call<{ token: string }>('newapi/user/users/loginByPasswordV2', { businessParam })).data
      .token
  }
  return { call, login }
}
