import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, shallowRef } from 'vue'
import type { SiteItem } from '@/project/records/site'
import { makeServer } from '../../../../server/app'

const { fetch, control } = makeServer()
const listener = serve({ fetch, port: 0 })
await once(listener, 'listening')
vi.stubEnv('VITE_API_URL', `http://localhost:${(listener.address() as AddressInfo).port}/platform`)

const phone = vi.hoisted(() => ({
  afterPaint: async () => {},
  showMask: vi.fn(),
  hideMask: vi.fn(),
  showToast: vi.fn(),
  hideToast: vi.fn(),
  imageInfo: vi.fn(),
  usePageContext: () => ({ measures: () => ({ windowHeight: 844, statusBarHeight: 0 }), expose: () => {} }),
}))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

const { storage } = await import('@/platform')
const { $user } = await import('@/project/user')
const { askFirstGoods, askFirstParts } = await import('./homeRequests')
const { useSiteFeed } = await import('./siteFeed')

const CONFIG = 'getIndexCache'
const GOODS = 'getTjGoodsList'
const [www, hz, sh] = [
  [1, 'www'],
  [2, 'hz'],
  [5, 'sh'],
].map(([site_id, site_code]) => ({ site_id, site_code }) as SiteItem)

const makeFeed = (market: SiteItem) => {
  const site = shallowRef(market)
  return { site, ...effectScope().run(() => useSiteFeed(() => site.value))! }
}
const asked = (path: string) =>
  control.requests(path).map(({ query, headers }) => ({ ...query, site: headers.site }))
/** Everything that was asked for has been answered. */
async function quiet(): Promise<void> {
  for (let seen = -1; seen !== control.requests().length;) {
    seen = control.requests().length
    await new Promise((resolve) => setTimeout(resolve, 60))
  }
}

beforeEach(() => {
  control.reset()
  vi.clearAllMocks()
  phone.imageInfo.mockResolvedValue({ width: 620, height: 860 })
  for (const key of storage.keys()) storage.remove(key)
})
afterAll(() => listener.close())

test('one load asks for all parts of a market, the next page for goods alone', async () => {
  const { list, parts } = makeFeed(www)
  expect(control.requests()).toEqual([])
  list.reload()
  await vi.waitFor(() => expect(parts.subjectList.filter(({ show }) => show)).toHaveLength(6))
  expect(asked('getShopList')).toContainEqual({
    site: 'www',
    page: '1',
    limit: '30',
    sort: 'scope_sortBYasc',
    is_scope: '1',
  })
  expect(asked('getGoodsList')).toContainEqual({
    site: 'www',
    page: '1',
    limit: '12',
    is_recommend: '0',
    is_hot: '1',
  })
  await vi.waitFor(() => expect(list.rows).toHaveLength(60))
  expect(parts.rankShopList).toHaveLength(30)
  expect(parts.newGoodsList).toHaveLength(12)
  expect(parts.refundGuaranteeList).toEqual([])
  expect(parts.isLoadOver).toBe(true)

  await quiet()
  const before = control.requests().length
  list.more()
  await vi.waitFor(() => expect(list.loading).toBe(''))
  expect(control.requests()).toHaveLength(before + 1)
  expect(asked(GOODS).at(-1)).toEqual({ site: 'www', page: '2', limit: '60' })
})

test('goods asked for in advance are taken once, and only for their own market', async () => {
  const goodsOf = async (market: SiteItem) => {
    const { list } = makeFeed(market)
    list.reload()
    await vi.waitFor(() => expect(list.rows).toHaveLength(60))
    return asked(GOODS).map(({ site }) => site)
  }
  askFirstGoods()
  expect(await goodsOf(www)).toEqual(['www'])
  expect(await goodsOf(www)).toEqual(['www', 'www'])
  askFirstGoods()
  expect(await goodsOf(hz)).toEqual(['www', 'www', 'www', 'hz'])
  await quiet()
})

test('parts asked for in advance fill the home, their failure is told, and a reload asks anew', async () => {
  $user.changeCurrentSite(sh)
  control.refuse(CONFIG, { msg: '维护中' })
  askFirstGoods()
  askFirstParts()
  await quiet()
  const early = control.requests().length
  expect(phone.showToast).not.toHaveBeenCalled()

  const { list, parts } = makeFeed(sh)
  list.reload()
  await quiet()
  expect(control.requests()).toHaveLength(early)
  expect(parts.refundGuaranteeList).not.toHaveLength(0)
  expect(phone.showToast).toHaveBeenCalledWith('系统:维护中', expect.anything())
  expect(list.page?.pageCode).toBe('system_err')

  list.reload()
  await vi.waitFor(() => expect(parts.isLoadOver).toBe(true))
  expect(asked(CONFIG)).toHaveLength(2)
  await quiet()
})

