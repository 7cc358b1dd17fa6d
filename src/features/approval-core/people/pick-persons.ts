import type { FlowStepUser } from '@/clients/erp/types'
import { takeBack } from '@/shell/hand-back'
import { onShow } from '@/shell/screen'
import { openTreePicker } from '@/widgets/tree/open-tree-picker'
import { toTree } from '@/widgets/tree/to-tree'
import type { TreeNode } from '@/widgets/tree/tree-index'
import { nodeOf } from '../flow/draft-flow'
import { tell } from '../tell'
import { loadPersonTree, personTree } from './person-tree'

type Take = (picked: readonly TreeNode[]) => void

let shown: { of: unknown; nodes: TreeNode[] } | undefined
/** The same nodes each time, so that the picker walks the tree only once. */
function pickerTree(): TreeNode[] | undefined {
  const tree = personTree()
  if (tree && shown?.of !== tree) shown = { of: tree, nodes: toTree(tree, 'index', [1]) }
  return tree && shown?.nodes
}

/**
 * Lets the user choose persons on the full-screen picker. Whoever asked gets the choice when the screen shows again.
 * `otherwise` takes a list that comes back unasked, from the list of a step's persons.
 */
export function usePersonPicker(otherwise?: Take): (chosen: readonly FlowStepUser[], take: Take) => void {
  let waiting: Take | undefined
  void loadPersonTree()

  onShow(() => {
    const picked = takeBack<TreeNode[]>('list')
    const take = waiting ?? otherwise
    waiting = undefined
    if (picked) take?.(picked)
  })

  return (chosen, take) => {
    const tree = pickerTree()
    if (!tree) {
      tell('数据加载中')
      void loadPersonTree()
      return
    }
    waiting = take
    void openTreePicker(tree, chosen.map(nodeOf))
  }
}
