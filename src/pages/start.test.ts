// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { showModal } from '@/common/dialog'
import { device, getPages, storage } from '@/platform'
import { codeType } from '@/project/records/user'
import { launchApp, openApp, server, takeConsoleErrors } from '@/testing/app'

/**
 * Vitest moves `vi.mock` above the imports, so its factory can use this mock only if the mock is
 * hoisted too.
 */
const exitApp = vi.hoisted(() => vi.fn())
// Replaces `exitApp` alone and passes everything else through, so `storage`, `device` and
// `getPages` here are the real exports.
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), exitApp }))

const SITES = 'getSiteGroupList'
const LAUNCH = 'storageKey__Tolvo_onLauchOptions'

const start = (before?: () => void) => launchApp({ before, real: /^pages\/(index|me)\// })
/**
 * Describes the page stack from bottom to top: the last part of each route, then the keys and
 * values of its query. A goods page with `id` 12 and `t` "a&b=c" reads "details id 12 t a&b=c",
 * which also proves that the value was not split at its `&`.
 */
const opened = () =>
  getPages().map(({ route, query }) => [route.split('/').at(-1), ...Object.entries(query).flat()].join(' '))
const requestCount = (path: string) => server.requests(path).length

afterEach(() => void (device.platform = ''))

test.each([
  [undefined, ['home'], false],
  [{ path: 'pages/tabbar/home/home', query: {} }, ['home'], true],
  [{ path: 'pages/tabbar/mine/mine', query: {} }, ['mine'], false],
  [
    { path: 'pages/goods/details/details', query: { id: 12, t: 'a&b=c' } },
    ['home', 'details id 12 t a&b=c'],
    false,
  ],
  [{ path: 'pages/shop/list/list' }, ['home', 'list'], false],
  [{ path: 'pages/index/Shop/Detail', query: { shop_id: '7' } }, ['home', 'details id 7'], false],
  [{ path: 'pages/index/Goods/product', query: { id: '9' } }, ['home', 'details id 9'], false],
  [{ path: 'pages/me/login', query: { a: '1', b: 'x y' } }, ['home', 'register a 1 b x y'], false],
])('a start with the link %o opens %o', async (launch, end, staysStored) => {
  // The link has to be in storage before the app starts. The first case stores nothing, to test a
  // plain start.
  if (launch) storage.set(LAUNCH, launch)
  await start()
  await vi.waitFor(() => expect(opened()).toEqual(end))
  // Checked only once the pages are open. Of the stored links, the one to the home tab alone is
  // expected to remain; the others are gone after they have been followed.
  expect(storage.get(LAUNCH) !== undefined).toBe(staysStored)
})

test('a restart does not load the sites again, and only a start without a link continues a recharge', async () => {
  await start()
  await vi.waitFor(() => expect(opened()).toEqual(['home']))

  // The start removes temporary records, so this one is stored after it.
  const restart = () => start(() => storage.set('storageKey__Tolvo_temp__payAmount', { amount: 5 }))
  // Both restarts find a stored pay amount. This one also has a link, which must win: "mine" opens
  // and no recharge request goes out.
  storage.set(LAUNCH, { path: 'pages/tabbar/mine/mine' })
  await restart()
  await vi.waitFor(() => expect(opened()).toEqual(['mine']))
  expect(requestCount('rechargePayM')).toBe(0)
  // The previous start has used up the link, so this one has only the pay amount and continues the
  // recharge.
  await restart()
  await vi.waitFor(() => expect(requestCount('rechargePayM')).toBe(1))
  // Three starts, but a single request for the sites: the one of the first start.
  expect(requestCount(SITES)).toBe(1)
})

test.each<[string, () => void, string]>([
  ['no network', () => server.fail(SITES), '重新加载'],
  ['a refusal', () => server.refuse(SITES, { msg: '维护中' }), '重新刷新'],
  ['no group', () => server.refuse(SITES, { status: 1, data: [] }), '重新刷新'],
  [
    'a group without sites',
    () => server.refuse(SITES, { status: 1, data: [{ id: 1, site: [] }] }),
    '重新刷新',
  ],
])('after a start with %s, the failure panel leads to the home tab', async (_, break_, button) => {
  // Has to come before the start, which already requests the sites.
  break_()
  const app = await start()
  await app.tap(button)
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
  // One request by the start and one by the button of the panel.
  expect(requestCount(SITES)).toBe(2)
  expect(takeConsoleErrors().filter((line) => !line.startsWith('site groups'))).toEqual([])
})

test('on Android the user has to accept the agreements once, before anything is sent', async () => {
  device.platform = 'android'
  const app = await start()
  await app.tap('不同意并退出')
  // `exitApp` is a mock, so the app stays open after the refusal and the test can go on with the
  // same screen.
  expect(exitApp).toHaveBeenCalledOnce()
  await app.tap('《用户协议》')
  expect(opened()).toEqual(['index', 'protocol type 2'])
  await app.back()
  // Without a path this covers requests of every kind. Neither refusing nor reading an agreement
  // may send one.
  expect(server.requests()).toEqual([])
  await app.tap('同意并继续')
  await vi.waitFor(() => expect(opened()).toEqual(['home']))

  // The platform is still Android here, as `afterEach` resets it only after the test. Reaching the
  // home tab without a tap shows that the consent was remembered.
  await start()
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
})

test('a dialog closes before it returns the answer, and returns none after the back key', async () => {
  const app = await start()
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
  const answers: unknown[] = []
  // The depth of the page stack is read inside the callback, because only there does it show
  // whether the dialog had closed before it answered.
  const ask = (dialog: object) =>
    showModal({ ...dialog, success: (answer) => answers.push([answer, opened().length]) })

  ask({ content: '确定要取消<b>订单</b>么？<img src="x" onerror="alert(1)">' })
  await app.tap('取消')
  ask({ title: '温馨提示', showCancel: false, confirmText: '知道了' })
  await vi.waitFor(() => expect(app.text()).toContain('温馨提示'))
  expect(app.wrapper.findAll('[role=alertdialog]').at(-1)?.findAll('button')).toHaveLength(1)
  await app.tap('知道了')
  ask({ content: '还在么？' })
  await vi.waitFor(() => expect(app.text()).toContain('还在么？'))
  // Closes the third dialog without an answer, so three dialogs leave two entries in `answers`.
  await app.back()
  expect(opened()).toEqual(['home'])
  expect(answers).toEqual([
    [{ confirm: false, cancel: true }, 1],
    [{ confirm: true, cancel: false }, 1],
  ])
})

const CODE = '请输入图片验证码'
/**
 * The stored number has the suffix `_2`, which must not be sent: the `leaveMobile` case expects
 * the bare number. That case also ignores the number and the email of its query.
 */
const account = { id: 7, mobile: '13900139000_2' }
test.each<[object, string, object]>([
  [
    { type: codeType.login, mobile: ' 13800138000 ', mobileType: 1, messageType: 1 },
    'sendMsgCodeNoLogin',
    { type: '3', mobile: '13800138000', mobileType: 1, msgType: 1 },
  ],
  [
    { type: codeType.forgetPassword, mobile: '13800138000' },
    'sendMsgCodeNoLogin',
    { type: '2', mobileType: 0, msgType: 0 },
  ],
  [
    { type: codeType.register, mobile: '13800138000', email: 'a@b.cn' },
    'sendMsgCodeEmailNoLogin',
    { type: '1', email: 'a@b.cn' },
  ],
  [
    { type: codeType.leaveMobile, mobile: '13800138000', email: 'a@b.cn' },
    'sendMsgCode',
    { type: '9', mobile: '13900139000', mobileType: 1, msgType: 0 },
  ],
])('the captcha page opened with %o calls %s', async (query, path, sent) => {
  storage.set('storageKey__Tolvo_user', account)
  storage.set('storageKey__Tolvo_mobile', 1)
  const answer = vi.fn()
  const app = await openApp('/pages/account/messageVerity/messageVerity', {
    user: false,
    query: query as Record<string, string>,
    events: { sendMessageOver: answer },
  })
  // `get` throws while the picture is missing, which makes `waitFor` try again.
  const picture = () => vi.waitFor(() => app.wrapper.get('img[alt=图片验证码]').attributes('src'))
  const first = await picture()
  expect(first).toMatch(/^data:image\/svg/)

  // Three characters are too few, so the page itself rejects them and the server gets no request.
  await app.type(CODE, 'abc')
  await app.tap('确认')
  expect(app.toast()).toBe('请输入正确的图片验证码！')
  expect(requestCount(path)).toBe(0)

  server.refuse(path, { msg: '图形验证码错误' })
  await app.type(CODE, 'abcde', { enter: true })
  expect(app.toast()).toBe('系统:图形验证码错误')
  // A refused code needs a new picture. The page stays open and must not report to its opener yet.
  await expect.poll(picture).not.toBe(first)
  expect(answer).not.toHaveBeenCalled()

  // Despite the helper's name, `status: 1` makes this reply a success.
  server.refuse(path, { status: 1, data: { yz_code: 'yz1' } })
  await app.type(CODE, 'abcde', { enter: true })
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
  expect(answer.mock.calls).toEqual([[{ yz_code: 'yz1' }]])
  // Five characters were typed, but only the first four are sent. `toMatchObject` lets the request
  // have further fields.
  expect(server.requests(path).at(-1)?.body).toMatchObject({ ...sent, imageCode: 'abcd' })
})
