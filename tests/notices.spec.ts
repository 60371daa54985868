import { answerDialog, expect, opened, openHome, openRoute, startLoggedIn, tapTab, test } from './fixtures'

const MESSAGES = 'pages/tabbar/message/message'

test.beforeEach(({ page, server }) => startLoggedIn(page, server))

test('handling two order notices reduces the badge numbers', async ({ page }) => {
  await openHome(page)
  const tab = await tapTab(page, '消息')
  const badges = [tab.locator('.van-badge'), page.locator('.tab-bar').getByRole('button', { name: '消息' })]
  for (const badge of badges) await expect(badge).toContainText('5')

  await tab.getByText('用户通知', { exact: true }).tap()
  const notices = await opened(page, 'pages/notice/order/order')
  await notices.getByText('我已处理').nth(1).tap()
  await answerDialog(page, '确定', '您是否已经处理完成？')
  await expect(notices.getByText('批量处理当前通知(4)')).toBeVisible()

  await notices.getByText('前往订单').first().tap()
  await expect(await opened(page, 'pages/order/details/details')).toContainText('861204573920181013')
  await page.goBack()
  await expect(notices.getByText('批量处理当前通知(3)')).toBeVisible()

  await notices.getByText('状态:').tap()
  await page.locator('.van-picker').getByText('已处理').tap()
  await page.locator('.van-picker__confirm').tap()
  await expect(notices.locator('.zr-card')).toHaveCount(3)
  await expect(notices.getByText(/批量处理|我已处理/)).toHaveCount(0)

  await page.goBack()
  for (const badge of badges) await expect(badge).toContainText('3')
})

test('the customer service page can use the app, and the address bar does not show the login token', async ({
  page,
}) => {
  await (await openRoute(page, MESSAGES)).getByText('官方客服').tap()
  const chat = (await opened(page, 'pages/notice/customService/customService')).frameLocator('iframe')
  await chat.getByText('图片', { exact: true }).tap()
  await expect(chat.getByText('可以发送图片了')).toBeVisible()
  expect(page.url()).not.toContain('token')
})
