import type { Locator } from '@playwright/test'
import { douyinOrderNo } from '../server/data/platformOrders'
import {
  answerDialog,
  balanceOf,
  drag,
  expect,
  fenOf,
  opened,
  openRoute,
  startLoggedIn,
  test,
  toast,
} from './fixtures'

const AREA = 'pages/e-commerce/dropshipping'
const [unbound, ofTwoLines, next] = [1, 2, 3].map(douyinOrderNo)

/** Only rows near the visible part of the list are rendered, so scroll to the wanted one. */
const scrollTo = (list: Locator, top: number) =>
  list.locator('.zr-list__box').evaluate((box, to) => box.scrollTo(0, to), top)

test('a line is bound, an order split, and three orders are submitted and paid', async ({ page, server }) => {
  await startLoggedIn(page, server)
  const balance = await balanceOf(server)
  await (await openRoute(page, `${AREA}/index`)).getByText('抖音', { exact: true }).tap()
  const list = await opened(page, `${AREA}/order/order`)
  const rows = (number: string) => list.locator('.drop-order-cell', { hasText: number })
  await list.getByLabel('关闭提示').tap()

  await rows(unbound).getByText('永久绑定').tap()
  const bind = await opened(page, `${AREA}/order/bindGoods/bindGoods`)
  await bind.locator('.goods-tile').first().tap()
  await bind.getByText('点击修改').tap()
  await bind.getByRole('button', { name: '确定' }).tap()
  await bind.getByText('绑定并使用').tap()
  await expect(toast(page)).toHaveText('绑定成功')
  await expect(rows(unbound)).toContainText('档口:')
  await rows(unbound).getByRole('checkbox').tap()

  await rows(ofTwoLines).getByRole('checkbox').tap()
  await rows(ofTwoLines).getByText('拆分商品(同一订单)').tap()
  const split = await opened(page, `${AREA}/order/splitOrder/splitOrder`)
  await split.getByRole('checkbox').last().tap()
  await split.getByText('拆分至订单', { exact: true }).first().tap()
  await split.getByText('确认拆分').tap()
  await scrollTo(await opened(page, `${AREA}/order/order`), 400)
  await expect(rows(ofTwoLines)).toHaveCount(2)

  await list.getByText('前往代发').tap()
  const form = await opened(page, 'pages/order/submitOrder/submitDropShippingOrder')
  await answerDialog(page, '我已知晓')
  await expect(form.locator('.submit-order-item')).toHaveCount(3)
  const shown = await form.locator('[data-test=total]').innerText()
  await form.getByText('立即支付').tap()
  const payment = await opened(page, 'pages/order/payOrder/payOrder')
  await expect(payment.locator('[data-test=amount]')).toHaveText(shown)
  await payment.getByText('确定支付').tap()
  await answerDialog(page, '确定', '当前所有订单全部支付成功！')

  const unshipped = (await opened(page, 'pages/order/list/list')).locator('[data-test=unshipped]')
  const paid = server.control.requests('mrvPay').map(({ body }) => (body as { order_id: string }).order_id)
  expect(paid).toHaveLength(3)
  for (const id of paid) await expect(unshipped).toContainText(id)
  expect(balance - (await balanceOf(server))).toBe(fenOf(shown))

  await page.goBack()
  await scrollTo(await opened(page, `${AREA}/order/order`), 0)
  for (const ordered of [unbound, ofTwoLines]) await expect(rows(ordered)).toHaveCount(0)
  await expect(list.getByRole('checkbox', { checked: true })).toHaveCount(0)
  // They are also missing after the list has been loaded again.
  const loads = server.control.requests('ptOrder/getList').length
  await expect(async () => {
    await drag(page, [200, 200], [200, 500])
    expect(server.control.requests('ptOrder/getList').length).toBeGreaterThan(loads)
  }).toPass()
  await expect(rows(next)).toBeVisible()
  for (const ordered of [unbound, ofTwoLines]) await expect(rows(ordered)).toHaveCount(0)
})
