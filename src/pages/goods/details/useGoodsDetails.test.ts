// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { appEvents } from '@/platform'
import { $user } from '@/project/user'
import { logIn, open as openPage, openApp, server, type Screen } from '@/testing/app'
import { useGoodsDetails, type GoodsPage } from './useGoodsDetails'

const ROUTE = '/pages/goods/details/details'
const GOODS = 'getGoodsInfo'

let newest: GoodsPage
let app: Screen

const Page = defineComponent(() => {
  newest = useGoodsDetails()
  return () => null
})

async function open(query: Record<string, string | number>): Promise<GoodsPage> {
  await openPage(ROUTE, { query })
  return newest
}
const loaded = (page: GoodsPage) =>
  vi.waitFor(() => expect([page.isPictureDrawn, page.isLoadOver]).toEqual([true, true]))

beforeEach(async () => {
  app = await openApp('/pages/common/test/test', { user: false, views: { [ROUTE]: Page } })
})

test('without an id nothing is requested, and the page shows a data error', async () => {
  const page = await open({})
  await logIn()
  expect(page.page.pageCode).toBe('data_err')
  expect(server.requests(GOODS)).toEqual([])
})

test('a query without a site takes that of the goods, and goods without stock enter the history as off the shelf', async () => {
  const page = await open({ id: 50003 })
  await loaded(page)
  expect(page.site_code).toBe('sh')
  expect(page.dataItem?.xj_time).toBeGreaterThan(0)
  const { data } = await $user.getHistoryGoods()
  expect(data).toMatchObject([{ id: 50003, xj_time: page.dataItem?.xj_time }])

  page.page.reloadDatas()
  await app.settle()
  expect(server.requests(GOODS).map(({ headers }) => headers.site)).toEqual(['www', 'sh'])
})

test.each([false, true])('the reply to an older load is ignored (refused: %s)', async (isRefused) => {
  const page = await open({ id: 10001 })
  if (isRefused) server.refuse(GOODS, { msg: '服务繁忙' })
  const release = server.hold(GOODS)
  page.page.reloadDatas()
  await app.settle()
  page.page.reloadDatas()
  await app.settle()
  const { dataItem } = page
  release()
  await app.settle()
  expect(app.sent(GOODS)).toHaveLength(3)
  expect(page.dataItem).toBe(dataItem)
  expect([page.isLoadOver, app.toasts()]).toEqual([true, []])
})

test('after a login every open page loads its goods again, and a closed one does not', async () => {
  const [first, second, third] = [
    await open({ id: 10014 }),
    await open({ id: 10001 }),
    await open({ id: 10002 }),
  ]
  await Promise.all([first!, second!, third!].map(loaded))
  expect(first!.dataItem?.price).toBe('登录后查看')
  await app.back()
  const before = [second!.dataItem, third!.dataItem]
  await logIn()
  await vi.waitFor(() => expect(Number(first!.dataItem?.price)).toBeGreaterThan(0))
  await vi.waitFor(() => expect(second!.dataItem).not.toBe(before[0]))
  expect(second!.dataItem?.id).toBe(10001)
  expect(server.requests(GOODS)).toHaveLength(5)
  expect(third!.dataItem).toBe(before[1])
})

test('a failed load shows the failure panel, whose button loads again', async () => {
  server.fail(GOODS)
  const page = await open({ id: 10001 })
  await vi.waitFor(() => expect(page.page.pageCode).toBe('network_err'))
  expect(app.toasts()).toEqual(['网络不可用'])
  expect(page.isLoadOver).toBe(false)
  page.page.clickPageStatusBtnHandler()
  await loaded(page)
  expect(page.page.pageCode).toBe('success')
})

test('a page that is closed while it loads leaves no mask and shows no toast', async () => {
  const release = server.hold(GOODS)
  server.fail(GOODS)
  const page = await open({ id: 10001 })
  expect(app.isMasked()).toBe(true)
  await app.back()
  expect(app.isMasked()).toBe(false)
  release()
  await app.settle()
  expect([page.isLoadOver, app.toasts()]).toEqual([false, []])
})

test('two taps change the favourite once, and a refused change leaves it as it was', async () => {
  await logIn()
  const heard = vi.fn()
  const off = appEvents.on('collectionGoodsUpdate', heard)
  const page = await open({ id: 10001 })
  await loaded(page)
  const before = page.dataItem!.is_colGoods
  const path = before ? 'delColGoods' : 'collectGoods'
  server.refuse(path, { msg: '服务繁忙' })
  await page.toggleCollection()
  expect(page.dataItem?.is_colGoods).toBe(before)

  await Promise.all([page.toggleCollection(), page.toggleCollection()])
  expect(page.dataItem?.is_colGoods).toBe(1 - before)
  await page.toggleCollection()
  expect(page.dataItem?.is_colGoods).toBe(before)
  expect(heard).toHaveBeenCalledTimes(2)
  expect(server.requests('ColGoods').length + server.requests('collectGoods').length).toBe(3)
  const texts = ['已收藏！', '取消收藏成功！']
  expect(app.toasts()).toEqual(['系统:服务繁忙', ...(before ? texts.reverse() : texts)])
  off()
})
