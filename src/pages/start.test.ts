// @vitest-environment jsdom
import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { mount, type VueWrapper } from '@vue/test-utils'
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { makeServer } from '../../server/app'

const { fetch, control } = makeServer()
const listener = serve({ fetch, port: 0 })
await once(listener, 'listening')
vi.stubEnv('VITE_API_URL', `http://localhost:${(listener.address() as AddressInfo).port}/platform`)

const exitApp = vi.hoisted(() => vi.fn())
const fileToBase64 = async (address: string) => address
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), exitApp, fileToBase64 }))

const { getPages, openPage, PageStack, setUpPages, startApp, storage, system } = await import('@/platform')
const { pressBack } = await import('@/platform/pages/stack')
const { showModal } = await import('@/common/common')
const { pages, tabs, view } = await import('@/pages')

const SITES = 'getSiteGroupList'
const LAUNCH = 'storageKey__Tolvo_onLauchOptions'
const own = /^pages\/(index|me|common\/(modal|error)|account\/messageVerity)\//
const Other = defineComponent(() => () => h('i'))

let screen: VueWrapper
const start = (): void => {
  startApp()
  screen = mount(PageStack, { attachTo: document.body })
}
const opened = () =>
  getPages().map(({ route, query }) => [route.split('/').at(-1), ...Object.entries(query).flat()].join(' '))
const text = () => document.body.textContent
const tap = async (label: string) => {
  const button = await vi.waitUntil(() => screen.findAll('button, a').findLast((one) => one.text() === label))
  await button.trigger('click')
}
const asked = (path: string) => control.requests(path).length

beforeEach(() => {
  control.reset()
  for (const key of storage.keys()) storage.remove(key)
  setUpPages({
    pages,
    tabs,
    view: (route) => (own.test(route) ? view(route) : async () => ({ default: Other })),
  })
})
afterEach(() => {
  screen.unmount()
  system.platform = ''
})
afterAll(() => listener.close())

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
])('a launch for %o ends on %o', async (launch, end, staysStored) => {
  if (launch) storage.set(LAUNCH, launch)
  start()
  await vi.waitFor(() => expect(opened()).toEqual(end))
  expect(storage.get(LAUNCH) !== undefined).toBe(staysStored)
})

test('fresh markets are not asked for again, and only the plain road goes on with a recharge', async () => {
  start()
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
  screen.unmount()

  // Temporary records end with a launch, so this one comes after it.
  const restart = async () => {
    startApp()
    storage.set('storageKey__Tolvo_temp__payAmount', { amount: 5 })
    screen = mount(PageStack, { attachTo: document.body })
  }
  storage.set(LAUNCH, { path: 'pages/tabbar/mine/mine' })
  await restart()
  await vi.waitFor(() => expect(opened()).toEqual(['mine']))
  expect(asked('rechargePayM')).toBe(0)
  screen.unmount()
  await restart()
  await vi.waitFor(() => expect(asked('rechargePayM')).toBe(1))
  expect(asked(SITES)).toBe(1)
})

test.each<[string, () => void, string]>([
  ['no network', () => control.fail(SITES), '重新加载'],
  ['a refusal', () => control.refuse(SITES, { msg: '维护中' }), '重新刷新'],
  ['no group', () => control.refuse(SITES, { status: 1, data: [] }), '重新刷新'],
  [
    'a group without markets',
    () => control.refuse(SITES, { status: 1, data: [{ id: 1, site: [] }] }),
    '重新刷新',
  ],
])('%s shows its state, from where a reload leads on', async (_, break_, button) => {
  break_()
  start()
  await tap(button)
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
  expect(asked(SITES)).toBe(2)
})

test('Android asks for the agreements once, before anything is sent', async () => {
  system.platform = 'android'
  start()
  await tap('不同意并退出')
  expect(exitApp).toHaveBeenCalledOnce()
  await tap('《用户协议》')
  expect(opened()).toEqual(['index', 'protocol type 2'])
  pressBack()
  expect(control.requests()).toEqual([])
  await tap('同意并继续')
  await vi.waitFor(() => expect(opened()).toEqual(['home']))

  screen.unmount()
  start()
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
})

test('a dialog closes before it answers, and the back key answers nothing', async () => {
  start()
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
  const answers: unknown[] = []
  const ask = (dialog: object) =>
    showModal({ ...dialog, success: (answer) => answers.push([answer, opened().length]) })

  ask({ content: '确定要取消<b>订单</b>么？<img src="x" onerror="alert(1)">' })
  await tap('取消')
  ask({ title: '温馨提示', showCancel: false, confirmText: '知道了' })
  await vi.waitFor(() => expect(text()).toContain('温馨提示'))
  expect(screen.findAll('[role=alertdialog]').at(-1)?.findAll('button')).toHaveLength(1)
  await tap('知道了')
  ask({ content: '还在么？' })
  await vi.waitFor(() => expect(text()).toContain('还在么？'))
  pressBack()
  expect(opened()).toEqual(['home'])
  expect(answers).toEqual([
    [{ confirm: false, cancel: true }, 1],
    [{ confirm: true, cancel: false }, 1],
  ])
})

const account = { id: 7, mobile: '13900139000_2' }
test.each<[object, string, object]>([
  [
    { type: 3, mobile: ' 13800138000 ', mobileType: 1, messageType: 1 },
    'sendMsgCodeNoLogin',
    { type: '3', mobile: '13800138000', mobileType: 1, msgType: 1 },
  ],
  [{ type: 2, mobile: '13800138000' }, 'sendMsgCodeNoLogin', { type: '2', mobileType: 0, msgType: 0 }],
  [
    { type: 1, mobile: '13800138000', email: 'a@b.cn' },
    'sendMsgCodeEmailNoLogin',
    { type: '1', email: 'a@b.cn' },
  ],
  [
    { type: 9, mobile: '13800138000', email: 'a@b.cn' },
    'sendMsgCode',
    { type: '9', mobile: '13900139000', mobileType: 1, msgType: 0 },
  ],
])('the code page asked with %o sends to %s', async (query, path, sent) => {
  storage.set('storageKey__Tolvo_user', account)
  storage.set('storageKey__Tolvo_mobile', 1)
  start()
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
  const answer = vi.fn()
  openPage('/pages/account/messageVerity/messageVerity', {
    query: query as Record<string, string>,
    events: { sendMessageOver: answer },
  })
  const field = await vi.waitUntil(() => screen.findAll('input').at(-1))
  const picture = () =>
    vi.waitFor(() => Number(/\d+$/.exec(screen.get('img[alt=图片验证码]').attributes('src')!)?.[0]))
  const first = await picture()
  expect(first).toBeGreaterThanOrEqual(1)

  await field.setValue('abc')
  await tap('确认')
  expect(text()).toContain('请输入正确的图片验证码！')
  expect(asked(path)).toBe(0)

  control.refuse(path, { msg: '图形验证码错误' })
  await field.setValue('abcde')
  await field.trigger('keydown.enter')
  await vi.waitFor(() => expect(text()).toContain('系统:图形验证码错误'))
  expect(await picture()).not.toBe(first)
  expect(answer).not.toHaveBeenCalled()

  control.refuse(path, { status: 1, data: { yz_code: 'yz1' } })
  await field.trigger('keydown.enter')
  await vi.waitFor(() => expect(opened()).toEqual(['home']))
  expect(answer.mock.calls).toEqual([[{ yz_code: 'yz1' }]])
  expect(control.requests(path).at(-1)?.body).toMatchObject({ ...sent, imageCode: 'abcd' })
})
