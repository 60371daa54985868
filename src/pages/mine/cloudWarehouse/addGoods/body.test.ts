// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { isWaiting } from '@/components/upload/transferQueue'
import { propertyKind } from '@/project/records/upload'
import { goodsBody } from './body'
import type { GoodsForm } from './form'
import { createTask, pictureSpaceOf } from './task'
import { formOf, savedGoods } from './testForm'

/**
 * Fills the form from `goods`, then lays `more` over it, so a test can change one field while
 * properties, specs and `savedGoods` still come from the saved goods. The task is made from that
 * same form, with the picture space of the goods to tell which pictures are already uploaded. The
 * ids 302 and 90 come back in the body as `supplier_id` and `fol_id`.
 */
function bodyOf(goods = savedGoods(), more: Partial<GoodsForm> = {}, isChange = true) {
  const form = { ...formOf(goods), ...more }
  return goodsBody({ form, supplier_id: 302, isChange }, createTask(form, pictureSpaceOf(goods)), 90)
}

test('unchanged goods are sent with their pictures, and a SKU without a picture has empty texts', () => {
  const red = { image_url: 'red.jpg', sku_img_id: 3 }
  const none = { image_url: '', sku_img_id: '' }
  const plain = (value: string) => ({ value, url: '', image_id: '' })
  expect(bodyOf()).toEqual({
    id: 51,
    supplier_id: 302,
    supplier_type: 1,
    cate_id: 7,
    title: '针织开衫',
    goods_sn: 'A12',
    remark: '',
    fol_id: 90,
    attr: [],
    goods_image: [{ orign_name: 'zhutu-00', url: 'main.jpg', image_id: 1 }],
    image_desc: [{ orign_name: 'xqt-00', url: 'detail.jpg', image_id: 2 }],
    specs: { 8: [{ value: '红', url: 'red.jpg', image_id: 3 }, plain('蓝')], 3: [plain('S'), plain('M')] },
    items: [
      { ...red, key_name: '红_S', price: 10, sku_code: 'own:红_S' },
      { ...red, key_name: '红_M', price: 11.5, sku_code: 'own:红_M' },
      { ...none, key_name: '蓝_S', price: 12, sku_code: 'own:蓝_S' },
      { ...none, key_name: '蓝_M', price: 13, sku_code: 'own:蓝_M' },
    ],
  })
  // The spread of `false` adds no key at all, so new goods don't carry the id of the goods that
  // served as template.
  expect(bodyOf(savedGoods(), {}, false)).not.toHaveProperty('id')
})

const OTHER_CATEGORY = 9

// The third column is the `attr_value_id` expected after the category change: the `value_id` of
// the chosen option, or 0 where the property has none. With `undefined` the attribute must be
// missing from the body.
test.each([
  ['产地', '广州', 0],
  ['风格', '甜美', 31],
  ['风格', '复古', 0],
  ['品牌', '别家', 0],
  ['季节', '春,秋', 0],
  ['成分', '棉[95%],氨纶', 0],
  ['上市日期', '2026-03', undefined],
])('a saved %s %s is sent unchanged, and with the new ids in another category', (name, value, id) => {
  const entry = { attr_name: name, attr_value: value, attr_value_id: 77, attr_id: 70 }
  const goods = savedGoods({ attr: [entry] })
  expect(bodyOf(goods).attr).toEqual([entry])
  const moved = { ...entry, attr_id: expect.any(Number) as number, attr_value_id: id }
  // Only `pt_c_id` is overridden, so the form still holds the old values. Category 9 isn't the
  // saved 7, so the saved attributes are ignored and each entry is built from the form's
  // properties, without the saved ids 70 and 77.
  expect(bodyOf(goods, { pt_c_id: OTHER_CATEGORY }).attr).toEqual(id === undefined ? [] : [moved])
})

test('edited attributes replace the saved ones, and emptied ones are left out', () => {
  // There is no `attr_id` here. The unchanged 领型 is expected back without one too, since it has no
  // property in the form that could fill it in.
  const entry = (attr_name: string, attr_value: string) => ({ attr_name, attr_value, attr_value_id: 77 })
  const goods = savedGoods({
    attr: [entry('季节', '春,冬'), entry('成分', '棉[95%]'), entry('产地', '广州'), entry('领型', 'V领')],
  })
  const form = formOf(goods)
  // Edits each kind in its own way: '春,冬' loses its first choice and becomes '冬', '棉[95%]' loses
  // its percentage and becomes '棉', and the text of 产地 is emptied, so it drops out. Unchanged
  // attributes come first in the result, then the changed ones in the order of the properties.
  for (const property of form.property_list.list) {
    if (property.property_type === propertyKind.multiple) property.property_value.shift()
    if (property.property_type === propertyKind.materials) property.property_value[0]!.content = ''
    if (property.property_type === propertyKind.text) property.property_value = ''
  }
  expect(bodyOf(goods, form).attr).toEqual([
    entry('领型', 'V领'),
    { attr_id: 4, attr_name: '季节', attr_value_id: 0, attr_value: '冬' },
    { attr_id: 5, attr_name: '成分', attr_value_id: 0, attr_value: '棉' },
  ])
})

test('the picture of a spec value is sent even if no SKU uses it', () => {
  // With `img_url` empty in each SKU, the spec value is the only place left that names red.jpg.
  const sku_list = savedGoods().sku_list.map((sku) => ({ ...sku, img_url: '' }))
  expect(bodyOf(savedGoods({ sku_list })).specs[8]![0]).toEqual({ value: '红', url: 'red.jpg', image_id: 3 })
})

test('a new picture that is used several times is uploaded once, under its first name', () => {
  const pictures = (...images: string[]) => images.map((image) => ({ image, w: 0, h: 0 }))
  const form = formOf()
  form.goods_images = pictures('a.jpg', 'main.jpg')
  form.sku_list[3].image = 'b.jpg'
  form.desc_images = pictures('b.jpg', ...Array<string>(9).fill('a.jpg'), 'c.jpg')
  const task = createTask(form, pictureSpaceOf(savedGoods()))

  // Names count from 0 within main, SKU and detail pictures, in that order. So b.jpg is named
  // after the fourth SKU although it is also the first detail picture, and c.jpg gets 10 because
  // ten pictures precede it. main.jpg is already in the picture space and doesn't wait.
  expect(task.goods_all_images.filter(isWaiting).map(({ image, name }) => `${image} ${name}`)).toEqual([
    'a.jpg zhutu-00',
    'b.jpg sku_img-03',
    'c.jpg xqt-10',
  ])
  expect(task.desc_images.slice(0, 2).map(({ name }) => name)).toEqual(['sku_img-03', 'zhutu-00'])
})
