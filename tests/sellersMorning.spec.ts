/*
 * Plays a seller's work with orders from other platforms and compares what reaches the server with
 * what the buyers should get. The tests act through the pages, but take expected values from the
 * server's own data and its log of ptOrder/setDf requests. The first sends all Pinduoduo orders
 * but one in two batches; the second sends the two lines of a Douyin order separately. Both use
 * orderTicked, which starts and ends on the order list.
 */
import type { Page } from '@playwright/test'
import { makeAccounts } from '../server/data/accounts'
import { receivers } from '../server/data/addresses'
import { douyinOrderNo, pinduoduoOrderNo, platformOrdersOf } from '../server/data/platformOrders'
import type { PlatformServer } from '../server/serve'
import type { PtOrderItem } from '../src/project/records/platformOrder'
import { platformCode } from '../src/project/records/platforms'
import { answerDialog, expect, opened, openRoute, startLoggedIn, test, toast } from './fixtures'

const LIST = 'pages/e-commerce/dropshipping/order/order'

const sentElsewhere = pinduoduoOrderNo(2)
// These are on the second page of the list, so they are left for the second batch.
const suspended = pinduoduoOrderNo(32)
/** Two orders of one buyer, which the list shows in one row. */
const [merged, mergedWith] = [33, 34].map(pinduoduoOrderNo)

const orderOfTwoLines = douyinOrderNo(2)

/** Name and address of the buyer of each Pinduoduo order, by order number. */
async function buyersOf({ control, fetch }: PlatformServer): Promise<Map<string, string>> {
  // Asks the server directly, without the page. The limit of 100 is above the 43 orders, so one
  // reply holds them all.
  const request = new Request('http://market.test/platform/pt/ptOrder/getList', {
    method: 'POST',
    headers: { token: control.logIn() },
    body: JSON.stringify({ page: 1, limit: 100, pt_id: platformCode.pinduoduo, daifa_status: 0 }),
  })
  const reply = await control.unwatched(() => Promise.resolve(fetch(request)))
  const { data } = (await reply.json()) as { data: PtOrderItem[] }
  return new Map(
    data.map(({ orders, receiver_name1, receiver_address1 }) => [
      orders[0],
      `${receiver_name1} ${receiver_address1}`,
    ]),
  )
}

/** Drop-ships the ticked orders, and goes back without paying. */
async function orderTicked(page: Page) {
  // Needs the list open with orders ticked. The way back from payment passes the seller's order
  // list, so two steps back are needed to reach the platform orders again.
  await (await opened(page, LIST)).getByText('前往代发').tap()
  const form = await opened(page, 'pages/order/submitOrder/submitDropShippingOrder')
  await answerDialog(page, '我已知晓')
  await form.getByText('立即支付').tap()
  await expect((await opened(page, 'pages/order/payOrder/payOrder')).getByText('确定支付')).toBeVisible()
  await page.goBack()
  await opened(page, 'pages/order/list/list')
  await page.goBack()
  await opened(page, LIST)
}

