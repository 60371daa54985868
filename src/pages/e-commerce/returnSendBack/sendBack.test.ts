// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { hideAllMasks } from '@/platform'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'
import { balance, pickAddress } from '@/testing/demo'

type App = Awaited<ReturnType<typeof openApp>>

const LIST = '/pages/e-commerce/returnSendBack/returnSendBack'
const EDITOR = '/pages/e-commerce/returnSendBack/edit/edit'
const STOCK = '/pages/e-commerce/returnStocking/returnStocking'
const real = /e-commerce/

const fee = (app: App) => app.texts('[data-test=fee]')[0]

async function check(app: App, serial: number) {
  await app.type('请输入快递单号', ` YT770000000${serial} `)
  await app.tap('检测快递单号')
}

async function openWithFee(serial = 1, reloadDatas = vi.fn()) {
  const app = await openApp(EDITOR, { events: { reloadDatas } })
  await check(app, serial)
  await pickAddress(app, '使用收藏地址簿', '陈晓')
  await app.tap('获取寄回费用')
  return app
}

test.each<[string, boolean, (app: App) => Promise<unknown>]>([
  ['another name', true, (app) => app.type('请输入收件人', '陈小')],
  ['another street', true, (app) => app.type('请输入详细地址', '天河路1号')],
  [
    'another receiver in the same region',
    true,
    (app) => pickAddress(app, '使用收藏地址簿', '陈晓', { mobile: '13900000000' }),
  ],
  ['the same parcel after a failed check', true, (app) => check(app, 9).then(() => check(app, 1))],
  ['the same courier', true, (app) => app.tapInTurn('寄回快递:', '确定')],
  ['another courier', false, (app) => app.tapInTurn('寄回快递:', '圆通快递', '确定')],
  ['another region', false, (app) => pickAddress(app, '使用收藏地址簿', '林婉清')],
  ['another parcel at the same site', false, (app) => check(app, 4)],
  ['another way and back', false, (app) => app.tapInTurn('销毁', '寄回')],
])('after %s the fee stays: %s', async (_, stays, change) => {
  const app = await openWithFee()
  await change(app)
  expect(fee(app)).toBe(stays ? '5.5 元' : '-- 元')
})

test('a fee that arrives after another parcel was checked is dropped', async () => {
  const app = await openApp(EDITOR)
  await check(app, 1)
  await pickAddress(app, '使用收藏地址簿', '陈晓')
  const release = server.hold('calculateAmount')
  await app.tap('获取寄回费用')
  await app.type('请输入快递单号', 'YT7700000004', { enter: true })
  release()
  await app.settle()
  expect(fee(app)).toBe('-- 元')
})

test("the fee is requested and the application saved at the parcel's site, and the back key closes dialog and page", async () => {
  const reloadDatas = vi.fn()
  const app = await openWithFee(2, reloadDatas)
  expect(app.text()).toMatch(/租金:\s*0\.5 元/)
  await app.tapInTurn('申 请', '支付')
  const sites = ['checkWpCode', 'calculateAmount', 'Order/save'].map(
    (path) => server.requests(path)[0].headers.site,
  )
  expect(sites).toEqual(['www', 'hz', 'hz'])
  expect([await balance(), reloadDatas.mock.calls]).toEqual([1281.2, [[0, {}]]])
  await app.back()
  await expect.poll(() => app.routes().join()).not.toContain('returnSendBack')
})

test('a number that was changed after its check is not saved', async () => {
  const app = await openWithFee()
  await app.type('请输入快递单号', 'YT7700000004')
  await app.tap('申 请')
  expect(app.toast()).toBe('申请快递单号错误，请重新检测快递单号！')
})

test('for destroying, the subsidy of the parcel checked last shows, and nothing is paid', async () => {
  const app = await openApp(EDITOR)
  await check(app, 1)
  expect(app.texts('[role=radio]:disabled')).toEqual([expect.stringContaining('自提')])
  await app.tap('销毁')
  await check(app, 3)
  expect(app.texts('[data-test=subsidy]')).toEqual(['3.5 元'])
  await app.tap('申 请')
  expect(await app.answer('确定')).toContain('销毁提示')
  expect(await app.answer('确定')).toContain('销毁申请已提交')
  expect(await balance()).toBe(1290)
})

test.each([
  ['paid for', ['申 请'], '支付', '给您寄出'],
  ['to be destroyed', ['销毁', '申 请'], '确定', '销毁申请已提交'],
])('a parcel %s is saved at its own site, whatever a late check finds', async (_, taps, agree, closing) => {
  const app = await openWithFee()
  const release = server.hold('checkWpCode')
  await app.type('请输入快递单号', 'YT7700000002', { enter: true })
  hideAllMasks()
  await app.type('请输入快递单号', 'YT7700000001')
  await app.tapInTurn(...taps)
  release()
  await app.settle()
  await app.tap(agree)
  expect(server.requests('Order/save').map(({ headers }) => headers.site)).toEqual(['www'])
  await expect.poll(() => app.dialog()).toContain(closing)
})

