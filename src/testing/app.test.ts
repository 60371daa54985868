// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { showModal } from '@/common/dialog'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { openApp, server } from './app'

const HOME = 'pages/tabbar/home/home'
const SAVE = 'setUserInfo'

test('a form is filled in and sent; the server delays, refuses and accepts it', async () => {
  const app = await openApp('/pages/account/resetName/resetName')
  expect((await app.field('请输入昵称')).value).toBe('陈晓的小店')
  await app.type('请输入昵称', '晓晓')

  server.refuse(SAVE, { msg: '昵称已被使用' })
  // The tap settles without waiting for held calls, so the mask can be checked while the reply is
  // still pending. The refusal reaches the page only after `release()`, hence the empty toast
  // before it.
  const release = server.hold(SAVE)
  await app.tap('确认修改')
  expect([app.isMasked(), app.toast()]).toEqual([true, ''])
  release()
  await app.settle()
  expect([app.isMasked(), app.toast()]).toEqual([false, '系统:昵称已被使用'])

  await app.type('请输入昵称', '晓晓的新店')
  // A button ignores a second tap for half a second, so the tap is repeated until one gets through
  // and its toast shows. Polling ends at that toast.
  await expect.poll(() => app.tap('确认修改').then(app.toast), { timeout: 5000 }).toBe('修改成功！')
  // Refused calls are logged too. The array must match in length, so an extra call from the
  // repeated taps would fail here.
  expect(app.sent(SAVE)).toMatchObject([{ nickName: '晓晓' }, { nickName: '晓晓的新店' }])
  await app.back()
  expect(app.routes()).toEqual([HOME])
})

test("a call without a reply doesn't disturb the next test", async () => {
  // Never released on purpose: the cleanup after the test has to break this call off, and the next
  // test opens the same goods.
  server.hold('getGoodsInfo')
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  expect(app.text()).not.toContain('加入代发车')
})

test('a visitor has no data of the test before, and must log in', async () => {
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 }, user: false })
  // Calls made while `openApp` prepares the account aren't logged, so 1 is the page's own request.
  expect([$user.loginStatus(), app.sent('getGoodsInfo').length]).toEqual([0, 1])
  await app.tap('加入代发车')
  expect(app.top().route).toBe('pages/account/login/password')
})

test('a list shows its rows, and loads more at its end; a dialog is found above it', async () => {
  const app = await openApp('/pages/tabbar/home/home')
  const cells = () => app.texts('.goods-cell').length
  // Polls until the count is not 0, so `first` is at least 1 and the later comparison can't pass
  // on an empty list.
  const first = await vi.waitUntil(cells)
  await app.reachEnd()
  expect(cells()).toBeGreaterThan(first)

  const success = vi.fn()
  showModal({ content: '还在么？', success })
  expect(await app.answer('取消')).toContain('还在么？')
  // The outer array lists the calls and the inner one the arguments: one call with one result.
  expect(success.mock.calls).toEqual([[{ confirm: false, cancel: true }]])
  expect(app.dialog()).toBe('')
})

test('a picture is uploaded', async () => {
  await openApp('/pages/common/test/test')
  const { data } = await $api.upload.uploadImageToTemp('data:image/png;base64,AQID')
  expect(JSON.stringify(data)).toContain('/api/files/uploads/1.png')
})
