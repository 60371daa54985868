/*
 * Tests what `$user` keeps between pages and app starts: sites, categories, regions, the browsing
 * history, the search picture, records handed over and muted prompts. The storage is emptied
 * before each test, but `store` is not reset, so its contents outlive a test. Spies stand in for
 * the server, mocks for the phone's picture functions, and fake timers move the clock to the
 * limits of each cache.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { storageKey } from '@/common/config'
import { appEvents, storage } from '@/platform'
import { $api } from '../api'
import { http } from '../api/http'
import type { GoodsItem } from '../records/goods'
import type { CategoryNode, SiteItem } from '../records/site'
import { store } from '../store'
import { $user } from '.'

/**
 * Each result has its own text, so a test can tell whether a picture was read unchanged or drawn
 * anew.
 */
const phone = vi.hoisted(() => ({
  fileToBase64: vi.fn(async () => 'read'),
  imageInfo: vi.fn(async () => ({ width: 1600, height: 800 })),
  drawImage: vi.fn(async () => 'drawn'),
}))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

/**
 * Without an id, the character code of the letter is used: A is 65, B 66, C 67 and D 68. The
 * lookups by id below rely on this.
 */
const site = (site_code: string, site_id: number | string = site_code.charCodeAt(0)) =>
  ({ site_id, site_code }) as SiteItem
const codes = (sites: SiteItem[] | undefined) => sites?.map(({ site_code }) => site_code).join('')
const reply = <T>(data: T) => ({ status: 1, msg: '', data })

