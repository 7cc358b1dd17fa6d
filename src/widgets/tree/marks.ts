import type { Selection } from './selection'
import { childrenOf, type TreeIndex, type TreeNode } from './tree-index'

/**
 * Which nodes show ticked while ends of a tree are chosen: these, and the groups up to so many levels above them.
 * A group further up shows unticked, even right after a tick on it.
 */
export function ticksOf(tree: TreeIndex, selection: Selection<TreeNode>, levels: number): (node: TreeNode) => boolean {
  const groups = new Set<TreeNode>()
  for (const { id } of selection.list) {
    const leaf = tree.item(id)
    let group = leaf && tree.parent(leaf)
    for (let level = 0; group && level < levels; level++) {
      groups.add(group)
      group = tree.parent(group)
    }
  }
  return (node) => (childrenOf(node).length ? groups.has(node) : selection.has(node.id))
}

export type TickedNode = TreeNode & { showIcon: 0 | 1 }

/** Every node of the tree with its tick, as the pickers report it. */
export function tickList(tree: TreeIndex, selection: Selection<TreeNode>, levels: number): TickedNode[] {
  const isTicked = ticksOf(tree, selection, levels)
  return tree.nodes.map((node) => ({ ...node, showIcon: isTicked(node) ? 1 : 0 }))
}
