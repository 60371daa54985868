// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server } from '@/testing/app'

const [ACTIVITY, INFO] = ['/pages/common/activity/activity', 'sellerActivity/getInfo'] as const
const query = { id: 12, site: 'nt' }
const base = { page: '1', limit: '60', sort: '', cat_id: '' }

test.each([
  [{ type: 1, column_code: 'column-menus-1' }, 'getActivityGoodsList', { activity_id: '12' }],
  [{ type: 2, column_param: [] }, 'getGoodsList', {}],
  [{ type: '3', column_param: { sort: 'idBYasc' } }, 'getShopList', { sort: 'idBYasc' }],
])('the activity %j calls %s with %j', async (record, path, fields) => {
  server.reply(INFO, { name: '活动', ...record })
  const app = await openApp(ACTIVITY, { query })
  expect(app.sent(path)).toEqual([{ ...base, ...fields }])
})

test.each([[null], [[]]])('if the reply is %j, the activity is shown as missing', async (record) => {
  server.reply(INFO, record)
  const app = await openApp(ACTIVITY, { query })
  expect(app.text()).toContain('当前页面数据不见了')
})

test('if only the categories fail, a reload does not load the activity again', async () => {
  server.refuse('getCateList', { msg: '忙' })
  const app = await openApp(ACTIVITY, { query })
  await app.wrapper.get('.zr-empty .zr-button').trigger('click')
  await app.settle()
  await app.tap('全部分类')
  expect(app.texts('.goods-menu_line').length).toBeGreaterThan(1)
  expect(app.sent(INFO)).toHaveLength(1)
})
