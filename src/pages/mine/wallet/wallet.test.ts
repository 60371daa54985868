// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { config } from '@/common/config'
import { storage } from '@/platform'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'

const HOME = '/pages/mine/wallet/wallet'
const WITHDRAWAL = '/pages/mine/wallet/withdrawal/withdrawal'
const slot = { payType: 1, payId: '', payName: '', maxAmount: 5000, mfServiceMoney: 0, serviceBl: 1 }
const accounts = [slot, { ...slot, payId: 'chen@example.com', payName: '陈晓' }]
const isWithdrawing = (routes: string[]) => routes.some((route) => route.includes('withdrawal'))

test('for an account that is not activated, nothing is requested', async () => {
  const app = await openApp(HOME, { user: '13800138001' })
  expect(app.text()).toContain('暂无任何记录')
  for (const call of ['getDetails', 'getAccountBalance', 'getWithdrawalIdInfo', 'getWithdrawalInfo'])
    expect(app.sent(call)).toEqual([])
})

test('coming back to the wallet reloads balance and withdrawal state, but not the latest records', async () => {
  const app = await openApp(HOME)
  expect(app.text()).not.toContain('提现进度')
  await app.tap('充值')
  server.reply('getWithdrawalInfo', { status: '2', statusDesc: '已驳回', applyAmount: '50.00' })
  await app.back()
  expect(app.text()).toContain('提现失败:50.00元, 已转回余额')
  expect(app.sent('getAccountBalance')).toHaveLength(2)
  expect(app.sent('getDetails')).toHaveLength(1)
})

test('a late reply to an older request changes nothing', async () => {
  const release = server.hold('getWithdrawalInfo')
  server.reply('getWithdrawalInfo', { status: 0, statusDesc: '审核中' })
  const app = await openApp(HOME)
  await app.tap('充值')
  server.reply('getWithdrawalInfo', { status: 1, statusDesc: '已到账' })
  await app.back()
  release()
  await app.settle()
  expect(app.text()).toContain('已到账')
  expect(app.text()).not.toContain('审核中')
})

test('data that are still loading are shown neither as 0 nor as unbound, and 提现 waits for them', async () => {
  const before = () => storage.remove(config.loginInfo().user_wallet)
  server.fail('getAccountBalance')
  server.fail('getDetails')
  server.reply('getWithdrawalIdInfo', accounts, 2)
  const release = server.hold('getWithdrawalIdInfo', 2)
  const app = await openApp(HOME, { before })
  expect(app.texts('[data-test=balance]')).toEqual(['--'])
  expect(app.text()).not.toContain('未绑定')
  expect(app.text()).not.toContain('暂无任何记录')
  await app.tap('提现')
  expect(app.dialog()).toBe('')
  release()
  await app.settle()
  expect(isWithdrawing(app.routes())).toBe(true)
})

test('the record page loads all five tabs immediately', async () => {
  const app = await openApp('/pages/mine/wallet/record/record')
  await expect.poll(() => app.sent('getDetails'), { timeout: 3000 }).toHaveLength(5)
})

test('a recharge reply without payment data shows an error and opens no payment', async () => {
  const app = await openApp('/pages/mine/wallet/recarg/recarg')
  await app.tap('200元')
  server.reply('rechargePay', null)
  await app.tap('支付')
  expect(app.toast()).toBe('应用:服务器返回的数据无法识别')
})

test('a cancelled recharge can be tried again', async () => {
  const app = await openApp('/pages/mine/wallet/recarg/recarg')
  await app.type('请输入充值金额', '12.5')
  await app.tap('确定充值')
  await app.tap('支付')
  await app.tap('取消支付')
  expect(app.sent('rechargePay')).toMatchObject([{ amount: '125' }])
  expect(app.toast()).toBe('用户已取消支付')
  expect(app.isMasked()).toBe(false)
})