test('a seller drop-ships 43 platform orders in two batches, each once and to its buyer', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const buyers = await buyersOf(server)
  // An item that stood for two orders would add just one key, so this also shows that orders[0]
  // names all of them.
  expect(buyers.size).toBe(43)
  const list = await openRoute(page, LIST, { platform: platformCode.pinduoduo })
  // Locators are resolved at each use, so the same helper finds a row again after the list
  // reloads, and finds a merged row by either number.
  const row = (number: string) => list.locator('.drop-order-cell', { hasText: number })
  await list.getByLabel('关闭提示').tap()

  await row(sentElsewhere).getByText('临时修改地址').tap()
  const address = await opened(page, 'pages/mine/shippingAddress/edit/edit')
  // One line with name, phone and full address, which the form has to split into its fields.
  await address.getByPlaceholder('智能识别').fill('李四 13900001234 浙江省杭州市余杭区文一西路969号')
  await address.getByText('自动识别').tap()
  // Waits until recognition has filled the form before it is confirmed.
  await expect(address.getByPlaceholder('请输入收货人姓名')).toHaveValue('李四')
  await address.getByText('确定地址').tap()
  await answerDialog(page, '确定', '当前订单临时修改地址完成')

  await list.locator('.zr-select-icon', { hasText: '全选' }).tap()
  // Unticks the order with the changed address, leaving it for the second batch so that its note
  // can be edited in between.
  await row(sentElsewhere).getByRole('checkbox').tap()
  await orderTicked(page)

  await row(sentElsewhere).getByText('商家备注').tap()
  await list.getByPlaceholder('请输入卖家备注').fill('新地址')
  await answerDialog(page, '提交')
  await expect(toast(page)).toHaveText('备注已同步到平台')
  await expect(row(sentElsewhere)).toContainText('新地址')

  await row(suspended).getByText('挂起订单').tap()
  await answerDialog(page)
  await expect(row(suspended)).toHaveCount(0)

  await row(merged).getByText('拆分发货').tap()
  await answerDialog(page)
  // The other order has left this row, so each can now go to the server under its own buyer.
  await expect(row(merged)).not.toContainText(mergedWith)

  await list.locator('.zr-select-icon', { hasText: '全选' }).tap()
  await orderTicked(page)
  // Sent and suspended orders have both left the list, so nothing remains to be ordered twice.
  await expect(list).toContainText('订单为空')

  // The server receives province, city and district apart from the street, so just the street is
  // expected here.
  buyers.set(sentElsewhere, '李四 文一西路969号')
  buyers.delete(suspended)
  // A request may cover several orders; it is spread into one pair per order number.
  const sent = server.control.requests('ptOrder/setDf').flatMap(({ body }) => {
    const { order_sns, shipping_name, address } = body as Record<string, string> & { order_sns: string[] }
    return order_sns.map((order_sn) => [order_sn, `${shipping_name} ${address}`] as const)
  })
  // 43 orders less the suspended one. The length is checked before the Map is built, because a Map
  // would hide an order sent twice.
  expect(sent).toHaveLength(42)
  expect(new Map(sent)).toEqual(buyers)
})

test('the parts of a split order are sent on two visits, each to the address that the buyer has then', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const { state } = server.control
  // These are the server's live order objects, not copies: the new receiver set below is what the
  // list loads on the next visit.
  const orders = platformOrdersOf({ state, user: state.part(makeAccounts).byMobile('13800138000')! })
  const order = orders.find(({ number }) => number === orderOfTwoLines)!
  // Opens the list anew, so that the rows show the server's current state.
  const openRows = async () => {
    const list = await openRoute(page, LIST, { platform: platformCode.douyin })
    return list.locator('.drop-order-cell', { hasText: order.number })
  }

  const parts = await openRows()
  await parts.getByText('拆分商品(同一订单)').tap()
  const split = await opened(page, 'pages/e-commerce/dropshipping/order/splitOrder/splitOrder')
  await split.getByRole('checkbox').last().tap()
  await split.getByText('拆分至订单', { exact: true }).first().tap()
  await split.getByText('确认拆分').tap()
  await opened(page, LIST)
  // After the split, more than one row carries the order number, hence first().
  await parts.first().getByRole('checkbox').first().tap()
  await orderTicked(page)

  await page.goBack()
  // Must be read before the receiver is replaced, or both expectations would name the new address.
  const formerAddress = order.receiver.address
  order.receiver = receivers.nanjing
  const rest = await openRows()
  await rest.getByRole('checkbox').first().tap()
  await orderTicked(page)
  await expect(rest).toHaveCount(0)

  const [first, second] = order.lines.map(({ listing }) => listing.skuId)
  // toMatchObject also compares array lengths: exactly two requests, each with one line of the
  // order.
  expect(server.control.requests('ptOrder/setDf').map(({ body }) => body)).toMatchObject([
    { address: formerAddress, items: [{ pt_sku_id: first }] },
    { address: receivers.nanjing.address, items: [{ pt_sku_id: second }] },
  ])
})
