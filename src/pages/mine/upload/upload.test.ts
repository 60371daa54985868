// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import { openApp, server } from '@/testing/app'

const RECORDS = '/pages/mine/upload/record/record'
const TASKS = '/pages/mine/upload/task/task'
const DETAILS = '/pages/mine/upload/record/details/details'
const query = { platform: 1, type: 1 }
const PASSWORD = '请输入登录密码~'

test('the pages of Tmall are opened with its shop type', async () => {
  const app = await openApp('/pages/mine/upload/index')
  await app.tap('上传记录', { nth: 2 })
  expect(app.top().query).toEqual({ platform: '2', type: '2' })
})

test.each([RECORDS, TASKS] as const)('%s: unknown shop type', async (route) => {
  const app = await openApp(route, { query: { platform: 2, type: 3 } })
  expect(app.sent('shop/getList')).toEqual([])
})

test.each([RECORDS, TASKS] as const)('%s: a message tells that the user has no shop', async (route) => {
  const app = await openApp(route, { query: { platform: 12, type: 1 }, user: '13800138001' })
  expect(app.wrapper.find('.zr-list__empty').exists()).toBe(true)
  expect(await app.answer('退出页面')).toContain('”平台上货“')
})

test.each([RECORDS, TASKS] as const)('%s: after a failure the panel loads the shops again', async (route) => {
  server.refuse('shop/getList', { msg: '繁忙' })
  const app = await openApp(route, { query })
  await app.wrapper.find('.zr-empty button').trigger('click')
  await app.settle()
  expect(app.text()).toContain('货号:')
})

test('a tap on a card marks its notice as read, a tap on its remark button does not', async () => {
  const app = await openApp(RECORDS, { query })
  await app.tap('修改备注', { nth: 0 })
  await app.type('请输入内容', '补图')
  await app.tap('确定')
  expect(app.text()).toContain('补图')
  expect(app.sent('delNotification')).toEqual([])
  await app.tap('上传时间:', { nth: 0 })
  expect(app.sent('delNotification')).toEqual([{ id: 9001, pt_id: 1, shop_id: 11 }])
  expect(app.wrapper.findAll('.record__notice')).toHaveLength(1)
})

test('several goods are taken off sale, without those that are off already, and failures are listed', async () => {
  const app = await openApp(RECORDS, { query })
  await app.tap('全选')
  await app.tap('批量下架平台商品')
  await app.type(PASSWORD, 'a123456')
  await app.tap('确定')
  expect(app.sent('downGoods')).toEqual([{ pt_id: 1, user_password: 'a123456', ids: '9001,8906,8905' }])
  expect(app.text()).toContain('商品正在参加平台活动')
  await app.tap('完成')
  await app.tap('批量下架平台商品')
  expect(app.toast()).toBe('未检测到需要下架的平台商品！')
})

test('goods that were taken off sale are not sent again if the list fails to load', async () => {
  const app = await openApp(RECORDS, { query })
  await app.tap('全选')
  await app.tap('批量下架平台商品')
  await app.type(PASSWORD, 'a123456')
  server.fail('getUpList')
  await app.tap('确定')
  await app.tap('完成')
  await app.tap('批量下架平台商品')
  expect(app.toast()).toBe('未检测到需要下架的平台商品！')
})

test('records stay selected while others are taken off sale, and in their places while goods are being listed', async () => {
  const app = await openApp(RECORDS, { query })
  const ticks = () =>
    app.wrapper.findAll('.record [role=checkbox]').map((box) => box.attributes('aria-checked') === 'true')
  await app.wrapper.findAll('.record [role=checkbox]')[1].trigger('click')
  const before = ticks()
  appEvents.emit('goodsListed')
  await app.settle()
  expect(app.sent('getUpList')).toHaveLength(1)
  await app.tap('下架平台商品', { nth: 0 })
  await app.type(PASSWORD, 'a123456')
  await app.tap('确定')
  expect(app.sent('getUpList')).toHaveLength(2)
  expect(ticks()).toEqual(before)
})

test('without a reply the list shows which goods were taken off sale', async () => {
  const app = await openApp(RECORDS, { query })
  await app.tap('全选')
  await app.tap('批量下架平台商品')
  await app.type(PASSWORD, 'a123456')
  server.lose('downGoods')
  await app.tap('确定')
  expect(await app.answer('知道了')).toContain('可能已提交成功')
  expect(app.texts('.record').filter((text) => text.includes('平台在售中'))).toHaveLength(1)
})

test.each([
  ['批量下架平台商品', 0, '1个商品未能下架，请到上传记录查看'],
  ['下架平台商品', 0, '下架成功1个，失败0个'],
])('%s shows its result also if the user has left the page', async (button, nth, text) => {
  const app = await openApp(RECORDS, { query })
  await app.tap('全选')
  await app.tap(button, { nth })
  await app.type(PASSWORD, 'a123456')
  const release = server.hold('downGoods')
  await app.tap('确定')
  await app.back()
  await app.back()
  release()
  await app.settle()
  expect([app.routes().length, app.toast()]).toEqual([1, text])
})

test('only goods that wait to be taken off sale can be processed', async () => {
  const app = await openApp(RECORDS, { query })
  await app.tap('全选')
  await app.tap('批量设为已处理')
  await app.tap('下架该平台商品')
  await app.tap('确定')
  expect(app.sent('dealAction')).toEqual([{ pt_id: 1, id: '8906', action: 2 }])
  expect(app.text()).toContain('已处理下架')
})

test('a record whose goods were taken off sale on another page is updated in the list', async () => {
  const app = await openApp(RECORDS, { query })
  appEvents.emit('updataPlatformGoodsDownshelfNotification', '9001')
  await app.settle()
  expect(app.texts('.record')[0]).toContain('平台已下架')
  expect(app.sent('getUpList')).toHaveLength(1)
})

test.each([
  [9001, 'a123456', 1, [[9001]]],
  [8905, 'a123456', 1, []],
  [9001, 'a1234', 0, []],
])(
  'the details of %i with the password %s: the other pages are informed only after a success',
  async (id, password, requests, told) => {
    const app = await openApp(DETAILS, { query: { id, pt: 1 } })
    const heard = vi.fn()
    const off = appEvents.on('updataPlatformGoodsDownshelfNotification', heard)
    await app.tap('下架平台商品')
    await app.type(PASSWORD, password)
    await app.tap('确定')
    off()
    expect(app.sent('downGoods')).toHaveLength(requests)
    expect(heard.mock.calls).toEqual(told)
  },
)

test('the task log starts with all shops and shows a quick upload first', async () => {
  const app = await openApp(TASKS, {
    query,
    async before() {
      const [shop] = (await $api.upload.loadUploadShopList({ pt_id: 1 })).data
      await $api.upload.addAutoUploadTask({ goods_id: 10001, shop_list: [shop], is_more: 0 })
    },
  })
  expect(app.sent('upGoodsLog')).toEqual([{ shop_id: '', page: '1', limit: '60' }])
  expect(app.texts('.zr-card')[0]).toMatch(/上传完成.*手动添加/)
  expect(app.text()).toContain('失败原因: 店铺没有可用的运费模板')
})

test('tasks are shown also if the reply has no total', async () => {
  server.reply('upGoodsLog', { data: [{ shop_name: '云裳小店', goods_info: null }] })
  const app = await openApp(TASKS, { query })
  expect(app.text()).toContain('云裳小店')
  expect(app.text()).not.toContain('列表为空')
})
