// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { Route } from '@/platform'
import { openApp, server } from '@/testing/app'

/** The buttons that delete a row, the call that loads the list, and a text of the row. */
const lists: [Route, string[], string, string?][] = [
  ['/pages/mine/cloudGoods/goodsList/goodsList', ['删除'], 'goods/list'],
  ['/pages/mine/cloudGoods/taskList/taskList', ['删除任务'], 'goods_up_task/list'],
  ['/pages/mine/cloudGoods/cloudGoods', ['详情', '删除库'], 'warehouse/list'],
  ['/pages/mine/cloudWarehouse/goodsList/goodsList', ['删除'], 'mrvUserGoods/getList', '货号:YS103'],
  ['/pages/mine/brand/applyList/applyList', ['删除申请'], 'erpOrderBrandApply/getList'],
]

// The list is requested twice, once on opening and once after the deletion. As the second request
// fails, a count lower by one shows that the page removed the row itself.
test.each(lists)(
  '%s: a deleted row disappears although the refresh fails',
  async (route, buttons, path, near) => {
    const app = await openApp(route)
    const count = app.texts('.zr-card').length
    // Set after the page has opened, so the first load succeeds and only the refresh fails.
    server.fail(path)
    for (const button of buttons) await app.tap(button, { near })
    await app.answer()
    expect([app.sent(path).length, app.texts('.zr-card').length]).toEqual([2, count - 1])
  },
)
