/*
 * Sends a parcel back twice over from one form: first with an Alipay payment that is cancelled,
 * then from the balance. The courier number is checked and the address chosen before the fee is
 * fetched. The balance read at the start serves both outcomes, unchanged after the cancellation
 * and 580 lower at the end.
 */
import { answerDialog, balanceOf, expect, opened, openRoute, startLoggedIn, test, toast } from './fixtures'

const LIST = 'pages/e-commerce/returnSendBack/returnSendBack'
const PARCEL = 'YT7700000004'

test('sending a parcel back: check, fee and payment; a cancelled payment saves nothing', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const before = await balanceOf(server)
  const list = await openRoute(page, LIST)
  await list.getByText('+ 开始申请').tap()

  const form = await opened(page, 'pages/e-commerce/returnSendBack/edit/edit')
  await form.getByPlaceholder('请输入快递单号').fill(PARCEL)
  await form.getByText('检测快递单号').tap()
  await form.getByText('使用收藏地址簿').tap()
  await (await opened(page, 'pages/mine/shippingAddress/shippingAddress')).getByText('周雨桐').tap()
  await form.getByText('获取寄回费用').tap()
  await expect(form.locator('[data-test=fee]')).toHaveText('5.8 元')

  await form.getByText('申 请').tap()
  const sheet = page.locator('.zr-pay')
  await expect(sheet).toContainText('5.80')
  await sheet.getByText('支付宝').tap()
  const pay = sheet.getByRole('button', { name: '支付', exact: true })
  await pay.tap()
  await page.getByText('取消支付', { exact: true }).tap()
  await expect(toast(page)).toHaveText('用户已取消支付')
  // Compared after the toast, when the cancellation has been handled: no save request was made and
  // no money was taken.
  expect([server.control.requests('courierReturnOrder/save'), await balanceOf(server)]).toEqual([[], before])

  await sheet.getByText(/余额/).first().tap()
  // The button ignores a tap that follows the last one too soon: try again.
  await expect(async () => {
    // The short timeouts make a missed tap fail quickly, and toPass then runs the block again.
    await pay.tap({ timeout: 1000 })
    await expect(sheet).toBeHidden({ timeout: 1000 })
  }).toPass()
  await answerDialog(page, '确定', '您的异常件申请已提交')
  await opened(page, LIST)
  await expect(list.locator('.send-back-cell').first()).toContainText(
    new RegExp(`未揽收.*${PARCEL}.*周雨桐, 18628031957.*￥5\\.80`),
  )
  // The fee of 5.8 yuan is 580 in hundredths; the exact difference also shows that repeated taps
  // did not charge twice.
  expect(await balanceOf(server)).toBe(before - 580)
})
