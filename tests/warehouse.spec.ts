/*
 * Walks through the cloud warehouse pages as a user would. The helpers open a page from the
 * warehouse home, close a sheet or fill in a whole form, and the long test chains them into one
 * story. Its stock-in step needs the supplier and goods created in the first step, and a step that
 * is followed by another must lead back to the warehouse home, where `fromHome` starts. The
 * shorter tests check how often the application list is loaded and where the SKU sheet is scrolled
 * to.
 */
import type { Locator, Page } from '@playwright/test'
import {
  answerDialog,
  balanceOf,
  choosePhoto,
  drag,
  expect,
  opened,
  openRoute,
  sheetOf,
  startLoggedIn,
  test,
  toast,
} from './fixtures'

const HOME = 'pages/mine/cloudWarehouse/index'
const SUPPLIER = '南风制衣'

const at = (page: Page, route: string) => opened(page, `pages/mine/cloudWarehouse/${route}`)
/**
 * Matches the whole text, because `getByText` otherwise accepts substrings: `确定` would also find
 * `确定修改`.
 */
const tap = (within: Locator, text: string) => within.getByText(text, { exact: true }).tap()

/**
 * The warehouse home must already be the open page or be about to appear, since this waits for it
 * but doesn't navigate there.
 */
async function fromHome(page: Page, entry: string, route: string): Promise<Locator> {
  await tap(await opened(page, HOME), entry)
  return at(page, route)
}

async function closeSheet(sheet: Locator, button: string) {
  await tap(sheet, button)
  // Waiting until the sheet is gone keeps the next tap from landing on a sheet that is still
  // closing.
  await expect(sheet).toBeHidden()
}

async function chooseSupplier(page: Page, row: Locator, name: string) {
  await row.tap()
  const sheet = sheetOf(page, '选择供货商')
  await tap(sheet, name)
  // Confirming before the radio is checked could close the sheet without the new choice.
  await expect(sheet.getByRole('radio', { name })).toBeChecked()
  await closeSheet(sheet, '确认')
}

/**
 * `opener` is the page that holds the link. After the new supplier shows up in the list, going
 * back returns to that page with its form still open.
 */
async function addSupplier(page: Page, opener: Locator) {
  await tap(opener, '点击前往管理【供应商】')
  await tap(await at(page, 'supplier/supplier'), '新增供应商')
  const form = await at(page, 'supplier/edit/edit')
  await form.getByPlaceholder('输入供应商名').fill(SUPPLIER)
  await form.getByPlaceholder('输入联系人名').fill('王芳')
  await form.getByPlaceholder('输入联系号码').fill('13700137009')
  await form.getByPlaceholder('输入地址').fill('广州市海珠区鹭江西街5号')
  await tap(form, '提交申请')
  await expect(await at(page, 'supplier/supplier')).toContainText(SUPPLIER)
  await page.goBack()
}

async function addGoods(page: Page, form: Locator) {
  const pictures = sheetOf(page, '商品图片')
  // The upload needs real image bytes, so a picture that the test server already serves is reused.
  const buffer = await (await page.request.get('/api/pictures/boards/10001-1.jpg')).body()
  await form.getByLabel('添加图片').tap()
  await choosePhoto(page, pictures.getByText('本地上传', { exact: true }), buffer)
  await page.locator('.ph-cropper').getByText('确定').tap()
  await expect(pictures).toBeHidden()

  await tap(form, '商品分类:')
  await sheetOf(page, '商品分类').getByRole('radio', { name: '女装' }).tap()
  await closeSheet(sheetOf(page, '商品分类'), '确定')
  await form.getByPlaceholder('请输入商品标题').fill('碎花连衣裙')
  await form.getByPlaceholder('请输入商品货号').fill('NF01')
  // The form has more than one button with this label, and the last one belongs to a different
  // picture field. This time a picture is picked from the sheet, so neither an upload nor the
  // cropper is involved.
  await form.getByLabel('添加图片').last().tap()
  await pictures.getByRole('radio').first().tap()
  await closeSheet(pictures, '选择图片')

  await tap(form, '销售属性')
  const specs = sheetOf(page, '商品规格')
  // The index picks the specification: place 0 gets 红色 and place 1 gets M. Together they form the
  // SKU that the stock-in step later expects as `红色_M`.
  for (const [place, value] of ['红色', 'M'].entries()) {
    await specs.getByText('自定义规格值').nth(place).tap()
    await page.getByPlaceholder('请输入内容').fill(value)
    await answerDialog(page)
  }
  await tap(specs, '下一步,设置价格与库存')
  // These sheets open on top of one another, so they are closed from the innermost outwards: first
  // the price, then the stock and price sheet.
  await tap(sheetOf(page, '库存与价格'), '批量设置')
  await tap(sheetOf(page, '批量修改'), '确认选择')
  await sheetOf(page, '设置价格/库存').getByPlaceholder('请输入批发价').fill('39.9')
  await closeSheet(sheetOf(page, '设置价格/库存'), '确定修改')
  await closeSheet(sheetOf(page, '库存与价格'), '确定')

  await tap(form, '提交内容')
  await page.getByText('确定提交', { exact: true }).tap()
  await expect(page.getByText('上传成功！')).toBeVisible()
  await page.getByText('退出页面', { exact: true }).tap()
}

