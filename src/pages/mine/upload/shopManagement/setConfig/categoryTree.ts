/** The category tree of the daily upload. Only the chosen categories of the lowest level (leaves) are saved. */
import { requestError } from '@/common/errors'
import { isSameId, type Id } from '@/project/records/common'
import { platformCode } from '@/project/records/platforms'
import type { ShownCategory } from '@/project/records/shopSettings'

export interface CategoryNode {
  id: number
  cate_name: string
  children: CategoryNode[]
  /** The level in the tree; 0 at the top. */
  depth: number
}

type Ids = ReadonlySet<number>
export type Tick = 'none' | 'some' | 'all'

const CLOTHING = { id: 4, name: '服饰内衣' }

const build = (
  nodes: ShownCategory[] = [],
  opens: (node: ShownCategory) => boolean,
  depth = 0,
): CategoryNode[] =>
  nodes.map((node) => ({
    id: Number(node.id),
    cate_name: node.cate_name,
    children: opens(node) ? build(node.children, opens, depth + 1) : [],
    depth,
  }))

/** On Douyin only clothing can be chosen. */
export function toTree(nodes: ShownCategory[], platform: number): CategoryNode[] {
  if (platform !== platformCode.douyin) return build(nodes, () => true)
  const clothing = nodes.find(({ id, name }) => isSameId(id, CLOTHING.id) || name === CLOTHING.name)
  if (!clothing) throw requestError('未找到服饰内衣分类')
  return build(clothing.children, ({ is_last }) => !Number(is_last))
}

/** Finds the categories of the first two levels that a shop can't use on Douyin. If the check fails, all stay usable. */
export async function checkCate(
  nodes: CategoryNode[],
  loadUsable: (p_id: Id) => Promise<{ id: Id; dy_cate_id: Id }[] | undefined>,
  markUnusable: (ids: number[]) => void,
  p_id?: Id,
): Promise<void> {
  const usable = await loadUsable(p_id ?? 0).catch(() => undefined)
  if (!usable) return
  const grants = nodes.map(({ id }) => usable.find(({ dy_cate_id }) => isSameId(dy_cate_id, id)))
  markUnusable(nodes.filter((_, at) => !grants[at]).map(({ id }) => id))
  if (p_id !== undefined) return
  await Promise.all(
    nodes.map((node, at) => grants[at] && checkCate(node.children, loadUsable, markUnusable, grants[at].id)),
  )
}

/** Flags of a category: it contains chosen leaves, or leaves that can still be chosen. */
const HAS_CHOSEN = 1
const HAS_UNCHOSEN = 2
/** The tick for each combination of the flags. */
const ticks: Tick[] = ['none', 'all', 'none', 'some']

/**
 * Returns a function for the tick of each category. Goes through the tree only once, since it has thousands of
 * categories.
 */
export function readTicks(nodes: CategoryNode[], chosen: Ids, unusable: Ids): (node: CategoryNode) => Tick {
  const parents = new Map<CategoryNode, number>()

  function flagsOf(node: CategoryNode): number {
    let flags = 0
    if (node.children.length === 0) flags = chosen.has(node.id) ? HAS_CHOSEN : HAS_UNCHOSEN
    for (const child of node.children) flags |= flagsOf(child)
    if (unusable.has(node.id)) flags &= HAS_CHOSEN
    if (node.children.length > 0) parents.set(node, flags)
    return flags
  }

  nodes.forEach(flagsOf)
  return (node) => ticks[parents.get(node) ?? flagsOf(node)]!
}

/** The leaves that a tap on the category changes. */
function usableLeaves(node: CategoryNode, unusable: Ids): number[] {
  if (unusable.has(node.id)) return []
  return node.children.length > 0
    ? node.children.flatMap((child) => usableLeaves(child, unusable))
    : [node.id]
}

/** The chosen ids after a tap on the category, in the order in which they were chosen. */
export function toggle(node: CategoryNode, chosen: number[], unusable: Ids): number[] {
  const reached = new Set(usableLeaves(node, unusable))
  const present = new Set(chosen)
  return [...reached].every((id) => present.has(id))
    ? chosen.filter((id) => !reached.has(id))
    : [...new Set([...chosen, ...reached])]
}
