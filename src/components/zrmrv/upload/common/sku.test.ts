/*
 * Checks how the spec values of goods become a list of SKUs with prices, stock and codes, and how
 * that list follows later edits. Most tests start from `build`, which takes the specs through
 * matching, renaming and the creation of SKUs. A test then changes `datas.spec_list` by hand and
 * calls the update function for that kind of change, because nothing recalculates by itself. The
 * results are mostly compared as short strings, so the order of the SKUs is checked as well.
 */
import { expect, test } from 'vitest'
import type { SourceGoods, SourceSku, UploadSpec } from '@/project/records/upload'
import { aGoods, aSourceSku, aSourceSpec, aSpec, someRules } from '../testRecords'
import { createGoodsUploadDatas } from './common'
import {
  calculateSkuPrice,
  calculateSkuRetailPrice,
  checkSkuInfo,
  initSkus,
  statisticsSkuInfo,
  updateGoodsSkuImage,
  updateSkuListBySpecs,
  updateSkuListBySpecValue,
  type Grid,
} from './sku'
import { addPictureLists, mapToStandardValues, matchSpacValue } from './spec'

const sizeGroups = ['120 130 145 170', 's m l xl 2xl 3xl'].map((titles) => ({
  children: titles.split(' ').map((title) => ({ title })),
}))
/**
 * `support_diy: false` is what makes `build` rename the values of a spec; specs without it keep
 * the names from the goods.
 */
const standardSizes = {
  support_diy: false,
  property_values: ['M', 'L', 'XL'].map((name) => ({ name, value: name })),
}

/**
 * The order matters: matching fills the empty lists from the goods, renaming changes those values,
 * and only then can `initSkus` build key names from them.
 */
function build(specs: UploadSpec[], more?: Partial<SourceGoods>): Grid {
  const goods = aGoods(more)
  matchSpacValue(specs, goods)
  for (const spec of specs) if (!spec.support_diy) mapToStandardValues(spec, sizeGroups)
  // `spec_list` comes after the spread to replace the list made there. It is the caller's own
  // array, so a test can change `specs` and the grid sees it.
  const grid = { goods, rules: someRules(), datas: { ...createGoodsUploadDatas(goods), spec_list: specs } }
  initSkus(grid)
  return grid
}

const colourAndSize = () => build([aSpec('颜色分类', []), aSpec('尺码', [])])
/**
 * The fields are key name, wholesale price, sale price, stock and code. With the usual rule a
 * wholesale price of 30 gives (30 + 20) * 1.1 = 55.
 */
const rows = ({ datas }: Grid) =>
  datas.sku_list.map((sku) =>
    [sku.key_name, sku.price, sku.sku_price, sku.store_count, sku.sku_code].join(' '),
  )
const texts = (specs: UploadSpec[]) => specs.map(({ list }) => list.map(({ value }) => value).join())

// The sale price is 1.1 times the supply price, unrounded, but at least 1 above it: 9 would give
// 9.9, so it becomes 10. A broken formula or a division by zero counts as 0, and a wholesale price
// of 0 skips the formula, which would otherwise give 20.
test.each([
  ['批发价 + 20', 35, 55, 60.5],
  ['批发价', 9, 9, 10],
  ['批发价 * 1.1', 33, 36.3, 39.93],
  ['批发价 * 1.15', 19.99, 22.9885, 25.28735],
  ['批发价 +', 30, 0, 0],
  ['批发价 + 20', 0, 0, 0],
  ['批发价 / 0', 30, 0, 0],
])(
  'with the formula %s, a wholesale price of %d gives a supply price of %d and a sale price of %d',
  (lirun_formula, price, supply, sale) => {
    const rule = { ...someRules().goods_sku_rule, lirun_formula }
    expect(calculateSkuPrice(price, rule)).toBe(supply)
    expect(calculateSkuRetailPrice(supply, rule)).toBe(sale)
    // Without a retail formula the supply price is returned as it is, without the minimum gain of
    // 1.
    expect(calculateSkuRetailPrice(supply, { ...rule, retail_lirun_formula: '' })).toBe(supply)
  },
)

