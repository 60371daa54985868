import { beforeEach, expect, test, vi } from 'vitest'
import { pay } from '@/common/pay'
import { appEvents, PaymentError, storage } from '@/platform'
import { http } from '@/project/api/http'
import { store } from '@/project/store'
import { system } from './system'

const phone = vi.hoisted(() => ({
  httpRequest: vi.fn(),
  openPage: vi.fn(),
  openBrowser: vi.fn(),
  payOrder: vi.fn(),
  showToast: vi.fn(),
  hideToast: vi.fn(),
}))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))
const request = vi.spyOn(http, 'request')

const noticeTime = 'storageKey__Tolvo_checkNotice_time'
const recharge = 'storageKey__Tolvo_temp__payAmount'
const UP_TO_DATE = '当前已是最新版本，无需更新！'

beforeEach(() => {
  for (const key of storage.keys()) storage.remove(key)
  vi.resetAllMocks()
})

test.each([
  ['2.3.9', '2.4.0', true],
  ['2.3', '2.3.1', false],
  ['2.10.0', '2.9.9', false],
  ['2.3.9', '2.3.9', false],
  ['2.x.1', '2.0.2', true],
  ['245', 246, true],
  [undefined, '2.4.0', false],
  ['2.4.0', '', false],
])('installed %s, offered %s: newer is %s', (installed, offered, newer) => {
  expect(system.comparionsVersionHandler(installed, offered)).toBe(newer)
})

const full = { version: '2.4.0', download_url: 'https://files.example/app.apk' }
const hot = { version: '2.3.9', version_code: 246, hot: 1, hot_url: 'https://files.example/pages.wgt' }

test.each<[string, unknown, unknown, string | undefined]>([
  ['a full version', full, { type: 1 }, undefined],
  ['new pages', hot, { type: 0 }, undefined],
  [
    'new pages of an unknown kind',
    { ...hot, hot_url: 'https://files.example/pages.exe' },
    undefined,
    undefined,
  ],
  ['pages that run already', { ...hot, version_code: 245 }, undefined, UP_TO_DATE],
  ['nothing', { version: '2.3.9' }, undefined, UP_TO_DATE],
  ['no record', null, undefined, '检测失败，请稍后再试'],
  ['a record without a version', { msg: 'ok' }, undefined, '检测失败，请稍后再试'],
])('a check that is offered %s', async (_name, update, query, toast) => {
  storage.set('version', '2.3.9')
  storage.set('versionCode', '245')
  phone.httpRequest.mockResolvedValue({ status: 200, headers: {}, body: JSON.stringify(update) })
  await system.checkAppVersion()
  expect(phone.showToast).not.toHaveBeenCalled()
  await system.checkAppVersion(true)
  expect(phone.showToast.mock.calls.map(([text]) => text as string)).toEqual(toast ? [toast] : [])
  if (!query) return expect(phone.openPage).not.toHaveBeenCalled()
  expect(phone.openPage).toHaveBeenLastCalledWith('/pages/common/upgrade/upgrade', { query })
  expect(storage.get('storageKey__Tolvo_upgrade')).toMatchObject(update as object)
})

test('clearing the cache removes temporary values and keeps the login', () => {
  const kept = ['storageKey__Tolvo_token', 'storageKey__Tolvo_siteGroups']
  for (const key of [...kept, noticeTime, 'temp_home_data', 'storageKey__Tolvo_temp_datas'])
    storage.set(key, 1)
  system.clearCache()
  expect(storage.keys().sort()).toEqual([...kept, noticeTime].sort())
  expect(phone.showToast).not.toHaveBeenCalled()
  system.clearCache(true)
  expect(storage.keys().sort()).toEqual(kept.sort())
  expect(phone.showToast).toHaveBeenCalledWith('缓存已清除')
})

test('notices are counted once a minute, or at once when forced or after a failure', async () => {
  const told = vi.fn()
  appEvents.on('updateNotice', told)
  request.mockRejectedValueOnce({ status: -10000 })
  await system.checkNotice()
  expect(storage.get(noticeTime)).toBeUndefined()

  request.mockResolvedValue({ status: 1, msg: '', data: { total: 4 } })
  await system.checkNotice()
  await system.checkNotice()
  expect(request).toHaveBeenCalledTimes(2)
  await system.checkNotice(true)
  expect(request).toHaveBeenCalledTimes(3)
  expect([store.state.noticeData, told.mock.calls.length]).toEqual([{ order: 4 }, 2])
})

test('a recharge that was interrupted by the login page continues, or shows why it can not', async () => {
  await system.rechargePay()
  expect(request).not.toHaveBeenCalled()

  storage.set(recharge, { amount: 50 })
  request.mockRejectedValueOnce({ status: -100, code: 800001, msg: '系统:账号不一致' })
  await system.rechargePay()
  expect(phone.openPage).toHaveBeenCalledWith('/pages/common/error/pay', {
    query: { type: 1, msg: '系统:账号不一致', code: 800001 },
  })
  expect(storage.get(recharge)).toEqual({ amount: 50 })

  request.mockResolvedValueOnce({ status: 1, msg: '', data: { url: 'https://pay.example/1' } })
  await system.rechargePay()
  expect(request.mock.lastCall?.[0].data).toEqual({ amount: 50, type: 0 })
  expect(phone.openBrowser).toHaveBeenCalledWith('https://pay.example/1')
  expect(storage.get(recharge)).toBeUndefined()
})

test('a payment returns what the payment module returns', async () => {
  phone.payOrder.mockResolvedValue({ code: '9000' })
  await expect(pay.paymentWay(1, { form_data: 'order' })).resolves.toEqual({
    data: { code: '9000' },
    msg: '支付成功',
  })
})

test.each([
  [
    new PaymentError('用户取消支付', 'cancelled', '6001'),
    { status: -101, msg: '用户已取消支付', code: '6001' },
  ],
  [
    new PaymentError('用户中途取消支付操作', 'failed', 62001),
    { status: -101, msg: '用户已取消支付', code: 62001 },
  ],
  [new PaymentError('Payment支付宝:6001', 'failed', -100), { status: -100, msg: '支付失败！', code: -100 }],
  [new PaymentError('网络连接出错', 'failed', '6002'), { status: -100, msg: '网络连接出错', code: '6002' }],
  [
    new PaymentError('支付结果确认中', 'unknown', '8000'),
    { status: -100, msg: '支付结果确认中', code: '8000', isUnanswered: true },
  ],
])('a payment that ends with %s', async (error, failure) => {
  phone.payOrder.mockRejectedValue(error)
  await expect(pay.paymentWay(1, { form_data: 'order' })).rejects.toEqual(failure)
  expect(phone.payOrder).toHaveBeenCalledWith('alipay', 'order')
})

test("WeChat Pay returns the module's plain result, and the module's message for every failure", async () => {
  phone.payOrder.mockResolvedValue({ code: '0' })
  await expect(pay.paymentWay(2, { form_data: 'order' })).resolves.toEqual({ code: '0' })
  expect(phone.payOrder).toHaveBeenLastCalledWith('wechat', 'order')

  phone.payOrder.mockRejectedValue(new PaymentError('用户中途取消支付操作', 'cancelled', '-2'))
  const failure = { status: -100, msg: '用户中途取消支付操作', code: '-2' }
  await expect(pay.paymentWay(2, { form_data: 'order' })).rejects.toEqual(failure)
})
