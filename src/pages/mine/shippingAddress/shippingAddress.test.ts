// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { receiverFault } from '@/components/address/receiver'
import { openApp, server, type Screen } from '@/testing/app'
import { addressFrom, matchRegion } from './edit/addressForm'

const BOOK = '/pages/mine/shippingAddress/shippingAddress'
const EDITOR = '/pages/mine/shippingAddress/edit/edit'
const tree = [
  { id: 1, name: '北京市', children: [{ id: 11, name: '北京市', children: [{ id: 111, name: '朝阳区' }] }] },
  { id: 2, name: '广东省', children: [{ id: 21, name: '东莞市' }] },
]

test.each([
  ['北京', '北京市', '朝阳区', [1, 11, 111]],
  ['北京', '北京市', '别处', [1, 11, 0]],
  ['北京', '别处', '朝阳区', [1, 0, 0]],
  ['广东省', '东莞市', '', [2, 21, 0]],
  ['广东省', '别处', '', [2, 22, 221]],
  ['别处', '北京市', '朝阳区', [2, 22, 221]],
])('%s %s %s over an address in 广东 gives the ids %j', (province, city, area, ids) => {
  const before = { province_id: 2, city_id: 22, district_id: 221 }
  const after = { ...before, ...matchRegion(tree, { province, city, area }, before) }
  expect([after.province_id, after.city_id, after.district_id]).toEqual(ids)
})

test('the form tells what it lacks from top to bottom', () => {
  const form = addressFrom('{ broken')
  const faults = Object.entries({
    shipping_name: '张',
    mobile: '1',
    province_id: 1,
    city_id: '2',
    district_id: 3,
    address: '路',
  }).map(([field, value]) => {
    const fault = receiverFault(form)
    Object.assign(form, { [field]: value })
    return fault
  })
  expect([...faults, receiverFault(form)]).toEqual([
    '请输入收件人！',
    '请输入手机号码！',
    '请选择省份！',
    '请选择城市!',
    '请选择区域!',
    '请输入详细地址！',
    '',
  ])
})

async function recognise(app: Screen, text: string): Promise<void> {
  await app.type(/^智能识别参考/, text)
  await app.tap('自动识别')
  await expect.poll(() => app.isMasked()).toBe(false)
}

test('a pasted address is added to the book; other words change nothing', async () => {
  const app = await openApp(BOOK, { real: /shippingAddress/ })
  await app.tap('+ 添加收货地址')
  await recognise(app, '李四 13900001111 广东省广州市天河区沙河大街1号')
  await recognise(app, '今天天气不错 明天再说')
  await app.tap('添加发货地址', { nth: 1 })
  expect(app.toast()).toBe('添加成功！')
  expect(app.text()).toContain('广东省 广州市 天河区 沙河大街1号')
  expect(app.sent('colAddress/add')).toMatchObject([{ shipping_name: '李四', mobile: '13900001111' }])
})

test('a temporary address is saved only on request, and a refusal is told', async () => {
  const item = {
    ...addressFrom(),
    shipping_name: 'A&B#1',
    mobile: ' 139 ',
    province_id: 1,
    city_id: 2,
    district_id: 3,
    address: '100%',
  }
  const reloadDatas = vi.fn()
  const app = await openApp(EDITOR, {
    query: { type: 3, item: JSON.stringify(item) },
    events: { reloadDatas },
  })
  await app.tap('确认时收藏地址')
  server.refuse('colAddress/add', { msg: '地址已满' })
  await app.tap('确定地址')
  expect(app.toast()).toBe('系统:地址已满')
  expect(reloadDatas).not.toHaveBeenCalled()

  await app.tap('确认时收藏地址')
  await app.tap('确定地址')
  expect(app.sent('colAddress/add')).toMatchObject([{ mobile: '139' }])
  expect(reloadDatas.mock.calls).toEqual([[item]])
})

async function openTemporary() {
  const reloadDatas = vi.fn()
  const app = await openApp(EDITOR, { query: { type: 3 }, events: { reloadDatas } })
  await recognise(app, '李四 13900001111 广东省广州市天河区沙河大街1号')
  return { app, reloadDatas }
}

test('a street of another province never stays under the former city', async () => {
  const { app, reloadDatas } = await openTemporary()
  await recognise(app, '王五 13900002222 浙江省乌有市幸福路1号')
  await app.tap('确定地址')
  expect(app.toast()).toBe('请选择城市!')
  expect(reloadDatas).not.toHaveBeenCalled()
})

test('a temporary address that is left while it is being saved does not become the receiver', async () => {
  const { app, reloadDatas } = await openTemporary()
  const release = server.hold('colAddress/add')
  await app.tap('确认时收藏地址')
  await app.tap('确定地址')
  await app.back()
  release()
  await app.settle()
  expect(app.sent('colAddress/add')).toHaveLength(1)
  expect(reloadDatas).not.toHaveBeenCalled()
})

test('the book deletes after a question, and hands a picked address to its opener', async () => {
  const book = await openApp(BOOK)
  await book.tap('删除', { near: '陈晓' })
  await book.answer('确定')
  expect(book.text()).not.toContain('陈晓')

  const selectShippingAddressItem = vi.fn()
  const app = await openApp(BOOK, { query: { type: 1 }, events: { selectShippingAddressItem } })
  expect(app.text()).not.toContain('修改')
  await app.tap('周雨桐')
  expect(selectShippingAddressItem.mock.calls).toMatchObject([[{ city: '成都市' }]])
  expect(app.top().route).not.toContain('shippingAddress')
})
