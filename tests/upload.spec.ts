import type { Locator, Page } from '@playwright/test'
import type { PddProduct } from '../src/project/records/pinduoduoProduct'
import type { TbProduct } from '../src/project/records/taobao'
import {
  answerDialog,
  choosePhoto,
  expect,
  opened,
  openRoute,
  sheetOf,
  startLoggedIn,
  test,
} from './fixtures'

const GOODS = 'pages/goods/details/details'

/** Opens the upload page of a platform for goods 10001, a hoodie in four colours and five sizes. */
async function openForm(page: Page, name: string, code: string): Promise<Locator> {
  const goods = await openRoute(page, GOODS, { id: 10001 })
  await goods.getByText('上传/工具').tap()
  await page.getByText(name, { exact: true }).tap()
  return opened(page, `pages/upload/${code}/${code}`)
}

interface Editing {
  page: Page
  form: Locator
  /** The open sheet of this title. */
  sheet: (title: string) => Locator
  /** Ticks a shop. With `path` it waits for the reply to the request whose address contains it. */
  tick: (shopName: string, path?: string) => Promise<void>
  /** Chooses the value of a property. */
  choose: (property: string, value: string) => Promise<void>
}

interface Platform {
  /** Text of its entry in the menu of the goods page. */
  name: string
  /** Its upload page is pages/upload/<code>/<code>. */
  code: string
  /** Closes what the page shows before the form can be used. */
  prepare?(editing: Editing): Promise<void>
  /** Fills in what the form doesn't take from the goods. */
  fill(editing: Editing): Promise<void>
  /** Expected in the body of the request that lists the goods. */
  sent: Record<string, unknown>
}

const platforms: Platform[] = [
  {
    name: '抖音',
    code: 'dy',
    prepare: ({ page }) => page.getByText('同意授权', { exact: true }).tap(),
    async fill({ form, sheet }) {
      await expect(form.getByText('自动整改', { exact: true })).toBeVisible()
      await form.getByText('尺码模板:').tap()
      await sheet('尺寸模板').getByText('女装裤子尺码表').tap()
      await sheet('尺寸模板').getByText('确认选择').tap()
      await form.getByText('商品属性:').tap()
      await sheet('商品属性').getByText('面料材质').tap()
      for (const [material, share] of Object.entries({ 棉: '94.9', 氨纶: '5.1' })) {
        await sheet('面料材质').getByText(material, { exact: true }).tap()
        await sheet('面料材质')
          .getByRole('textbox', { name: `${material}含量` })
          .fill(share)
      }
      await sheet('面料材质').getByText('确定').tap()
      await expect(sheet('面料材质')).toBeHidden()
      await sheet('商品属性').getByText('确定').tap()
    },
    sent: {
      pt_id: 4,
      shop_id: 41,
      up_data: {
        size_info_template_id: 7102,
        property_list: { 785: [{ name: '棉94.9%' }, { name: '氨纶5.1%' }] },
      },
    },
  },
  {
    name: '快手',
    code: 'ks',
    async fill({ tick, choose }) {
      await tick('晓姐严选')
      await choose('适用季节', '秋季')
    },
    sent: {
      pt_id: 7,
      shop_id: 71,
      attr_list: { 适用季节: '秋季' },
      up_data: { serviceRule: { refundRule: 1 } },
    },
  },
  {
    name: '京东',
    code: 'jd',
    async fill({ tick, choose }) {
      await tick('晓晓服饰专营店', 'selectSendTemplateByCategory')
      await choose('上市时间', '秋季')
    },
    sent: {
      pt_id: 3,
      shop_id: 31,
      attr_list: { 上市时间: '秋季' },
      up_data: { brandId: 46002, promiseId: 31001 },
    },
  },
  {
    name: '拼多多',
    code: 'pdd',
    fill: ({ choose }) => choose('上市时节', '秋季'),
    sent: { pt_id: 1, shop_id: 11, up_data: { two_pieces_discount: 95, weight: 500 } },
  },
  {
    name: '淘宝',
    code: 'tb',
    async fill({ form, sheet, choose }) {
      await form.getByText('店铺分类', { exact: true }).tap()
      await sheet('店铺分类').getByText('当季新品').tap()
      await sheet('店铺分类').getByText('确认选择').tap()
      await choose('适用季节', '秋季')
      await choose('图案', '印花')
      await choose('印花工艺', '胶印')
    },
    sent: {
      pt_id: 2,
      shop_id: 21,
      up_data: {
        goodsInfo: {
          field: expect.arrayContaining([
            {
              id: 'shopcat',
              name: '店铺中分类',
              type: 'multiCheck',
              values: { value: [{ value: '21001' }] },
            },
          ]),
        },
      },
    },
  },
  {
    name: '微信小店',
    code: 'sph',
    async fill({ form, tick, choose }) {
      await tick('陈晓好物')
      await choose('适用季节', '秋季')
      await form.getByPlaceholder('请输入商品短标题').fill('连帽卫衣')
    },
    sent: { pt_id: 12, shop_id: 121, up_data: { sub_title: '连帽卫衣', listing: 1 } },
  },
  {
    name: '小红书',
    code: 'xhs',
    async fill({ tick, choose }) {
      await tick('晓晓的穿搭日记')
      await choose('适用季节', '秋季')
    },
    sent: { pt_id: 6, shop_id: 61, attr_list: { 适用季节: '秋季' }, up_data: { variantIds: ['s1', 's2'] } },
  },
]