test('each combination gets the price of its SKU in the goods, or the highest price if the goods lack it', () => {
  const grid = colourAndSize()
  // "L _ 红" is found for 红_L because spaces are dropped and the parts are sorted by the specs of
  // the goods. 蓝_L is in no SKU, so it gets the highest price 35, no stock and a code made from
  // shop, goods number and key name.
  expect(rows(grid)).toEqual([
    '红_M 30 55 100 code:红_M',
    '红_L 35 60.5 100 code:L _ 红',
    '蓝_M 32 57.2 0 code:蓝_M',
    '蓝_L 35 60.5 0 云裳#A12#蓝_L',
  ])
  // The range also covers SKUs without stock. The sold price is the highest sale price times 1.5:
  // 60.5 * 1.5 = 90.75.
  expect(grid.datas).toMatchObject({ store_count: 200, between_price: '55.00-60.50', sold_price: 90.75 })
})

// When 裤子 comes first, the row M_L means trousers M and top L, which the goods call L_M. Sorting
// the values alone can't tell them apart, so the lookup first sorts the specs by their position in
// the goods.
test.each([
  [
    ['上衣', '裤子'],
    ['M_L 31 100 code:M_L', 'L_M 32 0 code:L_M'],
  ],
  [
    ['裤子', '上衣'],
    ['M_L 32 0 code:L_M', 'L_M 31 100 code:M_L'],
  ],
  [
    ['裤子', '号型'],
    ['M_L 32 0 code:L_M', 'L_M 31 100 code:M_L'],
  ],
])('with the same values in both specs (%j), each combination still finds its own SKU', (names, expected) => {
  const { datas } = build(
    names.map((name) => aSpec(name, [])),
    {
      spec: [aSourceSpec('上衣', ['M', 'L']), aSourceSpec('裤子', ['M', 'L'])],
      sku_list: [aSourceSku('M_L', 31), aSourceSku('L_M', 32, { store_count: 0 })],
    },
  )
  // The two middle combinations are the mixed ones; M_M and L_L are not in the goods.
  const mixed = datas.sku_list.slice(1, 3)
  expect(mixed.map((sku) => [sku.key_name, sku.price, sku.store_count, sku.sku_code].join(' '))).toEqual(
    expected,
  )
})

// A combination needs one value of each spec, so a single empty list leaves none, and the totals
// have to be plain zeros.
test('with a spec without values there are no SKUs', () => {
  const { datas } = build([aSpec('颜色', []), aSpec('号型', [], standardSizes)])
  expect(datas).toMatchObject({ sku_list: [], store_count: 0, between_price: '0.00', sold_price: 0 })
})

// A single spec takes the whole key names of the SKUs. With fewer specs than the goods have, the
// last one takes the combinations of what remains, such as M_长; with more, the surplus one stays
// empty.
test.each([
  [['规格'], ['红_M,L _ 红,蓝_M']],
  [
    ['尺码', '颜色分类', '款式'],
    ['M,L', '红,蓝', '长,短'],
  ],
  [
    ['主色', '大小'],
    ['红,蓝', 'M_长,M_短,L_长,L_短'],
  ],
  [
    ['尺码', '花色', '款式', '套餐'],
    ['M,L', '红,蓝', '长,短', ''],
  ],
])('the specs %j get the values %j', (names, values) => {
  const specs = names.map((name) => aSpec(name, []))
  matchSpacValue(specs, aGoods({ spec: [...aGoods().spec, aSourceSpec('款式', ['长', '短'])] }))
  expect(texts(specs)).toEqual(values)
})

// A value keeps its name when the new one would occur twice, as with "XL码" beside "XL", or when it
// names two sizes, as in "2XL/3XL". XXL and 2XL count as the same size, while 137 is not taken for
// 37.
test.each([
  ['M L XL', ['XL码', 'M号', '均码'], 'XL,M,均码'],
  ['M L XL', ['L', 'XL码', 'XL加长'], 'L,XL,XL加长'],
  ['M L XL', ['XL码', 'XL'], 'XL码,XL'],
  ['L XL 2XL 3XL', ['XXL', 'xxxl码', 'L(120斤)'], '2XL,3XL,L'],
  ['L XXL', ['2XL'], 'XXL'],
  ['M L XL', ['XXL', 'XL2', 'S'], 'XXL,XL2,S'],
  ['36 37', ['36.5', '137', '37码'], '36.5,137,37'],
  ['160 M L', ['160/84A(M)'], 'M'],
  ['M L 2XL 3XL', ['M', 'M-L', '2XL/3XL'], 'M,M-L,2XL/3XL'],
  ['120 130 145 L 2XL', ['L(120斤)', 'XXL(130-145斤)', '145cm'], 'L,2XL,145cm'],
  ['红色 蓝色', ['深红色A款', '蓝色'], '红色,蓝色'],
  ['M L', ['M_上衣', 'M_套装', 'L码'], 'M_上衣,M_套装,L'],
  ['M L', ['M_常规', 'L码_常规'], 'M,L'],
  ['M L', ['M_常规', 'M码'], 'M_常规,M'],
])('with the standard values %s, the values %j are renamed to %s', (standard, values, renamed) => {
  const property_values = standard.split(' ').map((name) => ({ name, value: name }))
  const spec = aSpec('尺码', values, { support_diy: false, property_values })
  mapToStandardValues(spec, sizeGroups)
  expect(texts([spec])).toEqual([renamed])
})

