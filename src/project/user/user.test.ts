// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { appEvents, storage } from '@/platform'
import { server } from '@/testing/app'
import { $api } from '../api'
import { http } from '../api/http'
import { $user } from '.'

const address = `${location.origin}/api`
const ACCOUNT = 'users/getUserInfo'
const LOGOUT = 'users/logout'
const WALLET = 'wallets/getAccountBalance'

/**
 * The listeners are registered once for all tests and push to this one array, so it is emptied in
 * place before each test.
 */
const events: [name: string, value: unknown][] = []
for (const name of ['login', 'logout'] as const)
  appEvents.on(`loginStatusUpdate_${name}`, (value) => events.push([name, value]))

/** Logs in on the server alone, and returns the token. */
async function newToken(mobile = '13800138000'): Promise<string> {
  const businessParam = { mobile, password: 'a123456', is_seven: '4', mobile_type: 0 } as const
  return (await $api.user.loginByPassword({ businessParam, captchaVerifyParam: '' })).data.token
}

async function login(): Promise<string> {
  const token = await newToken()
  await $user.login(token)
  // Drops the event of this login, so that a test sees just the events that it causes itself.
  events.length = 0
  return token
}

beforeEach(() => void (events.length = 0))

test('a token counts as a login once its account is loaded', async () => {
  await $user.login(await newToken())
  expect($user.loginStatus()).toBe(1)
  expect($user.getUser()?.mobile).toBe('13800138000')
  expect(events).toEqual([['login', { result: 1, status: 1, msg: '登录成功！' }]])
})

// The token is stored before the account is loaded, so a failure has to remove it again. The call
// itself still resolves: the reason comes only with the event, as result 0.
test('a login ends again if its account can not be loaded, with the reason', async () => {
  const token = await newToken()
  server.refuse(ACCOUNT, { msg: '账号被冻结' })
  await $user.login(token)
  expect([$user.getToken(), $user.loginStatus()]).toEqual(['', 0])
  expect(events).toEqual([['login', { result: 0, status: 1, msg: '系统:账号被冻结' }]])
})

// Three replies without an id: nothing, a list, and a record that has only a mobile number.
// Storage is read directly, to show that no account was written, not just that the getter rejects
// it.
test.each([[null], [[]], [{ mobile: '13800138000' }]])('an account reply %j is no login', async (data) => {
  const token = await newToken()
  server.reply(ACCOUNT, data)
  await $user.login(token)
  expect([$user.getToken(), storage.get('storageKey__Tolvo_user')]).toEqual(['', undefined])
  expect(events).toEqual([['login', { result: 0, status: 1, msg: '应用:服务器返回的数据无法识别' }]])
})

// `{}` lacks the id and `[]` lacks the balance. The account reload resolves in spite of this,
// while the wallet reload rejects with -101; what was stored before survives both.
test('a damaged reply replaces neither the stored account nor the wallet', async () => {
  await login()
  const wallet = await $user.reloadUserWalletInfo()
  server.reply(ACCOUNT, {})
  server.reply(WALLET, [])
  await $user.reloadUserAccountInfo()
  await expect($user.reloadUserWalletInfo()).rejects.toMatchObject({ status: -101 })
  expect([$user.loginStatus(), $user.getUserWallet()]).toEqual([1, wallet])
})

test('an expired login ends once, however many calls fail because of it', async () => {
  await login()
  server.expireLogins()
  // The three calls run at the same time and each gets the same error, but together they cause one
  // logout request and one event.
  const results = await Promise.allSettled([
    $api.user.loadAccountInfo(),
    $api.user.loadWalletBalance(),
    $api.user.loadWalletWithdrawalAccounts(),
  ])
  for (const result of results)
    expect(result).toMatchObject({ reason: { status: -1, msg: '登录失效，请重新登录' } })
  await vi.waitFor(() => expect(server.requests(LOGOUT)).toHaveLength(1))
  expect(events).toEqual([['logout', { result: 1, status: 0, msg: '登录失效，请重新登录' }]])
  expect([$user.getToken(), $user.getUser()]).toEqual(['', undefined])
})

