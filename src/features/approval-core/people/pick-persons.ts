import type { FlowStepUser } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { takeBack } from '@/shell/hand-back'
import { onShow } from '@/shell/screen'
import { tell } from '@/shell/tell'
import { openTreePicker } from '@/widgets/tree/open-tree-picker'
import { indexTree } from '@/widgets/tree/tree-index'
import { nodeOf, type PersonNode } from '../flow/draft-flow'
import { loadPersonTree, pickerTree } from './person-tree'

type Take = (picked: readonly PersonNode[]) => void

let pickers = 0
/** Who has sent the user to the picker, and which one was the newest then. */
let asked: { by: number; newest: number; take?: Take; failed?: boolean } | undefined

/**
 * Lets the user choose persons on the full-screen picker. Whoever asked gets the choice when the screen shows again.
 * `otherwise` takes a list that nobody waits for: from the list of a step's persons, or for a screen that was built anew.
 */
export function usePersonPicker(otherwise?: Take): (chosen: readonly FlowStepUser[], take?: Take) => void {
  const own = ++pickers

  onShow(() => {
    const isRebuilt = !asked || asked.newest < own
    const take = asked?.by === own ? asked.take : isRebuilt ? otherwise : undefined
    if (isRebuilt || asked?.by === own) asked = undefined
    const picked = take && takeBack<PersonNode[]>('list')
    if (picked) take(picked)
  })

  return (chosen, take = otherwise) => {
    // A second tap, while the picker slides in.
    if (asked?.by === own && !asked.failed) return
    const tree = pickerTree.value
    if (!tree) {
      tell('数据加载中')
      loadPersonTree()
      return
    }
    const asking = { by: own, newest: pickers, take, failed: false }
    asked = asking
    // Members whom the server named don't know their place in the tree.
    const nodes = indexTree(tree, 'users').items
    const placeOf = (member: FlowStepUser) => nodes.find(({ i_id }) => sameId(i_id, member.id)) ?? nodeOf(member)
    const picker = openTreePicker(
      tree,
      chosen.map((member) => (member.i_id ? nodeOf(member) : placeOf(member))),
    )
    // Its script may get lost on the way: the user is asked whether to try again, and may also tap again.
    picker.catch(() => void (asking.failed = true))
  }
}