// The lookup translates XL back to "XL码" through `source_names`; without that, the SKU would get
// the highest price and a generated code.
test('a renamed value keeps the price, stock and code of its SKU', () => {
  const grid = build([aSpec('颜色', []), aSpec('尺码', [], standardSizes)], {
    spec: [aSourceSpec('颜色', ['红']), aSourceSpec('尺码', ['XL码'])],
    sku_list: [aSourceSku('红_XL码', 10, { store_count: 0 })],
  })
  expect(rows(grid)).toEqual(['红_XL 10 33 0 code:红_XL码'])
})

test('a third spec with a single value leaves the sizes their standard names, and each SKU its own data', () => {
  const grid = build([aSpec('颜色', []), aSpec('尺码', [], standardSizes)], {
    spec: [aSourceSpec('颜色', ['红']), aSourceSpec('尺码', ['M', 'L']), aSourceSpec('版型', ['常规'])],
    sku_list: [aSourceSku('红_M_常规', 10), aSourceSku('红_L_常规', 12, { store_count: 0 })],
  })
  expect(rows(grid)).toEqual(['红_M 10 33 100 code:红_M_常规', '红_L 12 35.2 0 code:红_L_常规'])
})

// The key name stays "XL码" while the value in `specs` is "XL". Updates must therefore compare the
// values in `specs`, not the key names.
test('with a single spec it keeps its key name too, and later changes find it', () => {
  const grid = build([aSpec('尺码', [], standardSizes)], {
    sku_list: [aSourceSku('M号', 20), aSourceSku('XL码', 10)],
  })
  const { list } = grid.datas.spec_list[0]
  list.shift()
  updateSkuListBySpecValue(grid)
  updateGoodsSkuImage(grid.datas, { ...list[0], image: 'new.jpg' })
  expect(grid.datas.sku_list).toMatchObject([
    { key_name: 'XL码', price: 10, image: 'new.jpg', specs: [{ value: 'XL' }] },
  ])
})

test('what was entered stays after adding a value, but not after removing a spec', () => {
  const grid = colourAndSize()
  const [colours, sizes] = grid.datas.spec_list
  grid.datas.sku_list[0].sku_price = '88'
  sizes.list.pop()
  // The new value contains the separator itself. Its part 亮 is unknown to the goods, so only 红 and
  // M decide about the stock, and 红_M is in stock.
  colours.list.push({ value: '红_亮', value_id: 0, image: '' })
  updateSkuListBySpecValue(grid)
  expect(rows(grid)).toEqual([
    '红_M 30 88 100 code:红_M',
    '蓝_M 32 57.2 0 code:蓝_M',
    '红_亮_M 35 60.5 100 云裳#A12#红_亮_M',
  ])
  // Only the SKU whose first value is exactly 红 changes; 红_亮 keeps its empty picture.
  updateGoodsSkuImage(grid.datas, { ...colours.list[0], image: 'new.jpg' })
  expect(grid.datas.sku_list.map(({ image }) => image)).toEqual(['new.jpg', '蓝.jpg', ''])

  // The argument is evaluated before the call, so the spec has already left the list when the SKUs
  // are created anew. The entered 88 is lost here.
  updateSkuListBySpecs(grid, grid.datas.spec_list.shift()!)
  expect(rows(grid)).toEqual(['M 35 60.5 100 云裳#M'])
})

test('the first value of a new spec keeps the prices and the stock that were entered', () => {
  const grid = colourAndSize()
  Object.assign(grid.datas.sku_list[0], { sku_price: '88', store_count: 3 })
  // The SKU 红_M is found by the first two values of 红_M_长 and passes on its prices and stock; the
  // code is new because the key name has changed.
  grid.datas.spec_list.push(aSpec('款式', ['长']))
  updateSkuListBySpecValue(grid)
  expect(rows(grid)[0]).toBe('红_M_长 30 88 3 云裳#A12#红_M_长')
})

