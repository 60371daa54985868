// @vitest-environment jsdom
import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { mount, type VueWrapper } from '@vue/test-utils'
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
// The whole road is tested, from opening the page to a server.
import { makeServer } from '../../../../server/app'

/**
 * Vitest moves vi.mock above the imports, so the spies its factory uses have to be made in
 * vi.hoisted to exist by then.
 */
const feedback = vi.hoisted(() => ({
  showError: vi.fn(),
  showSuccess: vi.fn(),
  showLoading: vi.fn(),
  hideLoading: vi.fn(),
}))
// The real module is spread first and the four spies replace their namesakes; its other exports
// stay real.
vi.mock('@/common/feedback', async (original) => ({ ...(await original<object>()), ...feedback }))

const { fetch, control } = makeServer()
/**
 * Port 0 lets the system choose a free port, which can be read only once the server is listening.
 */
const listener = serve({ fetch, port: 0 })
await once(listener, 'listening')
// The address is set before the dynamic imports below, so a module that reads it while it is
// loading finds it too.
vi.stubEnv('VITE_API_URL', `http://localhost:${(listener.address() as AddressInfo).port}/platform`)

const { appEvents, goBack, openPage, PageStack, setUpPages, storage } = await import('@/platform')
const { openStartPage } = await import('@/platform/pages/stack')
const { $api } = await import('@/project/api')
const { $user } = await import('@/project/user')
const { useGoodsDetails } = await import('./goodsDetails')

const ROUTE = 'pages/goods/details/details'
const GOODS = 'getGoodsInfo'

type Details = ReturnType<typeof useGoodsDetails>
/** Bottom to top. */
let opened: Details[] = []
let screen: VueWrapper

/**
 * useGoodsDetails registers onLoad and onScopeDispose, so it has to run in the setup of a page.
 * Each setup adds its state to `opened`, in the order of opening.
 */
const Page = defineComponent(() => {
  opened.push(useGoodsDetails())
  return () => null
})

const Empty = defineComponent(() => () => null)

async function open(query: Record<string, string | number>): Promise<Details> {
  const count = opened.length
  openPage(`/${ROUTE}`, { query })
  await vi.waitFor(() => expect(opened).toHaveLength(count + 1))
  return opened[count]!
}
/**
 * isPictureDrawn turns true only after the paint that follows the first answer, and the history is
 * saved in that same step.
 */
const loaded = (page: Details) =>
  vi.waitFor(() => expect([page.isPictureDrawn, page.isLoadOver]).toEqual([true, true]))
const logIn = async () => {
  const businessParam = { mobile: '13800138000', password: 'a123456', is_seven: '4', mobile_type: 0 } as const
  const { data } = await $api.user.loginByPassword({ businessParam, captchaVerifyParam: '' })
  await $user.login(data.token)
}

beforeEach(() => {
  control.reset()
  for (const key of storage.keys()) storage.remove(key)
  opened = []
  vi.clearAllMocks()
  setUpPages({
    pages: ['start', 'home', ROUTE].map((route) => ({ route, title: '', styles: [] })),
    tabs: [{ text: '', route: 'home', picture: '', selectedPicture: '' }],
    view: (route) => async () => ({ default: route === ROUTE ? Page : Empty }),
  })
  openStartPage()
  screen = mount(PageStack, { attachTo: document.body })
})
// Unmounting disposes the pages and with them their login listeners; otherwise a login in the next
// test would load them again.
afterEach(() => screen.unmount())
afterAll(() => listener.close())

test('without an id nothing is asked for, and the page says that its data is missing', async () => {
  const page = await open({})
  // The login calls reloadDatas as well, which returns at once because goods_id is empty.
  await logIn()
  expect(page.page.pageCode).toBe('data_err')
  expect(control.requests(GOODS)).toEqual([])
})

test('the record tells the site when the opener did not, and goods without stock are remembered as off the shelf', async () => {
  const page = await open({ id: 50003 })
  await loaded(page)
  expect(page.site_code).toBe('sh')
  expect(page.dataItem?.xj_time).toBeGreaterThan(0)
  const { data } = await $user.getHistoryGoods()
  expect(data).toMatchObject([{ id: 50003, xj_time: page.dataItem?.xj_time }])

  await page.reloadDatas()
  // The first request went out as "www" while site_code was still empty. The answer filled in
  // "sh", which the second load then sends.
  expect(control.requests(GOODS).map(({ headers }) => headers.site)).toEqual(['www', 'sh'])
})

