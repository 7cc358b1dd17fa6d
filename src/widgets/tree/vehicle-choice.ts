import { computed, type Ref, shallowRef, watch } from 'vue'
import { takeBack } from '@/shell/hand-back'
import { waitForMissing } from '@/shell/missing'
import { onShow, useLeaving } from '@/shell/screen'
import { tell } from '@/shell/tell'
import { withWait } from '../wait'
import { chosenText } from './chosen-text'
import { openTreePicker } from './open-tree-picker'
import type { PickedNode } from './tree-picker'
import { useErpVehicleTree } from './tree-sources'

/** For a picker that can't open without its vehicles: waits for those on their way, asks again for those that got lost, or says that there are none. */
export function whenVehiclesCome<Tree>(tree: Readonly<Ref<Tree | undefined>>, open: (tree: Tree) => void): () => Promise<void> {
  const { stillHere } = useLeaving()
  let come = () => {}
  watch(tree, () => come())
  return async () => {
    // Not for what else the screen is still asking for.
    if (!tree.value) await withWait(Promise.race([waitForMissing(), new Promise<void>((resolve) => (come = resolve))]))
    if (!stillHere()) return
    if (tree.value) open(tree.value)
    else tell('暂无车辆数据，请退出后重试')
  }
}

/** The vehicles to which a screen narrows its figures or records: watch `ids`, show `text`, and `choose` opens the full-screen picker. */
export function useVehicleChoice(none: string) {
  const chosen = shallowRef<readonly PickedNode[]>([])
  onShow(() => {
    chosen.value = takeBack<PickedNode[]>('list') ?? chosen.value
  })
  return {
    chosen,
    ids: computed(() => chosen.value.map(({ id }) => id)),
    text: computed(() => Object.values(chosenText(chosen.value, 1)).join('') || none),
    choose: whenVehiclesCome(useErpVehicleTree(), (tree) => void openTreePicker(tree, chosen.value)),
  }
}
