import { Capacitor } from '@capacitor/core'
import { afterEach, expect, it, vi } from 'vitest'
import { payOrder } from './payment'

const pay = vi.hoisted(() => vi.fn())
vi.mock('./native', async (load) => {
  const { PhonePay } = await load<typeof import('./native')>()
  pay.mockImplementation((order: { orderInfo: string }) => PhonePay.pay(order))
  return { PhonePay: { pay }, PhoneWechatPay: { pay } }
})

afterEach(() => vi.restoreAllMocks())

it('fails on a phone whose package lacks the payment module, and asks no tester there', async () => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  await expect(payOrder('alipay', 'order')).rejects.toMatchObject({ end: 'failed', code: 'UNIMPLEMENTED' })
})

it.each([
  ['9000', undefined],
  ['6001', { end: 'cancelled', code: '6001' }],
  ['8000', { end: 'unknown', code: '8000' }],
  ['6004', { end: 'unknown', code: '6004' }],
  ['', { end: 'failed', message: '支付失败' }],
])('takes the module code %j for what it means', async (code, failure) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  pay.mockResolvedValueOnce({ code })
  const result = payOrder('alipay', 'order')
  if (failure) await expect(result).rejects.toMatchObject(failure)
  else await expect(result).resolves.toEqual({ code })
})

it.each([
  [{ code: 0 }, undefined],
  [{ code: -2 }, { end: 'cancelled', code: '-2' }],
  [
    { code: -1, message: '签名错误' },
    { end: 'failed', message: '签名错误' },
  ],
])("takes WeChat's answer %j for what it means", async (answer, failure) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  pay.mockResolvedValueOnce(answer)
  const result = payOrder('wechat', 'order')
  if (failure) await expect(result).rejects.toMatchObject(failure)
  else await expect(result).resolves.toEqual({ code: '0' })
})
