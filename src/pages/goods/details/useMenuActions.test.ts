// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import type { GoodsDetails } from '@/project/records/goods'
import { server } from '@/testing/app'
import { openPart } from '@/testing/part'
import { platformRows, tool } from './menuRows'
import { useMenuActions } from './useMenuActions'

const TASK = 'addAutoUpGoodsTask'
const REPORT = 'addErrorLog'
const rows = platformRows({})
const fastListing = rows.at(-1)!

async function openMenu(goods: Partial<GoodsDetails> = {}) {
  const dataItem = { id: 10001, is_order: 1, ...goods } as GoodsDetails
  const clearErrorFeedback = vi.fn()
  const { app, part: menus } = await openPart(() =>
    useMenuActions({ goods_id: '10001', dataItem }, { openCloudDisk: () => {}, clearErrorFeedback }),
  )
  menus.showMenusPopup = true
  return { menus, app, clearErrorFeedback }
}

test('goods that can not be ordered are listed nowhere', async () => {
  const { menus, app } = await openMenu({ is_order: 0 })
  for (const row of rows) {
    menus.clickMens(1, row)
    await app.settle()
    expect(app.routes().slice(2)).toEqual(['pages/common/modal/modal'])
    await app.back()
  }
  expect(app.sent('getShopList')).toEqual([])
})

test('a platform row opens the upload page of its platform', async () => {
  const { menus, app } = await openMenu()
  for (const [index, page] of ['pdd', 'tb', 'jd', 'dy', 'xhs', 'ks', 'sph'].entries()) {
    menus.clickMens(1, rows[index]!)
    await app.settle()
    expect(app.top()).toEqual({ route: `pages/upload/${page}/${page}`, query: { id: '10001' } })
    await app.back()
  }
})

test('fast listing sends one task at a time, and stays open with its choice until one was taken', async () => {
  const { menus, app } = await openMenu()
  menus.clickMens(1, fastListing)
  await vi.waitFor(() => expect(menus.showAutoUpload).toBe(true))
  expect(menus.showMenusPopup).toBe(false)
  expect(menus.autoUploadPlatformList.map(({ name }) => name)).toEqual(['淘宝', '抖音', '微信小店'])

  await menus.submitAutoUpload([], true)
  expect(app.sent(TASK)).toEqual([])

  const [shop] = menus.autoUploadPlatformList[0]!.shop_list
  server.refuse(TASK, { msg: '服务繁忙' })
  await Promise.all([menus.submitAutoUpload([shop!], false), menus.submitAutoUpload([shop!], false)])
  expect(menus.showAutoUpload).toBe(true)

  await menus.submitAutoUpload([shop!], true)
  expect(menus.showAutoUpload).toBe(false)
  const shop_list = [{ pt_id: 2, shop_id: 8201, shop_name: '陈晓的衣橱' }]
  expect(app.sent(TASK)).toEqual([0, 1].map((is_more) => ({ goods_id: '10001', shop_list, is_more })))
  expect(app.toasts()).toEqual(['请选择要上传的店铺！', '系统:服务繁忙', '任务添加成功！'])
})

test('a fast listing that got no reply leads to the upload tasks', async () => {
  const { menus, app } = await openMenu()
  menus.clickMens(1, fastListing)
  await vi.waitFor(() => expect(menus.showAutoUpload).toBe(true))
  server.lose(TASK)
  void menus.submitAutoUpload([menus.autoUploadPlatformList[0]!.shop_list[0]!], true)
  await app.answer('查看上款任务')
  expect(app.top().route).toBe('pages/mine/upload/index')
})

test('an error report needs a kind, and is emptied only after it was taken', async () => {
  const { menus, app, clearErrorFeedback } = await openMenu()
  const open = async () => {
    menus.clickMens(0, tool.errorFeedback)
    await vi.waitFor(() => expect(menus.showErrorFeedbackPopup).toBe(true))
  }
  await open()
  await menus.submitErrorFeedback([], '尺码标错了')
  server.refuse(REPORT, { msg: '服务繁忙' })
  await menus.submitErrorFeedback(['2'], '')
  expect(menus.showErrorFeedbackPopup).toBe(true)
  expect(clearErrorFeedback).not.toHaveBeenCalled()

  await menus.submitErrorFeedback(['2', '3'], '尺码标错了')
  expect(menus.showErrorFeedbackPopup).toBe(false)
  expect(clearErrorFeedback).toHaveBeenCalledOnce()
  expect(app.sent(REPORT).at(-1)).toEqual({
    goods_id: '10001',
    error_types: ['2', '3'],
    error_msg: '尺码标错了',
    captcha: '',
  })
  expect(app.toasts()).toEqual(['请选择错误内容！', '系统:服务繁忙', '提交成功！'])

  await open()
  expect(server.requests('getGoodsLogType')).toHaveLength(1)
})
