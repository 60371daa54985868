// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import type { ShopItem } from '@/project/records/shop'
import ShopRankCell from './ShopRankCell.vue'

/**
 * Ids start at 1 and the names repeat them, so a name in an expected result is also the rank of
 * the stall.
 */
const shops = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: index + 1, shop_name: `${index + 1}号` }) as ShopItem)

/** Draws all slides at once. */
const PhCarousel = {
  props: ['items'],
  template:
    '<div><div v-for="(item, index) in items" class="slide"><slot :item="item" :index="index" /></div></div>',
}
const draw = (count: number) =>
  mount(ShopRankCell, { props: { list: shops(count) }, global: { stubs: { PhCarousel } } })
const names = (count: number) =>
  draw(count)
    .findAll('.slide')
    .map((slide) => slide.findAll('.shop-rank_name').map((name) => name.text()))

test('there are five stalls per page, the first five on a podium, where missing ones leave gaps', () => {
  // The podium has the first stall in the middle: 4, 2, 1, 3, 5. Later pages keep the order of the
  // list.
  expect(names(7)).toEqual([
    ['4号', '2号', '1号', '3号', '5号'],
    ['6号', '7号'],
  ])
  expect(names(30)).toHaveLength(6)
  expect(names(2)).toEqual([['2号', '1号']])
  // Only two names are drawn, but all five places exist, so the stalls keep their positions.
  expect(draw(2).findAll('.shop-rank_place')).toHaveLength(5)
})

test('a tap emits the right stall of the whole list', async () => {
  const rank = draw(15)
  await rank.findAll('.slide')[0]!.findAll('.shop-rank_shop')[0]!.trigger('click')
  await rank.findAll('.slide')[2]!.findAll('.shop-rank_shop')[1]!.trigger('click')
  // The first place on the podium belongs to stall 4. The third slide begins with stall 11, so its
  // second stall is 12.
  expect(rank.emitted<[ShopItem]>('clickShop')!.map(([shop]) => shop.id)).toEqual([4, 12])
})
