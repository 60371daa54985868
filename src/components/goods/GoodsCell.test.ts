// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { GoodsRow } from '@/project/records/goods'
import GoodsCell from './GoodsCell.vue'

const row: GoodsRow = {
  id: 7,
  title: '碎花连衣裙',
  goods_sn: 'A1-20',
  thumb_url: '/a.jpg',
  price: 12,
  price_range: '',
  xj_time: 0,
  refund_type: 100,
  create_time: '2020-01-02 03:04:05',
  seller_scope_lv: 0,
  shop_name: '青禾制衣',
}
const draw = (fields: Partial<GoodsRow>) => mount(GoodsCell, { props: { dataItem: { ...row, ...fields } } })
const labels = (fields: Partial<GoodsRow>) =>
  draw(fields)
    .findAll('.goods-label-icon')
    .map((label) => `${label.text()} ${label.classes().at(-1)!.split('--')[1]}`)

test('the card shows title, number, price, date and stall', () => {
  expect(draw({}).text().replace(/\s+/g, ' ')).toBe('碎花连衣裙退货号: A1-20￥122020-01-02青禾制衣')
  expect(draw({ price_range: '12.00-15.00' }).text()).toContain('￥12.00-15.00')
  expect(draw({ xj_time: 1 }).text()).toContain('商品已下架')
})

test('badges depend on the terms for returns', () => {
  expect(labels({ is_pass: 1, refund_type: 0 })).toEqual(['拍 success', '退 disable'])
  expect(labels({ refund_type: 1, refund_additional: '2.00' })).toEqual(['退 warning', '需退货费 warning'])
  expect(labels({ refund_additional: 0 })).toEqual(['退 primary'])
})

test('the stall has the icon of its level', () => {
  const level = (seller_scope_lv: number) => draw({ seller_scope_lv }).get('.goods-cell_shop').classes()
  expect([0, 3].map(level)).toEqual([
    ['goods-cell_shop', 'goods-cell_shop--0'],
    ['goods-cell_shop', 'goods-cell_shop--3'],
  ])
})

test('a second tap within 100 ms is ignored, and no tap reaches the list', async () => {
  const outside = vi.fn()
  const now = vi.spyOn(performance, 'now')
  const cell = mount({
    components: { GoodsCell },
    setup: () => ({ row, outside }),
    template: '<div @click="outside"><GoodsCell :data-item="row" /></div>',
  }).getComponent(GoodsCell)
  for (const time of [1000, 1050, 1150]) {
    now.mockReturnValue(time)
    await cell.trigger('click')
  }
  expect(cell.emitted('click')).toEqual([[row], [row]])
  expect(outside).not.toHaveBeenCalled()
})