function editingOf(page: Page, form: Locator): Editing {
  const sheet = (title: string) => sheetOf(page, title)
  return {
    page,
    form,
    sheet,
    async tick(shopName, path) {
      const reply = path && page.waitForResponse((one) => one.url().includes(path) && one.status() === 200)
      await form.locator('.upload-shop').getByText(shopName, { exact: true }).tap()
      if (reply) await (await reply).finished()
    },
    async choose(property, value) {
      await form.getByText('商品属性:').tap()
      await sheet('商品属性').getByText(property, { exact: true }).tap()
      await sheet(property).getByText(value, { exact: true }).tap()
      await expect(sheet(property)).toBeHidden()
      await sheet('商品属性').getByText('确定').tap()
      await expect(sheet('商品属性')).toBeHidden()
    },
  }
}

for (const { name, code, prepare, fill, sent } of platforms) {
  test(`goods are listed on ${name} (${code})`, async ({ page, server }) => {
    await startLoggedIn(page, server)
    const form = await openForm(page, name, code)
    const editing = editingOf(page, form)
    await prepare?.(editing)
    await expect(form).toContainText('已设置 20个规格')
    await fill(editing)

    const box = page.locator('.submit-box')
    await form.getByText('上 传', { exact: true }).tap()
    await expect(box).toContainText('开始上传')
    await box.getByText('开始上传', { exact: true }).tap()
    await expect(box.getByRole('status')).toHaveText([/上传成功！/])
    expect(server.control.requests('upGoodsV2/upGoods').map(({ body }) => body)).toMatchObject([sent])

    await box.getByText('退出页面', { exact: true }).tap()
    await opened(page, GOODS)
  })
}

test('goods are not listed again if only the reply was lost', async ({ page, server }) => {
  await startLoggedIn(page, server)
  const form = await openForm(page, '拼多多', 'pdd')
  await editingOf(page, form).choose('上市时节', '秋季')
  const box = page.locator('.submit-box')
  const list = async () => {
    await form.getByText('上 传', { exact: true }).tap()
    await box.getByText('开始上传', { exact: true }).tap()
  }
  server.control.lose('upGoodsV2/upGoods')
  await list()
  await expect(box.getByRole('status')).toHaveText([/可能已上传成功/])

  await box.getByText('返回修改', { exact: true }).tap()
  await list()
  await expect(box.getByRole('status')).toHaveText([/上传成功！/])
  expect(server.control.requests('upGoodsV2/upGoods')).toHaveLength(1)
})

