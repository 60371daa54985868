import { refuse } from '../../reply'
import { categoriesOf, type Category, leavesOf } from '../categories'
import type { Goods } from '../goods'
import { allSites } from '../sites'
import { type Ware, wares } from '../wares'
import { type PlatformCategory, pathTo } from './platform'

const roots = [...new Set(allSites().flatMap(({ site_code }) => categoriesOf(site_code)))]

const distinct = (texts: string[]) => [...new Set(texts)]

/** All fabrics of the market's goods. */
export const allFabrics = distinct(Object.values<Ware>(wares).flatMap(({ attrs }) => attrs['面料'] ?? []))

/** The categories of an outside platform: the same as the market's, with ids that are higher by `offset`. */
export function copyCategories(offset: number) {
  const node = (category: Category, p_id: number): PlatformCategory => ({
    id: offset + category.id,
    p_id,
    name: category.title,
    cate_name: category.title,
    is_last: category.children ? 0 : 1,
    children: (category.children ?? []).map((child) => node(child, offset + category.id)),
  })
  const tree = roots.map((root) => node(root, 0))
  const leaves = leavesOf(roots).map((path) => path[path.length - 1])

  return {
    tree,
    // Goods …0024 have no category on outside platforms.
    categoryOf: ({ id, categories }: Goods) =>
      id % 10000 === 24 ? 0 : offset + categories[categories.length - 1].id,
    /** What is sold in a category, and the name of its top category. Refuses a category with children. */
    leaf(id: number) {
      const { sells = [] } = leaves.find((leaf) => offset + leaf.id === id) ?? refuse('请选择末级类目')
      const sold = sells.map((name): Ware => wares[name])
      const top = pathTo(tree, id)[0].name
      return {
        sold,
        top,
        sizes: distinct(sold.flatMap(({ sizes }) => sizes)),
        /** Clothes and shoes. */
        isWorn: sold.slice(0, 1).some(({ attrs }) => '面料' in attrs) || top.includes('鞋'),
      }
    },
  }
}
