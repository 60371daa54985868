import { expect, opened, openRoute, startLoggedIn, test, toast } from './fixtures'

const DETAILS = 'pages/goods/details/details'

test('a visitor logs in on a goods page, adds to the cart and orders one piece directly', async ({
  page,
  server,
}) => {
  await page.goto(`/#/${DETAILS}?id=10001`)
  await (await opened(page, DETAILS)).getByText('加入代发车').tap()

  const login = await opened(page, 'pages/account/login/password')
  await login.getByPlaceholder('请输入手机号').fill('13800138000')
  await login.getByPlaceholder('请输入密码').fill('a123456')
  await login.getByText('我已阅读并同意').tap()
  await login.getByText('登 录').tap()

  const goods = await opened(page, DETAILS)
  const sheet = goods.locator('.sku-popup')
  await expect(toast(page)).toHaveText('登录成功！')
  await goods.getByText('加入代发车').tap()
  await sheet.getByText('M', { exact: true }).tap()
  await expect(sheet).toContainText('豆绿,M')
  await expect(sheet).toContainText('【档口反馈今日缺货，预计2天后到货】')
  await sheet.getByText('天蓝').tap()
  await expect(sheet).toContainText('天蓝,M')
  await sheet.getByLabel('增加').tap()
  await sheet.getByText('加入代发车').tap()
  await expect(toast(page)).toHaveText('加入代发车成功！')
  const [line] = server.control.requests('cart/addNew')
  expect(line.body).toEqual({
    goods_id: 10001,
    sku_arr: [{ sku_id: expect.any(Number), key_name: '天蓝,M', count: 2 }],
  })

  await sheet.getByLabel('关闭').tap()
  await expect(sheet).toBeHidden()
  await goods.getByText('立即代发').tap()
  await sheet.getByText('豆绿').tap()
  await sheet.getByLabel('减少').tap()
  await sheet.getByText('立即代发').tap()
  await page.getByText('确定').tap()
  await opened(page, 'pages/order/submitOrder/submitOrder')
  const stored = await page.evaluate(() => localStorage.getItem('storageKey__Tolvo_submitOrder_mrv') ?? '')
  expect(JSON.parse(stored)).toMatchObject([
    {
      site_code: 'www',
      shop_list: [
        { goods_list: [{ id: 10001, sku: [{ key_name: '豆绿,M', sku_price: '46.00', count: 1 }] }] },
      ],
    },
  ])
})

test('the count stays visible above the keyboard', async ({ page, server }) => {
  await startLoggedIn(page, server)
  const goods = await openRoute(page, DETAILS, { id: 10001 })
  await goods.getByText('加入代发车').tap()
  await goods.getByRole('spinbutton').tap()
  await page.setViewportSize({ width: 375, height: 407 })
  await expect(goods.getByRole('spinbutton')).toBeInViewport({ ratio: 1 })
})
