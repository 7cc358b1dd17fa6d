import type { TreeNode } from './tree-index'

/** "A、B、C" and "等6辆车": at most `most` names, then how many were chosen. */
export function chosenText(chosen: readonly TreeNode[], most = 3, unit = '辆车'): { names: string; count: string } {
  const names = chosen.slice(0, most).map(({ name }) => name)
  return { names: names.join('、'), count: chosen.length > most ? `等${chosen.length}${unit}` : '' }
}