test('only the newest load counts, whatever the older one brings', async () => {
  // The older load succeeds in the first pass and is refused in the second; neither outcome may
  // reach the page.
  for (const isRefused of [false, true]) {
    const page = await open({ id: 10001 })
    await loaded(page)
    vi.clearAllMocks()
    control.delay(GOODS, 500)
    const older = page.reloadDatas()
    // The opening made request one and the older load is request two. Waiting for its arrival
    // makes sure that the delay falls on it and not on the newest load.
    await vi.waitFor(() => expect(control.requests(GOODS)).toHaveLength(2))
    await page.reloadDatas()
    const newest = page.dataItem
    // The newest load has been answered by now, so the refusal is left for the older one, still
    // held back by its delay.
    if (isRefused) control.refuse(GOODS, { msg: '服务繁忙' })
    await older
    // Identity is compared, since both loads bring the same goods and equal fields would not show
    // a replacement.
    expect(page.dataItem).toBe(newest)
    expect(page.isLoadOver).toBe(true)
    expect(feedback.showError).not.toHaveBeenCalled()
    control.reset()
  }
})

test('every page of the stack loads again after a login, a closed one does not', async () => {
  const [first, second, third] = [
    await open({ id: 10014 }),
    await open({ id: 10001 }),
    await open({ id: 10002 }),
  ]
  await Promise.all([first!, second!, third!].map(loaded))
  // Without a login the price is a text, so a numeric price later proves that the page has loaded
  // again.
  expect(first!.dataItem?.price).toBe('登录后查看')
  goBack()
  // The start page lies below the details pages: four pages before going back, three after.
  await vi.waitFor(() => expect(screen.findAll('.page')).toHaveLength(3))
  const before = [second!.dataItem, third!.dataItem]
  await logIn()
  await vi.waitFor(() => expect(Number(first!.dataItem?.price)).toBeGreaterThan(0))
  await vi.waitFor(() => expect(second!.dataItem).not.toBe(before[0]))
  expect(second!.dataItem?.id).toBe(10001)
  // Three loads at opening and two after the login make five; a sixth would come from the closed
  // page.
  expect(control.requests(GOODS)).toHaveLength(5)
  expect(third!.dataItem).toBe(before[1])
})

test('a failed load gives way to the empty state, whose button loads again', async () => {
  control.fail(GOODS)
  const page = await open({ id: 10001 })
  await vi.waitFor(() => expect(page.page.pageCode).toBe('network_err'))
  expect(feedback.showError).toHaveBeenCalledOnce()
  expect(page.isLoadOver).toBe(false)
  // The button of the empty state gets to reloadDatas, which the composable handed to usePage.
  page.page.clickPageStatusBtnHandler()
  await loaded(page)
  expect(page.page.pageCode).toBe('success')
})

test('a page that is closed while it loads leaves no mask and no message behind', async () => {
  control.delay(GOODS, 100)
  control.fail(GOODS)
  const page = await open({ id: 10001 })
  goBack()
  // Closing the page hides the mask and sets `newest` to 0, so the running load, number 1, no
  // longer counts.
  await vi.waitFor(() => expect(feedback.hideLoading).toHaveBeenCalledOnce())
  // 200 ms outlasts the delay of 100 ms, so the failure has come in before the checks below.
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(page.isLoadOver).toBe(false)
  expect(feedback.showError).not.toHaveBeenCalled()
  expect(feedback.hideLoading).toHaveBeenCalledOnce()
})

test('a favourite changes once at a time, and keeps its state when that fails', async () => {
  // Logging in before the page opens lets toggleCollection pass checkLogin and causes no extra
  // load.
  await logIn()
  const heard = vi.fn()
  const off = appEvents.on('collectionGoodsUpdate', heard)
  const page = await open({ id: 10001 })
  await loaded(page)
  const before = page.dataItem!.is_colGoods
  // The current state picks the request: 1 is removed through delColGoods, 0 is added through
  // collectGoods.
  const path = before ? 'delColGoods' : 'collectGoods'
  control.refuse(path, { msg: '服务繁忙' })
  await page.toggleCollection()
  expect(page.dataItem?.is_colGoods).toBe(before)

  // Both calls would send the same is_colGoods, so the state alone can't tell one request from
  // two; the count of three below does.
  await Promise.all([page.toggleCollection(), page.toggleCollection()])
  expect(page.dataItem?.is_colGoods).toBe(1 - before)
  await page.toggleCollection()
  expect(page.dataItem?.is_colGoods).toBe(before)
  // Only the two accepted changes emit the event; the refused one does not.
  expect(heard).toHaveBeenCalledTimes(2)
  expect(control.requests('ColGoods').length + control.requests('collectGoods').length).toBe(3)
  const texts = ['已收藏！', '取消收藏成功！']
  expect(feedback.showSuccess.mock.calls.flat()).toEqual(before ? texts.reverse() : texts)
  off()
})
