import { expect, test } from 'vitest'
import { editBody, parcelFeeBody, parcelSaveBody, stockBody, validateSave, type SendBackForm } from './rules'

const receiver = {
  shipping_name: '陈晓 ',
  mobile: ' 13800138000 ',
  province: '广东省',
  province_id: 44,
  city: '广州市',
  city_id: 441,
  district: '天河区',
  district_id: 4416,
  address: '体育西路',
}
const form = (way: number): SendBackForm => ({
  way,
  receiver,
  courier: { id: 12, logistics_company: '圆通' },
})

const contact = { receive_name: '陈晓 ', receive_phone: '13800138000' }
const address = {
  province_id: 44,
  receive_province: '广东省',
  city_id: 441,
  receive_city: '广州市',
  district_id: 4416,
  receive_area: '天河区',
  receive_address: '体育西路',
  wp_id: 12,
}
const blank = (fields: object) => Object.fromEntries(Object.keys(fields).map((name) => [name, '']))
const parcel = (courier_type: number) => ({ goods_type: 1, courier_type, courier_no: 'YT1', v: 2 })
const line = { sku_id: 7, goods_num: 2, goods_count: 3 }

test.each([
  ['a fee', parcelFeeBody(form(1), ' YT1 '), { ...parcel(1), ...contact, ...address }],
  ['sending', parcelSaveBody(form(1), ' YT1 '), { ...parcel(1), ...contact, ...address }],
  ['picking up', parcelSaveBody(form(2), 'YT1'), { ...parcel(2), ...contact, ...blank(address) }],
  ['destroying', parcelSaveBody(form(3), 'YT1'), { ...parcel(3), ...blank(contact), ...blank(address) }],
  [
    'an edit',
    editBody(form(2), 'YT1', 9),
    { id: 9, ...parcel(2), ...contact, ...address, receive_phone: receiver.mobile },
  ],
  [
    'stock',
    stockBody(form(1), [line]),
    { goods_type: 2, courier_type: 1, ...contact, ...address, items: [{ sku_id: 7, goods_num: 2 }], v: 2 },
  ],
])('the body of %s', (_, body, expected) => expect(body).toEqual(expected))

test.each([
  [1, { shipping_name: '', mobile: '' }, '收件人不能为空！'],
  [2, { shipping_name: '' }, '取件人不能为空！'],
  [1, { mobile: ' ' }, '手机号码不能为空！'],
  [1, { mobile: '1380013', district_id: 0 }, '手机号码格式错误，请检查输入号码！'],
  [1, { district_id: 0, address: '' }, '请选择完整的省市区！'],
  [1, { address: '' }, '详细地址不能为空！'],
  [2, { district_id: 0, address: '' }, '请先获取寄回费用！'],
  [3, { shipping_name: '' }, ''],
])('way %d with %j and no fee: %s', (way, changes, error) => {
  expect(validateSave({ way, receiver: { ...receiver, ...changes } }, false)).toBe(error)
})
