/*
 * Follows one refund through a phone-style session: apply from the order page, add the return
 * parcel's courier, find the request in the returns list, then withdraw it. The amount read on the
 * form is carried along and compared with the list and the record, so the steps depend on one
 * another and on their order.
 */
import { answerDialog, expect, opened, openRoute, startLoggedIn, test } from './fixtures'

const id = '861204573920181031'
const ORDER = 'pages/order/details/details'
const DETAILS = 'pages/order/refundDetails/refundDetails'

test('a refund request for part of a shipped order is sent, found in the returns list and withdrawn', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const order = await openRoute(page, ORDER, { id })
  await order.getByText('申请退款').tap()

  const form = await opened(page, 'pages/order/applyRefund/applyRefund')
  const total = form.locator('[data-test=applied]')
  await expect(form).toContainText('广州退货组')
  // The total starts from zero until the form has its data. innerText reads once without retrying,
  // so this wait has to come before it.
  await expect(total).not.toHaveText('￥0.00')
  const whole = await total.innerText()
  await form.getByRole('checkbox').last().tap()
  // Waits for the recalculated sum; without it the old total could be read as the partial amount.
  await expect(total).not.toHaveText(whole)
  // Cuts off the leading ￥, because the list writes the number with 元 after it.
  const amount = (await total.innerText()).slice(1)
  await form.getByText('确认申请').tap()

  await expect((await opened(page, ORDER)).getByText('(售后1)')).toHaveCount(1)
  await order.getByText('退款详情').tap()
  const details = await opened(page, DETAILS)
  await details.getByRole('button', { name: '填写快递单号' }).tap()
  await details.getByPlaceholder('点击填写退货快递单号').fill('SF1357924680')
  await details.getByText('点击选取退货快递公司').tap()
  await details.getByText('顺丰速运').tap()
  await details.getByText('提交填写').tap()
  await expect(details.getByText('编辑快递单号')).toBeVisible()

  const list = await openRoute(page, 'pages/e-commerce/refundList/refundList')
  const card = list.locator('.refund-cell', { hasText: id })
  await expect(card).toContainText(new RegExp(`退货退款.*${amount} 元.*待审核.*顺丰速运.*SF1357924680`))
  await card.getByText('退款详情').tap()
  await (await opened(page, DETAILS)).getByText('查看详情').tap()
  const record = await opened(page, 'pages/order/refundDetails/record/record')
  await expect(record.locator('[data-test=applied]')).toHaveText(`￥${amount}`)
  await record.getByText('撤销退款').tap()
  await answerDialog(page, '确定', '是否确定撤销当前售后申请？')
  await expect(record.getByText('撤销退款')).toHaveCount(0)
  await page.goBack()
  await expect(await opened(page, DETAILS)).toContainText('售后关闭')

  const after = await openRoute(page, ORDER, { id })
  // Text that is present on the loaded page is checked first, since an empty page would also pass
  // the negative check below.
  await expect(after).toContainText('商品总金额')
  await expect(after).not.toContainText('(售后')
})
