// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { byText, inPage, mountInPage } from '../../libs/testPage'
import ZrPay from './zr-pay.vue'

let unmount = (): void => {}
afterEach(() => {
  unmount()
  vi.useRealTimers()
})

function openSheet(props: object) {
  const wrapper = mountInPage(ZrPay, { props: { show: true, ...props } })
  unmount = () => wrapper.unmount()
  const lines = () => inPage('.zr-pay__name').map((name) => name.textContent)
  return { wrapper, lines, pay: () => byText('支付', 'button').click() }
}

it.each([
  [{}, ['支付宝'], 1],
  [{ type: 2, balanceAmount: 20 }, ['钱包余额 (20.00 元)'], 0],
  [{ type: 1, balanceAmount: 12.5 }, ['钱包余额 (12.50 元)', '支付宝'], 0],
  [{ type: 1, balanceAmount: 5 }, ['钱包余额 (5.00 元 余额不足)', '支付宝'], 0],
  // Compared as texts, "9" would be more than "12.5".
  [{ type: 1, balanceAmount: '9' }, ['钱包余额 (9.00 元 余额不足)', '支付宝'], 0],
])('with %j the user can pay by %j', (props, ways, payType) => {
  const { wrapper, lines, pay } = openSheet({ amount: '12.5', ...props })
  expect(lines()).toEqual(ways)
  expect(inPage('.zr-pay__amount')[0].textContent).toBe('￥12.50')
  pay()
  expect(wrapper.emitted('confirm')).toEqual([[{ result: 1, payType, amount: '12.5' }]])
})

it('marks a wallet without enough money, but it can still be chosen', async () => {
  const { wrapper, pay } = openSheet({ type: 1, amount: 10, balanceAmount: 5 })
  expect(inPage('.zr-select-icon__disabled')).toHaveLength(1)
  const [wallet, alipay] = inPage('.zr-pay__way')
  alipay.click()
  wallet.click()
  await nextTick()
  pay()
  expect(wrapper.emitted('confirm')).toMatchObject([[{ payType: 0 }]])
})

it('keeps the choice while closed, and ignores the second half of a double tap', async () => {
  vi.useFakeTimers()
  const { wrapper, pay } = openSheet({ type: 1, amount: 10, balanceAmount: 50 })
  vi.advanceTimersByTime(1)
  inPage('.zr-pay__way')[1].click()
  pay()
  vi.advanceTimersByTime(300)
  pay()
  expect(wrapper.emitted('confirm')).toHaveLength(1)
  await wrapper.setProps({ show: false })
  await wrapper.setProps({ show: true })
  vi.advanceTimersByTime(300)
  pay()
  expect(wrapper.emitted('confirm')).toMatchObject([[{ payType: 1 }], [{ payType: 1 }]])
})
