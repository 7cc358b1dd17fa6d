import { childrenOf, countUnder, type TreeNode } from './tree-index'

/** What a chooser is after: lines, or vehicles and persons. */
export type TreeKind = 'lineData' | 'carData' | (string & {})

// The dispatch service writes the kind of a node into the high bits of its id.
export const isLine = ({ id }: TreeNode): boolean => Number(id) >> 24 === 20
export const isVehicle = ({ id }: TreeNode): boolean => Number(id) >> 23 === 12
const standsInCompany = ({ parent_id }: TreeNode) => Number(parent_id) >> 23 === 14

/** A node without any `type` isn't one: trees of the dispatch service have none. */
export const isPerson = ({ type }: TreeNode): boolean => type !== undefined && Number(type) === 0

/** "(12)": how many ends lie beneath a node, where its row shows them. */
export function countText(node: TreeNode, kind: TreeKind = 'carData'): string {
  const counts = kind === 'lineData' ? !isLine(node) : kind === 'carData' && standsInCompany(node) && childrenOf(node).length > 0
  return counts ? `(${countUnder(node)})` : ''
}
