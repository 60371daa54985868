import type { Locator, Page } from '@playwright/test'
import {
  answerDialog,
  balanceOf,
  expect,
  fenOf,
  opened,
  openRoute,
  startLoggedIn,
  test,
  toast,
} from './fixtures'

async function choose(page: Page, row: Locator, option: string) {
  await row.tap()
  const sheet = page.locator('.zr-sheet:visible')
  await sheet.getByText(option).first().tap()
  await sheet.getByText('确定').tap()
  await expect(sheet).toHaveCount(0)
}

test('goods of two sites are ordered from the cart and paid, with the same amount on all pages', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  for (const id of [10008, 20009]) {
    await page.goto('about:blank')
    const goods = await openRoute(page, 'pages/goods/details/details', { id })
    await goods.getByText('加入代发车').tap()
    await goods.locator('.sku-popup').getByText('加入代发车').tap()
    await expect(toast(page)).toHaveText('加入代发车成功！')
  }

  const cart = await openRoute(page, 'pages/shopCart/shopCart')
  const added = server.control
    .requests('cart/addNew')
    .map(({ body }) => body as { sku_arr: { key_name: string }[] })
  for (const { sku_arr } of added)
    await cart.getByRole('checkbox', { name: sku_arr[0]!.key_name, exact: true }).first().tap()
  await cart.getByLabel('增加').first().tap()
  await cart.getByText('结算(2)').tap()

  const form = await opened(page, 'pages/order/submitOrder/submitOrder')
  await answerDialog(page, '我已知晓')
  await form.getByText('收藏地址').tap()
  await (await opened(page, 'pages/mine/shippingAddress/shippingAddress')).getByText('林婉清').tap()
  await expect(form).toContainText('共: 2件')
  await choose(page, form.getByText(/^快递公司/).first(), '顺丰速运')
  await choose(page, form.getByText(/^优惠券/).first(), '运费立减券')
  const shown = fenOf(await form.locator('[data-test=total]').textContent())
  await form.getByText('立即支付').tap()

  const payment = await opened(page, 'pages/order/payOrder/payOrder')
  await expect(payment).toContainText('共2单')
  await expect(payment).toContainText('余额:￥1286.50')
  expect(fenOf(await payment.locator('[data-test=amount]').textContent())).toBe(shown)
  await payment.getByText('确定支付').tap()
  await answerDialog(page, '确定', '当前所有订单全部支付成功！')

  const orders = await opened(page, 'pages/order/list/list')
  for (const { body } of server.control.requests('mrvPay'))
    await expect(orders.locator('[data-test=unshipped]')).toContainText(
      (body as { order_id: string }).order_id,
    )
  expect(await balanceOf(server)).toBe(128650 - shown)
})
