// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { updateGoodsSkuImage } from '@/components/zrmrv/upload/common/sku'
import { validateGoods, type GoodsForm } from './form'
import { restoreGrid, skuCodePrefix, skuPriceRange, updateSkuCodes, updateSkuListBySpecValue } from './grid'
import { aSku, formOf, savedGoods } from './testForm'

const supplier = {
  id: 1,
  supplier_name: '木棉',
  supplier_user_name: '',
  supplier_mobile: '',
  supplier_address: '',
}
/**
 * The SKUs are 红_S, 红_M, 蓝_S and 蓝_M, in this order, so `slice(1)` below leaves out 红_S.
 */
const whole = savedGoods().sku_list

// `position` picks the spec to change, 0 for colours and 1 for sizes, and the sign in `change`
// tells adding from deleting. A price of 0 in the expected text marks a SKU that was newly
// created. So 红_S comes back with 0 when 白 is added, but doesn't come back when M is deleted.
test.each([
  ['a size is added', whole, 1, '+L', '红_S 10, 红_M 11.5, 红_L 0, 蓝_S 12, 蓝_M 13, 蓝_L 0'],
  ['a colour is deleted', whole, 0, '-蓝', '红_S 10, 红_M 11.5'],
  ['a value is deleted, and missing SKUs stay missing', whole.slice(1), 1, '-M', '蓝_S 12'],
  [
    'a value is added, and missing SKUs are created',
    whole.slice(1),
    0,
    '+白',
    '红_S 0, 红_M 11.5, 蓝_S 12, 蓝_M 13, 白_S 0, 白_M 0',
  ],
])('%s', (_, sku_list, position, change, expected) => {
  const form = formOf(savedGoods({ sku_list }))
  const spec = form.spec_list[position]
  const [adds, value] = [change.startsWith('+'), change.slice(1)]
  spec.list = adds
    ? [...spec.list, { value, value_id: 0, image: '' }]
    : spec.list.filter((one) => one.value !== value)
  updateSkuListBySpecValue(form, adds ? 1 : -1, supplier)
  expect(form.sku_list.map((sku) => `${sku.key_name} ${sku.sku_price}`).join(', ')).toBe(expected)
})

test('a new SKU gets a code and the picture of its colour, and the others keep their codes', () => {
  const form = formOf()
  form.spec_list[1].list.push({ value: 'L', value_id: 0, image: '' })
  updateSkuListBySpecValue(form, 1, supplier)
  // The new SKU stands between the old ones, because the list is rebuilt in the order of the spec
  // values: 红_S, 红_M, 红_L, then those of 蓝.
  expect(form.sku_list.slice(1, 3)).toMatchObject([
    { sku_code: 'own:红_M' },
    { sku_code: '木棉#A12#红_L', image: 'red.jpg' },
  ])
})

test.each([
  ['nothing', {}, supplier, 'own:红_M'],
  ['the goods number removed', { goods_sn: '' }, supplier, 'own:红_M'],
  ['the goods number', { goods_sn: 'B7' }, supplier, '木棉#B7#红_M'],
  ['the supplier', {}, { ...supplier, supplier_name: '云裳' }, '云裳#A12#红_M'],
])(
  'with %s changed, codes typed by hand are replaced only if their prefix differs',
  (_, change, now, code) => {
    // The prefix is made from the saved number A12 and the first supplier before `change` is
    // applied, so it stands for the state in which the codes were last created. With an empty
    // goods number the prefix differs too, but `updateSkuCodes` returns early and the codes stay.
    const form = { ...formOf(), code_prefix: skuCodePrefix(savedGoods(), supplier), ...change }
    updateSkuCodes(form, now)
    expect(form.sku_list[1].sku_code).toBe(code)
  },
)

