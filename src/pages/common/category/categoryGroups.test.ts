import { expect, test } from 'vitest'
import { siteCategoryMenu } from '@/components/goods/categoryMenu'
import type { CategoryNode } from '@/project/records/site'
import { groupsOf } from './categoryGroups'

const node = (id: number, children?: CategoryNode[], is_last = 0) => ({
  id,
  title: `${id}`,
  is_last,
  children,
})
const top = node(1, [node(2, [node(3), node(4)]), node(5), node(6, []), node(7, [node(8)], 1)])
const ids = (rows: { id: unknown }[]) => rows.map(({ id }) => id)

test('the category page shows the leaves first, and the titles of empty branches', () => {
  expect(groupsOf(top).map(({ id, items }) => `${id}: ${ids(items).join()}`)).toEqual([
    '1: 5,7',
    '2: 3,4',
    '6: ',
  ])
})

test('the category menu of a list shows the children of a branch instead of the branch', () => {
  expect(ids(siteCategoryMenu([top])[0].children)).toEqual([3, 4, 5, 7])
  expect(ids(siteCategoryMenu([top], { keepsEmptyBranches: true })[0].children)).toEqual([3, 4, 5, 6, 7])
})
