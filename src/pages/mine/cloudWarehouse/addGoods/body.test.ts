// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { isWaiting } from '@/components/upload/transferQueue'
import { goodsBody } from './body'
import type { GoodsForm } from './form'
import { createTask, pictureSpaceOf } from './task'
import { formOf, savedGoods } from './testForm'

function bodyOf(goods = savedGoods(), more: Partial<GoodsForm> = {}, changes = true) {
  const form = { ...formOf(goods), ...more }
  return goodsBody({ form, supplier_id: 302, goods, changes }, createTask(form, pictureSpaceOf(goods)), 90)
}

test('unchanged goods go back with their pictures, and a SKU without one has empty texts', () => {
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
  expect(bodyOf(savedGoods(), {}, false)).not.toHaveProperty('id')
})

test.each([
  ['产地', '广州', { attr_id: 2, attr_value_id: 0 }, true],
  ['风格', '甜美', { attr_id: 3, attr_value_id: 31 }, true],
  ['成分', '棉[95%],氨纶[5%]', { attr_id: 5, attr_value_id: 0 }, true],
  ['品牌', '别家', { attr_id: 1, attr_value_id: 77 }, false],
  ['季节', '春,秋', { attr_id: 4, attr_value_id: 77 }, false],
  ['上市日期', '2026-03', { attr_id: 6, attr_value_id: 77 }, false],
])('a saved %s goes back', (attr_name, attr_value, ids, isEdited) => {
  const goods = savedGoods({ attr: [{ attr_name, attr_value, attr_value_id: 77 }] })
  expect(bodyOf(goods).attr).toEqual([{ attr_name, attr_value, ...ids }])
  expect(bodyOf(goods, { pt_c_id: 9 }).attr, 'in another category').toHaveLength(isEdited ? 1 : 0)
})

test('each new picture is queued once, under its first name', () => {
  const pictures = (...images: string[]) => images.map((image) => ({ image, w: 0, h: 0 }))
  const form = formOf()
  form.goods_images = pictures('a.jpg', 'main.jpg')
  form.sku_list[3].image = 'b.jpg'
  form.desc_images = pictures('b.jpg', ...Array<string>(9).fill('a.jpg'), 'c.jpg')
  const task = createTask(form, pictureSpaceOf(savedGoods()))

  expect(task.goods_all_images.filter(isWaiting).map(({ image, name }) => `${image} ${name}`)).toEqual([
    'a.jpg zhutu-00',
    'b.jpg sku_img-03',
    'c.jpg xqt-10',
  ])
  expect(task.desc_images.slice(0, 2).map(({ name }) => name)).toEqual(['sku_img-03', 'zhutu-00'])
})