// Split at "_", the key 红_深_S would give three parts and seem to have the colour 红. The SKU's
// specs come from matching the whole key against the combinations, which gives 红_深 and S, so its
// picture stays empty.
test('a new picture is set only in the SKUs of its spec value, even if values contain "_"', () => {
  const values = (...names: string[]) => names.map((value) => ({ value, url: '', image_id: '' }))
  const specs = [
    { spec_id: 8, is_upload_image: 1, list: values('红', '红_深') },
    { spec_id: 3, is_upload_image: 0, list: values('S') },
  ]
  const form = formOf(savedGoods({ specs, sku_list: [aSku('红_S', '1'), aSku('红_深_S', '1')] }))
  updateGoodsSkuImage(form, { value: '红', value_id: 0, image: 'new.jpg' })
  expect(form.sku_list.map(({ image }) => image)).toEqual(['new.jpg', ''])
})

test.each([
  [[0, 5, 3], '3.00-5.00'],
  [[5, 0], '0.00-5.00'],
  [[8, 8], '8.00'],
  [[0], '0.00'],
  [[], ''],
])('the price range of %j is "%s"', (prices, text) => {
  const [sku] = formOf().sku_list
  expect(skuPriceRange(prices.map((sku_price) => ({ ...sku, sku_price })))).toBe(text)
})

// `offered` holds the spec ids that the category still has, in its order, and `position` is the
// spec that gets a new value once the grid is restored.
test.each([
  ['no longer has colours', '3', 1],
  ['no longer has sizes', '8', 0],
  ['lists them in another order', '3 8', 1],
])(
  'with a category that %s, saved SKUs keep their specs, and values can be added',
  (_, offered, position) => {
    const goods = savedGoods()
    const form = formOf(goods)
    form.spec_list = offered
      .split(' ')
      .map((id) => form.spec_list.find(({ spec_id }) => spec_id === Number(id))!)
    Object.assign(form, restoreGrid(form.spec_list, goods))
    // Colours come first in each case, because the order follows the first saved key and not the
    // category. In "_红_S_", 红 is found at 0 and S at 2, so spec 8 is sorted before spec 3.
    expect(form.spec_list.map(({ spec_id, list }) => [Number(spec_id), list.length])).toEqual([
      [8, 2],
      [3, 2],
    ])
    form.spec_list[position]!.list.push({ value: '新', value_id: 0, image: '' })
    updateSkuListBySpecValue(form, 1, supplier)
    // SKUs created for the new value have price 0 and are filtered out. What remains must be the
    // saved keys in their saved order, which fails if restored values no longer combine to the
    // same `key_name`.
    expect(form.sku_list.filter(({ sku_price }) => sku_price).map(({ key_name }) => key_name)).toEqual(
      goods.sku_list.map(({ key_name }) => key_name),
    )
  },
)

test('saved prices may have thousands separators', () => {
  const [sku] = formOf(savedGoods({ sku_list: [aSku('红_S', '1,234.50')] })).sku_list
  expect([sku.sku_price, sku.sku_d_price]).toEqual([1234.5, 1234.5])
})

const INCOMPLETE = '信息有误，请完善商品信息！'
/**
 * Replaces the SKU list by a single SKU whose price is the text as typed, so that only the price
 * check can fail.
 */
const priced = (sku_price: string) => ({ sku_list: [{ ...formOf().sku_list[0], sku_price }] })

// The title limit is 60 and a Chinese character counts as two, so 30 of them just fit and 31
// don't. The row without category has an empty title as well and shows that the category is
// checked first.
test.each<[Partial<GoodsForm>, string]>([
  [{ goods_title: '衣'.repeat(30) }, ''],
  [{ goods_title: '衣'.repeat(31) }, INCOMPLETE],
  [{ pt_c_id: 0, goods_title: '' }, '信息有误，商品分类不能为空！'],
  [{ goods_images: [] }, INCOMPLETE],
  [{ desc_images: [] }, INCOMPLETE],
  [{ goods_sn: '' }, INCOMPLETE],
  [{ sku_list: [] }, INCOMPLETE],
  [priced('0'), '信息有误，请检查SKU！'],
  [priced('.'), '信息有误，请检查SKU！'],
])('validation %#', (more, text) => {
  expect(validateGoods({ ...formOf(), ...more }, supplier)).toBe(text)
})
