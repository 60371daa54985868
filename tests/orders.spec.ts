import type { Locator } from '@playwright/test'
import { orderTab } from '../src/project/pageLinks'
import { answerDialog, balanceOf, expect, fenOf, opened, openRoute, startLoggedIn, test } from './fixtures'

const LIST = 'pages/order/list/list'
const DETAILS = 'pages/order/details/details'
const [first, second] = ['861204573920181001', '861204573920181002']

/** The price difference on the page, in fen. Negative for a refund. */
async function shownDifference(form: Locator): Promise<number> {
  const text = await form.locator('[data-test=difference]').innerText()
  return fenOf(text) * (text.includes('需退') ? -1 : 1)
}

test('two orders are paid together; then the courier of one and the goods of the other are changed', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const list = await openRoute(page, LIST, { type: orderTab.unpaid })
  const card = (tab: string, id: string) => list.locator(`[data-test=${tab}] .order-cell`, { hasText: id })
  for (const id of [first, second]) await card('unpaid', id).getByRole('checkbox').tap()
  await list.locator('.zr-bottom-bar').getByText('支付').tap()
  await (await opened(page, 'pages/order/payOrder/payOrder')).getByText('确定支付').tap()
  await answerDialog(page, '确定', '当前所有订单全部支付成功！')
  await expect(card('unpaid', first)).toHaveCount(0)
  const balance = await balanceOf(server)

  await list.getByRole('tab', { name: '待发货' }).tap()
  await card('unshipped', first).locator('.zr-goods-line').first().tap()
  await (await opened(page, DETAILS)).getByText('修改发货快递').tap()
  const couriers = await opened(page, 'pages/order/details/resetCourier/resetCourier')
  await couriers.getByText('顺丰速运').tap()
  const forCourier = await shownDifference(couriers)
  await couriers.getByText('确认修改').tap()
  await answerDialog(page, '确定', `扣除${forCourier / 100}元差价`)
  await expect(await opened(page, DETAILS)).toContainText('顺丰速运')
  await page.goBack()
  await expect(card('unshipped', first)).toContainText('顺丰速运')

  await card('unshipped', second).locator('.zr-goods-line').first().tap()
  await (await opened(page, DETAILS)).getByText('换货', { exact: true }).first().tap()
  const goods = await opened(page, 'pages/order/details/resetGoods/resetGoods')
  await goods.getByText('请输入店铺名称').tap()
  await goods.locator('.zr-dialog').getByRole('radio').first().tap()
  await answerDialog(page, '确认')
  await goods.getByText('点击查找').tap()
  await goods.locator('.goods-tile').nth(1).tap()
  const number = await goods.locator('.goods-tile[aria-checked=true] .zr-caption').innerText()
  await goods.getByText('点击修改').tap()
  await goods.getByRole('button', { name: '确定' }).tap()
  const forGoods = await shownDifference(goods)
  await goods.getByText('确认修改').tap()
  await answerDialog(page, '确定', '确定是否使用该替换商品进行发货？')
  await expect(await opened(page, DETAILS)).toContainText(number)
  await page.goBack()
  await expect(card('unshipped', second)).toContainText(number)

  expect(forGoods).not.toBe(0)
  expect(await balanceOf(server)).toBe(balance - forCourier - forGoods)
})

test('orders that are shipped while the seller reads take no others out of the list, and it stays where it is', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  let orders: { id: string }[] = []
  await page.route('**/mrvOrder/getList?*', async (route) => {
    const pageNo = Number(new URL(route.request().url()).searchParams.get('page'))
    if (!orders.length) {
      const { data } = (await (await route.fetch()).json()) as { data: { id: string }[] }
      orders = Array.from({ length: 72 }, (_, at) => ({ ...data[0], id: `第${at + 1}单` }))
    }
    const data = orders.slice((pageNo - 1) * 60, pageNo * 60)
    await route.fulfill({ json: { status: 1, data, count: orders.length } })
  })
  const tab = (await openRoute(page, LIST, { type: orderTab.unshipped })).locator('[data-test=unshipped]')
  const order = (number: number) => tab.locator('.order-cell', { hasText: `第${number}单` })
  const scrollTo = (number: number) =>
    tab.locator('.zr-list__box').evaluate(async (box, text) => {
      const isShown = (card: Element) =>
        card.textContent.includes(text) && card.getBoundingClientRect().top < innerHeight - 100
      for (let step = 0; step < 200 && ![...box.querySelectorAll('.order-cell')].some(isShown); step++) {
        box.scrollBy(0, 200)
        await new Promise(requestAnimationFrame)
      }
    }, `第${number}单`)

  await expect(order(1)).toBeVisible()
  orders.splice(0, 5)
  await scrollTo(60)
  await expect(order(61)).toBeAttached()
  await expect(order(60)).toBeInViewport()
  await scrollTo(72)
  await expect(tab).toContainText('没有更多了')
})
