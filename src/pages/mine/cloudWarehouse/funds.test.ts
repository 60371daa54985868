// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { openApp, open, server, type Screen } from '@/testing/app'
import FundsTransferPopup from './components/FundsTransferPopup.vue'

const HOME = '/pages/mine/cloudWarehouse/index'
const FUNDS = '/pages/mine/cloudWarehouse/fundsRecord/fundsRecord'

/**
 * The cloud balance comes first, the personal one second. A balance that isn't on the page gives
 * undefined, so a comparison with amounts fails.
 */
const balances = (app: Screen) => [
  app.texts('[data-test=cloudBalance]')[0],
  /个人余额: (\S+) 元/.exec(app.text())?.[1],
]

/**
 * Stops right after the confirm button, so callers can check a rejected amount with the sheet
 * still open as well as a finished transfer.
 */
async function transfer(button: string, amount: string, options = {}): Promise<Screen> {
  const app = await openApp(HOME, options)
  await app.tap(button)
  await app.type('输入金额', amount)
  await app.answer('确认')
  return app
}

// Both rows start from 320.00 in the cloud and 1286.50 personal. Moving 19.99 out gives 320.00 -
// 19.99 = 300.01 and 1286.50 + 19.99 = 1306.49.
test.each([
  ['转入', 'addCloudBalance', '1', ['321.00', '1285.50'], /余额转入\s*1\.00/],
  ['转出', 'decCloudBalance', '19.99', ['300.01', '1306.49'], /余额转出\s*-19\.99/],
])('%s changes both balances and creates a record', async (button, path, amount, after, record) => {
  const app = await transfer(button, amount, { real: /fundsRecord/ })
  expect(app.sent(path)).toEqual([{ amount: Number(amount) }])
  expect([app.toast(), app.dialog(), balances(app)]).toEqual([`${button}成功`, '', after])

  // Tapping the cloud balance leads to the records, where the first card has to be the new
  // transfer.
  await app.tap(after[0])
  expect(app.texts('.zr-card')[0]).toMatch(record)
})

// `0.5` is a valid number below the minimum of 1, and `Infinity` would pass a plain comparison
// with that minimum, so both need their own case.
test.each(['', '0.5', '-3', '1.2.3', 'abc', 'Infinity'])('the amount "%s" is not sent', async (amount) => {
  const app = await transfer('转入', amount)
  expect([app.toast(), app.sent('addCloudBalance')]).toEqual(['转账金额最少为1元！', []])
  expect(app.dialog()).toContain('转入方式: 钱包余额')
})

// Each amount is 0.01 more than the balance it is taken from: 1286.50 personal for a transfer in,
// 320.00 in the cloud for one out.
test.each([
  ['转入', '1286.51'],
  ['转出', '320.01'],
])('%s of more than the balance changes nothing and keeps the typed amount', async (button, amount) => {
  const app = await transfer(button, amount)
  expect(app.toast()).toContain('余额不足')
  expect((await app.field('输入金额')).value).toBe(amount)

  // Leaving the page and coming back shows that the refused transfer didn't change the balances
  // behind the sheet either.
  await app.answer('取消')
  await open('/pages/mine/wallet/wallet')
  await app.back()
  expect(balances(app)).toEqual(['320.00', '1286.50'])
})

test('if the balances fail to load, the stored ones are shown', async () => {
  server.fail('getAccountBalance')
  expect(balances(await openApp(HOME))).toEqual(['320.00', '1286.50'])
})

test('tapping the confirm button again does not send the transfer twice', async () => {
  // The reply is held back until `release()`, so the second confirmation arrives while the first
  // request is still pending.
  const release = server.hold('addCloudBalance')
  const app = await transfer('转入', '5')
  // Emits the popup's event directly, which gets past anything the popup itself does to stop a
  // second tap. The page has to ignore it.
  app.wrapper.getComponent(FundsTransferPopup).vm.$emit('confirm', '5')
  release()
  await expect.poll(() => balances(app)).toEqual(['325.00', '1281.50'])
  expect(app.sent('addCloudBalance')).toHaveLength(1)
})

test('after a transfer without a reply the balances are reloaded, and sending again needs a confirmation', async () => {
  // Only `setTimeout` is faked: the 3 seconds below pass at once, while promises and the clock
  // work as usual.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  server.fail('addCloudBalance')
  const app = await transfer('转入', '5')
  await vi.advanceTimersByTimeAsync(3000)
  await app.settle()
  vi.useRealTimers()
  expect(await app.answer('知道了')).toContain('可能已提交成功')
  expect([balances(app), app.dialog()]).toEqual([['320.00', '1286.50'], ''])

  // The failed attempt left 320.00, so 325.00 at the end means that exactly one transfer of 5 was
  // booked.
  await app.tapAgain('转入')
  await app.type('输入金额', '5')
  await app.answer('确认')
  expect(await app.answer('再次提交')).toContain('确定要再次提交吗？')
  expect(balances(app)).toEqual(['325.00', '1281.50'])
})

test('"all" fills in the balance loaded at opening, and the next time the field is empty', async () => {
  const app = await openApp(HOME)
  // Replaces the balances after the page has loaded its own. The sheet offers 12.5 and not 320, so
  // it must have requested them again when it opened.
  server.reply('getAccountBalance', { accountBalance: 7, cloudBalance: '12.50', dtxBalance: 0 })
  await app.tap('转出')
  await app.tap('全部转出')
  expect((await app.field('输入金额')).value).toBe('12.5')
  expect(await app.answer('取消')).toContain('云仓余额: 12.50 元')

  await app.tap('转入')
  expect((await app.field('输入金额')).value).toBe('')
})

test('a failed reload shows no error after coming back, but the transfer sheet needs current balances', async () => {
  const app = await openApp(HOME)
  // The refusal covers two requests: the silent reload on coming back, and the one made by opening
  // the sheet, which reports the error and doesn't open.
  server.refuse('getAccountBalance', { msg: '系统繁忙' }, 2)
  await app.tap('去充值')
  await app.back()
  expect([app.toasts(), balances(app)]).toEqual([[], ['320.00', '1286.50']])

  await app.tap('转入')
  expect([app.toast(), app.dialog()]).toEqual(['系统:系统繁忙', ''])
})

test('the records can be filtered by whole days', async () => {
  // Months count from 0, so 4 is May. With the 3rd as today, the calendar has to disable the 4th.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 4, 3, 12) })
  const app = await openApp(FUNDS)
  expect(app.texts('.zr-card').map((text) => text.includes('备注'))).toEqual([true, true, false, true, false])

  await app.tap('开始日期')
  await expect.poll(() => app.texts('.van-calendar__day--disabled')).toContain('4')
  await app.tap('1')
  await app.tap('3')
  await app.tap('确定')
  expect(app.text()).toContain('暂无资金记录!')

  await app.tap('清除')
  expect(app.texts('.zr-card')).toHaveLength(5)
  // One request each for opening, filtering and clearing. The range ends at 23:59:59 so that it
  // includes the whole last day.
  expect(app.sent('erpUserCloudFlows/getList')).toEqual(
    ['', '2024-05-01 00:00:00 - 2024-05-03 23:59:59', ''].map((create_time) => ({
      page: 1,
      limit: 60,
      create_time,
      type: '',
    })),
  )
})
