// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server, type Screen } from '@/testing/app'

const LIBRARIES = '/pages/mine/cloudGoods/cloudGoods'
const GOODS = '/pages/mine/cloudGoods/goodsList/goodsList'
const TASKS = '/pages/mine/cloudGoods/taskList/taskList'

test('a new name and share code are visible without loading the list again', async () => {
  const app = await openApp(LIBRARIES)
  await app.tap('详情', { nth: 0 })
  await app.tap('秋冬主推')
  await app.type('输入名称', '春款')
  await app.tap('保存')
  await app.tap('重置分享码')
  await app.answer('确定')
  expect(app.text()).toContain('[自建]春款')
  expect(app.text()).toContain('/cpl/#/products/library/YK101X')
  // A single list request proves that both new values were put into the rows already shown, not
  // fetched again.
  expect(app.sent('warehouse/list')).toHaveLength(1)
})

/**
 * Adds the library by share code. `tapAgain` is used for the submit button because a test may call
 * this twice in quick succession.
 */
async function addShared(app: Screen): Promise<void> {
  await app.tap('新增云商品库')
  await app.tap(/通过分享码添加/)
  await app.type('请输入', 'HZ5T7Q')
  await app.tapAgain('提交')
}

test('a library shared by others is added by its share code, and removed without deleting it', async () => {
  const app = await openApp(LIBRARIES, { user: '13800138001' })
  await addShared(app)
  await app.tap('详情')
  await app.tap('删除库')
  await app.answer('确定')
  // The request carries `wh_id` and goes to the removal by library, which takes the shared library
  // out of this user's list.
  expect(app.sent('del_by_wh_id')).toEqual([{ wh_id: 4 }])
  expect(app.text()).toContain('暂无云商品!')
})

test('a library that was removed without a reply closes its sheet, which stays closed when it is added again', async () => {
  const app = await openApp(LIBRARIES, { user: '13800138001' })
  await addShared(app)
  await app.tap('详情')
  // The server carries out the removal but its reply is lost, so the page has to find out by
  // itself that the library is gone.
  server.lose('del_by_wh_id')
  await app.tap('删除库')
  await app.answer('确定')
  await app.answer('知道了')
  expect(app.text()).toContain('暂无云商品!')
  await addShared(app)
  // The library that comes back must not reopen the sheet that was showing it before. The sheet
  // appears again after the tap on 详情.
  expect(app.text()).not.toContain('删除库')
  await app.tap('详情')
  expect(app.text()).toContain('删除库')
})

test('marking and syncing send different ids of the goods', async () => {
  const app = await openApp(GOODS, { query: { library: 1 } })
  for (const button of ['标记', '同步商品图片']) {
    await app.tap(button, { nth: 0 })
    await app.answer('确定')
  }
  // For the same row, marking sends 1001 as a single `goods_id`, while syncing sends 10001 in a
  // list. Mixing up the two ids would address the wrong goods.
  expect(app.sent('goods_action/mark')).toEqual([{ goods_id: 1001, wh_id: 1 }])
  expect(app.sent('sync_goods_image')).toEqual([{ goods_ids: [10001], wh_ids: [1] }])
})

test('after a deletion the other selected goods stay selected, and each gets a task per shop', async () => {
  const app = await openApp(GOODS, { query: { library: 1 } })
  // Loads more rows first, so that the selection goes beyond the first page of 20 and 22 goods are
  // left after the deletion.
  await app.reachEnd()
  await app.tap('全选')
  await app.tap('删除', { nth: 0 })
  await app.answer('确定')
  await app.tap('批量上传')
  expect(app.text()).toContain('22个商品')
  // `open` leaves out the shops of this platform when it fills the sheet.
  expect(app.text()).not.toContain('拼多多')
  await app.tap('创建任务')
  const [{ params }] = app.sent('goods_up_task/create') as { params: { shop_id: number }[] }[]
  // Tasks are grouped by shop: the first 22 entries are the 22 goods for one shop. More than 22
  // entries in all show that further shops follow.
  expect(new Set(params.slice(0, 22).map((task) => task.shop_id)).size).toBe(1)
  expect(params.length).toBeGreaterThan(22)
  await app.answer('确定')
  expect(app.routes().at(-1)).toContain('taskList')
})

test('deleted goods get no tasks, even if reloading the list fails', async () => {
  const app = await openApp(GOODS, { query: { library: 1 } })
  await app.tap('全选')
  // Set up after the goods have loaded, so it hits the reload that follows the deletion. The first
  // page holds 20 goods, and 19 must remain selected without help from a fresh list.
  server.fail('api/goods/list')
  await app.tap('删除', { nth: 0 })
  await app.answer('确定')
  await app.tap('批量上传')
  expect(app.text()).toContain('19个商品')
})

const UNANSWERED = '未收到服务器回复，可能已提交成功，请先核对后再试！'

test('after marking without a reply, the button shows the state that the server has', async () => {
  const app = await openApp(GOODS, { query: { library: 1 } })
  const marks = () => app.texts('.zr-button').filter((text) => text.endsWith('标记'))
  expect(marks()[0]).toBe('标记')
  server.lose('goods_action/mark')
  // Both the reply to the mark and the following reload fail, so the page can't know the state of
  // the button.
  server.fail('api/goods/list')
  await app.tap('标记', { nth: 0 })
  await app.answer('确定')
  expect(app.toasts()).toEqual(['网络不可用'])
  expect(await app.answer('知道了')).toContain(UNANSWERED)
  // While the state is unknown, no mark button is shown at all, instead of one with the old label.
  expect(marks()).toEqual([])

  // The button of the empty list loads the goods again. The mark did reach the server, hence 取消标记
  // now.
  await app.wrapper.find('.zr-empty button').trigger('click')
  await app.settle()
  expect(marks()[0]).toBe('取消标记')
})

