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

it('fails on a phone without the payment module, and shows no simulated payment there', async () => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  await expect(payOrder('alipay', 'order')).rejects.toMatchObject({
    outcome: 'failed',
    code: 'UNIMPLEMENTED',
  })
})

it.each([
  ['9000', undefined],
  ['6001', { outcome: 'cancelled', code: '6001' }],
  ['8000', { outcome: 'unknown', code: '8000' }],
  ['6004', { outcome: 'unknown', code: '6004' }],
  ['', { outcome: 'failed', message: '支付失败' }],
])("understands Alipay's result code %j", async (code, failure) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  pay.mockResolvedValueOnce({ code })
  const result = payOrder('alipay', 'order')
  if (failure) await expect(result).rejects.toMatchObject(failure)
  else await expect(result).resolves.toEqual({ code })
})

it.each([
  [{ code: 0 }, undefined],
  [{ code: -2 }, { outcome: 'cancelled', code: '-2' }],
  [
    { code: -1, message: '签名错误' },
    { outcome: 'failed', message: '签名错误' },
  ],
])("understands WeChat's result %j", async (reply, failure) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  pay.mockResolvedValueOnce(reply)
  const result = payOrder('wechat', 'order')
  if (failure) await expect(result).rejects.toMatchObject(failure)
  else await expect(result).resolves.toEqual({ code: '0' })
})
