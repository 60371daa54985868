/*
 * Feeds `pay.paymentWay` with replies and errors of a mocked `payOrder` and checks what callers
 * receive. Alipay results are wrapped and its errors sorted into cancelled, failed and unanswered,
 * while WeChat results and messages pass through unchanged.
 */
import { expect, test, vi } from 'vitest'
import { PaymentError } from '@/platform'
import { pay } from './pay'

const phone = vi.hoisted(() => ({ payOrder: vi.fn() }))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

test('a payment returns what the payment module returns', async () => {
  phone.payOrder.mockResolvedValue({ code: '9000' })
  await expect(pay.paymentWay(1, { form_data: 'order' })).resolves.toEqual({
    data: { code: '9000' },
    msg: '支付成功',
  })
})

// A cancellation is recognised by its outcome or by its message: the second row is marked 'failed'
// but still gets -101. The third row only has its message replaced and stays at -100. An unknown
// outcome is tested first and adds `isUnanswered`, so it isn't taken for a plain failure.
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

  // The same outcome 'cancelled' that gives -101 for Alipay stays -100 here, because `toFailure`
  // doesn't look at the outcome.
  phone.payOrder.mockRejectedValue(new PaymentError('用户中途取消支付操作', 'cancelled', '-2'))
  const failure = { status: -100, msg: '用户中途取消支付操作', code: '-2' }
  await expect(pay.paymentWay(2, { form_data: 'order' })).rejects.toEqual(failure)
})
