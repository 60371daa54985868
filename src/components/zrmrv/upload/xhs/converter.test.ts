/*
 * Checks which kind and choice limit an attribute gets, and which variations are picked for the
 * specs of the goods. The variation cases pass through `createSpecRule` first, so they cover the
 * rule and its use together.
 */
import { expect, test } from 'vitest'
import { propertyKind as kind } from '@/project/records/upload'
import { aGoods, aSourceSpec } from '../testRecords'
import { xhsConverter } from '.'
import { createSpecRule } from './spec'

// A maximum of 0 counts as not given and becomes 3.
test.each([
  [{ inputType: 0 }, kind.text, 0],
  [{ inputType: 1 }, kind.single, 1],
  [{ inputType: 2, propValueMaximum: 6 }, kind.multiple, 6],
  [{ inputType: 2, propValueMaximum: 0 }, kind.multiple, 3],
  [{}, kind.unknown, 0],
])('the attribute %j is of kind %i', (raw, property_type, select_max_num) => {
  expect(xhsConverter.createCategoryProperties([{ id: 1, name: '甲', ...raw }])).toMatchObject([
    { property_type, select_max_num },
  ])
})

// Each row has the goods' specs, the variations on offer and the expected picks. In the fourth, 尺码
// matches nothing, but it must leave 颜色 to the second spec and take 尺寸.
test.each([
  ['the same name first', ['颜色'], ['主颜色', '颜色分类', '颜色'], ['颜色']],
  ['then one that begins with it', ['颜色'], ['主颜色', '颜色分类'], ['颜色分类']],
  ['then one that contains it', ['颜色'], ['款式', '主颜色'], ['主颜色']],
  ["another one, but not a later spec's", ['尺码', '颜色'], ['颜色', '尺寸'], ['尺寸', '颜色']],
  ['two at most', ['颜色', '尺码', '款式'], ['款式', '尺码', '颜色'], ['颜色', '尺码']],
  ['none when they run out', ['颜色', '尺码'], ['颜色'], []],
])('variations: %s', (_case, ofGoods, variations, preset) => {
  const product_spec_rule = createSpecRule(variations.map((name) => ({ id: `id${name}`, name })))
  const goods = aGoods({ spec: ofGoods.map((name) => aSourceSpec(name, ['甲'])) })
  expect(xhsConverter.createCategorySpecs({ product_spec_rule }, goods)).toMatchObject(
    preset.map((name, at) => ({ spec_id: `id${name}`, spec_name: name, is_upload_image: at === 0 ? 1 : 0 })),
  )
})
