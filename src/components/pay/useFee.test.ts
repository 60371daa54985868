// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { server } from '@/testing/app'
import { balance } from '@/testing/demo'
import { openPart, PART_ROUTE } from '@/testing/part'
import { useFee } from './useFee'

async function openFee(charge = vi.fn(async (): Promise<unknown> => balance())) {
  const { app, part: fee } = await openPart(useFee)
  const ended = fee.payFee(12.5, charge)
  await app.settle()
  async function payByAlipay(): Promise<void> {
    await app.tap('支付宝')
    await app.tap('支付')
  }
  return { app, fee, charge, ended, payByAlipay }
}

test('the wallet pays at once, and no other payment starts until the charge has ended', async () => {
  let end = (): void => {}
  const { app, fee, charge, ended } = await openFee(
    vi.fn(() => new Promise<void>((resolve) => (end = resolve))),
  )
  await app.tap('支付')
  await fee.payFee(1, charge)
  expect([charge.mock.calls.length, fee.paying.value, app.sent('rechargePay')]).toEqual([1, true, []])
  end()
  await ended
  expect(fee.paying.value).toBe(false)
})

test('Alipay recharges the wallet with the fee before it is charged', async () => {
  const { app, charge, ended, payByAlipay } = await openFee()
  const before = await balance()
  await payByAlipay()
  expect(charge).not.toHaveBeenCalled()
  await app.tap('支付成功')
  await ended
  expect(await charge.mock.results[0].value).toBeCloseTo(before + 12.5)
  expect(app.sent('rechargePay')).toMatchObject([
    { amount: 12.5, type: 0, return_url: expect.stringMatching(`[^/]${PART_ROUTE}$`) },
  ])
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

test('a sheet that is left while the recharge is being ordered opens no Alipay', async () => {
  const { app, charge, ended, payByAlipay } = await openFee()
  const release = server.hold('rechargePay')
  await payByAlipay()
  await app.back()
  release()
  await ended
  expect(app.text()).not.toContain('支付成功')
  expect(charge).not.toHaveBeenCalled()
})

test('without the balance no sheet opens', async () => {
  const { app, part: fee } = await openPart(useFee)
  server.refuse('', { msg: '钱包维护中' })
  await fee.payFee(1, vi.fn())
  expect([app.toast(), app.texts('.zr-pay'), app.isMasked()]).toEqual(['系统:钱包维护中', [], false])
})
