import type { Id } from '@/project/records/common'
import type { ShopCategory } from '@/project/records/shop'
import type { CategoryNode } from '@/project/records/site'

export interface Category {
  id: Id
  title: string
}

/** A top category with the categories that the menu shows below it. */
export interface CategoryGroup extends Category {
  children: Category[]
}

export const ALL_CATEGORIES: CategoryGroup = { id: 0, title: '全部分类', children: [] }

/**
 * A site's category tree in two levels. Below each top category are the leaves, and for a branch its children. A branch
 * without children is left out unless `keepsEmptyBranches`.
 */
export function siteCategoryMenu(tree: CategoryNode[], { keepsEmptyBranches = false } = {}): CategoryGroup[] {
  function shownFor(node: CategoryNode): Category[] {
    const { is_last, children } = node
    return is_last || !children || (keepsEmptyBranches && !children.length) ? [node] : children
  }
  return tree.map(({ id, title, children = [] }) => ({ id, title, children: children.flatMap(shownFor) }))
}

/** The menu of a stall's own categories. */
export function shopCategoryMenu(categories: ShopCategory[]): CategoryGroup[] {
  const named = ({ id, cate_name }: ShopCategory): Category => ({ id, title: cate_name })
  return categories.map((top) => ({ ...named(top), children: top.children?.map(named) ?? [] }))
}
