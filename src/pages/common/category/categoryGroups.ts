import type { Id } from '@/project/records/common'
import type { CategoryNode } from '@/project/records/site'

export interface ItemGroup {
  id: Id
  title: string
  items: CategoryNode[]
}

const isLeaf = ({ is_last, children }: CategoryNode): boolean => is_last === 1 || !children

/** The groups below a top category: first its leaves under its own title, then each branch with its children. */
export function groupsOf({ id, title, children = [] }: CategoryNode): ItemGroup[] {
  const leaves = children.filter(isLeaf)
  const branches = children
    .filter((node) => !isLeaf(node))
    .map((branch) => ({ id: branch.id, title: branch.title, items: branch.children ?? [] }))
  return leaves.length ? [{ id, title, items: leaves }, ...branches] : branches
}
