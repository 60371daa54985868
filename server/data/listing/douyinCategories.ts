import { pddTree } from './pddCategories'
import type { PlatformCategory } from './platform'

const CLOTHING = 4

/** The market's categories, all below Douyin's one node for clothing. */
export const douyinTree: PlatformCategory[] = [
  {
    id: CLOTHING,
    p_id: 0,
    name: '服饰内衣',
    cate_name: '服饰内衣',
    is_last: 0,
    children: pddTree.map((top) => ({ ...top, p_id: CLOTHING })),
  },
]