test('the cloud warehouse: new supplier and goods, stock-in, stock-out, and a transfer to its balance', async ({
  page,
  server,
}) => {
  // Triples the time limit, as the steps build on each other and have to run in one test.
  test.slow()
  // Gives the bodies of the requests that the server has recorded for a path, so a step can check
  // what was sent as well as what is shown.
  const sent = (path: string) => server.control.requests(path).map(({ body }) => body)
  await startLoggedIn(page, server)
  const home = await openRoute(page, HOME)

  await test.step('create a supplier and goods', async () => {
    const form = await fromHome(page, '新增商品', 'addGoods/addGoods')
    await addSupplier(page, form)
    await chooseSupplier(page, form.getByText('供货来源:'), SUPPLIER)
    await addGoods(page, form)
  })

  await test.step('apply for a stock-in and change it', async () => {
    const list = await fromHome(page, '入库申请', 'applyStockIn/applyStockIn')
    // A locator is looked up anew at every use, so this one can be defined before the application
    // exists and still finds the first card after the list has changed.
    const newest = list.locator('.zr-card').first()
    const skus = sheetOf(page, '修改商品')
    await list.getByRole('button', { name: '入库申请' }).tap()
    const form = await at(page, 'applyStockIn/edit/edit')
    await form.getByPlaceholder('输入单号').fill('SF1001')
    await chooseSupplier(page, form.getByText('供货商:'), SUPPLIER)
    await tap(form, '增加商品')
    const picker = await at(page, 'applyStockIn/edit/selectGoodsList/selectGoodsList')
    await tap(picker, '货号:NF01')
    await tap(picker, '确定选择')
    await form.getByText('已选 1 个SKU').tap()
    await expect(skus).toContainText(`${SUPPLIER}#NF01#红色_M`)
    await skus.getByPlaceholder('输入数量').fill('30')
    await closeSheet(skus, '确认')
    await tap(form, '提交申请')
    await expect(newest).toContainText(/SF1001.*待收货.*30 件/)

    await tap(newest, '编辑')
    await form.getByText('已选 1 个SKU').tap()
    // The sheet must open with the saved 30. Otherwise the edit below would not prove that an
    // existing quantity was changed.
    await expect(skus.getByPlaceholder('输入数量')).toHaveValue('30')
    await skus.getByPlaceholder('输入数量').fill('45')
    await closeSheet(skus, '确认')
    await form.getByLabel('增加单号').tap()
    await form.getByPlaceholder('输入单号').nth(1).fill('SF1002')
    await tap(form, '提交申请')
    await expect(newest).toContainText(/SF1001,SF1002.*45 件/)
    // `toMatchObject` also compares array lengths, so this demands exactly one edit request with
    // one SKU. The quantity is sent as the typed string, while the price is the number 39.9 that
    // was set for the goods in the first step.
    expect(sent('EntryApply/edit')).toMatchObject([{ detail_list: [{ apply_num: '45', shop_price: 39.9 }] }])
    await page.goBack()
  })

  await test.step('apply for a stock-out, which reduces the stock', async () => {
    const list = await fromHome(page, '出库申请', 'applyStockOut/applyStockOut')
    await list.getByRole('button', { name: '出库申请' }).tap()
    const form = await at(page, 'applyStockOut/edit/edit')
    await tap(form, '收藏地址')
    await (await opened(page, 'pages/mine/shippingAddress/shippingAddress')).getByText('许一诺').tap()
    await chooseSupplier(page, form.getByText('供货商:'), '木棉针织')
    await form.getByText('点击查看').tap()
    await form.getByRole('checkbox').first().tap()
    // Checking the SKU fills in 25. Taking out 14 of them leaves 25 - 14 = 11, which the stock
    // page has to show at the end of this step.
    await expect(form.getByRole('spinbutton').first()).toHaveValue('25')
    await form.getByRole('spinbutton').first().fill('14')
    await tap(form, '提交申请')
    const newest = list.locator('.zr-card').first()
    await expect(newest).toContainText(/木棉针织.*14 件.*许一诺/)
    await tap(newest, '查看详情')
    await expect(await at(page, 'applyStockOut/details/details')).toContainText(/#MM208#.*申请: 14 件/)
    await page.goBack()
    // Waits for the list before going back once more, so that the two steps back don't run into
    // each other.
    await at(page, 'applyStockOut/applyStockOut')
    await page.goBack()

    const stock = await fromHome(page, '商品库存', 'goodsStock/goodsStock')
    const group = stock.locator('.zr-card', { hasText: '木棉针织' })
    await group.getByText('SKU库存信息').tap()
    await expect(group).toContainText('库存: 11 件')
    await page.goBack()
  })

  await test.step('transfer money to the warehouse', async () => {
    const cloud = (await opened(page, HOME)).locator('[data-test=cloudBalance]')
    await expect(cloud).toHaveText('320.00')
    await tap(home, '转入')
    await page.getByPlaceholder('输入金额').fill('86.5')
    await answerDialog(page, '确认', '云仓余额转入')
    await expect(toast(page)).toContainText('成功')
    // 320.00 + 86.50 = 406.50. The personal balance falls by the same sum, from 1286.50 to
    // 1200.00.
    await expect(cloud).toHaveText('406.50')
    await expect(home).toContainText('个人余额: 1200.00 元')
    // The server counts in hundredths, so 1200_00 is 1200.00.
    expect(await balanceOf(server)).toBe(1200_00)
  })
})

// `loads` counts the list requests of the whole test: one for opening the page and one for the
// pull, or none at all when every site has `is_user_goods` set to 0.
for (const [name, is_user_goods, loads] of [
  ['pull to refresh reloads the applications', 1, 2],
  ['pull to refresh sends no request if no site has a warehouse', 0, 0],
] as const)
  test(name, async ({ page, server }) => {
    // Has to be in place before the login, or a site list fetched early would reach the app
    // unchanged. With 1 the replacement changes nothing.
    await page.route('**/getSiteGroupList', async (route) => {
      const sites = await (await route.fetch()).text()
      const body = sites.replaceAll('"is_user_goods":1', `"is_user_goods":${is_user_goods}`)
      await route.fulfill({ contentType: 'application/json', body })
    })
    await startLoggedIn(page, server)
    const list = await openRoute(page, 'pages/mine/cloudWarehouse/applyStockIn/applyStockIn')
    // A trial tap waits until the element could be tapped but doesn't tap it, so the drag starts
    // on a list that has settled.
    await list.locator('.zr-card, .zr-empty').first().tap({ trial: true })

    await drag(page, [200, 250], [200, 550])
    // The length check below doesn't retry, so the pull must have run its course before the
    // requests are counted.
    await expect(list.locator('.van-pull-refresh__track')).toHaveCSS('transform', 'none')
    expect(server.control.requests('EntryApply/getList')).toHaveLength(loads)
  })

test('the SKU sheet of other goods starts scrolled to the top', async ({ page, server }) => {
  await startLoggedIn(page, server)
  const form = await openRoute(page, 'pages/mine/cloudWarehouse/applyStockIn/edit/edit', {
    type: 1,
    id: 7107,
  })
  const skus = sheetOf(page, '修改商品')
  await form.getByText('已选 2 个SKU').tap()
  await skus.getByPlaceholder('输入金额').last().scrollIntoViewIfNeeded()
  // Proves that the sheet really was scrolled down. Without this, the last check would also pass
  // if nothing had moved.
  await expect(skus.getByRole('checkbox').first()).not.toBeInViewport()
  await closeSheet(skus, '确认')
  await form.getByText('已选 1 个SKU').tap()
  await expect(skus.getByRole('checkbox').first()).toBeInViewport()
})
