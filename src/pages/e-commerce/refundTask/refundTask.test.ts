// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { hideAllMasks } from '@/platform/pages/mask'
import { openApp, server } from '@/testing/app'
import { choosePhotos } from '@/testing/choosers'

const openList = () => openApp('/pages/e-commerce/refundTask/refundTask', { real: /refundTask/ })
const openTask = (id: number) => openApp('/pages/e-commerce/refundTask/details/details', { query: { id } })

test('a new task is added once and shows in the list, also when the back key closes the dialog', async () => {
  const app = await openList()
  await app.tap('+ 添加售后任务')
  await app.tap('其他')
  // The spaces around the number are deliberate: the request below must carry it without them.
  await app.type('请输入快递单号', ' SF100200 ')
  await app.type('请输入要回复的内容', '请查件')
  await app.tap('提交')
  expect(app.dialog()).toContain('您已添加售后任务成功')
  // Goes back instead of answering the dialog. The list must show the new task all the same, as
  // its first card, and only one request may have been sent.
  await app.back()
  expect(app.sent('returnTask/add')).toEqual([{ task_type: 2, courier_no: 'SF100200', task_desrc: '请查件' }])
  expect(app.texts('.zr-card')[0]).toMatch(/SF100200.*待处理/)
})

// Each row names the button, the toast and the state that the card shows afterwards. The button
// has to vanish from the card, as a task can be ended only once.
test.each([
  ['售后关闭', '取消成功！', '已关闭'],
  ['售后完成', '售后已完成！', '已处理'],
])('%s ends a task', async (button, toast, state) => {
  const app = await openList()
  await app.tap(button, { nth: 0 })
  await app.answer('确定')
  expect([app.toast(), app.isMasked()]).toEqual([toast, false])
  expect(app.texts('.zr-card')[0]).toContain(state)
  expect(app.texts('.zr-card')[0]).not.toContain(button)
})

test('while pictures of a reply are uploaded the mask stays; one that failed is left out', async () => {
  const app = await openTask(902)
  expect(app.text()).not.toContain('填写订单号')
  await app.tap('添加回复')
  await app.tap('添加图片')
  // All three uploads are under way before the first reply comes, and one of them fails. The mask
  // has to stay until the last has ended.
  const release = server.hold('saveKfTmpFile')
  server.fail('saveKfTmpFile')
  await choosePhotos('a.png', 'b.png', 'c.png')
  expect([app.sent('saveKfTmpFile').length, app.isMasked()]).toEqual([3, true])
  release()
  await app.settle()
  // The toast counts the failed pictures. The reply can still be sent, with the two that were
  // uploaded.
  expect([app.isMasked(), app.toasts()]).toEqual([false, ['1张图片上传失败：网络异常']])

  await app.type('请输入回复内容~', '见图')
  await app.tap('确定')
  // The id was passed to the page as the number 902 but is sent as text.
  expect(app.sent('addLog')).toEqual([
    { id: '902', content: '见图', image_list: [expect.any(String), expect.any(String)] },
  ])
  expect(app.texts('.zr-table')[0]).toContain('见图')
})

test('a reply is not sent before all its pictures are uploaded, even if the mask has ended', async () => {
  const app = await openTask(902)
  await app.tap('添加回复')
  await app.type('请输入回复内容~', '见图')
  await app.tap('添加图片')
  const release = server.hold('saveKfTmpFile')
  await choosePhotos('a.png')
  // Takes the mask away while the upload is still held, so the button can be tapped. The dialog
  // itself has to know that a picture is missing.
  hideAllMasks()
  await app.tap('确定')
  expect([app.toast(), app.sent('addLog')]).toEqual(['图片上传中，请稍候！', []])

  release()
  await app.settle()
  // Taps the button again until a reply has been sent. While there is none the poll gets
  // undefined, which doesn't match, so it goes on for up to 5 seconds.
  await expect
    .poll(async () => app.sent('addLog')[0] ?? (await app.tap('确定')), { timeout: 5000 })
    .toMatchObject({ image_list: [expect.any(String)] })
})

test('an empty order number is not sent, and the dialog stays', async () => {
  const app = await openTask(905)
  await app.tap('填写订单号')
  await app.tap('确定')
  // The number is checked before anything is sent, and the dialog stays open so that the user can
  // fill it in.
  expect([app.toast(), app.sent('setOrderId')]).toEqual(['订单号不能为空！', []])
  expect(app.dialog()).toContain('设置订单号')
})

test('the dialog for the order number starts with the present one', async () => {
  const app = await openTask(904)
  await app.tap('填写订单号')
  // The field holds the task's present number, and typing replaces it. The card then shows the new
  // one.
  expect(await app.field('请输入平台订单号')).toHaveProperty('value', '861204573920181054')
  await app.type('请输入平台订单号', 'TB20260001')
  await app.tap('确定')
  expect(app.texts('.zr-card')[0]).toContain('TB20260001')
})
