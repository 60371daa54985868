import { refuse } from '../../reply'
import { categoriesOf, type Category, leavesOf } from '../categories'
import type { Goods } from '../goods'
import { allSites } from '../sites'
import { type Ware, wares } from '../wares'
import { type PlatformCategory, wayTo } from './platform'

const roots = [...new Set(allSites().flatMap(({ site_code }) => categoriesOf(site_code)))]

const distinct = (texts: string[]) => [...new Set(texts)]

/** Every fabric that the stalls name. */
export const allFabrics = distinct(Object.values<Ware>(wares).flatMap(({ attrs }) => attrs['面料'] ?? []))

/** A platform's categories that mirror the market's, with ids that are `offset` higher. */
export function mirrorMarket(offset: number) {
  const node = (category: Category, p_id: number): PlatformCategory => ({
    id: offset + category.id,
    p_id,
    name: category.title,
    cate_name: category.title,
    is_last: category.children ? 0 : 1,
    children: (category.children ?? []).map((child) => node(child, offset + category.id)),
  })
  const tree = roots.map((root) => node(root, 0))
  const leaves = leavesOf(roots).map((way) => way[way.length - 1])

  return {
    tree,
    // The goods without parameters are bound to no category either.
    categoryOf: ({ id, way }: Goods) => (id % 10000 === 24 ? 0 : offset + way[way.length - 1].id),
    /** What is sold in a category, and the name of the one at its top. Refuses one that has children. */
    leaf(id: number) {
      const { sells = [] } = leaves.find((leaf) => offset + leaf.id === id) ?? refuse('请选择末级类目')
      const sold = sells.map((name): Ware => wares[name])
      const top = wayTo(tree, id)[0].name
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
