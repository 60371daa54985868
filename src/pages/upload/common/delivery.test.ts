// @vitest-environment jsdom
/** Which SKUs are listed: their values, prices and stock. */
import { expect, test } from 'vitest'
import { aSourceSku, aSourceSpec } from '@/components/zrmrv/upload/testRecords'
import type { JdProduct } from '@/project/records/jingdongProduct'
import type { KsProduct } from '@/project/records/kuaishou'
import type { TbProduct } from '@/project/records/taobao'
import type { SourceGoods } from '@/project/records/upload'
import { openApp, server, type Screen } from '@/testing/app'
import { acceptProducts, givenGoods, listGoods } from './testPage'

const tbSpecs = {
  field: Object.entries({ 颜色: '红', 尺码: 'S' }).map(([name, displayName]) => ({
    id: `p-${name}`,
    name,
    type: 'multiCheck',
    options: { option: [{ displayName, value: displayName }] },
  })),
}

/** Each platform's category without required properties, and how its product names the SKUs. */
const platforms = {
  /** The goods' own specs, to which the seller can add others. */
  ks: {
    route: '/pages/upload/ks/ks',
    shop: '晓姐严选',
    category: () => server.reply('getCategoryConfig', { propConfigs: [] }),
    skus: ({ skuList }: KsProduct) =>
      skuList.map((sku) => [
        ...sku.skuProps.map(({ propValueName }) => propValueName),
        sku.skuSalePrice / 100,
        sku.skuStock,
      ]),
  },
  /** Always 颜色 and 尺码. */
  jd: {
    route: '/pages/upload/jd/jd',
    shop: '晓晓服饰专营店',
    category() {
      server.reply('getCategoryPropertyList', [{ id: 1, name: '货号', inputType: 3 }])
      server.reply('getCategoryPropertyList', [
        { id: 9, name: '颜色' },
        { id: 8, name: '尺码' },
      ])
    },
    skus: ({ skuList }: JdProduct) =>
      skuList.map((sku) => [
        ...sku.saleAttrs.map(({ attrValueAlias }) => attrValueAlias[0]),
        sku.jdPrice,
        sku.stockNum,
      ]),
  },
  /** Always 颜色 and 尺码, with S as the only standard size. */
  tb: {
    route: '/pages/upload/tb/tb',
    shop: undefined,
    category() {
      const sku = { id: 'sku', fields: { field: [{ id: 'props', fields: tbSpecs }] } }
      server.reply('getPublicRule', [{ itemSchema: { field: [{ id: 'saleProp', fields: tbSpecs }, sku] } }])
      server.reply('getAlibabaProps', { field: [{ id: 'catProp' }] })
    },
    skus: ({ goodsInfo }: TbProduct) =>
      (goodsInfo.field.find(({ id }) => id === 'sku')?.['complex-values'] ?? []).map(({ field }) => {
        const [price, stock, , specs] = field
        const values = [specs['complex-value']?.field ?? []].flat()
        return [
          ...values.map(({ value }) => (value as { inputValue: string }).inputValue),
          price.value,
          stock.value,
        ]
      }),
  },
} as const

async function open(code: keyof typeof platforms, goods: Partial<SourceGoods>): Promise<Screen> {
  const { route, shop, category } = platforms[code]
  givenGoods(goods)
  category()
  acceptProducts()
  const app = await openApp(route, { query: { id: 10001 } })
  if (goods.sku_list?.some((sku) => sku.store_count === 0)) await app.answer('继续上传')
  if (shop) await app.tap(shop)
  return app
}

async function addValue(app: Screen, value: string): Promise<void> {
  await app.tapAgain('自定义规格值')
  await app.type('请输入内容', value)
  await app.answer('确定')
}

const colours = [aSourceSpec('颜色', ['红', '蓝'])]
const redIsSoldOut = [
  aSourceSku('红', 30, { store_count: 0, sku_img: 'red.jpg' }),
  aSourceSku('蓝', 30, { sku_img: 'blue.jpg' }),
]

test.each<[string, keyof typeof platforms, Partial<SourceGoods>, (app: Screen) => Promise<unknown>, string]>([
  [
    'a combination that the goods lack',
    'ks',
    {
      spec: [aSourceSpec('颜色', ['红', '蓝']), aSourceSpec('尺码', ['S', 'M'])],
      sku_list: ['红_S', '红_M', '蓝_S'].map((name) => aSourceSku(name, 30)),
    },
    async () => {},
    '红 S 50 100, 红 M 50 100, 蓝 S 50 100, 蓝 M 50 0',
  ],
  [
    'a size that the category asks for',
    'jd',
    { spec: colours, sku_list: redIsSoldOut },
    async (app) => {
      await app.tap('商品规格')
      await addValue(app, '均码')
      await app.back()
    },
    '红 均码 50 0, 蓝 均码 50 100',
  ],
  [
    "two values of the seller's own spec",
    'ks',
    { spec: colours, sku_list: redIsSoldOut },
    async (app) => {
      await app.tapInTurn('商品规格', '+ 添加规格 (1/3)', '款式', '确认添加')
      for (const value of ['长', '短']) await addValue(app, value)
      await app.back()
    },
    '红 长 50 0, 红 短 50 0, 蓝 长 50 100, 蓝 短 50 100',
  ],
  [
    'a stock that is set for all',
    'ks',
    { spec: colours, sku_list: redIsSoldOut },
    async (app) => {
      await app.tapInTurn('价格库存', '批量设置', '确认选择')
      await app.type('请输入销售价', '88')
      await app.type('请输入库存', '7')
      await app.tapInTurn('确定修改', '确定')
    },
    '红 88 0, 蓝 88 7',
  ],
  [
    'more specs than the platform has',
    'tb',
    {
      spec: [aSourceSpec('颜色', ['红']), aSourceSpec('尺码', ['S']), aSourceSpec('款式', ['套装', '上衣'])],
      sku_list: [aSourceSku('红_S_套装', 70), aSourceSku('红_S_上衣', 30)],
    },
    async () => {},
    '红 S_套装 90 100, 红 S_上衣 50 100',
  ],
])('%s', async (_case, code, goods, edit, sold) => {
  const app = await open(code, goods)
  await edit(app)
  const [{ up_data }] = await listGoods(app)
  expect(
    platforms[code]
      .skus(up_data as never)
      .map((sku) => sku.join(' '))
      .join(', '),
  ).toBe(sold)
})

test('a SKU without a wholesale price is not listed until the seller has set its price', async () => {
  const app = await open('ks', {
    price: 0,
    spec: colours,
    sku_list: [aSourceSku('红', 0, { additional_price: 2 }), aSourceSku('蓝', 76.8)],
  })
  await app.tap('上 传')
  expect(app.dialog()).toContain('销售sku [红]未设置售卖价！')
})
