import { computed, shallowRef } from 'vue'
import { childrenOf, type TreeNode } from './tree-index'

/** One entry of the breadcrumb with the rows that it shows. */
export interface Level {
  name: string
  rows: readonly TreeNode[]
  /** The group that was opened; none for the top and for search results. */
  group?: TreeNode
}

export const levelOf = (group: TreeNode, name = group.name ?? ''): Level => ({ name, rows: childrenOf(group), group })

/** The way from the top of a tree to the rows shown. */
export function useLevels(...start: Level[]) {
  const levels = shallowRef(start)
  return {
    levels,
    rows: computed(() => levels.value[levels.value.length - 1]?.rows ?? []),
    open: (level: Level) => void (levels.value = [...levels.value, level]),
    /** Back to an earlier entry of the breadcrumb. */
    goTo: (at: number) => void (levels.value = levels.value.slice(0, at + 1)),
  }
}
