import type { FunctionGroup, Id, MenuNode } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'

/** Which groups of the menu hold functions for the phone. The numbers are the service's own. */
export interface MenuRule {
  by: 'code' | 'id'
  root: number
  /** A group that doesn't show once the group `after` has come, */
  barred: number
  after: number
  /** and that then hides all later groups too. */
  barredEnds: boolean
  skipped: readonly number[]
}

/** The groups of functions in the signed-in user's menu, each function as it is kept among the user's own. */
export function groupsOf(tree: readonly MenuNode[], rule: MenuRule, userId: Id): FunctionGroup[] {
  const is = (node: MenuNode, number: number) => sameId(node[rule.by], number)
  const root = tree.filter((node) => is(node, rule.root)).pop()
  const groups: FunctionGroup[] = []
  let afterCame = false
  for (const group of root?.children ?? []) {
    const barred = afterCame && is(group, rule.barred)
    if (barred && rule.barredEnds) break
    afterCame ||= is(group, rule.after)
    if (barred || !group.children || rule.skipped.some((number) => is(group, number))) continue
    const child = group.children.map(({ id, name, icon_path, link_url }) => ({
      id,
      enable: 1,
      user_id: userId,
      name,
      paths: icon_path ?? '',
      jump_url: link_url ?? '',
      type_name: group.name,
    }))
    groups.push({ type_name: group.name, child })
  }
  return groups
}
