/*
 * Checks which SKU a series of taps ends on, which values stay shown, when pictures form a grid,
 * and which reason stops a purchase. The tests write goods as short texts, which `goodsOf` turns
 * into a record and passes through `prepareGoods`, so each choice starts from prepared goods.
 * `tap` returns a choice that must be handed to the next tap, since none is changed in place.
 * `chosen` and `shown` reduce a choice to texts that are easy to compare.
 */
import { expect, test } from 'vitest'
import type { GoodsItem, SpecItem } from './goods'
import { prepareGoods } from './goodsRules'
import { chooseSpecValue, validateSku, specPictures, startSkuChoice, type SkuChoice } from './skuChoice'

/** Specs by id, with the ids of their values; "!" marks a SKU out of stock. */
function goodsOf(specs: Record<number, number[]>, skus: string, pictureSpecs: number[] = []) {
  // "12_22!" gives the key "12_22" with a stock of 0, "12_22" the same key with 9.
  const sku_list = skus.split(' ').map((text) => {
    const key = text.replace('!', '')
    return { id: key, sku_id: key, key, key_name: key, price: '30.00', store_count: text === key ? 9 : 0 }
  })
  const records = Object.entries(specs).map(([id, values]): [string, SpecItem] => [
    id,
    {
      spec_id: Number(id),
      spec_name: id,
      is_upload_image: pictureSpecs.includes(Number(id)) ? 1 : 0,
      data: values.map((value_id) => ({ value_id, value: String(value_id), img_src: 'p' })),
    },
  ])
  const record = { xj_time: 0, specs: Object.fromEntries(records), sku_list, image_url: 'main' }
  return prepareGoods(record as unknown as GoodsItem, 1)
}

/**
 * A spec without a chosen value adds an empty text, so two such specs give a single space.
 */
const chosen = ({ specList, selectSkuItem }: SkuChoice) => [
  specList.map(({ selectItem }) => selectItem.value_id).join(' '),
  selectSkuItem?.key,
]
const shown = ({ specList }: SkuChoice) =>
  specList.map(({ data }) =>
    data
      .filter(({ disable }) => !disable)
      .map(({ value_id }) => value_id)
      .join(' '),
  )
/**
 * Finds the spec by the value alone, so value ids must be unique across the specs of a test. It
 * doesn't look at `disable`, so hidden values can be tapped too.
 */
function tap(choice: SkuChoice, value_id: number): SkuChoice {
  const spec = choice.specList.find(({ data }) => data.some((value) => value.value_id === value_id))!
  return chooseSpecValue(
    choice,
    spec,
    spec.data.find((value) => value.value_id === value_id)!,
  )
}

const two = { 1: [11, 12, 13], 2: [21, 22, 23] }
const three = { 1: [11, 12], 2: [21, 22], 3: [31, 32] }

// After the title, each row has the specs, the SKUs, the taps, then the expected values and key.
// Replacements follow the order of the spec's values, not of the SKUs: with "12_23 12_22" in
// stock, a tap on 12 moves 21 to 22.
test.each([
  ['opens with the first SKU in stock', two, '11_21! 22_11 12_21', [], '11 22', '22_11'],
  ['one spec', { 1: [1, 12] }, '1! 12', [], '12', '12'],
  ['a value that another one begins with', { 1: [1, 12], 2: [40] }, '12_40 1_40', [], '12 40', '12_40'],
  ['keeps the second value', two, '11_21 11_22 12_22 12_21 13_22!', [12], '12 21', '12_21'],
  ['moves the second to its first value in stock', two, '11_21 12_21! 12_23 12_22', [12], '12 22', '12_22'],
  ['ignores a combination that does not exist', two, '11_21 12_22', [22], '11 21', '11_21'],
  ['ignores it also when all is in stock', two, '11_21 12_22 13_22', [22], '11 21', '11_21'],
  ['moves also when all is in stock', two, '11_21 12_22', [12], '12 22', '12_22'],
  ['the chosen value', two, '11_21 12_22', [11], '11 21', '11_21'],
  ['three: the middle moves the last', three, '11_21_31 11_22_32 12_22_31', [22], '11 22 32', '11_22_32'],
  ['three: the first moves both', three, '11_21_31 12_22_32 12_21_32!', [12], '12 22 32', '12_22_32'],
  ['three: the last keeps both before it', three, '11_21_31 12_22_32', [32], '11 21 31', '11_21_31'],
  ['three: the last changes alone', three, '11_21_31 31_12_21 32_21_11', [32], '11 21 32', '32_21_11'],
  ['no spec', {}, 'x', [], '', 'x'],
])('%s', (_, specs, skus, taps, values, key) => {
  const choice = taps.reduce(tap, startSkuChoice(goodsOf(specs, skus)))
  expect(chosen(choice)).toEqual([values, key])
})

