/*
 * Tests the server as a whole by passing requests straight to its `fetch`, without opening a port.
 * `caller` plays the app: it makes a server of its own unless it is given one, so tests share no
 * state, and it sends the token of its last login with each `ask`. What a client can't do, such as
 * ending logins or breaking a connection, goes through `server.control`.
 */
import { expect, test } from 'vitest'
import { makeServer } from './app'
import { makeCaptchas } from './data/captcha'
import { ok, type Reply } from './reply'
import { makeRoutes, type Group } from './router'
import { State } from './state'

type Data = Record<string, unknown>

/** Sends requests as the app does, and keeps the token of its login. */
function caller(server = makeServer()) {
  // The methods read `caller.token` and not `this.token`, so they still work when taken out of the
  // object, as the last test does with `ask`.
  const caller = {
    server,
    token: '',
    // The body decides the method: `{}` sends a POST, and leaving it out sends a GET.
    async ask(path: string, body?: Data): Promise<Reply & { data: Data }> {
      const request = new Request(`http://market.test/platform/${path}`, {
        method: body ? 'POST' : 'GET',
        headers: { token: caller.token },
        body: body && JSON.stringify(body),
      })
      return (await (await server.fetch(request)).json()) as Reply & { data: Data }
    },
    async code(type: number, target: Data, path = 'sendMsgCodeNoLogin') {
      // A picture has to be requested first, since the text read below is that of the latest
      // picture. `target` is spread last, so a test can override the other fields.
      await server.fetch(new Request('http://market.test/platform/newapi/user/users/createVerifyImage?n=7'))
      const imageCode = server.control.state.part(makeCaptchas).latest.toLowerCase()
      return caller.ask(`newapi/user/users/${path}`, { type: String(type), imageCode, ...target })
    },
    async login(mobile = '13800138000', password = 'a123456') {
      const reply = await caller.ask('newapi/user/users/loginByPasswordV2', {
        businessParam: { mobile, password },
      })
      // A reply without a token empties the stored one, so after a refused login the caller is
      // logged out.
      caller.token = String(reply.data.token ?? '')
      return reply
    },
  }
  return caller
}

const ACCOUNT = 'newapi/user/users/getUserInfo'

test('account data needs a valid token', async () => {
  const app = caller()
  expect(await app.ask(ACCOUNT, {})).toMatchObject({ status: 3 })
  expect(await app.login('13800138000', 'wrong')).toMatchObject({ status: 0 })

  await app.login()
  expect(await app.ask(ACCOUNT, {})).toMatchObject({ status: 1, data: { mobile: '13800138000' } })
  // This caller has never logged in, so it sends an empty token.
  expect((await caller().ask(ACCOUNT, {})).status).toBe(3)

  // The app still sends its old token, which the server no longer knows. The site list is answered
  // all the same, as it needs no login.
  app.server.control.expireLogins()
  expect((await app.ask(ACCOUNT, {})).status).toBe(3)
  expect((await app.ask('v1/site/getSiteGroupList', {})).status).toBe(1)
})

test('a new mobile number needs the codes of both numbers, and then replaces the old one at login', async () => {
  const app = caller()
  await app.login()
  const change = { newMobile: '13900139000', newMobileType: 0, msgCode: '123456', newmsgCode: '123456' }
  // Refused although both codes are filled in, because none has been requested yet.
  expect((await app.ask('newapi/user/users/editMobile', change)).msg).toBe('请先获取旧手机验证码')

  // The code for the old number is requested without naming a number, under the login. The new
  // number has to be given.
  await app.code(9, {}, 'sendMsgCode')
  await app.code(4, { mobile: '13900139000' })
  expect(await app.ask('newapi/user/users/editMobile', change)).toMatchObject({ status: 1 })
  expect((await app.login()).msg).toBe('该手机号还未注册')
  expect((await app.login('13900139000')).status).toBe(1)
})

test('a verification code needs the right captcha text, and works once', async () => {
  const app = caller()
  // Uses `ask` directly, because `code` would fill in the right captcha text.
  const refused = await app.ask('newapi/user/users/sendMsgCodeNoLogin', {
    type: 3,
    mobile: '13800138000',
    imageCode: '----',
  })
  expect(refused).toMatchObject({ status: 0, msg: '图形验证码错误' })

  const { data } = await app.code(3, { mobile: '13800138000' })
  const login = { mobile: '13800138000', msgCode: '123456', yz_code: data.yz_code }
  // A wrong code does not use up the right one: the login after it succeeds, and only the
  // repetition of that login fails.
  expect((await app.ask('newapi/user/users/loginByCheckCode', { ...login, msgCode: '000000' })).msg).toBe(
    '验证码错误',
  )
  expect((await app.ask('newapi/user/users/loginByCheckCode', login)).status).toBe(1)
  expect((await app.ask('newapi/user/users/loginByCheckCode', login)).status).toBe(0)
})