test('a logout ends the login at once, and on the server it ends only that login', async () => {
  const former = await login()
  const release = server.hold(LOGOUT)
  server.refuse(LOGOUT, { status: 3 })
  // Not awaited, because the next line must find the login gone while the server is still holding
  // the request.
  const told = $user.logout()
  expect([$user.loginStatus(), $user.getUser(), $user.getUserWallet()]).toEqual([0, undefined, undefined])

  const token = await newToken()
  await $user.login(token)
  // Released only after the second login, so the refusal of the old logout arrives while a new
  // token is stored. It must leave that token alone, and the request must carry the former one.
  release()
  await told
  expect(server.requests(LOGOUT).map(({ headers }) => headers.token)).toEqual([former])
  expect([$user.getToken(), $user.loginStatus()]).toEqual([token, 1])
  expect(events.map(([name]) => name)).toEqual(['logout', 'login'])
})

test('an older balance that arrives late is not stored', async () => {
  await login()
  const release = server.hold(WALLET)
  server.reply(WALLET, { accountBalance: '100.00' })
  const late = $user.reloadUserWalletInfo()
  // The first request has to be waiting at the server before the second is sent; otherwise it
  // would not be certain which of them is the older.
  await vi.waitFor(() => expect(server.waiting).toBe(1))
  server.reply(WALLET, { accountBalance: '40.00' })
  await $user.reloadUserWalletInfo()
  release()
  // The older call resolves with '40.00' too: its caller gets the newer balance instead of the
  // outdated '100.00'.
  expect([(await late).accountBalance, $user.getUserWallet()?.accountBalance]).toEqual(['40.00', '40.00'])
})

test('late replies to an older login change nothing', async () => {
  await login()
  server.delay(ACCOUNT, 600)
  server.delay(WALLET, 600)
  server.refuse(WALLET, { status: 3 })
  const late = Promise.allSettled([$user.reloadUserAccountInfo(), $user.reloadUserWalletInfo()])
  // Both reloads must have been sent under the first login before the second one begins. The
  // wallet's refusal then meets another account's login, and must neither end it nor send a
  // logout.
  await vi.waitFor(() => expect(server.requests(WALLET)).toHaveLength(1))
  const token = await newToken('13800138002')
  await $user.login(token)
  await late
  expect([$user.getToken(), $user.getUser()?.mobile]).toEqual([token, '13800138002'])
  expect(server.requests(LOGOUT)).toHaveLength(0)
})

test('a logout that does not reach the server still ends the login', async () => {
  await login()
  server.fail(LOGOUT)
  await $user.logout()
  expect($user.loginStatus()).toBe(0)
  expect(events).toEqual([['logout', { result: 1, status: 0, msg: '退出登录成功！' }]])

  // With no login left, a second logout sends nothing, so the count stays at 1.
  await $user.logout()
  expect(server.requests(LOGOUT)).toHaveLength(1)
})

test('a mobile number with a suffix is stored as sent, and returned without it', () => {
  storage.set('storageKey__Tolvo_user', { id: 5, mobile: '13800138000_2' })
  // Read twice because the getter shortens the mobile number in the record that it has read. The
  // second read and the raw record below show that '13800138000_2' stays in storage.
  expect([$user.getUser()?.mobile, $user.getUser()?.mobile]).toEqual(['13800138000', '13800138000'])
  expect(storage.get('storageKey__Tolvo_user')).toMatchObject({ mobile: '13800138000_2' })
})

const url = `${address}/platform/v1/getNoticeList`

test('every call sends the client, the login and the site in its headers', async () => {
  // A function, so that each check looks at the latest request.
  const sent = () => server.requests('getNoticeList').at(-1)
  await http.request({ url, data: { key: '连衣裙 a&b', page: 1, none: undefined } })
  expect(sent()).toMatchObject({
    headers: { token: '', site: 'www', env: 'd', os: '', app_type: '0', from: 'app' },
    query: { key: '连衣裙 a&b', page: '1' },
  })

  storage.set('storageKey__Tolvo_siteItem', { site_id: 2, site_code: 'sh' })
  const token = await login()
  // The caller's token 'own' gives way to that of the login, and an empty site to the current one,
  // 'sh'. A site that is not empty, such as 'yw' below, takes precedence over the current one.
  await http.request({ url, header: { site: '', token: 'own' } })
  expect(sent()?.headers).toMatchObject({ token, site: 'sh' })
  await http.request({ url, header: { site: 'yw' } })
  expect(sent()?.headers).toMatchObject({ site: 'yw' })
})

