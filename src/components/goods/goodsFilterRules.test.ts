import { expect, test } from 'vitest'
import {
  goodsFilterError,
  goodsFilterParams,
  noGoodsEntries,
  shownFlags,
  type GoodsFilterEntries,
} from './goodsFilterRules'

type Typed = Partial<GoodsFilterEntries>
const entries = (typed: Typed) => ({ ...noGoodsEntries(), ...typed })
const [MAY_1, MAY_31] = ['2024-05-01', '2024-05-31']

test.each<[Typed, string | undefined]>([
  [{}, undefined],
  [{ startDay: MAY_1 }, '结束时间不能为空！'],
  [{ endDay: MAY_1, maxPrice: '0' }, '开始时间不能为空！'],
  [{ startDay: MAY_31, endDay: MAY_1 }, '开始时间必须小于结束时间'],
  [{ startDay: MAY_1, endDay: MAY_1 }, undefined],
  [{ minPrice: '-1', maxPrice: '0' }, '最低价必须大于等于0'],
  [{ minPrice: '.', maxPrice: '5' }, '最低价必须大于等于0'],
  [{ maxPrice: '0' }, '最高价必须大于0！'],
  [{ minPrice: '100', maxPrice: '20' }, '最高价不能小于最低价！'],
  [{ minPrice: '9', maxPrice: '10' }, undefined],
  [{ minPrice: '10' }, undefined],
])('the error text for %j is %s', (typed, error) => expect(goodsFilterError(entries(typed))).toBe(error))

const empty = {
  is_hot: '',
  is_pass: '',
  is_recommend: '',
  is_perfect: '',
  is_copyright: '',
  is_video: '',
  image_type: '',
}

test.each<[Typed, string, object]>([
  [{ flags: ['is_new', 'is_ccc_code'], minPrice: '10' }, 'www', {}],
  [
    { flags: ['is_video', 'is_ccc_code'], imageType: '2' },
    'ch',
    { is_video: '1', is_ccc_code: '1', image_type: '2' },
  ],
  [{}, 'ch', { is_ccc_code: '' }],
  [{ minPrice: '10', maxPrice: '20.50' }, 'www', { price_range: '10 - 20.50' }],
  [{ maxPrice: '20' }, 'www', { price_range: ' - 20' }],
  [{ startDay: MAY_1, endDay: MAY_31 }, 'www', { create_time: '2024-05-01 - 2024-05-31' }],
])('%j on %s sends %j', (typed, site, fields) =>
  expect(goodsFilterParams(entries(typed), site)).toStrictEqual({ ...empty, ...fields }),
)

test('flags that the page always sends are not offered, and 3C only on one site', () => {
  const labels = (site: string, fixed: object) =>
    shownFlags(site, fixed)
      .map(({ label }) => label)
      .join(' ')
  expect(labels('www', { is_hot: 1 })).toBe('近期上新 现货 精拍 完善商品 版权 视频')
  expect(labels('ch', {})).toContain('3C认证')
})