test('a new mark is visible even if reloading the list fails', async () => {
  const app = await openApp(GOODS, { query: { library: 1 } })
  server.fail('api/goods/list')
  await app.tap('标记', { nth: 0 })
  await app.answer('确定')
  // The success toast comes first, then the failed reload. The new label must therefore come from
  // the accepted action itself.
  expect(app.toasts()).toEqual(['操作成功！', '网络不可用'])
  expect(app.texts('.zr-button').find((text) => text.endsWith('标记'))).toBe('取消标记')
})

test('creating tasks without a reply leads to the task list, and asks before sending again', async () => {
  const app = await openApp(GOODS, { query: { library: 1 } })
  const select = (nth: number) => app.wrapper.findAll('[role=checkbox]')[nth].trigger('click')
  await select(0)
  await app.tap('批量上传')
  server.lose('goods_up_task/create')
  await app.tap('创建任务')
  expect(await app.answer('知道了')).toContain(UNANSWERED)
  await app.tapAgain('创建任务')
  await app.answer('取消')
  // Cancelling the question about a second submission must not send anything, so the count stays
  // at one.
  expect(app.sent('goods_up_task/create')).toHaveLength(1)

  // The second submission loses its reply too. This time the button 查看任务, which comes from
  // `whereToCheck`, opens the task list.
  server.lose('goods_up_task/create')
  await app.tapAgain('创建任务')
  await app.answer('再次提交')
  await app.answer('查看任务')
  expect(app.routes().at(-1)).toContain('taskList')

  await app.back()
  await app.tap('取消')
  // Selects one goods item more than before. The tasks differ from the unanswered ones, so they
  // are sent without the question.
  await select(0)
  await select(1)
  await app.tapAgain('批量上传')
  await app.tapAgain('创建任务')
  expect(await app.answer('取消')).toContain('批量创建任务成功')

  // Deselects the first item, which leaves a different selection from the one just created. The
  // question appears here because its task is among those still unanswered.
  await select(0)
  await app.tapAgain('批量上传')
  await app.tapAgain('创建任务')
  expect(app.dialog()).toContain('确定要再次提交吗？')
})

test('a toast tells about tasks that are created after their page has closed', async () => {
  const app = await openApp(GOODS, { query: { library: 1 } })
  await app.tapInTurn('全选', '批量上传')
  // Holds the reply so that both the sheet's page and the goods list can be left before the tasks
  // are created.
  const release = server.hold('goods_up_task/create')
  await app.tap('创建任务')
  await app.back()
  await app.back()
  release()
  await app.settle()
  // With the page closed, `onSuccess` shows a toast in place of its question, and no further page
  // opens.
  expect([app.routes().length, app.toast()]).toEqual([1, '创建任务成功'])
})

test('a library created without a reply appears in the list, and asks before sending again', async () => {
  const app = await openApp(LIBRARIES)
  await app.tap('新增云商品库')
  await app.type('请输入', '春款')
  server.lose('warehouse/create')
  await app.tap('提交')
  await app.answer('知道了')
  // The library exists on the server although the reply was lost, and the list shows it. Sending
  // the same name again therefore has to be confirmed first.
  expect(app.text()).toContain('[自建]春款')
  await app.tapAgain('提交')
  await app.answer('取消')
  expect(app.sent('warehouse/create')).toHaveLength(1)

  await app.tapInTurn('取消', '新增云商品库')
  await app.type('请输入', '夏款')
  await app.tapAgain('提交')
  // A different name is not a repetition, so it is sent at once and no dialog is left open.
  expect([app.dialog(), app.toast()]).toEqual(['', '添加成功！'])
})

test('a library of the query that is not in the options filters the list until it is cleared', async () => {
  const app = await openApp(GOODS, { query: { library: 77 } })
  expect(app.text()).toContain('暂无云商品!')
  await app.tap('清除')
  // The id 77 has no option, yet it filters the list. After clearing, `params` is empty and
  // `wh_id` is missing from the request, not sent as empty.
  expect(app.sent('api/goods/list').at(-1)).toEqual({ page: 1, limit: 20, site_id: 1 })
})

test('failed tasks can be reset, waiting ones deleted', async () => {
  const app = await openApp(TASKS)
  for (const button of ['删除任务', '重置任务']) {
    await app.tap(button)
    await app.answer('确定')
  }
  // Each button sends the id of its own task, as a list with one entry.
  expect(app.sent('goods_up_task/delete')).toEqual([{ task_ids: [1] }])
  expect(app.sent('reset_status')).toEqual([{ task_ids: [2] }])
  expect(app.text()).not.toContain('商品主图不符合平台要求')
})

test('confirming the site reloads the goods and clears the selection', async () => {
  const app = await openApp(GOODS)
  await app.tapInTurn('全选', '站点:', '确定', '批量上传')
  // The two list requests are the first load and the reload after confirming the site. The toast
  // proves that the selection made before is gone.
  expect([app.sent('api/goods/list').length, app.toast()]).toEqual([2, '请选择要上传的商品！'])
})

test('the filter sends 0 as a value, and leaves out "全部"', async () => {
  const app = await openApp(TASKS)
  await app.tapInTurn('筛选', '状态:', '创建成功', '确定')
  await app.tap('确定')
  await app.tap('筛选')
  await app.tap('重置')
  // `slice(1)` skips the first load. Status 0 is falsy but must be sent, while after the reset the
  // key is absent.
  expect(app.sent('goods_up_task/list').slice(1)).toEqual([
    { page: 1, limit: 60, status: 0 },
    { page: 1, limit: 60 },
  ])
})