beforeEach(() => {
  for (const key of storage.keys()) storage.remove(key)
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test("new site groups keep the sites in the user's order, and his current site", () => {
  expect($user.getSites()).toBeUndefined()
  $user.saveSiteGroups([{ id: 1, site: [site('A'), site('B'), site('C')] }])
  expect([codes($user.getSites()), $user.currentSite()?.site_code]).toEqual(['ABC', 'A'])

  // The saved order is A, B, C and the new groups bring C, D, A. A and C keep their old order, B
  // drops out, and D is added at the end: ACD. A is recognised although its id is now the text
  // "65" instead of the number 65.
  $user.saveSiteGroups([
    { id: 1, site: [site('C'), site('D'), site('A', '65')] },
    { id: 2, site: [] },
  ])
  expect(codes($user.getSites())).toBe('ACD')
  expect($user.getSiteById('67')).toMatchObject({ site_code: 'C' })
  expect($user.getSiteById(1)).toEqual({})

  const told = vi.fn()
  appEvents.on('updateSites', told)
  $user.updateSites([site('D'), site('A')])
  expect([codes($user.getSites()), codes(told.mock.lastCall?.[0])]).toEqual(['DA', 'DA'])
  // The user's own list is down to two sites, but the groups from the server stay whole, even the
  // one without sites.
  expect($user.getSiteGroups()?.data).toHaveLength(2)
})

test('only a site record changes the current site', () => {
  const told = vi.fn()
  appEvents.on('changeCurrentSite', told)
  $user.changeCurrentSite(site('B'))
  $user.changeCurrentSite(undefined)
  // An unknown id yields an empty record, not undefined. Both are ignored, so B stays current and
  // the event was emitted only once.
  $user.changeCurrentSite($user.getSiteById(99))
  expect([$user.currentSite()?.site_code, told.mock.calls.length]).toEqual(['B', 1])
})

test('site groups are fresh for two hours', () => {
  vi.useFakeTimers()
  expect($user.isLoadOver()).toBe(false)
  $user.saveSiteGroups([{ id: 1, site: [site('A')] }])
  // 7199 seconds is one second short of two hours. At exactly 7200 the groups are no longer fresh.
  vi.advanceTimersByTime(7199000)
  expect($user.isLoadOver()).toBe(true)
  vi.advanceTimersByTime(1000)
  expect($user.isLoadOver()).toBe(false)
})

test('categories are loaded again after six hours, and used on if that fails', async () => {
  vi.useFakeTimers()
  const tree = (title: string) => [{ id: 1, title }] as CategoryNode[]
  const load = vi.spyOn($api.base, 'loadSiteCategory').mockResolvedValueOnce(reply(tree('一')))
  const title = async () => (await $user.loadCategory('gz'))[0]?.title
  expect([await title(), await title(), load.mock.calls.length]).toEqual(['一', '一', 1])

  // Without the third argument, a save doesn't replace categories that are still stored and fresh;
  // with true it does.
  $user.saveCategroy(tree('二'), 'gz')
  expect(await title()).toBe('一')
  $user.saveCategroy(tree('二'), 'gz', true)
  expect(await title()).toBe('二')

  vi.advanceTimersByTime(6 * 3600 * 1000)
  // The stored tree is out of date, but better than none. The failure doesn't make it fresh again:
  // the next call asks the server once more and gets the new tree.
  load.mockRejectedValueOnce({ status: -10000 })
  expect(await title()).toBe('二')
  load.mockResolvedValueOnce(reply(tree('三')))
  expect(await title()).toBe('三')
  // Trees are kept for each site, so "yw" has nothing to fall back on and the caller gets the
  // rejection unchanged.
  load.mockRejectedValueOnce({ status: -10000 })
  await expect($user.loadCategory('yw')).rejects.toEqual({ status: -10000 })
})

test('the region tree is loaded only once, and its records become lists', async () => {
  const district = { id: 111, name: '越秀区', type: 3 }
  // Here `children` is a record by id, while the province below has an array. Both must end as
  // arrays. A province without children gets an empty one, a district none.
  const city = { id: 11, name: '广州市', type: 2, children: { 111: district } }
  const load = vi.spyOn(http, 'request').mockResolvedValue(
    reply({
      2: { id: 2, name: '浙江省', type: 1 },
      1: { id: 1, name: '广东省', type: 1, children: [city] },
    }),
  )
  // The second call starts before the first has its reply, so the two must share one request.
  const [first, second] = await Promise.all([$user.loadAddressRegion(), $user.loadAddressRegion()])
  expect(first).toEqual([
    { id: 1, name: '广东省', type: 1, children: [{ ...city, children: [district] }] },
    { id: 2, name: '浙江省', type: 1, children: [] },
  ])
  expect([second, load.mock.calls.length]).toEqual([first, 1])
})

test('the browsing history holds the last twenty goods, each once', async () => {
  expect(await $user.getHistoryGoods()).toEqual({ data: [] })
  const goods = (id: number) =>
    ({ id, title: `货${id}`, shop_info: { shop_name: '小店' }, sku_list: [] }) as unknown as GoodsItem
  for (let id = 1; id <= 21; id++) $user.saveHistoryGoods(goods(id))
  // After 21 saves the list runs from 21 down to 2, as 1 was pushed out. Saving 5 again moves it
  // to the front without a second copy, so 2 is still the last of twenty.
  $user.saveHistoryGoods(goods(5))
  vi.spyOn(console, 'error').mockReturnValue()
  // A record without its shop and SKUs must leave the history as it was, without throwing.
  $user.saveHistoryGoods({ id: 30 } as GoodsItem)
  const { data } = await $user.getHistoryGoods()
  expect([data.length, data[0], data[1]?.id, data.at(-1)?.id]).toMatchObject([
    20,
    { id: 5, title: '货5', shop_name: '小店' },
    21,
    2,
  ])
})

// A picture that comes with its data is used whatever its size. Otherwise 1 MiB, 1048576 bytes, is
// the largest file read unchanged; one byte more and it is drawn smaller.
test.each([
  [{ path: 'p', base64: 'cropped', size: 9e9 }, 'cropped'],
  [{ path: 'p', size: 1024 * 1024 }, 'read'],
  [{ path: 'p', size: 1024 * 1024 + 1 }, 'drawn'],
])('the picture %o is searched as %s', async (file, base64Data) => {
  await $user.saveSearchSameImage(file)
  expect($user.getSearchSameImage()).toEqual({ url: 'p', base64Data })
  if (base64Data === 'drawn')
    expect(phone.drawImage).toHaveBeenCalledWith({ path: 'p', type: 'image/png', width: 400, height: 200 })
  expect(store.state.searchImageData.base64Data).toBe(base64Data)
})

test('records are handed over under their type, and removed by saving an empty one', async () => {
  await $user.saveTempDatas([1], 'orderDetails')
  expect([$user.getTempDatas('brand'), $user.getTempDatas()]).toEqual([
    undefined,
    { type: 'orderDetails', data: [1] },
  ])

  // Different types share a place: what is saved under 8 is read with 0, and what is saved under 4
  // with 1, as number or text. Emptying one place must not touch the other.
  await $user.saveSubmitOrderContent([{ from: '手工' }], 8)
  await $user.saveSubmitOrderContent([{ from: '抖音' }], '4')
  expect([$user.getSubmitOrderContent('0'), $user.getSubmitOrderContent(1)]).toEqual([
    [{ from: '手工' }],
    [{ from: '抖音' }],
  ])
  await $user.saveSubmitOrderContent([], 8)
  expect([$user.getSubmitOrderContent(0), $user.getSubmitOrderContent(1)]).toEqual([
    undefined,
    [{ from: '抖音' }],
  ])

  await $user.savePaymentOrderContent([7])
  expect($user.getPaymentOrderContent()).toEqual({ list: [7], payment_amount: 0 })
  await $user.saveOrderGoodsItem(7, { id: 1 })
  expect($user.getOrderGoodsItem(7)).toEqual({ id: 1 })
  await $user.saveOrderGoodsItem(7, {})
  expect($user.getOrderGoodsItem(7)).toBeUndefined()
  await expect($user.saveOrderGoodsItem('', { id: 1 })).rejects.toThrow()
})

test('a muted prompt is shown again after its time', () => {
  vi.useFakeTimers()
  expect($user.getCacheTime('loss')).toBe(false)
  $user.saveCacheTime('loss', 259200)
  $user.saveCacheTime('brand', 86400)
  // The times are in seconds. After 259199 of them "loss" is muted for one more second, while
  // "brand" ended at 86400. At exactly 259200 the prompt may show again.
  vi.advanceTimersByTime(259199000)
  expect([$user.getCacheTime('loss'), $user.getCacheTime('brand')]).toEqual([true, false])
  vi.advanceTimersByTime(1000)
  expect($user.getCacheTime('loss')).toBe(false)
})

test('a site list is stored without its null entries, and one without sites not at all', () => {
  const save = (site: unknown) => $user.saveSiteGroups([{ id: 1, site: site as SiteItem[] }])
  save({ 1: null, 2: site('A'), 3: {}, 4: site('B') })
  expect([codes($user.getSites()), $user.currentSite()?.site_code]).toEqual(['AB', 'A'])
  expect(storage.get(storageKey('siteGroups'))).toMatchObject({ data: [{ site: [site('A'), site('B')] }] })

  vi.spyOn(console, 'error').mockReturnValue()
  // With no site left after the null is dropped, nothing is saved and the former list AB stays.
  save([null])
  expect(codes($user.getSites())).toBe('AB')
})

test('a null entry that an older version has stored is skipped', () => {
  // Written straight to the storage, because `saveSiteGroups` would drop the null. The long past
  // `outtime` doesn't stop the lookup.
  storage.set(storageKey('siteGroups'), { outtime: 1, data: [{ id: 1, site: [null, site('A')] }] })
  expect($user.getSiteById(65)).toMatchObject(site('A'))
})

// Each row has a storage key, its getter and what the getter returns when nothing usable is
// stored. Many getters are passed without their object, so they must work without `this`.
test.each<[string, () => unknown, unknown]>([
  ['token', $user.getToken, ''],
  ['user', $user.getUser, undefined],
  ['user_wallet', $user.getUserWallet, undefined],
  ['siteGroups', $user.getSites, undefined],
  ['siteItem', $user.currentSite, undefined],
  ['searchHistory_goods', () => $user.getSearchHistory(0), []],
  ['history_goods', $user.getHistoryGoods, { data: [] }],
  ['orderMenus', $user.loadOrderMenus, []],
  ['temp_datas', $user.getTempDatas, undefined],
  ['temp_goodsDetails', $user.getGoodsDetails, undefined],
  ['submitOrder_mrv', () => $user.getSubmitOrderContent(0), undefined],
  ['paymentOrder', $user.getPaymentOrderContent, undefined],
  ['temp_dropShippingOrder_orderItem', $user.getDropShippingOrderItemContent, undefined],
  ['temp_dropShippingOrder_goods', $user.getDropShippingOrderGoodsContent, undefined],
  ['platform_shop', $user.getPlatformShopContent, undefined],
])('a stored %s of the wrong shape counts as missing', async (name, get, absent) => {
  // Every getter meets every value, so a check for null or for an array alone isn't enough.
  // `await` is for `getHistoryGoods`; plain results pass through it unchanged.
  for (const value of [null, true, [], [null], { other: { a: 1 } }, { list: [7], data: null }]) {
    storage.set(storageKey(name), value)
    expect(await get()).toEqual(absent)
  }
})
