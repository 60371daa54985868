// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server } from '@/testing/app'
import { acceptProducts, chooseProperty, givenGoods, listGoods } from '../common/testPage'

/**
 * The rule's value is the text 'true', not a boolean.
 */
const required = { rules: { rule: { name: 'requiredRule', value: 'true' } } }
/**
 * `field` may be a list or a single object. The reply below uses both forms, with a lone object
 * for `qualification`.
 */
const holding = (id: string, field: object, more = {}) => ({
  id,
  type: 'complex',
  fields: { field },
  ...more,
})
/**
 * Values follow from the position: the first option gets '10', the second '20'. That is why 热卖 and
 * 秋 are both expected as '20' further down.
 */
const options = (...names: string[]) => ({
  options: { option: names.map((name, at) => ({ displayName: name, value: `${at + 1}0` })) },
})

/**
 * Prepares both replies that a category needs, so it has to run before the page is opened. The
 * schema requires a size chart, and the property reply asks for a 3C certificate, so both optional
 * parts of the product appear in the result.
 */
function givenCategory(): void {
  const sizes = [
    { id: 'group', name: '分组', type: 'singleCheck', ...options('通用', '欧码') },
    holding(
      'sizes',
      [
        { id: 'g1', name: '通用', ...options('M') },
        { id: 'g2', name: '欧码', ...options('L') },
      ],
      { name: '值' },
    ),
  ]
  // The sizes (p-2) stand before the colours (p-1) here, yet the product is expected with the
  // colours first: its order comes from the form's specs, not from the schema.
  const schema = [
    { id: 'shopcat', ...options('新品', '热卖') },
    holding('saleProp', [
      holding('p-2', sizes, { name: '尺码' }),
      { id: 'p-1', name: '颜色分类', type: 'multiCheck', ...options('红', '蓝') },
    ]),
    holding('sku', [
      holding('props', [{ id: 'p-1' }, { id: 'p-2' }]),
      { id: 'skuTitle' },
      { id: 'skuPicture' },
    ]),
    holding(
      'sizeMapping',
      [
        { id: 'sizeMapping_p-2', type: 'complex', ...required },
        { id: 'sizeMapping_shengao', type: 'input' },
      ],
      required,
    ),
  ]
  server.reply('getPublicRule', [{ itemSchema: { field: schema } }])
  server.reply('getAlibabaProps', {
    field: [
      holding('qualification', { id: 'org_auth_tri_c_code' }),
      holding('catProp', [
        { id: 'p-3', name: '货号', type: 'input' },
        { id: 'p-4', name: '季节', type: 'singleCheck', ...options('春', '秋'), ...required },
        { id: 'p-5', name: '品牌', type: 'singleCheck', ...required },
      ]),
    ],
  })
}

/**
 * These helpers spell out the expected entries without using `entries.ts`, so a mistake there can
 * not slip into the expectation as well.
 */
const typed = (id: string, name: string, value: unknown) => ({ id, name, type: 'input', value })
const chosen = (id: string, name: string, value: unknown) => ({ id, name, type: 'singleCheck', value })
const ticked = (id: string, name: string, value: object[]) => ({
  id,
  name,
  type: 'multiCheck',
  values: { value },
})
const group = (id: string, name: string, field: object) => ({
  id,
  name,
  type: 'complex',
  'complex-value': { field },
})
const table = (id: string, name: string, rows: object[][]) => ({
  id,
  name,
  type: 'multiComplex',
  'complex-values': rows.map((field) => ({ field })),
})

/**
 * The numbering starts again for each spec: 红 and M get '-1', 蓝 and L get '-2'. Within one spec
 * the values stay distinct.
 */
const [red, blue, medium, large] = ['红', '蓝', 'M', 'L'].map((inputValue, at) => ({
  inputValue,
  value: at % 2 ? '-2' : '-1',
}))

/**
 * Colour and size are joined to a key such as 红_M, which serves as search title and, behind
 * "code:", as the seller's code. The picture depends on the colour alone, so both sizes of a
 * colour share it.
 */
const sku = (colour: typeof red, size: typeof red, price: string, picture: string) => {
  const key = `${colour.inputValue}_${size.inputValue}`
  return [
    typed('skuPrice', '价格(元)', price),
    typed('skuStock', '数量(件)', '100'),
    typed('skuOuterId', '商家编码', `code:${key}`),
    group('props', '属性对', [chosen('p-1', '颜色分类', colour), chosen('p-2', '尺码', size)]),
    group('skuTitle', 'SKU搜索标题', typed('userText', 'skuTitle', key)),
    group('skuPicture', 'SKU搜索主图', typed('skuPicture_0', 'SKU搜索主图', picture)),
  ]
}

/**
 * One row of the size chart: the size itself and the range of body heights for it. The size stands
 * under g1 for both rows, as 通用 is the chosen group.
 */
