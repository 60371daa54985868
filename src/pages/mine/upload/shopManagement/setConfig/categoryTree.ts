/** The categories of the daily upload. Only the ids of the chosen leaves are kept; all ticks follow from them. */
import { requestError } from '@/common/errors'
import { isSameId, type Id } from '@/project/records/common'
import { platformCode } from '@/project/records/platforms'
import type { ShownCategory } from '@/project/records/shopSettings'

export interface CategoryNode {
  id: number
  cate_name: string
  children: CategoryNode[]
  /** 0 at the top. */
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

/** On Douyin only clothing is offered. */
export function toTree(nodes: ShownCategory[], platform: number): CategoryNode[] {
  if (platform !== platformCode.douyin) return build(nodes, () => true)
  const clothing = nodes.find(({ id, name }) => isSameId(id, CLOTHING.id) || name === CLOTHING.name)
  if (!clothing) throw requestError('未找到服饰内衣分类')
  return build(clothing.children, ({ is_last }) => !Number(is_last))
}

/** Finds the categories that Douyin closes to a shop, two levels deep. A failed check closes nothing. */
export async function checkCate(
  nodes: CategoryNode[],
  loadOpen: (p_id: Id) => Promise<{ id: Id; dy_cate_id: Id }[] | undefined>,
  close: (ids: number[]) => void,
  p_id?: Id,
): Promise<void> {
  const open = await loadOpen(p_id ?? 0).catch(() => undefined)
  if (!open) return
  const grants = nodes.map(({ id }) => open.find(({ dy_cate_id }) => isSameId(dy_cate_id, id)))
  close(nodes.filter((_, at) => !grants[at]).map(({ id }) => id))
  if (p_id !== undefined) return
  await Promise.all(
    nodes.map((node, at) => grants[at] && checkCate(node.children, loadOpen, close, grants[at].id)),
  )
}

/** What a category has below it: chosen leaves, and leaves that a tap could add. */
const SOME = 1
const MORE = 2
const ticks: Tick[] = ['none', 'all', 'none', 'some']

/** Tells the tick of each category, after a single walk: a tree has thousands of them. */
export function readTicks(nodes: CategoryNode[], chosen: Ids, closed: Ids): (node: CategoryNode) => Tick {
  const parents = new Map<CategoryNode, number>()

  function look(node: CategoryNode): number {
    let found = 0
    if (node.children.length === 0) found = chosen.has(node.id) ? SOME : MORE
    for (const child of node.children) found |= look(child)
    if (closed.has(node.id)) found &= SOME
    if (node.children.length > 0) parents.set(node, found)
    return found
  }

  nodes.forEach(look)
  return (node) => ticks[parents.get(node) ?? look(node)]!
}

/** The leaves that a tap on it reaches. */
function openLeaves(node: CategoryNode, closed: Ids): number[] {
  if (closed.has(node.id)) return []
  return node.children.length > 0 ? node.children.flatMap((child) => openLeaves(child, closed)) : [node.id]
}

/** The chosen ids after a tap on its tick, in the order in which they were ticked. */
export function toggle(node: CategoryNode, chosen: number[], closed: Ids): number[] {
  const reached = new Set(openLeaves(node, closed))
  const present = new Set(chosen)
  return [...reached].every((id) => present.has(id))
    ? chosen.filter((id) => !reached.has(id))
    : [...new Set([...chosen, ...reached])]
}
