import { expect, test } from 'vitest'
import type { RegionNode } from '@/components/zrview-ui/components/zr-regionPicker/region'
import { findRegion, withRegionIds } from './regionTree'

const tree: RegionNode[] = [
  { id: 1, name: '北京市', children: [{ id: 11, name: '北京市', children: [{ id: 111, name: '朝阳区' }] }] },
  { id: 2, name: '广东省', children: [{ id: 21, name: '东莞市' }] },
  {
    id: 3,
    name: '内蒙古自治区',
    children: [{ id: 31, name: '兴安盟', children: [{ id: 311, name: '科尔沁右翼前旗' }] }],
  },
  {
    id: 4,
    name: '新疆维吾尔自治区',
    children: [
      {
        id: 41,
        name: '和田地区',
        children: [
          { id: 411, name: '和田市' },
          { id: 412, name: '和田县' },
        ],
      },
      { id: 42, name: '伊犁哈萨克自治州', children: [{ id: 421, name: '察布查尔锡伯自治县' }] },
    ],
  },
  {
    id: 5,
    name: '湖北',
    children: [
      { id: 51, name: '荆州', children: [{ id: 511, name: '沙市区' }] },
      { id: 52, name: '省直辖县', children: [{ id: 521, name: '仙桃市' }] },
    ],
  },
  {
    id: 6,
    name: '重庆市',
    children: [
      { id: 61, name: '重庆市', children: [{ id: 611, name: '渝北区' }] },
      { id: 62, name: '县', children: [{ id: 621, name: '石柱土家族自治县' }] },
    ],
  },
]

test.each([
  ['北京 北京市 朝阳区', [1, 11, 111]],
  ['北京市 北京 朝阳', [1, 11, 111]],
  ['北京 北京市 别处', [1, 11, 0]],
  ['广东省 东莞市 长安镇', [2, 21, 0]],
  ['广东省 别处 朝阳区', [2, 0, 0]],
  ['内蒙古 兴安 科尔沁右翼前旗', [3, 31, 311]],
  ['新疆 和田 和田县', [4, 41, 412]],
  ['新疆维吾尔自治区 和田地区 和田', [4, 41, 0]],
  ['新疆 伊犁州 察布查尔县', [4, 42, 421]],
  ['湖北省 荆州市 沙市', [5, 51, 511]],
  ['湖北省 仙桃市 仙桃市', [5, 52, 521]],
  ['重庆 重庆市 石柱县', [6, 62, 621]],
  ['北京市 县 朝阳区', [1, 11, 111]],
  ['别处 北京市 朝阳区', [0, 0, 0]],
  ['', [0, 0, 0]],
])('%s has the ids %j', (names, ids) => {
  const [province, city, district] = names.split(' ')
  const found = findRegion(tree, { province, city, district })
  expect([found.province_id, found.city_id, found.district_id]).toEqual(ids)
})

test('names from the street are used if the others are not found, and a name that is not found is kept', () => {
  const street = { province: '广东省', city: '北京市', district: '别处' }
  expect(withRegionIds(tree, { province: '北京', city: '市辖区', district: '其他' }, street)).toEqual({
    province: '北京市',
    province_id: 1,
    city: '北京市',
    city_id: 11,
    district: '其他',
    district_id: 0,
  })
})