test('a recharge is booked once, when the payment service reports it', async () => {
  const app = caller()
  await app.login()
  const { data } = await app.ask('pay/rechargePay', { amount: '200', type: 3 })
  const balance = async () => (await app.ask('newapi/user/wallets/getAccountBalance')).data.accountBalance
  expect(await balance()).toBe('1286.50')

  // The notify address is a field inside the URL-encoded payment form. Its front part is cut off
  // because `ask` adds its own, without "/api".
  const notify = new URLSearchParams(String(data.form_data)).get('notify_url') ?? ''
  // Reports the same payment twice. 1286.50 + 200 must give 1486.50 and not 1686.50.
  for (let report = 0; report < 2; report += 1)
    await app.ask(notify.replace('http://market.test/api/platform/', ''))
  expect(await balance()).toBe('1486.50')
})

// The served type follows the extension of the file name, in upper or lower case, and not the type
// sent with the upload. Otherwise a file sent as HTML or SVG could run scripts when opened from
// the server's origin.
test.each([
  ['me.png', 'image/png', 'image/png'],
  ['me.JPEG', 'application/octet-stream', 'image/jpeg'],
  ['me.png', 'text/html', 'image/png'],
  ['me.png', 'image/svg+xml', 'image/png'],
])('an uploaded file %s with the type %s is served as %s', async (name, type, served) => {
  const app = caller()
  await app.login()
  const form = new FormData()
  form.set('type', 'pic')
  form.set('image', new File([new Uint8Array([1, 2, 3])], name, { type }))
  const headers = { token: app.token }
  const upload = new Request('http://market.test/image/userSpan/saveImage', {
    method: 'POST',
    headers,
    body: form,
  })
  const { data } = (await (await app.server.fetch(upload)).json()) as { data: { image_url: string } }
  const picture = await app.server.fetch(new Request(data.image_url.replace('/api/', '/')))
  expect([...new Uint8Array(await picture.arrayBuffer())]).toEqual([1, 2, 3])
  expect(picture.headers.get('content-type')).toBe(served)
  expect(picture.headers.get('x-content-type-options')).toBe('nosniff')
})

// A request without these headers, as a test or a command-line tool sends it, is accepted. Another
// port is already another origin, and browsers send the text "null" for an origin that they don't
// disclose.
test.each<[Record<string, string>, number]>([
  [{}, 200],
  [{ origin: 'http://market.test', 'sec-fetch-site': 'same-origin' }, 200],
  [{ origin: 'http://elsewhere.test' }, 403],
  [{ origin: 'http://market.test:8080' }, 403],
  [{ origin: 'null' }, 403],
  [{ 'sec-fetch-site': 'cross-site' }, 403],
])('a control request with the headers %o gets the status %i', async (headers, status) => {
  const app = caller()
  await app.login()
  const reply = await app.server.fetch(
    new Request('http://market.test/control/expire', { method: 'POST', headers }),
  )
  expect([reply.status, reply.headers.get('access-control-allow-origin')]).toEqual([status, null])
  // Checks the effect as well as the status: the login has ended after a 200 and still works after
  // a 403.
  expect((await app.ask(ACCOUNT, {})).status).toBe(status === 200 ? 3 : 1)
})

test('a path can be registered once for each method', () => {
  const at =
    (method: 'GET' | 'POST', path: string): Group =>
    ({ answer }) =>
      answer(method, path, () => ok())
  const make = (...groups: Group[]) => makeRoutes(() => new State(), groups)
  expect(() => make(at('GET', 'v1/a'), at('POST', 'v1/a'), at('GET', 'image:v1/a'))).not.toThrow()
  // A leading slash makes no difference, so both are the same path. Nor do the names of
  // parameters: `:id` and `:name` match the same requests.
  expect(() => make(at('GET', 'v1/a'), at('GET', '/v1/a'))).toThrow('GET /v1/a')
  expect(() => make(at('GET', 'v1/a/:id'), at('GET', 'v1/a/:name'))).toThrow()
})

test('a test can refuse and break the next requests, and read them', async () => {
  const { server, ask } = caller()
  // Planned outcomes are matched by the end of the path and used up in the order of planning:
  // first the refusal, then the broken connection, then the normal reply.
  server.control.refuse('getRegion', { msg: '系统维护中', error_code: 7 })
  server.control.fail('getRegion')
  expect(await ask('v1/getRegion')).toMatchObject({ status: 0, msg: '系统维护中', error_code: 7 })
  // The reply breaks off after its first byte, so reading its JSON rejects.
  await expect(ask('v1/getRegion')).rejects.toThrow()
  expect((await ask('v1/getRegion')).status).toBe(1)
  // The refused and the broken request are recorded too.
  expect(server.control.requests('v1/getRegion')).toHaveLength(3)
  expect((await ask('v1/nothing/here')).msg).toContain('GET v1/nothing/here')
})
