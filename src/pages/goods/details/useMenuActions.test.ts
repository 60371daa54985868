// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { useAction } from '@/composables/useAction'
import type { GoodsDetails } from '@/project/records/goods'
import { server } from '@/testing/app'
import { openPart } from '@/testing/part'
import { platformRows } from './menuRows'
import { useMenuActions } from './useMenuActions'

const TASK = 'addAutoUpGoodsTask'
const REPORT = 'addErrorLog'
const platforms = platformRows({}).map(({ title }) => title)

async function openMenu(goods: Partial<GoodsDetails> = {}) {
  const dataItem = { id: 10001, is_order: 1, ...goods } as GoodsDetails
  const { app, part: menus } = await openPart(() =>
    useMenuActions({ goods_id: '10001', dataItem, menuActions: useAction() }),
  )
  void menus.openMenu()
  await app.settle()
  return { menus, app }
}

test('goods that can not be ordered are listed nowhere', async () => {
  const { app } = await openMenu({ is_order: 0 })
  for (const platform of platforms) {
    await app.tap(platform)
    expect(app.routes().slice(2)).toEqual(['pages/common/modal/modal'])
    await app.back()
  }
  expect(app.sent('getShopList')).toEqual([])
})

test('a platform row opens the upload page of its platform over the menu, which stays open', async () => {
  const { app } = await openMenu()
  for (const [index, page] of ['pdd', 'tb', 'jd', 'dy', 'xhs', 'ks', 'sph'].entries()) {
    await app.tap(platforms[index]!)
    expect(app.top()).toEqual({ route: `pages/upload/${page}/${page}`, query: { id: '10001' } })
    await app.back()
  }
})

test('the menu opens again with the platforms of the web site', async () => {
  const { menus, app } = await openMenu()
  await app.tapInTurn('更多', '关 闭')
  void menus.openMenu()
  await app.settle()
  await app.tap('返回')
  expect(app.text()).toContain('拼多多')
})

test('fast listing sends one task at a time, and stays open with its choice until the server takes one', async () => {
  const { menus, app } = await openMenu()
  await app.tap('快速上款')
  expect(app.text()).not.toContain('返回首页')
  expect(app.texts('h3')).toEqual(['淘宝', '抖音', '微信小店'])

  // The default shops are ticked.
  await app.tapInTurn('陈晓的衣橱', '晓晓穿搭', '确认上款')
  expect(app.sent(TASK)).toEqual([])

  await app.tap('陈晓的衣橱')
  server.refuse(TASK, { msg: '服务繁忙' })
  await app.tapAgain('确认上款')
  await app.tap('确认上款')
  await app.tap('允许重复上款')
  await app.tapAgain('确认上款')
  expect(app.text()).not.toContain('确认上款')
  const shop_list = [{ pt_id: 2, shop_id: 8201, shop_name: '陈晓的衣橱' }]
  expect(app.sent(TASK)).toEqual([0, 1].map((is_more) => ({ goods_id: '10001', shop_list, is_more })))
  expect(app.toasts()).toEqual(['请选择要上传的店铺！', '系统:服务繁忙', '任务添加成功！'])

  void menus.openMenu()
  await app.tapInTurn('快速上款', '确认上款')
  expect(app.sent(TASK).at(-1)).toMatchObject({
    shop_list: [{ shop_id: 8201 }, { shop_id: 8401 }],
    is_more: 1,
  })
})

test('a fast listing that got no reply leads to the upload tasks, and asks before one of its shops gets the goods again', async () => {
  const { menus, app } = await openMenu()
  await app.tap('快速上款')
  server.lose(TASK)
  await app.tap('确认上款')
  await app.answer('查看上款任务')
  expect(app.top().route).toBe('pages/mine/upload/index')

  await app.back()
  await app.tap('取消')
  void menus.openMenu()
  await app.tapInTurn('快速上款', '陈晓的衣橱', '允许重复上款', '确认上款')
  expect(app.dialog()).toContain('确定要再次提交吗？')
})

test('an error report needs a type, and is emptied only after the server has taken it', async () => {
  const { menus, app } = await openMenu()
  await app.tap('错误反馈')
  await app.type('请描述错误信息~', '尺码标错了')
  await app.tap('确认提交')
  const [, first, second] = app.texts('.type')
  await app.tap(first!)
  server.refuse(REPORT, { msg: '服务繁忙' })
  await app.tapAgain('确认提交')
  expect(app.texts('[aria-checked=true]')).toEqual([first])

  await app.tap(second!)
  await app.tapAgain('确认提交')
  expect(app.text()).not.toContain('确认提交')
  expect(app.sent(REPORT).at(-1)).toEqual({
    goods_id: '10001',
    error_types: ['2', '3'],
    error_msg: '尺码标错了',
    captcha: '',
  })
  expect(app.toasts()).toEqual(['请选择错误内容！', '系统:服务繁忙', '提交成功！'])

  void menus.openMenu()
  await app.tap('错误反馈')
  expect(server.requests('getGoodsLogType')).toHaveLength(1)
  expect(app.texts('[aria-checked=true]')).toEqual([])
  expect((await app.field('请描述错误信息~')).value).toBe('')
})

test('fast listing works while the types of errors are loading, and the error report opens over it', async () => {
  const { menus, app } = await openMenu()
  const release = server.hold('getGoodsLogType')
  await app.tap('错误反馈')
  void menus.openMenu()
  await app.tapInTurn('快速上款', '确认上款')
  expect(app.toasts()).toEqual(['任务添加成功！'])

  void menus.openMenu()
  await app.tap('快速上款')
  release()
  await app.settle()
  expect(app.text()).toContain('确认上款')
  expect(app.text()).toContain('商品错误反馈')
})

test('the error report opens over the cloud disk if its types load slowly', async () => {
  const { menus, app } = await openMenu({ cloud_disk: 'https://pan.example/s/1' })
  const release = server.hold('getGoodsLogType')
  await app.tap('错误反馈')
  void menus.openCloudDisk()
  await app.settle()
  release()
  await app.settle()
  expect(app.text()).toContain('云盘地址')
  expect(app.text()).toContain('商品错误反馈')
})