// Each row has a name, the server's behaviour and the expected status, code and message. A
// refusal's own status 2 becomes -100 and its `error_code` becomes the code; both network failures
// get -10000 and an empty code. The delay of 1500 ms has to exceed the time-out of 500 ms used
// below.
test.each([
  [
    'a refusal',
    () => server.refuse('getNoticeList', { status: 2, msg: '库存不足', error_code: 500301 }),
    [-100, 500301, '系统:库存不足'],
  ],
  ['a time-out', () => server.delay('getNoticeList', 1500), [-10000, '', '网络超时，请重试']],
  ['a broken connection', () => server.fail('getNoticeList'), [-10000, '', '网络不可用']],
])('%s comes as an error record', async (_name, prepare, [status, code, msg]) => {
  prepare()
  await expect(http.request({ url, timeout: 500 })).rejects.toMatchObject({ status, code, msg })
})

test('the login is never sent to a foreign server, whatever its address looks like', async () => {
  await login()
  // Another host name, with the main domain only in the query: looking for that domain anywhere in
  // the address would wrongly match.
  const foreign = `${url.replace('localhost', '127.0.0.1')}?u=platform.localhost`
  await expect(http.request({ url: foreign })).rejects.toMatchObject({ status: -102, msg: '应用:api不可用' })
  expect(server.requests('getNoticeList')[0]?.headers).not.toHaveProperty('token')

  // The courier service shares the app's origin here, yet gets no token, just the caller's own
  // header. Its 404 resolves as a plain reply instead of being turned into an error record.
  const courier = { url: `${address}/courier/company`, method: 'POST', header: { 'X-Own': '1' } } as const
  expect(await http.request(courier)).toMatchObject({ status: 404, body: '404' })
  const headers = server.requests('company')[0]?.headers
  expect(headers).toMatchObject({ 'x-own': '1' })
  expect(headers).not.toHaveProperty('token')
})

// The same reply, status 0 with code 0, resolves for the `material` address and is rejected with
// -100 for the `platform` one.
test('code 0 means success only on the main domain', async () => {
  const done = { status: 0, code: 0 }
  server.refuse('searchVideo', done)
  server.refuse('getNoticeList', done)
  await expect(http.request({ url: `${address}/material/searchVideo` })).resolves.toMatchObject(done)
  await expect(http.request({ url })).rejects.toMatchObject({ status: -100 })
})

test('a file is sent to the image server with its fields', async () => {
  const filePath = URL.createObjectURL(new Blob(['picture'], { type: 'image/png' }))
  const send = () =>
    http.upload<{ image_url: string }>({
      url: `${address}/image/saveTmpImg`,
      filePath,
      formData: { thumb_size: 400 },
    })
  await login()
  expect((await send()).data.image_url).toContain('http')
  // Form fields arrive as text, so 400 becomes '400'. The size 7 is the length of 'picture' in
  // bytes.
  expect(server.requests('saveTmpImg')[0]).toMatchObject({
    headers: { site: 'www' },
    body: { thumb_size: '400', file_upload: { type: 'image/png', size: 7 } },
  })

  // Upload errors are worded differently from those of `http.request`: the server's message comes
  // without the prefix '系统:', and a broken connection has a text of its own. The status values are
  // the same, -100 and -10000.
  server.refuse('saveTmpImg', { msg: '图片太大' })
  await expect(send()).rejects.toMatchObject({ status: -100, msg: '图片太大' })
  server.fail('saveTmpImg')
  await expect(send()).rejects.toMatchObject({ status: -10000, msg: '网络异常' })
})
