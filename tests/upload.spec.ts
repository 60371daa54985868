import type { PddProduct } from '../src/project/records/pinduoduoProduct'
import { answerDialog, expect, opened, openRoute, startLoggedIn, test } from './fixtures'

const GOODS = 'pages/goods/details/details'

test('goods are edited and listed in two Pinduoduo shops, of which one refuses at first', async ({
  page,
  server,
}) => {
  const sheet = (title: string) =>
    page.locator('.zr-sheet:visible', { has: page.getByRole('heading', { name: title, exact: true }) })
  const box = page.locator('.submit-box')
  const products = () =>
    server.control.requests('upGoodsV2/upGoods').map(({ body }) => body.up_data as PddProduct)

  await startLoggedIn(page, server)
  const goods = await openRoute(page, GOODS, { id: 10001 })
  await goods.getByText('上传/工具').tap()
  await page.getByText('拼多多', { exact: true }).tap()
  const form = await opened(page, 'pages/upload/pdd/pdd')
  await expect(form).toContainText('已设置 20个规格')
  await expect(form).toContainText('店铺授权未设置运费模板')

  await form.getByText('女装-上装-卫衣').tap()
  await sheet('商品分类').getByRole('radio', { name: 'T恤' }).tap()
  await sheet('商品分类').getByText('确定').tap()
  await answerDialog(page, '确认修改', '修改为其他的分类后')
  await expect(form).toContainText('女装-上装-T恤')

  const second = form.locator('.upload-shop', { hasText: '晓晓优选服饰店' })
  const secondRule = page.waitForResponse(
    (reply) => reply.url().includes('getCatRule') && reply.request().method() === 'GET',
  )
  await second.getByText('晓晓优选服饰店').tap()
  await (await secondRule).finished()
  await second.getByText('点击展开').tap()
  await second.getByPlaceholder('请输入上货商品标题').fill('全网最低价连帽T恤')

  await form.getByText('上 传', { exact: true }).tap()
  await expect(box).toContainText('必填属性 [上市时节] 不能为空')
  await box.getByText('返回修改').tap()

  await form.getByText('必填 3 / 4').tap()
  await sheet('商品属性').getByText('上市时节').tap()
  await sheet('上市时节').getByText('秋季').tap()
  await expect(sheet('上市时节')).toBeHidden()
  await sheet('商品属性').getByText('确定').tap()
  await expect(form).toContainText('必填 4 / 4')

  await form.getByText('已设置 20个规格').tap()
  await sheet('商品规格').getByRole('button', { name: '删除粉色' }).tap()
  await answerDialog(page, '确定', '是否确定删除【粉色】规格')
  await sheet('商品规格').getByText('下一步,设置价格与库存').tap()
  await sheet('库存与价格').getByText('批量设置').tap()
  await sheet('批量修改').getByText('2XL', { exact: true }).tap()
  await sheet('批量修改').getByText('确认选择').tap()
  const values = sheet('设置价格/库存')
  await values.getByPlaceholder('请输入单买价').fill('69.9')
  await values.getByPlaceholder('请输入拼单价').fill('59.9')
  await values.getByPlaceholder('请输入库存').fill('30')
  await values.getByText('确定修改').tap()
  await sheet('库存与价格').getByText('确定', { exact: true }).tap()

  const release = server.control.hold('upPtImg')
  await form.getByText('上 传', { exact: true }).tap()
  // Two taps before the screen has changed.
  await box.getByText('开始上传', { exact: true }).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await expect(box.getByText('上传中', { exact: true })).toHaveCount(1)
  await page.goBack()
  await expect(box).toContainText('开始上传[10001]')
  release()
  await expect(box.getByRole('status')).toHaveText([
    /上传成功！/,
    /上传失败: 系统:商品标题含有违禁词：最低价/,
  ])
  const transfers = server.control.requests('upPtImg').length

  await box.getByText('返回修改').tap()
  await second.getByPlaceholder('请输入上货商品标题').fill('纯棉连帽T恤')
  await form.getByText('上 传', { exact: true }).tap()
  await box.getByText('开始上传', { exact: true }).tap()
  await expect(box.getByRole('status')).toHaveText([/上传成功！/, /上传成功！/])

  expect(server.control.requests('upPtImg')).toHaveLength(transfers)
  expect(products().map(({ shop_id }) => shop_id)).toEqual([11, 14, 14])
  const { cat_id, goods_name, items } = products()[2]
  expect([cat_id, goods_name]).toEqual([15111, '纯棉连帽T恤'])
  // Each of three colours: four sizes as typed, and the largest as the formulas make it of 46 yuan.
  const colour = [...Array<number[]>(4).fill([59.9, 69.9, 30]), [66, 72.6, 500]]
  expect(items.map((sku) => [sku.multi_price, sku.price, sku.store_count].map(Number))).toEqual([
    ...colour,
    ...colour,
    ...colour,
  ])

  await box.getByText('退出页面', { exact: true }).tap()
  await opened(page, GOODS)
})
