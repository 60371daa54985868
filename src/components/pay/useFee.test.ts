// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { useAction } from '@/composables/useAction'
import { hideAllMasks } from '@/platform'
import { logIn, server } from '@/testing/app'
import { balance } from '@/testing/demo'
import { openPart, PART_ROUTE } from '@/testing/part'
import { useFee } from './useFee'

async function openFee(charge = vi.fn(async (): Promise<unknown> => balance())) {
  const { app, part } = await openPart(() => ({ ...useFee(), ...useAction() }))
  const pay = async () => {
    const ended = part.runAction({ confirm: () => part.confirmPayment(12.5), send: charge })
    await app.settle()
    return { ended }
  }
  const { ended } = await pay()
  async function payByAlipay(): Promise<void> {
    await app.tap('支付宝')
    await app.tap('支付')
  }
  return { app, fee: part, charge, ended, pay, payByAlipay }
}

test('a payment from the wallet needs no recharge, and no other payment starts while the sheet is open', async () => {
  const { app, fee, charge, ended } = await openFee()
  expect([await fee.confirmPayment(1), fee.paying.value]).toEqual([false, true])
  await app.tap('支付')
  await ended
  expect([charge.mock.calls.length, fee.paying.value, app.sent('rechargePay')]).toEqual([1, false, []])
})

test.each(['支付成功', '结果确认中（已扣款）'])(
  'with Alipay ("%s") the wallet is recharged with the fee before it is charged',
  async (answer) => {
    const { app, charge, ended, payByAlipay } = await openFee()
    const before = await balance()
    await payByAlipay()
    expect(charge).not.toHaveBeenCalled()
    await app.tap(answer)
    await ended
    expect(await charge.mock.results[0].value).toBeCloseTo(before + 12.5)
    expect(app.sent('rechargePay')).toMatchObject([
      { amount: 12.5, type: 0, return_url: expect.stringMatching(`[^/]${PART_ROUTE}$`) },
    ])
  },
)

test('while a payment through Alipay is pending, only the wallet is offered', async () => {
  const { app, charge, ended, pay, payByAlipay } = await openFee()
  await payByAlipay()
  // As when the user comes back from Alipay.
  hideAllMasks()
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await app.tap('结果未知（未扣款）')
  expect(app.isMasked()).toBe(true)
  for (const pause of [2000, 3000]) {
    await vi.advanceTimersByTimeAsync(pause)
    await app.settle()
  }
  vi.useRealTimers()
  expect(await app.answer('查看余额明细')).toContain('避免重复支付')
  await ended
  expect(app.top().route).toBe('pages/mine/wallet/record/record')
  await app.back()

  await pay()
  expect(app.texts('.zr-pay__name')).toEqual([expect.stringContaining('钱包余额')])
  await app.tap('支付')
  expect([charge.mock.calls.length, app.sent('rechargePay').length]).toEqual([1, 1])
})

test('after a login as another user, the fee is not charged', async () => {
  const { app, charge, ended, payByAlipay } = await openFee()
  await payByAlipay()
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await app.tap('结果未知（未扣款）')
  await app.back()
  await app.back()
  await logIn('13800138001')
  await vi.advanceTimersByTimeAsync(20_000)
  vi.useRealTimers()
  await ended
  expect(charge).not.toHaveBeenCalled()
})

test('a cancelled payment charges nothing and leaves the sheet open', async () => {
  const { app, fee, charge, ended, payByAlipay } = await openFee()
  await payByAlipay()
  await app.tap('取消支付')
  expect([app.toast(), app.texts('.zr-pay__amount')]).toEqual(['用户已取消支付', ['￥12.50']])
  await app.back()
  await ended
  expect([charge.mock.calls, fee.paying.value]).toEqual([[], false])
})

test("if the sheet is closed while the recharge is being prepared, Alipay doesn't open", async () => {
  const { app, charge, ended, payByAlipay } = await openFee()
  const release = server.hold('rechargePay')
  await payByAlipay()
  await app.back()
  release()
  await ended
  expect(app.text()).not.toContain('支付成功')
  expect(charge).not.toHaveBeenCalled()
})

test("if the balance can't be loaded, the sheet doesn't open", async () => {
  server.refuse('getAccountBalance', { msg: '钱包维护中' })
  const { app } = await openFee()
  expect([app.toast(), app.texts('.zr-pay'), app.isMasked()]).toEqual(['系统:钱包维护中', [], false])
})
