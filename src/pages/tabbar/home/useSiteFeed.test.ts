// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'
import { server, settle } from '@/testing/app'
import { openPart } from '@/testing/part'
import { askFirstGoods, askFirstParts } from './homeRequests'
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
const asked = (path: string) =>
  server.requests(path).map(({ query, headers }) => ({ ...query, site: headers.site }))

beforeEach(() => void phone.imageInfo.mockReset().mockResolvedValue({ width: 620, height: 860 }))

test('one load asks for all parts of a market, the next page for goods alone', async () => {
  const { list, parts } = await makeFeed(www)
  expect(server.requests()).toEqual([])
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

  await settle()
  const before = server.requests().length
  list.more()
  await vi.waitFor(() => expect(list.loading).toBe(''))
  expect(server.requests()).toHaveLength(before + 1)
  expect(asked(GOODS).at(-1)).toEqual({ site: 'www', page: '2', limit: '60' })
})

test('goods asked for in advance are taken once, and only for their own market', async () => {
  const goodsOf = async (market: SiteItem) => {
    const { list } = await makeFeed(market)
    list.reload()
    await vi.waitFor(() => expect(list.rows).toHaveLength(60))
    return asked(GOODS).map(({ site }) => site)
  }
  askFirstGoods()
  expect(await goodsOf(www)).toEqual(['www'])
  expect(await goodsOf(www)).toEqual(['www', 'www'])
  askFirstGoods()
  expect(await goodsOf(hz)).toEqual(['www', 'www', 'www', 'hz'])
})

test('parts asked for in advance fill the home, their failure is told, and a reload asks anew', async () => {
  $user.changeCurrentSite(sh)
  server.refuse(CONFIG, { msg: '维护中' })
  askFirstGoods()
  askFirstParts()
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
  expect(asked(CONFIG)).toHaveLength(2)
})

test('goods asked for in advance come without a configuration that hangs', async () => {
  $user.changeCurrentSite(sh)
  server.hold(CONFIG)
  askFirstGoods()
  askFirstParts()
  const { list } = await makeFeed(sh)
  list.reload()
  await vi.waitFor(() => expect(list.rows).toHaveLength(60), 2000)
})

test('a first market that turns out to be another one is asked for its parts once', async () => {
  askFirstGoods()
  $user.changeCurrentSite(hz)
  askFirstParts()
  const { list, parts } = await makeFeed(hz)
  list.reload()
  await vi.waitFor(() => expect(parts.isLoadOver).toBe(true))
  expect(asked(CONFIG)).toHaveLength(1)
})

test('a feed that is handed another market loses the columns which that one lacks', async () => {
  // Somebody may have gone on to the next market before the answers come.
  $user.changeCurrentSite(hz)
  const { list, parts, site } = await makeFeed(sh)
  list.reload()
  await vi.waitFor(() => expect(parts.refundGuaranteeList).toHaveLength(12))
  await vi.waitFor(() => expect(parts.subjectList.every(({ show }) => show)).toBe(true))
  expect(asked('getActivityGoodsList').map((call) => call.site)).toEqual(['sh', 'sh'])
  await vi.waitFor(() => expect(parts.spotGoodsList).toHaveLength(12))
  site.value = hz
  list.reload()
  expect([parts.refundGuaranteeList, parts.spotGoodsList]).toEqual([[], []])
})

test('without its configuration a market is not shown, in whatever order the answers come', async () => {
  const { list, parts, waits, app } = await makeFeed(hz)
  server.delay(CONFIG, 100)
  server.refuse(CONFIG, { msg: '维护中' })
  list.reload()
  await vi.waitFor(() => expect(list.rows).toHaveLength(60))
  expect(list.page?.pageStatus).toBe(1)
  await vi.waitFor(() => expect(list.page?.pageStatus).toBe(-100))
  expect(app.toasts()).toContain('系统:维护中')
  expect([parts.isLoadOver, waits.value]).toEqual([false, false])

  server.refuse(CONFIG, { msg: '维护中' })
  server.delay(GOODS, 100)
  list.reload()
  await vi.waitFor(() => expect(list.rows).toHaveLength(60))
  expect(list.page?.pageStatus).toBe(-100)

  list.page?.clickPageStatusBtnHandler()
  await vi.waitFor(() => expect([list.page?.pageStatus, parts.isLoadOver]).toEqual([1, true]))
})

test('a market without categories and goods shows what it has', async () => {
  const { list, parts } = await makeFeed(hz)
  server.refuse(CONFIG, { status: 1, data: {} })
  server.refuse(GOODS, { status: 1, data: [] })
  list.reload()
  await vi.waitFor(() => expect(list.ended).toBe(true))
  await vi.waitFor(() => expect(parts.advertList).toHaveLength(1))
  expect([list.page?.pageStatus, parts.isLoadOver, parts.subjectList]).toEqual([1, false, []])
})

test('answers to an older load are dropped, failures too', async () => {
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

test('a notice opens once a day, and one without its picture not at all', async () => {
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
