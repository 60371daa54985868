/*
 * Runs the goods helpers and the similarity function on small records and compares the results
 * with fixed values. Price, picture and stock checks read what is derived for `aGoods`, and the
 * form test passes such goods on to `createGoodsUploadDatas` with changed rules. Formula and
 * similarity cases are plain input and output tables.
 */
import { expect, test } from 'vitest'
import { getStringSimilarity } from '../../utils/utils'
import { aGoods, aSourceSku, aSourceSpec, someRules } from '../testRecords'
import { createGoodsUploadDatas, profitFormula } from './common'

// With 0.1 + 0.2 the sum must equal 0.3 exactly, or the range would read "0.30-0.30". A SKU
// without a price is left out although it has a surcharge of 3.
test.each([
  [
    12,
    [aSourceSku('a', 12), aSourceSku('b', 12, { additional_price: 3 }), aSourceSku('c', '20')],
    '12.00-20.00',
  ],
  ['12', [aSourceSku('a', 12)], '12.00'],
  [10, [aSourceSku('a', 12), aSourceSku('b', 15)], '10.00-15.00'],
  [0.3, [aSourceSku('a', 0.1, { additional_price: 0.2 })], '0.30'],
  [0, [aSourceSku('a', 12), aSourceSku('b', '', { additional_price: 3 })], '12.00'],
  ['', [], '0.00'],
])(
  'goods with the price %s: the price range includes this price and those of the SKUs, unless they are missing',
  (price, sku_list, range) => {
    expect(aGoods({ price, sku_list })).toMatchObject({ between_price: range, is_sku_stock: false })
  },
)

test('each picture can be chosen once, also those of the second spec, which has no pictures in the form', () => {
  const goods = aGoods({
    goods_image: [{ url: 'M.jpg', w: 800, h: 800 }, { url: '' }],
    spec: [aSourceSpec('颜色', ['红']), { ...aSourceSpec('尺码', ['M', 'L']), is_upload_image: 1 }],
    image_desc: [{ url: 'detail.jpg' }],
    baiditu_url: 'white.jpg',
  })
  expect(goods.all_images.map(({ image }) => image)).toEqual(['M.jpg', 'L.jpg', 'detail.jpg', 'white.jpg'])
  // M.jpg occurs twice, and the first occurrence with its size wins.
  expect(goods.all_images[0].w).toBe(800)
  expect(goods.spec.map((spec) => spec.is_upload_image)).toEqual([1, 0])
  expect(goods.is_sku_stock).toBe(true)
})

test('the form starts with at most as many pictures as the platform allows', () => {
  const pictures = Array.from({ length: 60 }, (_, index) => ({ url: `${index}.jpg` }))
  const rules = someRules()
  rules.goods_images_rule.select_max_num = 5
  // A limit of 0 counts as not given, so the default of 50 applies.
  rules.desc_images_rule.select_max_num = 0
  const goods = aGoods({ goods_image_arr: pictures, image_desc_arr: pictures, pt_c_id: '0' })
  const datas = createGoodsUploadDatas(goods, rules)
  expect([datas.goods_images.length, datas.desc_images.length]).toEqual([5, 50])
  expect(datas).toMatchObject({
    pt_c_id: 0,
    baidi_image: [],
    goods_video: undefined,
    outer_product_id: '云裳#A12',
  })
})

// "批发价" counts even after "@@", which is why the fourth case gives "50".
test.each([
  ['批发价 * 1.2@@{"a":1}@@', '8', '批发价 * 1.2'],
  ['批发价 * 1.1', '8', '批发价 + 8'],
  ['50@@{}', '8', '批发价 + 8'],
  ['50@@{"of":"批发价"}', '8', '50'],
  ['', '', '批发价 + 0'],
])('the saved formula "%s" and profit "%s" give %s', (lirun_formula, lirun, formula) => {
  expect(profitFormula({ lirun_formula, lirun })).toBe(formula)
})

// The order of the texts matters, and 50 is just enough to count as similar in `attributes.ts`.
test.each([
  ['颜色', '色彩', 50],
  ['棉棉', '棉麻', 100],
  ['棉麻', '棉棉', 50],
  ['', '', 0],
])('the similarity of %s and %s is %d', (a, b, score) => expect(getStringSimilarity(a, b)).toBe(score))
