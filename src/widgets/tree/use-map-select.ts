import { type DialogOptions, showConfirmDialog } from 'vant'
import { type Ref, type ShallowRef, shallowRef } from 'vue'
import { askForMissing } from '@/shell/missing'
import { useLeaving } from '@/shell/screen'
import { withWait } from '../wait'
import type { TreeNode } from './tree-index'

export interface MapSelectRules {
  /** What `MapSelect` gets as `line-tree-data`. */
  tree: Readonly<Ref<TreeNode | undefined>>
  /** The dialog that turns a choice down. The choice made before stays. */
  refuse?: ((chosen: readonly TreeNode[]) => DialogOptions | undefined) | undefined
  /** What follows from an accepted choice. */
  take(chosen: readonly TreeNode[]): void
}

export interface MapSelection {
  /** What was accepted last. `ChosenBar` shows it, `chosenText` puts it into words. */
  chosen: ShallowRef<readonly TreeNode[]>
  /** Whether the picker is open: a layer for `useBackKey`. */
  picking: ShallowRef<boolean>
  openPicker(): Promise<void>
  choiceList(chosen: readonly TreeNode[]): void
  ListBack(): void
}

/** For `refuse`: vehicles of `most` lines at most. */
export const tooManyLines =
  (most: number) =>
  (vehicles: readonly TreeNode[]): DialogOptions | undefined => {
    const lines = new Set(vehicles.map(({ parent_id }) => parent_id)).size
    return lines > most ? { title: '温馨提示', message: `请选择线路少于${most}条(已选${lines}条)` } : undefined
  }

/**
 * Vehicles or lines chosen with `MapSelect` over the screen:
 * `<MapSelect v-if="picking" :line-tree-data="tree" @choice-list="choiceList" @list-back="ListBack" />`
 */
export function useMapSelect({ tree, refuse, take }: MapSelectRules): MapSelection {
  const chosen = shallowRef<readonly TreeNode[]>([])
  const picking = shallowRef(false)
  const { stillHere } = useLeaving()
  let refused = false

  return {
    chosen,
    picking,
    async openPicker() {
      askForMissing()
      if (!tree.value) await withWait(new Promise((resolve) => setTimeout(resolve, 2000)), undefined, '请稍后...')
      if (!stillHere()) return
      refused = false
      picking.value = true
    },
    choiceList(nodes) {
      const dialog = refuse?.(nodes)
      refused = dialog !== undefined
      if (dialog) return void showConfirmDialog({ confirmButtonText: '确定', ...dialog }).catch(() => {})
      picking.value = false
      chosen.value = nodes
      take(nodes)
    },
    /** The arrow says this before it reports the choice, "确认" after it: then a refused user goes on choosing. */
    ListBack() {
      picking.value = refused
      refused = false
    },
  }
}
