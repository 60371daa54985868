import { setTimeout } from 'node:timers/promises'
import type { Locator, Page } from '@playwright/test'
import { douyinOrderNo } from '../server/data/platformOrders'
import {
  answerDialog,
  centreOf,
  drag,
  expect,
  opened,
  openRoute,
  type Place,
  startLoggedIn,
  tapWithFinger,
  test,
} from './fixtures'

/**
 * Quick repeated taps on a button must have the effect of one tap. What appears under the finger must ignore the
 * rest.
 */
interface Step {
  /** Opens the page and returns the button. */
  to(page: Page): Promise<Locator>
  taps: number
  /** Times between two taps, in ms. Each is tested. */
  paces: number[]
  /** Path of the request that the button sends. Tested with a reply at once and after a second. */
  call?: string
  /** Expects the result of a single tap. */
  then(page: Page): Promise<unknown>
  /** Path of the request that further taps would send. */
  unsent: string
}

/**
 * Taps these places, whatever appears there meanwhile. Controls the page's clock, since on a slow machine the taps would
 * seem to be further apart.
 */
async function tapPlaces(page: Page, places: Place[], pace: number) {
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000))
  for (const place of places) {
    await page.touchscreen.tap(...place)
    for (let time = 0; time < pace; time += 10) {
      await setTimeout(10)
      await page.clock.runFor(10)
    }
  }
  await page.clock.resume()
}

const tapRepeatedly = async (page: Page, target: Locator, taps: number, pace: number) =>
  tapPlaces(page, Array<Place>(taps).fill(await centreOf(target)), pace)

async function toDropOrders(page: Page) {
  await (
    await openRoute(page, 'pages/e-commerce/dropshipping/index')
  )
    .getByText('抖音', { exact: true })
    .tap()
  const list = await opened(page, 'pages/e-commerce/dropshipping/order/order')
  await list.getByLabel('关闭提示').tap()
  await list
    .locator('.drop-order-cell', { hasText: douyinOrderNo(2) })
    .getByRole('checkbox')
    .tap()
  return list.getByText('前往代发')
}

/** The form opens without its tip. */
async function toDropOrdersAgain(page: Page) {
  await (await toDropOrders(page)).tap()
  await page.getByText('今日不提示').tap()
  await answerDialog(page, '我已知晓')
  await page.goBack()
  return (await opened(page, 'pages/e-commerce/dropshipping/order/order')).getByText('前往代发')
}

async function toDropOrderForm(page: Page) {
  await (await toDropOrders(page)).tap()
  const form = await opened(page, 'pages/order/submitOrder/submitDropShippingOrder')
  await answerDialog(page, '我已知晓')
  return form.getByText('立即支付')
}

async function toSendBackForm(page: Page) {
  const form = await openRoute(page, 'pages/e-commerce/returnSendBack/edit/edit')
  await form.getByPlaceholder('请输入快递单号').fill('YT7700000004')
  await form.getByText('检测快递单号').tap()
  await form.getByText('使用收藏地址簿').tap()
  await (await opened(page, 'pages/mine/shippingAddress/shippingAddress')).getByText('周雨桐').tap()
  await form.getByText('获取寄回费用').tap()
  await expect(form.locator('[data-test=fee]')).toHaveText('5.8 元')
  return form.getByText('申 请')
}

const toGoods = (page: Page) => openRoute(page, 'pages/goods/details/details', { id: 10008 })

const toGoodsMenu = async (page: Page) => (await toGoods(page)).getByText('上传/工具')

const steps: Record<string, Step> = {
  前往代发: {
    to: toDropOrders,
    taps: 6,
    paces: [200, 350],
    call: 'getWpListSite',
    then: (page) => answerDialog(page, '我已知晓'),
    unsent: 'saveOrderV2',
  },
  '前往代发 again': {
    to: toDropOrdersAgain,
    taps: 7,
    paces: [400],
    call: 'getWpListSite',
    then: (page) => opened(page, 'pages/order/submitOrder/submitDropShippingOrder'),
    unsent: 'saveOrderV2',
  },
  立即支付: {
    to: toDropOrderForm,
    taps: 7,
    paces: [330, 450],
    call: 'saveOrderV2',
    then: async (page) => expect(await opened(page, 'pages/order/payOrder/payOrder')).toContainText('共1单'),
    unsent: 'mrvPay',
  },
  申请退款: {
    to: async (page) =>
      (await openRoute(page, 'pages/order/details/details', { id: '861204573920181031' })).getByText(
        '申请退款',
      ),
    taps: 6,
    paces: [200, 350],
    call: 'calculateRefundAmount',
    then: async (page) =>
      expect(await opened(page, 'pages/order/applyRefund/applyRefund')).toContainText('确认申请'),
    unsent: 'refund/save',
  },
  '申 请': {
    to: toSendBackForm,
    taps: 7,
    paces: [400],
    then: (page) => expect(page.locator('.zr-pay')).toContainText('5.80'),
    unsent: 'courierReturnOrder/save',
  },
  加入代发车: {
    to: async (page) => (await toGoods(page)).getByText('加入代发车'),
    taps: 3,
    paces: [200, 350],
    then: (page) => expect(page.locator('.sku-popup')).toBeVisible(),
    unsent: 'cart/addNew',
  },
  '上传/工具': {
    to: toGoodsMenu,
    taps: 3,
    paces: [200, 350],
    then: (page) => expect(page.locator('.zr-sheet')).toBeVisible(),
    unsent: 'cart/addNew',
  },
  '关 闭': {
    async to(page) {
      await (await toGoodsMenu(page)).tap()
      return page.getByText('关 闭')
    },
    taps: 3,
    paces: [200, 350],
    then: (page) => expect(page.locator('.van-popup:visible')).toHaveCount(0),
    unsent: 'cart/addNew',
  },
}