test("destroying does not stay chosen for a parcel that can't be destroyed", async () => {
  const app = await openApp(EDITOR)
  await check(app, 1)
  await app.tap('销毁')
  await check(app, 2)
  expect([app.texts('[data-test=subsidy]'), fee(app)]).toEqual([[], '-- 元'])
})

test('an empty region tree shows an error, and is requested again only at the next tap', async () => {
  const app = await openApp(EDITOR)
  await check(app, 1)
  server.reply('', [])
  const before = server.requests('').length
  await app.tap('所在区域:')
  expect([app.toast(), server.requests('').length - before]).toEqual(['地区数据加载失败，请重试！', 1])
  await app.tap('所在区域:')
  expect(app.text()).toContain('广东省')
})

test('an edit keeps courier and fee, and the card shows the new receiver', async () => {
  const app = await openApp(LIST, { real })
  await app.tap('修改信息', { near: 'YT7700000011' })
  const paid = fee(app)
  await app.tap('寄回快递:')
  expect(app.text()).not.toContain('韵达快递')
  await app.type('请输入电话号码', '13900001111')
  await app.tap('修 改')
  expect(app.sent('Order/edit')).toMatchObject([{ id: 905, wp_id: 12, district_id: 330106 }])
  await app.answer('确定')
  await expect.poll(() => app.texts('.send-back-cell')[0]).toContain('林婉清, 13900001111, 浙江省')
  expect(app.texts('.send-back-cell')[0]).not.toContain('寄回单号')
  expect([paid, $user.getTempDatas()]).toEqual(['6.7 元', undefined])
})

test('a cancelled application is refunded, and list and counter no longer contain it', async () => {
  const app = await openApp(LIST)
  await app.tap('取消寄回件', { near: 'YT7700000011' })
  await app.answer('确定')
  expect(app.text()).not.toContain('YT7700000011')
  expect([await balance(), (await $api.user.loadRefundNoticeCount()).data.exception]).toEqual([1293.2, 1])
})

test('stock: a changed count clears the fee, and the list takes the place of the editor', async () => {
  const app = await openApp(STOCK, { real })
  await app.tapInTurn('x 3', 'x 5', 'x 5', '寄回/寄出')
  await pickAddress(app, '使用收藏地址簿', '陈晓')
  await app.tap('获取寄回费用')
  expect(fee(app)).toBe('6.8 元')
  await app.tap('-')
  await app.tap('确认申请')
  expect(app.toast()).toBe('请先获取寄回费用！')

  await expect.poll(() => app.tap('获取寄回费用').then(() => fee(app))).toBe('5.8 元')
  await app.tapInTurn('确认申请', '支付')
  await app.answer('确定')
  await expect
    .poll(() => app.routes().slice(-2))
    .toEqual([STOCK, LIST].map((route) => expect.stringContaining(route.slice(1))))
  expect(app.sent('Order/save')).toMatchObject([{ goods_type: 2, items: [{ goods_num: 2 }] }])
  await app.back()
  expect(app.text()).not.toContain('x 3')
})

test('after a missing reply, stock is not paid for again without a confirmation', async () => {
  const app = await openApp(STOCK, { real })
  await app.tapInTurn('x 3', '寄回/寄出')
  await pickAddress(app, '使用收藏地址簿', '陈晓')
  await app.tap('获取寄回费用')
  await app.tap('-')
  await expect.poll(() => app.tap('获取寄回费用').then(() => fee(app))).not.toBe('-- 元')
  const before = await balance()
  server.lose('Order/save')
  await app.tapInTurn('确认申请', '支付')
  const paid = await balance()
  expect(paid).toBeLessThan(before)

  expect(await app.answer('查看退件寄回')).toContain('可能已提交成功')
  expect(app.texts('.send-back-cell')[0]).toContain('退件')
  await app.back()
  await app.tapAgain('确认申请')
  expect(await app.answer('取消')).toContain('确定要再次提交吗？')
  expect([app.texts('.zr-pay'), app.sent('Order/save').length, await balance()]).toEqual([[], 1, paid])
})

test.each([
  ['an edit without its application', EDITOR, { type: 1 }],
  [
    'the stock of another site',
    '/pages/e-commerce/returnStocking/edit/edit',
    { site_id: 1, site_code: 'www' },
  ],
] as const)('%s loads nothing', async (_, route, query) => {
  const before = () =>
    $user.saveTempDatas({ list: [{ sku_id: 1 }], site: { site_code: 'sh' } }, 'sendBack_returns')
  const app = await openApp(route, { query, before })
  expect([app.sent('getWpListSite'), app.texts('.zr-empty').length]).toEqual([[], 1])
})
