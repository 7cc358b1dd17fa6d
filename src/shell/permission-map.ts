import type { MenuNode } from '@/clients/erp/types'
import type { PermissionMap } from './power'

/**
 * The menu nodes that the user may do something with, by code.
 * A node without a code hides everything beneath it; of two nodes with one code the later one holds.
 */
export function permissionMap(menu: readonly MenuNode[]): PermissionMap {
  const map: PermissionMap = {}
  const visit = (nodes: readonly MenuNode[]) => {
    for (const node of nodes) {
      if (!node.code) continue
      if (node.funcs?.length) map[node.code] = node
      if (node.children?.length) visit(node.children)
    }
  }
  visit(menu)
  return map
}