const chartRow = (size: object, valueStart: string, valueEnd: string) => [
  { id: 'g1', type: 'singleCheck', value: size },
  { id: 'sizeMapping_shengao', type: 'input', value: { value: 'shengao', valueStart, valueEnd } },
]

test('a category and what the user adds become the whole product', async () => {
  givenGoods({ video_url: 'clip.mp4' })
  givenCategory()
  acceptProducts()
  const app = await openApp('/pages/upload/tb/tb', { query: { id: 10001 } })
  // Opening the page already requests the properties of category 7. The shop has no brand yet, so
  // 1 is sent in its place.
  expect(app.sent('getAlibabaProps')).toEqual([{ shop_id: '21', cate_id: '7', brandValue: '1' }])

  // The freight template charges by weight, which is why the weight typed next ends up in the
  // product as `deliverWeight`.
  for (const label of ['店铺分类', '热卖', '确认选择', '运费模板:', '按重量计费', '确定'])
    await app.tap(label)
  await app.type('物流重量:', '1.5')
  await chooseProperty(app, '季节', '秋')
  // This number is asked for because the property reply lists `org_auth_tri_c_code` among the
  // papers.
  await app.type('请输入3C证书编号', '2026C')
  // The text contains each character that needs escaping, and quotes, which do not. Both
  // descriptions must show the same escaped text.
  await app.type('可输入商品的详细描述~', '<b>"棉"&麻')

  const text = '&lt;b&gt;"棉"&amp;麻'
  // The entries are compared in order. The brand comes before the other properties and is the
  // platform's substitute for no brand, 29534, not the 1 from the request. `verticalImage` is
  // present although it has no pictures, and the total of 400 matches four rows of 100 each.
  const field = [
    chosen('stuffStatus', '宝贝类型', '5'),
    group('globalStock', '采购地', chosen('globalStockNav', '采购地', '0')),
    chosen('departurePlace', '发货地', '0'),
    typed('title', '宝贝标题', '针织开衫'),
    group('tbExtractWay', '运费', typed('template', '运费模板', '2102')),
    ticked('shopcat', '店铺中分类', [{ value: '20' }]),
    group('catProp', '类目属性', [
      chosen('p-5', '品牌', { inputValue: '其它/other', value: '29534' }),
      chosen('p-4', '季节', { inputValue: '秋', value: '20' }),
      typed('p-3', '货号', 'A12'),
    ]),
    group('images', '主图图片', [{ id: 'images_0', type: 'input', value: 'zhutu-00' }]),
    group('verticalImage', '宝贝长图', []),
    typed(
      'desc',
      'PC端详情描述',
      `<p style="width: 100%;text-align: center">${text}</p><p style="width: 100%;"><img style="width:100%;" src="xqt-00"></p>`,
    ),
    typed(
      'wirelessDesc',
      '手机端详情描述',
      `<?xml version='1.0' encoding='UTF-8'?><wapDesc><txt style="width: 100%;">${text}</txt><img>xqt-00</img></wapDesc>`,
    ),
    group('saleProp', '销售属性', [
      ticked('p-1', '颜色分类', [
        { img: 'sku_img-00', ...red },
        { img: 'sku_img-02', ...blue },
      ]),
      group('p-2', '尺码', [
        chosen('group', '分组', '10'),
        group('sizes', '值', ticked('g1', '10', [medium, large])),
      ]),
    ]),
    table('sku', '宝贝销售规格', [
      sku(red, medium, '50', 'sku_img-00'),
      sku(red, large, '55', 'sku_img-00'),
      sku(blue, medium, '52', 'sku_img-02'),
      sku(blue, large, '52', 'sku_img-02'),
    ]),
    typed('quantity', '总数量', '400'),
    typed('price', '一口价', '55'),
    typed('outerId', '商家编码', '云裳#A12'),
    chosen('subStock', '库存扣减方式', 0),
    chosen('warranty', '保修服务', 1),
    chosen('sellPromise', '退换货承诺', 0),
    chosen('sevenDayOptional', '服务承诺：该类商品，可支持【七天退货】服务', true),
    chosen('startTime', '上架时间', '0'),
    typed('deliverWeight', '物流重量', '1.5'),
    group('qualification', '商品资质', typed('org_auth_tri_c_code', '3C证书编号', '2026C')),
    table('sizeMapping', '设置尺码表', [chartRow(medium, '160', '170'), chartRow(large, '165', '175')]),
  ]
  expect(await listGoods(app)).toEqual([
    {
      pt_id: 2,
      goods_id: '10001',
      shop_id: 21,
      up_data: { mrvGoodsId: '10001', tb_shop_id: 21, typeIds: 7, v: 2, goodsInfo: { field } },
    },
  ])
  expect(app.sent('upPtVideo')).toEqual([])
})