for (const [name, { to, taps, paces, call, then, unsent }] of Object.entries(steps))
  for (const pace of paces)
    for (const wait of call ? [0, 1000] : [0])
      test(`${name}: ${taps} taps, one every ${pace} ms, with a reply after ${wait} ms`, async ({
        page,
        server,
      }) => {
        await page.clock.install()
        await startLoggedIn(page, server)
        const button = await to(page)
        if (call) server.control.delay(call, wait, 9)
        await tapRepeatedly(page, button, taps, pace)
        await then(page)
        // Wait for a request that a further tap would have sent.
        await setTimeout(500)
        expect(server.control.requests(unsent)).toEqual([])
      })

test('after hasty taps and a pause, one tap pays', async ({ page, server }) => {
  await page.clock.install()
  await startLoggedIn(page, server)
  await tapRepeatedly(page, await toDropOrderForm(page), 4, 400)
  const form = await opened(page, 'pages/order/payOrder/payOrder')
  expect(server.control.requests('mrvPay')).toEqual([])
  await form.getByText('确定支付').tap()
  await answerDialog(page, '确定', '支付成功')
  expect(server.control.requests('mrvPay')).toHaveLength(1)
})

test('quick taps on the "+" of a sheet that has just opened count as soon as its pause is over', async ({
  page,
  server,
}) => {
  await page.clock.install()
  await startLoggedIn(page, server)
  const button = (await toGoods(page)).getByText('加入代发车').first()
  await button.tap()
  const sheet = page.locator('.sku-popup')
  const plus = await centreOf(sheet.getByLabel('增加'))
  await page.goBack()
  await tapPlaces(page, [await centreOf(button), ...Array<Place>(6).fill(plus)], 200)
  expect(Number(await sheet.getByLabel('数量').inputValue())).toBeGreaterThanOrEqual(4)
})

test('taps work again after a scroll gesture whose element was removed', async ({ page, server }) => {
  await page.clock.install()
  await startLoggedIn(page, server)
  const menu = await toGoodsMenu(page)
  await menu.tap({ trial: true })
  // Undo waitForTapShield's style: the finger has to touch the page itself.
  await page.addStyleTag({ content: '.tap-shield { pointer-events: none !important }' })
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000))
  await menu.tap()
  await page.clock.runFor(50)
  const shield = page.locator('.tap-shield')
  await expect(shield).toBeVisible()
  // Remove the touched element: the browser sends the end of a touch only to the element where it started.
  await page.evaluate(() =>
    addEventListener('touchstart', ({ target }) => (target as Element).remove(), { once: true }),
  )
  await drag(page, [195, 600], [195, 400])
  await page.clock.resume()
  await expect(shield).toBeHidden()
})

test('a typed number replaces the one in the field, and a second tap places the cursor', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  await (await toGoods(page)).getByText('加入代发车').first().tap()
  const count = page.locator('.sku-popup').getByLabel('数量')
  // At its right edge, where the cursor would land behind the number.
  const { width, height } = (await count.boundingBox())!
  const place = { position: { x: width - 5, y: height / 2 } }
  await count.tap(place)
  await page.keyboard.type('12')
  await expect(count).toHaveValue('12')
  await count.tap(place)
  await page.keyboard.type('3')
  await expect(count).toHaveValue('123')
})

