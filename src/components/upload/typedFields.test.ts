import { expect, test } from 'vitest'
import { createProperty } from '@/components/zrmrv/upload/common/property'
import { matchCategroyProperties } from '@/components/zrmrv/upload/common/matching'
import { aGoods, aSpec } from '@/components/zrmrv/upload/testRecords'
import { propertyKind, type PropertyValue, type UploadSpec } from '@/project/records/upload'
import { changesBetween, enterProperties, enterSpecs, propertyValues, specValues } from './typedFields'

type Change = (specs: UploadSpec[]) => unknown

const textOf = (specs: UploadSpec[]): string =>
  specs
    .map(({ spec_name, list }) => `${spec_name}:${list.map(({ value, image }) => value + image).join()}`)
    .join(' ')

test.each<[string, Change, string[], string]>([
  ['a removed value', ([colour]) => colour.list.shift(), ['红', '蓝', '绿'], '颜色:蓝蓝.jpg,绿绿.jpg'],
  [
    'an added value',
    ([colour]) => colour.list.push({ value: '紫', value_id: 0, image: 'p.jpg' }),
    ['蓝'],
    '颜色:蓝蓝.jpg,紫p.jpg',
  ],
  ['another picture', ([colour]) => (colour.list[0].image = 'own.jpg'), ['红'], '颜色:红own.jpg'],
  [
    'another picture of a value that the goods no longer have',
    ([colour]) => (colour.list[0].image = 'own.jpg'),
    ['蓝'],
    '颜色:蓝蓝.jpg',
  ],
  ['an added spec', (specs) => specs.push(aSpec('款式', ['长'])), ['蓝'], '颜色:蓝蓝.jpg 款式:长长.jpg'],
  ['no change', () => {}, ['绿'], '颜色:绿绿.jpg'],
])('%s, when the goods have other colours now', (_case, change, colours, expected) => {
  const specs = [aSpec('颜色', ['红', '蓝'])]
  const before = specValues(specs)
  change(specs)
  const form = { spec_list: [aSpec('颜色', colours)], sku_list: [] }
  enterSpecs(form, changesBetween(before, specValues(specs)))
  expect(textOf(form.spec_list)).toBe(expected)
})

test('chosen values become those that the property offers now, and invented ones are added to them', () => {
  const values = (...names: string[]): PropertyValue[] =>
    names.map((name) => ({ name, value: name, value_id: name }))
  const aList = (...offered: string[]) =>
    matchCategroyProperties(aGoods(), [
      createProperty(propertyKind.multiple, {
        property_id: 1,
        property_name: '季节',
        property_values: values(...offered),
        select_custom: true,
      }),
      createProperty(propertyKind.text, { property_id: 2, property_name: '产地' }),
    ])
  const typed = aList('春', '夏')
  const before = propertyValues(typed)
  Object.assign(typed.list[0], { property_value: values('夏', '梅雨') })

  const fresh = aList('夏', '秋')
  enterProperties(fresh, changesBetween(before, propertyValues(typed)))
  const [season, origin] = fresh.list
  expect(season.property_values.filter((value) => value.isSelect)).toEqual(season.property_value)
  expect(season.property_values.map(({ name }) => name)).toEqual(['夏', '秋', '梅雨'])
  expect(origin.property_value).toBe('')
})
