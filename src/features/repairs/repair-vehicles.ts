import { computed, type Ref, shallowRef } from 'vue'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import type { VehicleTreeNode } from '@/clients/erp/types'
import { readHostCache } from '@/clients/host/cache'
import { isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { takeBack } from '@/shell/hand-back'
import { untilItComes } from '@/shell/missing'
import { onShow } from '@/shell/screen'
import { useSharedState } from '@/shell/shared-state'
import { listOf } from '@/utils/list-of'
import { chosenText } from '@/widgets/tree/chosen-text'
import { openTreePicker } from '@/widgets/tree/open-tree-picker'
import { toTree } from '@/widgets/tree/to-tree'
import type { TreeNode } from '@/widgets/tree/tree-index'
import type { PickedNode } from '@/widgets/tree/tree-picker'
import { tooManyLines, useMapSelect } from '@/widgets/tree/use-map-select'
import { whenVehiclesCome } from '@/widgets/tree/vehicle-choice'

/** The service and the phone app are both asked; the answer that comes last stands. */
export function useNewVehicleTree() {
  const roots = shallowRef<TreeNode[]>()
  const take = (raw?: readonly VehicleTreeNode[] | null) => {
    if (listOf(raw).length) roots.value = toTree(raw, 'i_id', [1, 2])
  }
  untilItComes(async () => {
    const told = answered(RepairRecordApi['DataBase/GetNewVehicleTree']()).then((reply) => isOk(reply) && take(reply.context?.Item2))
    await Promise.all([told, readHostCache('ERP_VehicleTree').then(take)])
    return !!roots.value
  })
  return roots
}

const overTheList = () => byEdition({ enterprise: false, manager: true, dispatch: true })

/** The vehicles to which a list is narrowed: chosen on a screen of their own, or over the list. */
export function useRepairVehicles(tree: Readonly<Ref<TreeNode[] | undefined>>, changed: () => void) {
  const shared = useSharedState()
  /** Nothing before the first choice; that may be an empty one. */
  const chosen = shallowRef<readonly TreeNode[]>()
  function take(vehicles: readonly TreeNode[]) {
    shared.cartList = [...vehicles]
    chosen.value = vehicles
    changed()
  }
  const root = computed(() => tree.value?.[0])
  const { picking, openPicker, choiceList, ListBack } = useMapSelect({
    tree: root,
    refuse(vehicles) {
      shared.cartList = [...vehicles]
      return tooManyLines(10)(vehicles)
    },
    take,
  })
  onShow(() => {
    const picked = takeBack<PickedNode[]>('list')
    if (picked) take(picked)
  })
  return {
    chosen,
    ids: computed(() => (chosen.value ?? []).map(({ id }) => id)),
    text: computed(() => chosenText(chosen.value ?? [], 1)),
    choose: whenVehiclesCome(tree, (roots) => void (overTheList() ? openPicker() : openTreePicker(roots, chosen.value ?? []))),
    ...{ root, picking, choiceList, ListBack },
  }
}
export type RepairVehicles = ReturnType<typeof useRepairVehicles>
