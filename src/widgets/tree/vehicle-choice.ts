import { showToast } from 'vant'
import { computed, shallowRef } from 'vue'
import { takeBack } from '@/shell/hand-back'
import { askForMissing } from '@/shell/missing'
import { onShow } from '@/shell/screen'
import { chosenText } from './chosen-text'
import { openTreePicker } from './open-tree-picker'
import type { PickedNode } from './tree-picker'
import { useErpVehicleTree } from './tree-sources'

/** The vehicles to which a screen narrows its figures or records: watch `ids`, show `text`, and `choose` opens the full-screen picker. */
export function useVehicleChoice(none: string) {
  const tree = useErpVehicleTree()
  const chosen = shallowRef<readonly PickedNode[]>([])
  onShow(() => {
    chosen.value = takeBack<PickedNode[]>('list') ?? chosen.value
  })
  return {
    chosen,
    ids: computed(() => chosen.value.map(({ id }) => id)),
    text: computed(() => Object.values(chosenText(chosen.value, 1)).join('') || none),
    choose() {
      askForMissing()
      if (tree.value) void openTreePicker(tree.value, chosen.value)
      else showToast({ message: '暂无车辆数据，请退出后重试', duration: 1500 })
    },
  }
}
