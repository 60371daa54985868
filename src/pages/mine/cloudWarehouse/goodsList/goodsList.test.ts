// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import { openApp, server, type Screen } from '@/testing/app'
import { chooseProperty, startUpload, uploadResults } from '../../../upload/common/testPage'

const ROUTE = '/pages/mine/cloudWarehouse/goodsList/goodsList'
const EDITOR = 'pages/mine/cloudWarehouse/addGoods/addGoods'

/**
 * Goods numbers in the order shown; the pattern needs capital letters followed by digits.
 */
const numbers = (app: Screen) => [...app.text().matchAll(/货号:([A-Z]+\d+)/g)].map(([, number]) => number)

test('the list shows the goods of the chosen site, and opens them with its site code', async () => {
  const app = await openApp(ROUTE)
  await app.tap('新塘')
  expect(app.text()).toContain('暂无云商品!')
  await app.tap('沙河')
  expect(numbers(app)).toEqual(['SG801'])

  // Numbers become strings in a page's query, hence '5006' and not 5006.
  const query = { id: '5006', site: 'sh' }
  // Type 1 edits the goods, type 0 creates new ones from the values of `id`, and without either
  // the editor starts empty.
  for (const [button, opened] of [
    ['编辑', { ...query, type: '1' }],
    ['发布类似商品', { ...query, type: '0' }],
    ['新增商品', { site: 'sh' }],
  ] as const) {
    await app.tap(button)
    expect(app.top()).toEqual({ route: EDITOR, query: opened })
    await app.back()
  }

  // The upload page gets the site too, since the goods' id is looked up there. After going back,
  // the platform sheet is still open.
  await app.tap('一键上货')
  await app.tap('淘宝')
  expect(app.top()).toEqual({ route: 'pages/upload/tb/tb', query: { ...query, type: '1' } })
  await app.back()
  expect(app.text()).toContain('关 闭')
})

// The list starts with five goods. A deletion leaves four; a refusal because of remaining stock
// leaves all five and shows the server's message.
test.each([
  ['YS103', '删除成功', 4],
  ['YS101', '系统:该商品还有库存，不能删除', 5],
])('deleting %s: %s', async (number, toast, left) => {
  const app = await openApp(ROUTE)
  await app.tap('删除', { near: `货号:${number}` })
  expect(await app.answer()).toContain('是否确定删除该云商品？')
  expect([app.toast(), numbers(app).length]).toEqual([toast, left])
})

/** Creates goods in 白色 and 黑色 and one size, with the editor's request. */
async function saveGoods(): Promise<void> {
  // Existing goods serve as the template, so that the category, attributes, spec ids and picture
  // are ones the server knows.
  const { data: like } = await $api.user.loadCloudWarehouseGoodsDetails({ id: 5002 }, 'www')
  const { url, image_id } = like.goods_image[0]
  // Relies on the order of the template's specs: colour first, then size. The two ids become the
  // keys of `specs` below, and each `key_name` joins the values in the same order.
  const [colour, size] = like.specs.map(({ spec_id }) => spec_id)
  const pictures = [{ orign_name: 'zhutu-00', url, image_id }]
  await $api.user.editCloudWarehouseGoods(
    {
      supplier_id: 302,
      supplier_type: 1,
      cate_id: like.cate_id,
      title: '自有圆领毛衣',
      goods_sn: 'MM300',
      remark: '',
      fol_id: 1,
      attr: like.attr,
      goods_image: pictures,
      image_desc: pictures,
      specs: {
        [colour]: ['白色', '黑色'].map((value) => ({ value, url, image_id })),
        [size]: [{ value: '均码', url: '', image_id: '' }],
      },
      items: ['白色_均码', '黑色_均码'].map((key_name, at) => ({
        key_name,
        price: 30 + at,
        sku_code: `木棉针织#MM300#${key_name}`,
        image_url: url,
        sku_img_id: image_id,
      })),
    },
    0,
    'www',
  )
  // The request bypasses the editor page, so the event that tells an open list about new goods has
  // to be sent by hand.
  appEvents.emit('updateCloudWarehouseNotification', { editType: 0 })
}

/**
 * Platforms name the season property differently. Rows that pass `autumn` itself use the default
 * name.
 */
const autumn = (app: Screen, property = '适用季节') => chooseProperty(app, property, '秋季')

/** The last function fills what the form can't take from the goods. */
test.each<[string, number, string | undefined, (app: Screen) => Promise<unknown>]>([
  ['拼多多', 11, undefined, (app) => autumn(app, '上市时节')],
  ['淘宝', 21, undefined, (app) => autumn(app)],
  ['京东', 31, '晓晓服饰专营店', (app) => autumn(app, '上市时间')],
  [
    '抖音',
    41,
    undefined,
    async (app) => {
      // This platform first needs the user's consent, then a material with its percentage, here
      // 100 for a single one, and finally a size template.
      await app.tap('同意授权')
      await app.tapInTurn('商品属性:', '面料材质', '棉')
      await app.type('棉含量', '100')
      await app.tapInTurn('确定', '确定', '尺码模板:', '女装裤子尺码表', '确认选择')
    },
  ],
  ['小红书', 61, '晓晓的穿搭日记', autumn],
  ['快手', 71, '晓姐严选', autumn],
  [
    '微信小店',
    121,
    '陈晓好物',
    async (app) => {
      await autumn(app)
      await app.type('请输入商品短标题', '圆领毛衣')
    },
  ],
])(
  'goods that were just saved appear, and can be listed on %s',
  async (platform, shop_id, unticked, fill) => {
    const app = await openApp(ROUTE, { real: /pages\/upload\// })
    // Saved only after the list has opened, so finding MM300 below shows that the list reloaded on
    // the event.
    await saveGoods()
    await app.tap('一键上货', { near: '货号:MM300' })
    await app.tap(platform)
    // Unticks the shop named in the row, which leaves `shop_id` as the only target and allows the
    // check for a single request.
    if (unticked) await app.tap(unticked)
    await fill(app)
    // Two colours times one size make two SKUs.
    expect(app.text()).toContain('已设置 2个规格')
    await startUpload(app)
    expect(await uploadResults(app)).toEqual(['上传成功！'])

    // `more` has to be empty: one shop and one goods item mean one upload request.
    const [{ headers, body }, ...more] = server.requests('upGoods/upGoodsUser')
    expect([headers.site, body.shop_id, more]).toEqual(['www', shop_id, []])
    // Each platform has its own body format, so the title and the second SKU's code are searched
    // for in the serialised data.
    for (const text of ['自有圆领毛衣', '木棉针织#MM300#黑色_均码'])
      expect(JSON.stringify(body.up_data)).toContain(text)
    expect(app.toasts()).toEqual([])

    // Choosing the same platform again has to show the upload just made, on that one shop and no
    // other.
    await app.tap('退出页面')
    await app.tap(platform)
    await expect
      .poll(() => app.texts('.upload-shop').filter((shop) => shop.includes('已上传')))
      .toHaveLength(1)
  },
)
