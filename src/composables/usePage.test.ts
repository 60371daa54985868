// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { showModal } from '@/common/dialog'
import { showMessage } from '@/common/feedback'
import { appEvents, onAppEvent } from '@/platform'
import { callForegroundHooks } from '@/platform/pages/hooks'
import { router } from '@/project/router'
import { open, openApp } from '@/testing/app'
import { usePage, type Page } from './usePage'

const HOME = 'pages/tabbar/home/home'
const LOWER = 'pages/account/setter/setter'
const UPPER = 'pages/account/resetName/resetName'
const OTHER = 'pages/account/resetEmail/resetEmail'

/** Two pages over the home tab. */
async function openTwo(setUp: () => void = () => {}) {
  const pages: Page[] = []
  const view = defineComponent(() => {
    pages.push(usePage())
    setUp()
    return () => h('p')
  })
  const app = await openApp(`/${LOWER}`, { views: { [LOWER]: view, [UPPER]: view } })
  await open(`/${UPPER}`)
  return { app, lower: pages[0], upper: pages[1] }
}

test('dialogs open one after another, and each returns how it was closed', async () => {
  const { app, upper } = await openTwo()
  const results = Promise.all(['一', '二', '三'].map((content) => upper.confirm({ content })))
  expect(await app.answer('取消')).toContain('一')
  expect(app.dialog()).toContain('二')
  await app.back()
  expect(await app.answer('确定')).toContain('三')
  expect(await results).toEqual(['cancel', 'dismissed', 'confirm'])
  expect(app.routes()).toEqual([HOME, LOWER, UPPER])
})

test('a dialog whose answer closes the page closes it once, and the waiting dialogs with it', async () => {
  const { app, upper } = await openTwo()
  const leave = (content: string) => upper.alert({ content }).then(() => upper.close())
  const both = Promise.all([leave('一'), leave('二')])
  await app.answer()
  await both
  expect(await upper.confirm({ content: '三' })).toBe('dismissed')
  await app.settle()
  expect(app.routes()).toEqual([HOME, LOWER])
})

test('a page that closes below its dialog closes the dialog too', async () => {
  const { app, upper } = await openTwo()
  const result = upper.confirm({ content: '一' })
  upper.close()
  expect(await result).toBe('dismissed')
  expect(app.routes()).toEqual([HOME, LOWER])
})

test('the dialog of a covered page waits until the page is on top, and does not delay other dialogs', async () => {
  const { app, lower, upper } = await openTwo()
  void lower.alert({ content: '下面' })
  void upper.alert({ content: '上面' })
  expect(await app.answer()).toContain('上面')
  expect(app.dialog()).toBe('')
  await app.back()
  expect(app.dialog()).toContain('下面')
})

test.each([
  [undefined, '100% & <b>"安全"</b>确定'],
  [true, '100% & "安全"确定'],
])('with html %s a dialog shows %s', async (html, text) => {
  const { app, upper } = await openTwo()
  void upper.alert({ content: '100% & <b>"安全"</b>', html })
  await app.settle()
  await expect.poll(app.dialog).toBe(text)
})

test('showModal waits for other dialogs too, and calls nothing after the back key', async () => {
  const { app } = await openTwo()
  const success = vi.fn()
  showModal({ content: '一', success })
  showModal({ content: '二', success })
  await app.settle()
  expect(app.dialog()).toContain('一')
  await app.back()
  await app.answer()
  expect(success.mock.calls).toEqual([[{ confirm: true, cancel: false }]])
})

test('a closed page opens and closes no other page, but still calls back', async () => {
  const { app, upper } = await openTwo()
  await app.back()
  const tell = vi.fn()
  upper.close()
  upper.replace(`/${OTHER}`)
  upper.navigateTo(router.ZRShopCartPage)
  upper.closeThen(tell)
  expect(tell).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(tell).toHaveBeenCalledOnce())
  expect(app.routes()).toEqual([HOME, LOWER])
})

test('a covered page closes and replaces itself, not the page on top', async () => {
  const { app, lower, upper } = await openTwo()
  lower.replace(`/${OTHER}`)
  await app.settle()
  expect(app.routes()).toEqual([HOME, OTHER, UPPER])
  expect(app.wrapper.findAll('.page').map((page) => page.attributes('data-route'))).toEqual(app.routes())
  await open(`/${LOWER}`)
  upper.close({ pages: Infinity })
  expect(app.routes()).toEqual([HOME, LOWER])
})

test('a mask shows only over its page, and disappears with it', async () => {
  const { app, lower, upper } = await openTwo()
  lower.showLoading()
  expect(app.isMasked()).toBe(false)
  upper.showLoading()
  upper.showLoading()
  lower.hideLoading()
  expect(app.isMasked()).toBe(true)
  upper.hideLoading()
  expect(app.isMasked()).toBe(false)

  upper.showLoading()
  void upper.alert({ content: '一' })
  await app.answer()
  expect(app.isMasked()).toBe(true)
  await app.back()
  upper.showLoading()
  expect(app.isMasked()).toBe(false)

  lower.showLoading()
  upper.hideLoading()
  expect(app.isMasked()).toBe(true)
  callForegroundHooks(true)
  expect(app.isMasked()).toBe(false)
})

test('each new mask and toast gets its full time', async () => {
  const { app, upper } = await openTwo()
  vi.useFakeTimers()
  const after = (ms: number) => (vi.advanceTimersByTime(ms), [app.isMasked(), app.toast()])
  upper.showLoading()
  upper.hideLoading()
  after(19000)
  showMessage('一')
  after(1000)
  upper.showLoading()
  showMessage('二')
  expect([after(1499), after(1), after(23499), after(1)]).toEqual([
    [true, '二'],
    [true, ''],
    [true, ''],
    [false, ''],
  ])
})

test('a page receives app events while it is covered, but not after it has closed', async () => {
  const heard = vi.fn()
  const { upper } = await openTwo(() => onAppEvent(['updateNotice', 'collectionGoodsUpdate'], heard))
  appEvents.emit('updateNotice')
  expect(heard).toHaveBeenCalledTimes(2)
  upper.close()
  appEvents.emit('collectionGoodsUpdate')
  expect(heard).toHaveBeenCalledTimes(3)
})