test('after every tap the chosen values are those of the chosen SKU, and every SKU in stock can be reached', () => {
  const goods = goodsOf(three, '11_21_31 11_21_32! 11_22_32 12_21_32 12_22_31 12_22_32!', [2, 3])
  let choice = startSkuChoice(goods)
  const reached = new Set<string>()
  for (const value of [22, 12, 31, 32, 21, 11, 32, 31, 12, 22, 11, 21, 12, 32, 22, 31, 11]) {
    choice = tap(choice, value)
    const ids = choice.specList.map(({ selectItem }) => String(selectItem.value_id))
    // Sorted on both sides, because the specs may be listed in another order than the parts of the
    // key.
    expect(choice.selectSkuItem!.key.split('_').sort()).toEqual(ids.sort())
    expect(choice.selectSkuItem!.store_count).toBeGreaterThan(0)
    reached.add(choice.selectSkuItem!.key)
  }
  // Six SKUs less the two marked "!" leave four to reach.
  expect(reached.size).toBe(4)
})

test('the second spec hides values that the first rules out, the third marks them as unavailable', () => {
  const choice = startSkuChoice(goodsOf(three, '11_21_31 12_22_32 12_21_31!'))
  expect(shown(choice)).toEqual(['11 12', '21', '31 32'])
  // 32 has no SKU with 11 and 21, yet it stays shown, because only the first two specs hide
  // values.
  expect(choice.specList[2]!.data.map(({ isUnavailable }) => isUnavailable)).toEqual([false, true])
  expect(shown(tap(choice, 12))).toEqual(['11 12', '22', '31 32'])
})

test('several specs with pictures: every value shown in the first one has a SKU', () => {
  const choice = startSkuChoice(goodsOf(two, '11_21 12_22 13_23!', [1, 2]))
  expect(choice.specList.map(({ spec_id }) => spec_id)).toEqual([1, 2])
  expect(shown(choice)).toEqual(['11 12', '21'])
  expect(chosen(tap(choice, 12))).toEqual(['12 22', '12_22'])
})

test('goods loaded again: the chosen SKU stays if it is in stock', () => {
  const last = tap(startSkuChoice(goodsOf(two, '11_21 12_22')), 12).selectSkuItem
  // The key's parts have changed places, but 22_12 still counts as the earlier 12_22.
  expect(chosen(startSkuChoice(goodsOf(two, '11_21 22_12 12_23!'), last))).toEqual(['12 22', '22_12'])
  expect(chosen(startSkuChoice(goodsOf(two, '11_21 12_22!'), last))).toEqual(['11 21', '11_21'])
  expect(chosen(startSkuChoice(goodsOf(two, '11_21! 12_22!'), last))).toEqual([' ', undefined])
})

test.each([
  ['4 pictures', 4, [1], '', { skuSpecsAllImage: true, startsAsGrid: true }],
  ['7 pictures', 7, [1], '', { skuSpecsAllImage: true, startsAsGrid: false }],
  ['one without', 4, [1], '3', { skuSpecsAllImage: false, startsAsGrid: false }],
  ['no spec with pictures', 4, [], '3', { skuSpecsAllImage: true, startsAsGrid: false }],
])('grid or rows: %s', (_, count, pictureSpecs, without, expected) => {
  const ids = Array.from({ length: count }, (_, index) => index + 1)
  const goods = goodsOf({ 1: ids }, ids.join(' '), pictureSpecs)
  // Must come before `startSkuChoice`, which copies the values.
  for (const value of goods.spec_list[0]!.data) if (value.value === without) value.img_src = ''
  expect(specPictures(startSkuChoice(goods))).toEqual(expected)
})

test("why a SKU can't be bought: only the first reason", () => {
  const goods = goodsOf(two, '11_21 12_22!')
  const [there, out] = goods.sku_list
  // The count of 0 would be refused as well, so this and the next two lines show that the earlier
  // reason wins.
  expect(validateSku({ ...goods, xj_time: 5 }, undefined, 0)).toBe('非常抱歉，该商品已下架！')
  expect(validateSku(goods, undefined, 0)).toBe('请选择商品规格！')
  expect(validateSku(goods, out, 0)).toBe('非常抱歉，当前规格已缺货！')
  expect(validateSku(goods, there, 0)).toBe('商品数量必须大于0')
  expect(validateSku(goods, there, 1)).toBe('')
})
