import type { PddProduct } from '../src/project/records/pinduoduoProduct'
import { expect, opened, openRoute, sheetOf, startLoggedIn, test } from './fixtures'

test("a shop's profit formula sets the prices of listed goods, which are then taken off sale", async ({
  page,
  server,
}) => {
  const sheet = (title: string) => sheetOf(page, title)

  await startLoggedIn(page, server)
  const shops = await openRoute(page, 'pages/mine/upload/shopManagement/shopManagement', {
    platform: 1,
    type: 1,
  })
  await shops.getByText('上款任务配置').first().tap()
  const settings = await opened(page, 'pages/mine/upload/shopManagement/setConfig/setConfig')
  const profit = settings.locator('.zr-row', { hasText: '最小值：0' }).locator('input')
  await profit.fill('34')
  await profit.blur()
  await expect(settings).toContainText('20 + 34元 = 54.00 元')
  await settings.getByText('确认修改').tap()
  await expect(page.getByText('修改成功！')).toBeVisible()

  const form = await openRoute(page, 'pages/upload/pdd/pdd', { id: 10001 })
  await form.getByText(/必填 \d/).tap()
  await sheet('商品属性').getByText('上市时节').tap()
  await sheet('上市时节').getByText('秋季').tap()
  await expect(sheet('上市时节')).toBeHidden()
  await sheet('商品属性').getByText('确定').tap()
  await form.getByText('上 传', { exact: true }).tap()
  await page.getByText('开始上传', { exact: true }).tap()
  await expect(page.locator('.submit-box').getByRole('status')).toHaveText([/上传成功！/])
  const { items } = server.control.requests('upGoodsV2/upGoods')[0].body.up_data as PddProduct
  expect(new Set(items.map((sku) => Number(sku.multi_price)))).toEqual(new Set([46 + 34]))

  const records = await openRoute(page, 'pages/mine/upload/record/record', { platform: 1, type: 1 })
  const record = records.locator('.record').first()
  await expect(record).toContainText(/手动上货.*平台在售中.*货号: M1-3463/)
  await record.getByText('下架平台商品').tap()
  await page.getByPlaceholder('请输入登录密码~').fill('a123456')
  await page.locator('.zr-box').getByText('确定', { exact: true }).tap()
  await page.getByText('完成', { exact: true }).tap()
  await expect(record).toContainText('平台已下架')
})
