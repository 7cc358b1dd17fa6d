import { listOf } from '@/utils/list-of'
import type { Id, TreeNode } from './tree-index'

type Raw = Record<string, unknown> & { children?: Raw[] | null }

/**
 * A tree as a service or the phone app sends it, one root or a list, in the form that all pickers take.
 * `id` names the field that becomes the nodes' `id`. With `groups`, the types of the levels that only group, the others are marked as `user`.
 */
export function toTree(raw: unknown, id: 'index' | 'i_id' | 'id', groups?: readonly number[]): TreeNode[] {
  const toNodes = (nodes: readonly Raw[], parentId: unknown): TreeNode[] =>
    nodes.filter((node) => node && typeof node === 'object').map((node) => toNode(node, parentId))

  const toNode = (node: Raw, parentId: unknown): TreeNode => ({
    ...node,
    id: node[id] as Id,
    name: (node.c_name ?? node.name) as string,
    parent_id: (node.parent_id ?? parentId) as Id,
    children: toNodes(listOf(node.children), node[id]),
    ...(groups && { user: !groups.includes(Number(node.type)) }),
  })
  return toNodes(Array.isArray(raw) ? raw : [raw as Raw], 0)
}