test('typed prices remain when brand and shop change, and an upload goes on when its page is left and reopened', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const form = await openForm(page, '淘宝', 'tb')
  const { sheet, tick, choose } = editingOf(page, form)
  await choose('适用季节', '秋季')
  await choose('图案', '条纹')
  await form.getByText('价格库存').tap()
  await sheet('库存与价格').getByText('批量设置').tap()
  await sheet('批量修改').getByText('确认选择').tap()
  await sheet('设置价格/库存').getByPlaceholder('请输入销售价').fill('88')
  await sheet('设置价格/库存').getByPlaceholder('请输入库存').fill('7')
  await sheet('设置价格/库存').getByText('确定修改').tap()
  await sheet('库存与价格').getByText('确定', { exact: true }).tap()

  await form.getByText('商品品牌:').tap()
  await sheet('商品品牌').getByPlaceholder('品牌搜索').fill('云裳')
  await sheet('商品品牌').getByText('云裳', { exact: true }).tap()
  const release = server.control.hold('getAlibabaProps', 2)
  await tick('晓晓衣橱二店')
  await tick('晓晓衣橱二店')
  release()
  await expect(form).toContainText('价格区间 ￥88.00')

  const box = page.locator('.submit-box')
  const releasePictures = server.control.hold('upPtImg')
  await form.getByText('上 传', { exact: true }).tap()
  await box.getByText('开始上传', { exact: true }).tap()
  await expect(box).toContainText('上传中')
  await page.goBack()
  // The first "back" only reaches the dialog. The page stays open.
  await page.waitForURL(/upload\/tb\/tb/)
  await page.goBack()
  const goods = await opened(page, GOODS)
  await goods.getByText('淘宝', { exact: true }).tap()
  await expect(box).toContainText('开始上传[10001]')
  releasePictures()
  await expect(box.getByRole('status')).toHaveText([/上传成功！/])

  const [product, ...others] = server.control
    .requests('upGoodsV2/upGoods')
    .map(({ body }) => (body.up_data as TbProduct).goodsInfo.field)
  const skus = product.find(({ id }) => id === 'sku')?.['complex-values'] ?? []
  const prices = skus.map(({ field }) => field.find(({ id }) => id === 'skuPrice')?.value)
  expect([prices, others]).toEqual([Array(20).fill('88'), []])
})

test('a picture that is only confirmed keeps its edges, and gets a white background if it is transparent', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const form = await openForm(page, '拼多多', 'pdd')
  const pictures = sheetOf(page, '商品图片')
  await form.getByLabel('添加图片').first().tap()
  await choosePhoto(page, pictures.getByText('本地上传', { exact: true }))
  await page.locator('.ph-cropper').getByText('确定').tap()
  await expect(pictures).toBeHidden()
  const [size, corner] = await page.evaluate(async () => {
    const picture = await createImageBitmap(await (await fetch('/api/files/uploads/1.jpg')).blob())
    const brush = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
    brush.drawImage(picture, 0, 0)
    return [[picture.width, picture.height], [...brush.getImageData(0, 0, 1, 1).data]]
  })
  expect(size).toEqual([600, 600])
  expect(corner).toEqual([255, 255, 255, 255])
})

test('edited goods are listed in two Pinduoduo shops; one refuses them at first', async ({
  page,
  server,
}) => {
  const sheet = (title: string) => sheetOf(page, title)
  const box = page.locator('.submit-box')
  const products = () =>
    server.control.requests('upGoodsV2/upGoods').map(({ body }) => body.up_data as PddProduct)

  await startLoggedIn(page, server)
  const form = await openForm(page, '拼多多', 'pdd')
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
  // Two clicks before the page is rendered again must start only one upload.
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
  // In each of the three colours four sizes have the typed prices; 2XL has those calculated from 46 yuan.
  const colour = [...Array<number[]>(4).fill([59.9, 69.9, 30]), [66, 72.6, 500]]
  expect(items.map((sku) => [sku.multi_price, sku.price, sku.store_count].map(Number))).toEqual([
    ...colour,
    ...colour,
    ...colour,
  ])

  await box.getByText('退出页面', { exact: true }).tap()
  await opened(page, GOODS)
})