test.each([
  ['结果确认中（已扣款）', '您已完成充值余额！', 2],
  ['结果未知（未扣款）', '避免重复支付', 1],
])('a recharge with the Alipay result "%s" shows "%s"', async (answer, told, recharges) => {
  const app = await openApp('/pages/mine/wallet/recarg/recarg')
  await app.tap('200元')
  await app.tap('支付')
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await app.tap(answer)
  for (const pause of [2000, 3000, 3000]) {
    await vi.advanceTimersByTimeAsync(pause)
    await app.settle()
  }
  vi.useRealTimers()
  expect(await app.answer(/继续充值|知道了/)).toContain(told)
  expect(app.texts('.zr-pay')).toEqual([])

  await app.tap('200元')
  await app.tapAgain('支付')
  expect(app.sent('rechargePay')).toHaveLength(recharges)
})

test.each([
  ['has not arrived yet', 0, ['可能已付款成功', '上次充值已到账']],
  ['arrives while the user is told so', 200, ['上次充值已到账']],
])(
  'after a recharge without a result that %s, the next one is asked about',
  async (_, arrived, questions) => {
    const app = await openApp('/pages/mine/wallet/recarg/recarg')
    await app.tapInTurn('200元', '支付')
    const balance = Number($user.getUserWallet()?.accountBalance)
    server.reply('getAccountBalance', { accountBalance: balance + arrived }, 4)
    server.reply('getAccountBalance', { accountBalance: balance + 200 }, 2)
    const release = server.hold('getAccountBalance', 3)
    vi.useFakeTimers({ toFake: ['setTimeout'] })
    await app.tap('结果未知（未扣款）')
    await vi.advanceTimersByTimeAsync(20_000)
    vi.useRealTimers()
    release()
    await app.answer('知道了')

    await app.tap('200元')
    for (const question of questions) {
      await app.tapAgain('支付')
      expect(await app.answer('取消')).toContain(question)
    }
    expect(app.sent('rechargePay')).toHaveLength(1)
    await app.tapAgain('支付')
    expect(app.sent('rechargePay')).toHaveLength(2)
  },
)

test('a first recharge without a known balance says nothing about an earlier one', async () => {
  const before = () => storage.remove(config.loginInfo().user_wallet)
  const app = await openApp('/pages/mine/wallet/recarg/recarg', { before })
  await app.tapInTurn('200元', '支付')
  expect([app.sent('rechargePay').length, app.toasts()]).toEqual([1, []])
})

test('with a waiting withdrawal one dialog is shown, and the back key closes dialog and page', async () => {
  server.reply('getAccountBalance', { accountBalance: 5, dtxBalance: 10 })
  const app = await openApp(WITHDRAWAL)
  expect(app.dialog()).toContain('您已申请提现')
  await app.back()
  expect(app.dialog()).toBeFalsy()
  expect(isWithdrawing(app.routes())).toBe(false)
})

test.each([
  ['1..2', '1.'],
  ['1e3', '1'],
  ['-50', ''],
  ['１２。５', '12.5'],
])('the withdrawal field keeps of %s only the valid start', async (typed, kept) => {
  server.reply('getWithdrawalIdInfo', accounts)
  const app = await openApp(WITHDRAWAL)
  await app.type('请输入提现金额', typed)
  const field = app.wrapper.get<HTMLInputElement>('input[inputmode=decimal]')
  expect(field.element.value).toBe(kept)
})

test('a withdrawal goes to the first bound account, and the page closes afterwards', async () => {
  server.reply('getWithdrawalIdInfo', accounts)
  server.reply('sendMsgCode', { yz_code: 'yz' })
  server.reply('saveWithdrawal', {})
  server.reply('getAccountBalance', { accountBalance: '1,286.50', dtxBalance: '0.00' })
  const app = await openApp(WITHDRAWAL)
  expect(app.text()).toContain('陈晓(chen@example.com)')
  await app.tap('全部')
  await app.type('请输入图形码', 'abcd')
  await app.tap('语音验证码')
  await app.tap('获取验证码')
  expect(app.sent('sendMsgCode')).toEqual([{ imageCode: 'abcd', type: 5, mobile_type: 0, msgType: 1 }])
  await app.type('请输入验证码', '123456')
  await app.tap('确定提现')
  expect(app.sent('saveWithdrawal')).toEqual([
    { amount: 1286.5, code: '123456', pay_type: 1, mobile_type: 0 },
  ])
  await app.back()
  await expect.poll(() => isWithdrawing(app.routes()), { timeout: 3000 }).toBe(false)
})