test('a tap on a picture shows it, and only the cross deletes it', async ({ page, server }) => {
  await startLoggedIn(page, server)
  const form = await openRoute(page, 'pages/upload/pdd/pdd', { id: 10001 })
  const pictures = form.locator('.ph-picture-grid').first().locator('.ph-picture-grid__picture')
  await expect(pictures).toHaveCount(6)
  await tapWithFinger(page, pictures.first())
  await expect(page.getByText('1 / 6')).toBeVisible()
  await page.goBack()
  await tapWithFinger(page, pictures.first().getByLabel('删除图片'))
  await expect(pictures).toHaveCount(5)
})

test("two quick taps on a picture's cross delete one picture", async ({ page, server }) => {
  await page.clock.install()
  await startLoggedIn(page, server)
  const form = await openRoute(page, 'pages/upload/pdd/pdd', { id: 10001 })
  const pictures = form.locator('.ph-picture-grid').first().locator('.ph-picture-grid__picture')
  await expect(pictures).toHaveCount(6)
  await tapRepeatedly(page, pictures.first().getByLabel('删除图片'), 2, 150)
  await expect(pictures).toHaveCount(5)
})

test('two quick taps on "+" beside a courier number keep the number', async ({ page, server }) => {
  await page.clock.install()
  await startLoggedIn(page, server)
  const stockIn = await openRoute(page, 'pages/mine/cloudWarehouse/applyStockIn/edit/edit')
  const numbers = stockIn.getByPlaceholder('输入单号')
  await numbers.fill('YT7531200480')
  await tapRepeatedly(page, stockIn.getByLabel('增加单号'), 2, 150)
  await expect(numbers).toHaveCount(2)
  await expect(numbers.first()).toHaveValue('YT7531200480')
})

test('a tap on a text above a small button is not taken for a tap on the button', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const stockIn = await openRoute(page, 'pages/mine/cloudWarehouse/applyStockIn/edit/edit')
  await tapWithFinger(page, stockIn.getByText('未选择', { exact: true }), 130)
  await expect(page.getByText('选择供货商')).toBeVisible()

  const discount = await openRoute(page, 'pages/mine/sellersDiscount/edit/edit', { id: 503 })
  const cross = discount.getByLabel('删除图片')
  await cross.scrollIntoViewIfNeeded()
  const [x] = await centreOf(cross)
  await tapWithFinger(page, discount.getByText('申请凭证'), x)
  await setTimeout(300)
  await expect(cross).toBeVisible()
  await tapWithFinger(page, cross)
  await expect(cross).toBeHidden()
})

test('two quick taps on "+" open the album once', async ({ page, server }) => {
  await page.clock.install()
  await startLoggedIn(page, server)
  const task = await openRoute(page, 'pages/e-commerce/refundTask/details/details', { id: 902 })
  await task.getByText('添加回复').tap()
  let albums = 0
  page.on('filechooser', () => void (albums += 1))
  await tapRepeatedly(page, page.getByLabel('添加图片'), 2, 200)
  await setTimeout(500)
  expect(albums).toBe(1)
})

test('a tap on a colour beside its small picture chooses it', async ({ page, server }) => {
  await startLoggedIn(page, server)
  await (await toGoods(page)).getByText('加入代发车').first().tap()
  const sheet = page.locator('.sku-popup')
  await sheet.locator('h3 .zr-icon').tap()
  await tapWithFinger(page, sheet.locator('.value', { hasText: '米白' }))
  await expect(sheet).toContainText('米白,S')
})

test('a tap on the number of an entry opens it, and not what lies above', async ({ page, server }) => {
  await startLoggedIn(page, server)
  await page.goto('/#/pages/tabbar/mine/mine')
  const mine = await opened(page, 'pages/tabbar/mine/mine')
  const number = mine.getByRole('button', { name: '待支付' }).getByText(/^\d+$/)
  const [x, y] = await centreOf(number)
  await page.touchscreen.tap(x, y - 3)
  await page.waitForURL(/order\/list\/list\?type=1/)
})

test('while the user reads an amount, only the button that claims it waits', async ({ page, server }) => {
  await page.clock.install()
  await startLoggedIn(page, server)
  const order = await openRoute(page, 'pages/order/details/details', { id: '861204573920181031' })
  const sendAmount = server.control.hold('calculateRefundAmount')
  await order.getByText('申请退款').tap()
  const form = await opened(page, 'pages/order/applyRefund/applyRefund')
  const minus = await centreOf(form.getByLabel('减少').first())
  const button = form.getByRole('button', { name: '确认申请' })
  const claim = await centreOf(button)

  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000))
  sendAmount()
  await expect(button).toBeDisabled()
  await page.touchscreen.tap(...claim)
  await page.touchscreen.tap(...minus)
  await expect(form.getByLabel('数量').first()).toHaveValue('0')
  expect(server.control.requests('refund/save')).toEqual([])

  await page.clock.resume()
  await button.tap()
  await expect.poll(() => server.control.requests('refund/save')).toHaveLength(1)
})