test('columns on their way have their place, but a newcomer sees goods first', async () => {
  const start = () => {
    askFirstGoods()
    askFirstParts()
    const { list, parts } = makeFeed(www)
    list.reload()
    return parts
  }
  const parts = start()
  expect(parts.keepsRoom).toBe(false)
  await vi.waitFor(() => expect(parts.keepsRoom).toBe(true))
  $user.changeCurrentSite(www)
  expect(start().keepsRoom).toBe(true)
  await quiet()
})

test('a feed that is handed another market loses the columns which that one lacks', async () => {
  // Somebody may have gone on to the next market before the answers come.
  $user.changeCurrentSite(hz)
  const { list, parts, site } = makeFeed(sh)
  list.reload()
  await vi.waitFor(() => expect(parts.refundGuaranteeList).toHaveLength(12))
  await vi.waitFor(() => expect(parts.subjectList.every(({ show }) => show)).toBe(true))
  expect(asked('getActivityGoodsList').map((call) => call.site)).toEqual(['sh', 'sh'])
  await vi.waitFor(() => expect(parts.spotGoodsList).toHaveLength(12))
  site.value = hz
  list.reload()
  expect([parts.refundGuaranteeList, parts.spotGoodsList]).toEqual([[], []])
  await quiet()
})

test('without its configuration a market is not shown, in whatever order the answers come', async () => {
  const { list, parts, waits } = makeFeed(hz)
  control.delay(CONFIG, 100)
  control.refuse(CONFIG, { msg: '维护中' })
  list.reload()
  await vi.waitFor(() => expect(list.rows).toHaveLength(60))
  expect(list.page?.pageStatus).toBe(1)
  await vi.waitFor(() => expect(list.page?.pageStatus).toBe(-100))
  expect(phone.showToast).toHaveBeenCalledWith('系统:维护中', expect.anything())
  expect([parts.isLoadOver, waits.value]).toEqual([false, false])

  control.refuse(CONFIG, { msg: '维护中' })
  control.delay(GOODS, 100)
  list.reload()
  await vi.waitFor(() => expect(list.rows).toHaveLength(60))
  expect(list.page?.pageStatus).toBe(-100)

  list.page?.clickPageStatusBtnHandler()
  await vi.waitFor(() => expect([list.page?.pageStatus, parts.isLoadOver]).toEqual([1, true]))
  await quiet()
})

test('a market without categories and goods shows what it has', async () => {
  const { list, parts } = makeFeed(hz)
  control.refuse(CONFIG, { status: 1, data: {} })
  control.refuse(GOODS, { status: 1, data: [] })
  list.reload()
  await vi.waitFor(() => expect(list.ended).toBe(true))
  await vi.waitFor(() => expect(parts.advertList).toHaveLength(1))
  expect([list.page?.pageStatus, parts.isLoadOver, parts.subjectList]).toEqual([1, false, []])
  await quiet()
})

test('answers to an older load are dropped, failures too', async () => {
  const { list, parts } = makeFeed(www)
  for (const path of [CONFIG, 'getShopList']) control.delay(path, 400)
  list.reload()
  await vi.waitFor(() => expect(control.requests('getShopList')).toHaveLength(1))
  list.pull()
  await vi.waitFor(() => expect([parts.rankShopList?.length, parts.isLoadOver]).toEqual([30, true]))
  // What the first load is still waiting for.
  control.refuse(CONFIG, { msg: '维护中' })
  control.refuse('getShopList', { status: 1, data: [{ id: 1 }] })
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(parts.rankShopList).toHaveLength(30)
  expect(list.page?.pageStatus).toBe(1)
  expect(phone.showToast).not.toHaveBeenCalled()
  await quiet()
})

test('a notice opens once a day, and one without its picture not at all', async () => {
  const { list, parts } = makeFeed(www)
  list.reload()
  await vi.waitFor(() => expect(parts.showPopupNotice).toBe(true))
  expect(parts.popupNotice).toMatchObject({ width: 620, height: 860, m_href: 'systemDetails?id=12' })
  parts.showPopupNotice = false
  list.pull()
  await quiet()
  expect(parts.showPopupNotice).toBe(false)

  phone.imageInfo.mockRejectedValue(new Error())
  const other = makeFeed(sh)
  other.list.reload()
  await quiet()
  expect(phone.imageInfo).toHaveBeenCalledTimes(2)
  expect(other.parts.showPopupNotice).toBe(false)
})

test.each([[null], [{ m_adv_list: null, activity_list: null, cate_list: null }]])(
  'the configuration %j is read as an empty one, also after a failure',
  async (data) => {
    const { list, parts } = makeFeed(www)
    control.refuse(CONFIG, { msg: '维护中' })
    list.reload()
    await quiet()
    control.refuse(CONFIG, { status: 1, data })
    list.reload()
    await quiet()
    expect(list.page?.pageCode).toBe('success')
    expect(parts.advertList).toHaveLength(1)
    expect(parts.subjectList).toEqual([])
  },
)
