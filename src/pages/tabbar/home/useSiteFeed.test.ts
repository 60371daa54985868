// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'
import { server, settle } from '@/testing/app'
import { openPart } from '@/testing/part'
import { requestFirstGoods, requestFirstParts } from './homeRequests'
import { useSiteFeed } from './useSiteFeed'

const phone = vi.hoisted(() => ({ afterPaint: async () => {}, imageInfo: vi.fn() }))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

const CONFIG = 'getIndexCache'
const GOODS = 'getTjGoodsList'
const [www, hz, sh] = [
  [1, 'www'],
  [2, 'hz'],
  [5, 'sh'],
].map(([site_id, site_code]) => ({ site_id, site_code }) as SiteItem)

async function makeFeed(market: SiteItem) {
  const site = shallowRef(market)
  const { app, part: feed } = await openPart(() => useSiteFeed(() => site.value), {
    user: false,
    markets: false,
  })
  return { site, app, ...feed }
}
const requestsFor = (path: string) =>
  server.requests(path).map(({ query, headers }) => ({ ...query, site: headers.site }))

beforeEach(() => void phone.imageInfo.mockReset().mockResolvedValue({ width: 620, height: 860 }))

test('the first load requests all parts of a site, and the next page only goods', async () => {
  const { list, parts } = await makeFeed(www)
  expect(server.requests()).toEqual([])
  list.reload()
  await vi.waitFor(() => expect(parts.subjectList.filter(({ show }) => show)).toHaveLength(6))
  expect(requestsFor('getShopList')).toContainEqual({
    site: 'www',
    page: '1',
    limit: '30',
    sort: 'scope_sortBYasc',
    is_scope: '1',
  })
  expect(requestsFor('getGoodsList')).toContainEqual({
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

  await settle()
  const before = server.requests().length
  list.more()
  await vi.waitFor(() => expect(list.loading).toBe(''))
  expect(server.requests()).toHaveLength(before + 1)
  expect(requestsFor(GOODS).at(-1)).toEqual({ site: 'www', page: '2', limit: '60' })
})

test('goods requested in advance are used once, and only for their own site', async () => {
  const goodsOf = async (market: SiteItem) => {
    const { list } = await makeFeed(market)
    list.reload()
    await vi.waitFor(() => expect(list.rows).toHaveLength(60))
    return requestsFor(GOODS).map(({ site }) => site)
  }
  requestFirstGoods()
  expect(await goodsOf(www)).toEqual(['www'])
  expect(await goodsOf(www)).toEqual(['www', 'www'])
  requestFirstGoods()
  expect(await goodsOf(hz)).toEqual(['www', 'www', 'www', 'hz'])
})

test('parts requested in advance are shown, a toast tells their failure, and a reload requests them again', async () => {
  $user.changeCurrentSite(sh)
  server.refuse(CONFIG, { msg: '维护中' })
  requestFirstGoods()
  requestFirstParts()
  await settle()
  const early = server.requests().length

  const { list, parts, app } = await makeFeed(sh)
  expect(app.toasts()).toEqual([])
  list.reload()
  await settle()
  expect(server.requests()).toHaveLength(early)
  expect(parts.refundGuaranteeList).not.toHaveLength(0)
  expect(app.toasts()).toContain('系统:维护中')
  expect(list.page?.pageCode).toBe('system_err')

  list.reload()
  await vi.waitFor(() => expect(parts.isLoadOver).toBe(true))
  expect(requestsFor(CONFIG)).toHaveLength(2)
})

test('goods requested in advance are shown even if the configuration does not arrive', async () => {
  $user.changeCurrentSite(sh)
  server.hold(CONFIG)
  requestFirstGoods()
  requestFirstParts()
  const { list } = await makeFeed(sh)
  list.reload()
  await vi.waitFor(() => expect(list.rows).toHaveLength(60), 2000)
})

test('if another site is shown first than expected, its parts are requested once', async () => {
  requestFirstGoods()
  $user.changeCurrentSite(hz)
  requestFirstParts()
  const { list, parts } = await makeFeed(hz)
  list.reload()
  await vi.waitFor(() => expect(parts.isLoadOver).toBe(true))
  expect(requestsFor(CONFIG)).toHaveLength(1)
})

test('when the site changes, columns that the new site does not have disappear', async () => {
  // The user may have changed to another site before the replies arrive.
  $user.changeCurrentSite(hz)
  const { list, parts, site } = await makeFeed(sh)
  list.reload()
  await vi.waitFor(() => expect(parts.refundGuaranteeList).toHaveLength(12))
  await vi.waitFor(() => expect(parts.subjectList.every(({ show }) => show)).toBe(true))
  expect(requestsFor('getActivityGoodsList').map((call) => call.site)).toEqual(['sh', 'sh'])
  await vi.waitFor(() => expect(parts.spotGoodsList).toHaveLength(12))
  site.value = hz
  list.reload()
  expect([parts.refundGuaranteeList, parts.spotGoodsList]).toEqual([[], []])
})

test('if the configuration fails, the failure panel is shown, whichever reply arrives first', async () => {
  const { list, parts, isWaiting, app } = await makeFeed(hz)
  server.delay(CONFIG, 100)
  server.refuse(CONFIG, { msg: '维护中' })
  list.reload()
  await vi.waitFor(() => expect(list.rows).toHaveLength(60))
  expect(list.page?.pageStatus).toBe(1)
  await vi.waitFor(() => expect(list.page?.pageStatus).toBe(-100))
  expect(app.toasts()).toContain('系统:维护中')
  expect([parts.isLoadOver, isWaiting.value]).toEqual([false, false])

  server.refuse(CONFIG, { msg: '维护中' })
  server.delay(GOODS, 100)
  list.reload()
  await vi.waitFor(() => expect(list.rows).toHaveLength(60))
  expect(list.page?.pageStatus).toBe(-100)

  list.page?.clickPageStatusBtnHandler()
  await vi.waitFor(() => expect([list.page?.pageStatus, parts.isLoadOver]).toEqual([1, true]))
})

test('a site without categories and goods still shows its adverts', async () => {
  const { list, parts } = await makeFeed(hz)
  server.refuse(CONFIG, { status: 1, data: {} })
  server.refuse(GOODS, { status: 1, data: [] })
  list.reload()
  await vi.waitFor(() => expect(list.ended).toBe(true))
  await vi.waitFor(() => expect(parts.advertList).toHaveLength(1))
  expect([list.page?.pageStatus, parts.isLoadOver, parts.subjectList]).toEqual([1, false, []])
})

test('replies to an older load are ignored, and so are its failures', async () => {
  const { list, parts, app } = await makeFeed(www)
  const releases = [CONFIG, 'getShopList'].map((path) => server.hold(path))
  server.refuse(CONFIG, { msg: '维护中' })
  server.reply('getShopList', [{ id: 1 }])
  list.reload()
  await vi.waitFor(() => expect(server.requests('getShopList')).toHaveLength(1))
  list.pull()
  await vi.waitFor(() => expect([parts.rankShopList?.length, parts.isLoadOver]).toEqual([30, true]))
  for (const release of releases) release()
  await settle()
  expect(parts.rankShopList).toHaveLength(30)
  expect(list.page?.pageStatus).toBe(1)
  expect(app.toasts()).toEqual([])
})

test('a notice is shown once a day, and not at all if its picture fails to load', async () => {
  const { list, parts } = await makeFeed(www)
  list.reload()
  await vi.waitFor(() => expect(parts.showPopupNotice).toBe(true))
  expect(parts.popupNotice).toMatchObject({ width: 620, height: 860, m_href: 'systemDetails?id=12' })
  parts.showPopupNotice = false
  list.pull()
  await settle()
  expect(parts.showPopupNotice).toBe(false)

  phone.imageInfo.mockRejectedValue(new Error())
  const other = await makeFeed(sh)
  other.list.reload()
  await settle()
  expect(phone.imageInfo).toHaveBeenCalledTimes(2)
  expect(other.parts.showPopupNotice).toBe(false)
})

test.each([[null], [{ m_adv_list: null, activity_list: null, cate_list: null }]])(
  'the configuration %j is read as an empty one, also after a failure',
  async (data) => {
    const { list, parts } = await makeFeed(www)
    server.refuse(CONFIG, { msg: '维护中' })
    list.reload()
    await settle()
    server.refuse(CONFIG, { status: 1, data })
    list.reload()
    await settle()
    expect(list.page?.pageCode).toBe('success')
    expect(parts.advertList).toHaveLength(1)
    expect(parts.subjectList).toEqual([])
  },
)
