import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import type { GoodsDetails } from '@/project/records/goods'
// The whole road is tested, from the menu to a server.
import { makeServer } from '../../../../server/app'

/**
 * No page is mounted here, so the platform functions that show something or belong to a page are
 * replaced. The ones that are checked are spies, the others do nothing.
 */
const phone = vi.hoisted(() => ({
  showToast: vi.fn(),
  hideToast: () => {},
  showMask: () => {},
  hideMask: () => {},
  openPage: vi.fn(),
  onUnload: () => {},
}))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

const { fetch, control } = makeServer()
const listener = serve({ fetch, port: 0 })
await once(listener, 'listening')
vi.stubEnv('VITE_API_URL', `http://localhost:${(listener.address() as AddressInfo).port}/platform`)

const { storage } = await import('@/platform')
const { $api } = await import('@/project/api')
const { $user } = await import('@/project/user')
const { useMenuActions } = await import('./menuActions')
const { platformRows, tool } = await import('./menuRows')

const TASK = 'addAutoUpGoodsTask'
const REPORT = 'addErrorLog'
/**
 * Without a site code no platform is filtered out, so Taobao is among the rows.
 */
const rows = platformRows({})
/**
 * 快速上款 closes the upload list, so the last row is the one that opens no upload page.
 */
const fastListing = rows.at(-1)!

const toasts = () => phone.showToast.mock.calls.map(([text]) => text as string)
const bodies = (path: string) => control.requests(path).map(({ body }) => body)

/**
 * The goods can be ordered unless a test says otherwise. clearErrorFeedback is handed back so that
 * a test can see when the form is emptied.
 */
function openMenu(goods: Partial<GoodsDetails> = {}) {
  const dataItem = { id: 10001, is_order: 1, ...goods } as GoodsDetails
  const clearErrorFeedback = vi.fn()
  const menus = useMenuActions(
    { goods_id: '10001', dataItem },
    { openCloudDisk: () => {}, clearErrorFeedback },
  )
  menus.showMenusPopup = true
  return { menus, clearErrorFeedback }
}

beforeEach(async () => {
  control.reset()
  for (const key of storage.keys()) storage.remove(key)
  const businessParam = { mobile: '13800138000', password: 'a123456', is_seven: '4', mobile_type: 0 } as const
  const { data } = await $api.user.loginByPassword({ businessParam, captchaVerifyParam: '' })
  await $user.login(data.token)
  // Cleared after the login, so that the counts hold only calls made by the test itself.
  vi.clearAllMocks()
})
afterAll(() => listener.close())

test('goods that can not be ordered are listed nowhere', () => {
  const { menus } = openMenu({ is_order: 0 })
  for (const row of rows) menus.clickMens(1, row)
  const dialogs = phone.openPage.mock.calls.map(([route]) => route as string)
  expect(dialogs).toEqual(rows.map(() => '/pages/common/modal/modal'))
  // The fast listing row was clicked as well, and it too stopped at the dialog before asking for
  // the shops.
  expect(bodies('getShopList')).toEqual([])
})

test('a platform row opens the upload page of its platform', () => {
  const { menus } = openMenu()
  for (const row of rows.slice(0, -1)) menus.clickMens(1, row)
  // The order is that of the menu rows, so a row leading to the wrong platform fails the
  // comparison.
  const pages = ['pdd', 'tb', 'jd', 'dy', 'xhs', 'ks', 'sph']
  expect(phone.openPage.mock.calls).toEqual(
    pages.map((page) => [`/pages/upload/${page}/${page}`, { query: { id: '10001' } }]),
  )
})

test('fast listing sends one task at a time, and stays open with its choice until one was taken', async () => {
  const { menus } = openMenu()
  menus.clickMens(1, fastListing)
  await vi.waitFor(() => expect(menus.showAutoUpload).toBe(true))
  expect(menus.showMenusPopup).toBe(false)
  expect(menus.autoUploadPlatformList.map(({ name }) => name)).toEqual(['淘宝', '抖音', '微信小店'])

  // With no shop chosen nothing is sent; the first of the toasts below tells the user why.
  await menus.submitAutoUpload([], true)
  expect(bodies(TASK)).toEqual([])

  const [shop] = menus.autoUploadPlatformList[0]!.shop_list
  control.refuse(TASK, { msg: '服务繁忙' })
  // Of two submits at once only one gets to the server. It is refused, and the popup stays open
  // for another try.
  await Promise.all([menus.submitAutoUpload([shop!], false), menus.submitAutoUpload([shop!], false)])
  expect(menus.showAutoUpload).toBe(true)

  await menus.submitAutoUpload([shop!], true)
  expect(menus.showAutoUpload).toBe(false)
  const shop_list = [{ pt_id: 2, shop_id: 8201, shop_name: '陈晓的衣橱' }]
  // Two bodies in all: 0 from the refused pair, sent with false, and 1 from the accepted submit,
  // sent with true.
  expect(bodies(TASK)).toEqual([0, 1].map((is_more) => ({ goods_id: '10001', shop_list, is_more })))
  expect(toasts()).toEqual(['请选择要上传的店铺！', '系统:服务繁忙', '任务添加成功！'])
})

test('an error report needs a kind, and is emptied only after it was taken', async () => {
  const { menus, clearErrorFeedback } = openMenu()
  const open = async () => {
    menus.clickMens(0, tool.errorFeedback)
    await vi.waitFor(() => expect(menus.showErrorFeedbackPopup).toBe(true))
  }
  await open()
  await menus.submitErrorFeedback([], '尺码标错了')
  control.refuse(REPORT, { msg: '服务繁忙' })
  // A kind without a message is enough to be sent, as the server's refusal among the toasts shows.
  await menus.submitErrorFeedback(['2'], '')
  expect(menus.showErrorFeedbackPopup).toBe(true)
  expect(clearErrorFeedback).not.toHaveBeenCalled()

  await menus.submitErrorFeedback(['2', '3'], '尺码标错了')
  expect(menus.showErrorFeedbackPopup).toBe(false)
  expect(clearErrorFeedback).toHaveBeenCalledOnce()
  // The last body is compared because the refused report was recorded before it.
  expect(bodies(REPORT).at(-1)).toEqual({
    goods_id: '10001',
    error_types: ['2', '3'],
    error_msg: '尺码标错了',
    captcha: '',
  })
  expect(toasts()).toEqual(['请选择错误内容！', '系统:服务繁忙', '提交成功！'])

  await open()
  // The popup was opened twice, but the kinds of error were asked for only once.
  expect(control.requests('getGoodsLogType')).toHaveLength(1)
})
