import { toRaw } from 'vue'
import { listOf } from '@/utils/list-of'

export type Id = string | number

/** A node of any tree that is chosen from. Further fields travel along untouched. */
export interface TreeNode {
  id: Id
  name?: string
  children?: TreeNode[] | null
  parent_id?: Id
  i_id?: Id
  type?: unknown
  /** Where persons or vehicles stand among their groups: whether this is one of them. */
  user?: boolean
}

/** The nodes themselves, also where a screen keeps its tree in reactive state. */
export const childrenOf = (node: TreeNode | null | undefined): readonly TreeNode[] => listOf(toRaw(node)?.children)
const isLeaf = (node: TreeNode) => childrenOf(node).length === 0

/** What can be chosen: the nodes at the ends of the tree, or those marked as `user`. */
const IS_ITEM = { leaves: isLeaf, users: (node: TreeNode) => node.user === true }
type Items = keyof typeof IS_ITEM

export interface TreeIndex {
  /** Depth first, each node before what lies beneath it. */
  readonly nodes: readonly TreeNode[]
  readonly items: readonly TreeNode[]
  item(id: Id): TreeNode | undefined
  parent(node: TreeNode): TreeNode | undefined
  /** The items beneath a group stand side by side in `items`, from the first place up to, but not at, the second. */
  span(node: TreeNode): readonly [first: number, end: number]
  /** The items beneath a group; for an item itself: this one. */
  itemsUnder(node: TreeNode): readonly TreeNode[]
}

/** The group of each node, in whatever tree it was found. */
const parents = new WeakMap<object, TreeNode>()

/** Where a node stands, for those who share its name: "一分公司-1路车队". The top goes without saying, unless it is all there is. */
export function placeOf(node: object | undefined): string {
  const way: string[] = []
  for (let group = node && parents.get(toRaw(node)); group; group = parents.get(group)) way.unshift(group.name ?? '')
  return (way.length > 1 ? way.slice(1) : way).join('-')
}

function walk(roots: readonly TreeNode[], isItem: (node: TreeNode) => boolean): TreeIndex {
  const nodes: TreeNode[] = []
  const items: TreeNode[] = []
  const spans = new Map<TreeNode, [number, number]>()
  const byId = new Map<string, TreeNode>()

  function add(node: TreeNode, parent?: TreeNode) {
    const first = items.length
    nodes.push(node)
    if (parent) parents.set(node, parent)
    if (isItem(node)) {
      items.push(node)
      byId.set(String(node.id), node)
    }
    for (const child of childrenOf(node)) add(child, node)
    spans.set(node, [first, items.length])
  }
  for (const root of roots) add(root)

  const span = (node: TreeNode): readonly [number, number] => spans.get(node) ?? [0, 0]
  return {
    nodes,
    items,
    item: (id) => byId.get(String(id)),
    parent: (node) => parents.get(node),
    span,
    itemsUnder: (node) => items.slice(...span(node)),
  }
}

const known: Record<Items, WeakMap<object, TreeIndex>> = { leaves: new WeakMap(), users: new WeakMap() }

/** Walks a tree once, however often it is opened: a screen replaces its tree and never changes it in place. */
export function indexTree(tree: TreeNode | readonly TreeNode[] | null | undefined, items: Items = 'leaves'): TreeIndex {
  const root = toRaw(tree) as TreeNode | null | undefined
  const roots = root?.id === undefined ? listOf(toRaw(tree) as readonly TreeNode[]) : [root]
  const key = roots.length === 1 ? (roots[0] as TreeNode) : roots
  const index = known[items].get(key) ?? walk(roots, IS_ITEM[items])
  known[items].set(key, index)
  return index
}

/** The ends of the tree beneath a node; an end itself: this one. */
export function leavesUnder(node: TreeNode): TreeNode[] {
  const leaves: TreeNode[] = []
  const add = (one: TreeNode): void => (isLeaf(one) ? void leaves.push(one) : childrenOf(one).forEach(add))
  add(node)
  return leaves
}

const counts = new WeakMap<TreeNode, number>()

/** How many ends lie beneath a node; 0 for an end itself. */
export function countUnder(node: TreeNode): number {
  let count = counts.get(node)
  if (count !== undefined) return count
  count = 0
  for (const child of childrenOf(node)) count += isLeaf(child) ? 1 : countUnder(child)
  counts.set(node, count)
  return count
}
