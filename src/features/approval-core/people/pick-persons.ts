import type { FlowStepUser } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { takeBack } from '@/shell/hand-back'
import { onShow } from '@/shell/screen'
import { openTreePicker } from '@/widgets/tree/open-tree-picker'
import { toTree } from '@/widgets/tree/to-tree'
import { indexTree, type TreeNode } from '@/widgets/tree/tree-index'
import { nodeOf } from '../flow/draft-flow'
import { tell } from '../tell'
import { loadPersonTree, personTree } from './person-tree'

type Take = (picked: readonly TreeNode[]) => void

let shown: { of: unknown; nodes: TreeNode[] } | undefined
/** The same nodes each time, so that the picker walks the tree only once. */
function pickerTree(): TreeNode[] | undefined {
  const tree = personTree.value
  if (tree && shown?.of !== tree) shown = { of: tree, nodes: toTree(tree, 'index', [1]) }
  return tree && shown?.nodes
}

/**
 * Lets the user choose persons on the full-screen picker. Whoever asked gets the choice when the screen shows again.
 * `otherwise` takes a list that comes back unasked, from the list of a step's persons.
 */
export function usePersonPicker(otherwise?: Take): (chosen: readonly FlowStepUser[], take?: Take) => void {
  let waiting: Take | undefined

  onShow(() => {
    const picked = takeBack<TreeNode[]>('list')
    const take = waiting ?? otherwise
    waiting = undefined
    if (picked) take?.(picked)
  })

  return (chosen, take = otherwise) => {
    // A second tap, while the picker slides in.
    if (waiting) return
    const tree = pickerTree()
    if (!tree) {
      tell('数据加载中')
      void loadPersonTree()
      return
    }
    waiting = take
    // Members whom the server named don't know their place in the tree.
    const nodes = indexTree(tree, 'users').items
    const placeOf = (member: FlowStepUser) => nodes.find(({ i_id }) => sameId(i_id, member.id)) ?? nodeOf(member)
    void openTreePicker(
      tree,
      chosen.map((member) => (member.i_id ? nodeOf(member) : placeOf(member))),
    )
  }
}
