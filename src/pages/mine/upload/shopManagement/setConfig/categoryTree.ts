/** The categories of the daily upload. Only the ids of the chosen leaves are kept; all ticks follow from them. */
import { platformCode } from '@/common/platformHelper'
import { requestError } from '@/common/errors'
import { isSameId, type Id } from '@/project/records/common'
import type { ShownCategory } from '@/project/records/shopSettings'

export interface CategoryNode {
  id: number
  cate_name: string
  children: CategoryNode[]
  /** Closed to the shop. */
  disabled: boolean
}

const CLOTHING = { id: 4, name: '服饰内衣' }

function build(nodes: ShownCategory[], opens: (node: ShownCategory) => boolean): CategoryNode[] {
  return nodes.map((node) => ({
    id: Number(node.id),
    cate_name: node.cate_name,
    children: opens(node) ? build(node.children ?? [], opens) : [],
    disabled: false,
  }))
}

/** On Douyin only clothing is offered. */
export function toTree(nodes: ShownCategory[], platform: number): CategoryNode[] {
  if (platform !== platformCode.douyin) return build(nodes, () => true)
  const clothing = nodes.find(({ id, name }) => isSameId(id, CLOTHING.id) || name === CLOTHING.name)
  if (!clothing) throw requestError('未找到服饰内衣分类')
  return build(clothing.children ?? [], ({ is_last }) => !Number(is_last))
}

/** Disables the categories that Douyin keeps from a shop, two levels deep. A failed check disables nothing. */
export async function checkCate(
  nodes: CategoryNode[],
  loadOpen: (p_id: Id) => Promise<{ id: Id; dy_cate_id: Id }[] | undefined>,
  p_id?: Id,
): Promise<void> {
  const open = await loadOpen(p_id ?? 0).catch(() => undefined)
  if (!open) return
  await Promise.all(
    nodes.map(async (node) => {
      const found = open.find(({ dy_cate_id }) => isSameId(dy_cate_id, node.id))
      node.disabled = !found
      if (found && p_id === undefined) await checkCate(node.children, loadOpen, found.id)
    }),
  )
}

const leavesOf = (node: CategoryNode): number[] =>
  node.children.length > 0 ? node.children.flatMap(leavesOf) : [node.id]

/** The leaves that a tap on it reaches. */
function openLeaves(node: CategoryNode): number[] {
  if (node.disabled) return []
  return node.children.length > 0 ? node.children.flatMap(openLeaves) : [node.id]
}

export function tickOf(node: CategoryNode, chosen: ReadonlySet<number>): 'none' | 'some' | 'all' {
  if (!leavesOf(node).some((id) => chosen.has(id))) return 'none'
  return openLeaves(node).every((id) => chosen.has(id)) ? 'all' : 'some'
}

/** The chosen ids after a tap on its tick, in the order in which they were ticked. */
export function toggle(node: CategoryNode, chosen: number[]): number[] {
  const reached = new Set(openLeaves(node))
  if (tickOf(node, new Set(chosen)) === 'all') return chosen.filter((id) => !reached.has(id))
  return [...new Set([...chosen, ...reached])]
}
