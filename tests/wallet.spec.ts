/*
 * Drives the wallet pages in a browser: one test recharges the balance, the other binds a
 * withdrawal account and withdraws from it. Both begin logged in with 1286.50, and the later
 * amounts follow from that sum, so a change to the starting balance breaks the expected texts in
 * both.
 */
import { answerDialog, CODE, expect, opened, openRoute, passCaptcha, startLoggedIn, test } from './fixtures'

const WALLET = 'pages/mine/wallet'

test.beforeEach(({ page, server }) => startLoggedIn(page, server))

test('a recharge raises the balance and leaves a record', async ({ page }) => {
  const mine = await openRoute(page, 'pages/tabbar/mine/mine')
  const balance = mine.locator('[data-test=balance]')
  await expect(balance).toContainText('1286.50')
  await mine.getByText('充值', { exact: true }).tap()
  const recharge = await opened(page, `${WALLET}/recarg/recarg`)
  // The anchor keeps a longer amount that merely ends in 200 from matching.
  await recharge.getByRole('button', { name: /^200\s*元/ }).tap()
  await recharge.getByText('支付', { exact: true }).tap()
  await page.getByText('支付成功', { exact: true }).tap()
  await answerDialog(page, '返回', '您已完成充值余额！')
  // 1286.50 + 200.00 = 1486.50. The record checked below must show the same sum as the balance
  // after the recharge.
  await expect(balance).toContainText('1486.50')

  await balance.tap()
  await (await opened(page, `${WALLET}/wallet`)).getByText('全部').tap()
  const records = await opened(page, `${WALLET}/record/record`)
  await expect(records.locator('[data-test=records] .zr-card').first()).toContainText(
    /充值.*200\.00元.*1486\.50/,
  )
})

test('a withdrawal to a new account is pending, and a second one is refused', async ({ page }) => {
  const wallet = await openRoute(page, `${WALLET}/wallet`)
  const withdraw = wallet.getByRole('button', { name: '提现', exact: true })
  await withdraw.tap()
  // Without a bound account the tap leads to this dialog, not to the withdrawal form.
  await answerDialog(page, '去设置', '您还未设置提现账号')
  const accounts = await opened(page, `${WALLET}/withdrawalAccount/withdrawalAccount`)
  await accounts.getByText('去绑定').tap()
  const binding = await opened(page, `${WALLET}/withdrawalAccount/edit/edit`)
  await binding.getByPlaceholder('请输入支付宝认证姓名').fill('陈晓')
  await binding.getByPlaceholder('请输入支付宝账号').fill('chenxiao@example.com')
  await binding.getByText('获取验证码').tap()
  await passCaptcha(page)
  await binding.getByPlaceholder('请输入短信验证码').fill(CODE)
  await binding.getByText('绑定账号').tap()
  await expect(accounts.getByText('重新绑定')).toBeVisible()
  await page.goBack()
  await expect(wallet.getByText('已绑定')).toBeVisible()

  await withdraw.tap()
  const form = await opened(page, `${WALLET}/withdrawal/withdrawal`)
  await form.getByPlaceholder('请输入提现金额').fill('1200')
  // The fee comes out of the payout: 1200.00 - 2.00 = 1198.00.
  await expect(form).toContainText(/手续费\s*2\.00元\s*实际金额\s*1198\.00元/)
  await expect(form.getByAltText('图片验证码')).toBeVisible()
  // The captcha is a picture, so its text is read from the test server. The picture must be on
  // screen first, or the text could belong to another one.
  const captcha = await page.request.get('/api/control/captcha')
  await form.getByPlaceholder('请输入图形码').fill(await captcha.text())
  await form.getByText('获取验证码').tap()
  await expect(form.getByText(/^\d+ s$/)).toBeVisible()
  await form.getByPlaceholder('请输入验证码').fill(CODE)
  await form.getByText('确定提现').tap()
  await answerDialog(page, '确定', '您已申请提现')
  await expect(wallet.getByText('待提现:1200.00元')).toBeVisible()
  // The balance drops by the full 1200.00, fee included: 1286.50 - 1200.00 = 86.50.
  await expect(wallet.locator('[data-test=balance]')).toHaveText('86.50')

  // While the first withdrawal is pending, the same button answers with the dialog and opens no
  // form.
  await withdraw.tap()
  await answerDialog(page, '确定', '您已申请提现')
  await wallet.getByText('等待打款').tap()
  const progress = await opened(page, `${WALLET}/withdrawalDetails/withdrawalDetails`)
  await expect(progress).toContainText(/到账金额\s*1198\.00元/)
})