test('SKUs that are sold out stay so when a spec is removed or a value is added again', () => {
  const grid = build([aSpec('颜色', []), aSpec('尺码', []), aSpec('款式', [])], {
    spec: [aSourceSpec('颜色', ['红', '蓝']), aSourceSpec('尺码', ['M', 'L']), aSourceSpec('款式', ['长'])],
    sku_list: [
      aSourceSku('红_M_长', 30),
      aSourceSku('红_L_长', 30, { store_count: 0 }),
      aSourceSku('蓝_M_长', 30),
      aSourceSku('蓝_L_长', 30, { store_count: 0 }),
    ],
  })
  // A function, because each update replaces `sku_list`.
  const stock = () => grid.datas.sku_list.map((sku) => `${sku.key_name} ${sku.store_count}`)
  updateSkuListBySpecs(grid, grid.datas.spec_list.pop()!)
  expect(stock()).toEqual(['红_M 100', '红_L 0', '蓝_M 100', '蓝_L 0'])
  updateSkuListBySpecs(grid, grid.datas.spec_list.shift()!)
  expect(stock()).toEqual(['M 100', 'L 0'])

  const [sizes] = grid.datas.spec_list
  const large = sizes.list.pop()!
  // This update has to run between removing and adding. Otherwise the old SKU would still be
  // present and simply be kept, and its stock would not be worked out again.
  updateSkuListBySpecValue(grid)
  sizes.list.push({ value: large.value, value_id: 0, image: '' })
  updateSkuListBySpecValue(grid)
  expect(stock()).toEqual(['M 100', 'L 0'])
})

const stockOf = ({ datas }: Grid) => datas.sku_list.map((sku) => `${sku.key_name} ${sku.store_count}`).join()
const soldOut = (name: string) => aSourceSku(name, 30, { store_count: 0 })
const sizesOnly = (...sku_list: SourceSku[]) => ({ spec: [aSourceSpec('尺码', ['M码', 'L'])], sku_list })

// Each case has a name, the spec names, changes to the goods, an edit, and the expected stock. A
// SKU with exactly the same values decides first, so 黑 stays sold out although 黑_加绒 contains it.
test.each<[string, string[], Partial<SourceGoods>, (grid: Grid, specs: UploadSpec[]) => void, string]>([
  [
    'a renamed value that is deleted and added again is still the same',
    ['花色', '尺码'],
    sizesOnly(soldOut('M码'), aSourceSku('L', 30)),
    (grid, [colours, sizes]) => {
      const { list } = sizes
      colours.list.push({ value: '红', value_id: 0, image: '' })
      // Assigns a new array, so `list` still holds the removed value for adding it again below.
      sizes.list = list.slice(1)
      updateSkuListBySpecValue(grid)
      sizes.list.push({ value: list[0].value, value_id: 0, image: '' })
      updateSkuListBySpecValue(grid)
    },
    '红_L 100,红_M 0',
  ],
  [
    'with the same values in two specs, "M_L" is not "L_M"',
    ['上衣', '裤子'],
    {
      spec: ['上衣', '裤子'].map((name) => aSourceSpec(name, ['M', 'L'])),
      sku_list: [aSourceSku('M_L', 31)],
    },
    () => {},
    'M_M 0,M_L 100,L_M 0,L_L 0',
  ],
  [
    'a combination that is typed as a single value',
    ['规格'],
    { sku_list: [aSourceSku('红_M', 30), aSourceSku('蓝_L', 30)] },
    (grid, [only]) => {
      // 蓝 and M are both known, but no SKU in stock has both, so 蓝_M gets 0. XL is unknown, so 蓝
      // alone decides for 蓝_XL. Nothing in 礼盒 is known, so any SKU in stock is enough.
      for (const value of ['蓝_M', '蓝_XL', '礼盒']) only.list.push({ value, value_id: 0, image: '' })
      updateSkuListBySpecValue(grid)
    },
    '红_M 100,蓝_L 100,蓝_M 0,蓝_XL 100,礼盒 100',
  ],
  [
    "a sold-out SKU whose name is the beginning of another one's",
    ['规格'],
    { sku_list: [soldOut('黑'), aSourceSku('黑_加绒', 30)] },
    () => {},
    '黑 0,黑_加绒 100',
  ],
  [
    'a spec that is removed and added again',
    ['颜色', '尺码'],
    { sku_list: [soldOut('红_M'), aSourceSku('红_L', 30), aSourceSku('蓝_M', 30)] },
    (grid, specs) => {
      const { spec_id, spec_name } = specs[1]
      updateSkuListBySpecs(grid, specs.pop()!)
      expect(stockOf(grid)).toBe('红 100,蓝 100')
      specs.push({ ...aSpec(spec_name, ['M']), spec_id })
      // 红_M would take over the 100 of 红, but the goods list it as sold out, and that wins.
      updateSkuListBySpecValue(grid)
    },
    '红_M 0,蓝_M 100',
  ],
])('only what the market can deliver has stock: %s', (_case, names, goods, change, stock) => {
  const specs = names.map((name) => aSpec(name, [], name === '尺码' ? standardSizes : {}))
  const grid = build(specs, goods)
  change(grid, specs)
  expect(stockOf(grid)).toBe(stock)
})

