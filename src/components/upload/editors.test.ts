// @vitest-environment jsdom
import { describe, expect, test, vi } from 'vitest'
import { h, reactive, ref, type Component } from 'vue'
import { createProperty } from '@/components/zrmrv/upload/common/property'
import { aSpec } from '@/components/zrmrv/upload/testRecords'
import {
  pictureKind,
  propertyKind,
  type PropertyFields,
  type PropertyKind,
  type UploadSku,
} from '@/project/records/upload'
import { openPart } from '@/testing/part'
import AddValuePopup from './AddValuePopup.vue'
import CategoryPopup from './CategoryPopup.vue'
import { cropFrame } from './cropFrame'
import GoodsSkusBatchPopup from './GoodsSkusBatchPopup.vue'
import GoodsSkusPopup from './GoodsSkusPopup.vue'
import GoodsSpecsPopup from './GoodsSpecsPopup.vue'
import PropertySelectPopup from './PropertySelectPopup.vue'
import { validateSkuForm } from './skuValues'

async function openEditor(editor: Component, props: object) {
  const show = ref(false)
  const { app } = await openPart(() => show, {
    draw: () => h('div', h(editor, { ...props, show: show.value, onClose: () => (show.value = false) })),
  })
  show.value = true
  await app.settle()
  return { app, show }
}

describe('a property', () => {
  const values = (...names: string[]) => names.map((name, at) => ({ name, value_id: at + 1, value: at + 1 }))

  async function edit(kind: PropertyKind, fields: Partial<PropertyFields>, property_value?: string) {
    const property = reactive(createProperty(kind, { property_id: 1, property_name: '材质', ...fields }))
    if (property_value) Object.assign(property, { property_value })
    return { property, ...(await openEditor(PropertySelectPopup, { dataItem: property })) }
  }

  test('has at most as many materials as allowed, in the order of the list, with percentages up to 100', async () => {
    const { app, property } = await edit(propertyKind.materials, {
      property_values: values('棉', '麻', '丝'),
      select_max_num: 2,
    })
    await app.tapInTurn('丝', '棉', '麻')
    expect(app.toast()).toBe('最多选择2个属性')
    await app.type('棉含量', '150')
    expect(property.property_value).toMatchObject([{ name: '棉', content: '100' }, { name: '丝' }])
    await app.tap('丝')
    expect(property.property_values.map(({ isSelect }) => Boolean(isSelect))).toEqual([true, false, false])
  })

  test('gets a custom option with an id that no other option has', async () => {
    const property_values = [{ name: '棉', value_id: 2, value: 2 }]
    const { app, property } = await edit(propertyKind.single, { property_values, select_custom: true })
    await app.tap('+ 新增选项')
    await app.type('请输入内容', '竹纤维')
    await app.tap('确定')
    expect(property.property_value).toMatchObject({ name: '竹纤维', value_id: 3 })
  })

  test('with two levels gets its value only from the second', async () => {
    const leaf = { name: '长绒棉', value_id: 9, value: 9, parent_id: 1, parent_name: '棉' }
    const property_values = [{ ...values('棉')[0]!, children_values: [leaf] }]
    const { app, property, show } = await edit(propertyKind.cascade, { property_values })
    await app.tap('棉')
    expect(property.property_value).toBeUndefined()
    await app.tap('长绒棉')
    expect([property.property_value, show.value]).toEqual([leaf, false])
  })

  test('with a range has a value only if all its numbers are entered', async () => {
    const input_values = ['最小', '最大'].map((title) => ({ title, value: '' }))
    const { app, property } = await edit(propertyKind.range, { input_values, input_operator: '-' })
    await app.type('最小', '1.239')
    expect(property.property_value).toBe('')
    await app.type('最大', '20')
    expect(property.property_value).toBe('1.23-20')
  })

  test.each([
    ['yyyy-MM-dd', '2023-02-31', '2023-2-28'],
    ['yyyy-MM', '2023-05', '2023-5'],
    ['yyyy', '2023', 2023],
  ] as const)('with a date as %s turns the stored %s into %s', async (date_format, stored, expected) => {
    const { app, property } = await edit(propertyKind.date, { date_format }, stored)
    await app.tap('确定')
    expect(property.property_value).toBe(expected)
  })
})

test('a stored category path that does not reach the last level is continued from there', async () => {
  const node = (id: number, name: string, children: object[] = []) => ({
    id,
    name,
    cate_name: name,
    children,
  })
  const dataList = [node(1, '女装', [node(2, '上装', [node(3, '卫衣'), node(5, 'T恤')])])]
  const onChange = vi.fn()
  const { app } = await openEditor(CategoryPopup, {
    dataList,
    uploadDatas: { pt_c_id: 0, pt_c_id_path: [1, 2] },
    onChange,
  })
  await app.tap('上装', { nth: 1 })
  await app.tap('T恤')
  await app.tap('确定')
  await app.answer('确认修改')
  expect(onChange.mock.calls).toEqual([[{ id: 5, path: '女装-上装-T恤', ids: [1, 2, 5] }]])
})

