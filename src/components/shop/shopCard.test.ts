import { expect, test } from 'vitest'
import type { ShopItem } from '@/project/records/shop'
import { shopRemark } from './shopCard'

const cates = [12, 30].map((num) => ({ cate_id: num, cate_name: '', num }))

test.each<[Partial<ShopItem>, string]>([
  [{ scope_sort: 100 }, '当季档口排名第 100 名'],
  [{ scope_sort: 101, create_time: '2025-12-31 23:00:00' }, '入驻 1 年档口'],
  [{ scope_sort: 0, create_time: '2023-01-01 00:00:00' }, '入驻 3 年档口'],
  [{ create_time: '2026-01-01 00:00:00', main_cate: cates }, '42 件商品'],
  [{ scope_sort: -1, create_time: '' }, '0 件商品'],
])('%j: %s', (shop, text) =>
  expect(shopRemark(shop as ShopItem, 2026)).toEqual({ text, isRank: text.includes('排名') }),
)