test('removing a spec without values changes no SKU', () => {
  const grid = colourAndSize()
  grid.datas.sku_list[0].sku_price = '88'
  grid.datas.spec_list.push(aSpec('款式', []))
  grid.datas.spec_list[1].list.pop()
  // Does nothing while 款式 is empty, so the SKUs with the removed size L remain until the next
  // call, which drops them and keeps the entered 88.
  updateSkuListBySpecValue(grid)
  updateSkuListBySpecs(grid, grid.datas.spec_list.pop()!)
  expect(rows(grid)).toEqual(['红_M 30 88 100 code:红_M', '蓝_M 32 57.2 0 code:蓝_M'])
})

test('an entered reference price stays until the price range changes', () => {
  const { datas, rules } = colourAndSize()
  datas.sold_price = '199'
  Object.assign(datas.sku_list[0], { sku_code: 'A', store_count: 5 })
  // The prices are the same as after `build`, so the entered 199 stays while the stock becomes 5 +
  // 100.
  statisticsSkuInfo(datas, rules)
  expect(datas).toMatchObject({ sold_price: '199', store_count: 105 })
  datas.sku_list[0].sku_price = 70
  // The highest price is now 70, which replaces the entered price with 70 * 1.5 = 105.
  statisticsSkuInfo(datas, rules)
  expect(datas.sold_price).toBe(105)
})

// Prices given as text are compared as numbers, so 10 is above 9. The sold price is cut, not
// rounded: 33.333 * 1.5 = 49.9995 gives 49.99. Without a formula it is the highest price.
test.each([
  [[12, 0, 8], '', '8.00-12.00', 12],
  [[12, 8, 0], '', '0.00-12.00', 12],
  [['9', '10', '.'], '', '0.00-10.00', 10],
  [[1.15, 1.15, 1.15], '', '1.15', 1.15],
  [[19.9, 19.9, 19.9], '最高价 * 1.5', '19.90', 29.85],
  [[1, 1, 33.333], '最高价 * 1.5', '1.00-33.33', 49.99],
])(
  'sale prices %j with the formula "%s" give the range %s and the sold price %d',
  (prices, price_formula, between_price, sold_price) => {
    const { datas } = colourAndSize()
    datas.sku_list = prices.map((sku_price) => ({ ...datas.sku_list[0], sku_price }))
    statisticsSkuInfo(datas, { sold_price_rule: { price_title: '', price_formula } })
    expect(datas).toMatchObject({ between_price, sold_price })
  },
)

// The wholesale price is 30: selling at exactly 30 is fine, and 29.99 only warns. A stock of 0 is
// valid, a negative one is not.
test.each([
  [{ store_count: 0, sku_price: 30 }, ''],
  [{ sku_price: '29.99' }, 'warning'],
  [{ store_count: -1 }, 'error'],
  [{ sku_price: 0 }, 'error'],
  [{ sku_price: '.' }, 'error'],
])('a SKU with %j has the status "%s"', (change, status) => {
  const skus = colourAndSize().datas.sku_list
  Object.assign(skus[0], change)
  // The check must come first in the array, since it sets the status that the second element
  // reads.
  expect([checkSkuInfo(skus), skus[0].status]).toEqual([status !== 'error', status])
})

test('the picture list of a value begins with its own picture, if it has one, and continues with the main pictures', () => {
  const spec = aSpec('颜色', ['红'], { is_upload_image: 1 })
  // Without a picture of its own, the value takes the first main picture, and the list holds only
  // the first 10 of the 12.
  spec.list[0].image = ''
  addPictureLists(
    [spec],
    [...'abcdefghijkl'].map((image) => ({ image })),
  )
  expect(spec.list[0]).toMatchObject({ image: 'a', image_list: [...'abcdefghij'] })
})