test('when the first spec is deleted, the next one gets pictures; the last spec can not be deleted', async () => {
  const dataList = reactive([aSpec('颜色', ['红']), aSpec('尺码', ['M'], { is_upload_image: 0 })])
  const rule = { max_spec_num_limit: 2, support_property_diy: true, custom_spec_details: [] }
  const onSpecs = vi.fn()
  const { app } = await openEditor(GoodsSpecsPopup, { dataList, rule, onSpecs })
  await app.tap('删除', { nth: 0 })
  await app.answer('确定')
  await app.tap('删除', { nth: 0 })
  expect(app.toast()).toBe('当前剩余一个规格，无法删除！')
  expect(dataList).toMatchObject([{ spec_name: '尺码', is_upload_image: 1 }])
  expect(onSpecs).toHaveBeenCalledOnce()
})

test.each([
  ['  ', []],
  [' 红 ', [['红']]],
])('the entered text "%s" is trimmed', async (typed, added) => {
  const onAdd = vi.fn()
  const { app } = await openEditor(AddValuePopup, { title: '自定义规格值', limitCount: 20, onAdd })
  await app.type('请输入内容', typed)
  await app.tap('确定')
  expect(onAdd.mock.calls).toEqual(added)
})

describe('prices and stock', () => {
  const aSku = (...values: string[]) =>
    ({
      key_name: values.join('_'),
      specs: values.map((value) => ({ value })),
      price: 5,
      sku_price: 9,
      store_count: 7,
    }) as UploadSku

  test.each([
    ['', '', '请输入单买价！'],
    ['.', '', '请输入单买价！'],
    ['0.00', '', '单买价不能为0！'],
    ['10', '.', '请输入拼单价！'],
    ['10', '0', '拼单价不能为0！'],
    ['10', '10.0', '单买价必须大于拼单价！'],
    ['10', '9.99', ''],
  ])('"%s" and "%s": %s', (price, d_price, fault) => {
    const form = { price, d_price, store_count: '', sku_code: '' }
    expect(validateSkuForm(form, { skuPriceText: '单买价', discount: true })).toBe(fault)
  })

  test.each([
    ['5.00', 0],
    ['', 7],
  ])(
    'a batch over four specs sets the chosen SKUs alone; with wholesale price "%s" the stock is %i',
    async (between_price, stock) => {
      const dataList = [
        aSpec('一', ['a_1']),
        aSpec('二', ['b']),
        aSpec('三', ['c']),
        aSpec('四', ['长', '短']),
      ]
      const skus = [aSku('a_1', 'b', 'c', '长'), aSku('a_1', 'b', 'c', '短')]
      const { app } = await openEditor(GoodsSkusBatchPopup, { dataList, skus, rule: { between_price } })
      await app.tap('长')
      await app.tap('确认选择')
      await app.type('销售价', '19.999')
      await app.tap('确定修改')
      expect(skus).toMatchObject([
        { sku_price: 9, store_count: 7 },
        { sku_price: 19.99, sku_d_price: 19.99, store_count: stock },
      ])
    },
  )

  test('changing only the stock keeps prices with more than two decimals', async () => {
    const sku = { ...aSku('红'), sku_price: 72.655, sku_d_price: 66.054 }
    const { app } = await openEditor(GoodsSkusPopup, { dataList: [sku], rule: {}, discount: true })
    await app.tap('红')
    await app.type('总库存', '1.5')
    await app.tap('确定修改')
    expect(sku).toMatchObject({ sku_price: 72.655, sku_d_price: 66.054, store_count: 15 })
  })

  test('a list of 600 SKUs shows only its first rows at first', async () => {
    const dataList = Array.from({ length: 600 }, (_, at) => aSku(`款${at}`))
    const { app } = await openEditor(GoodsSkusPopup, { dataList, rule: {} })
    expect(app.text()).toContain('款0')
    expect(app.texts('.sku-line').length).toBeLessThan(100)
  })
})

test.each([
  [pictureKind.main, undefined, 'ratio 600 600'],
  [pictureKind.detail, undefined, 'free 600 600'],
  [pictureKind.vertical, '2:3', 'fixed 960 1440'],
  [pictureKind.white, '1:1', 'fixed 200 200'],
])('a picture of kind %i with the ratio %s is cropped in the mode "%s"', (kind, ratio, frame) => {
  const rule = { select_max_num: 1, limit_scale: Boolean(ratio), scale_list: [ratio ?? '3:4'] }
  expect(Object.values(cropFrame(kind, rule)).join(' ')).toBe(frame)
})
