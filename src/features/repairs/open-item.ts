import { openScreen } from '@/shell/navigation'
import { useSharedState } from '@/shell/shared-state'

export type ItemPath = '/order-detail' | '/material-detail'

/** Details show the record itself, a repair order or a material. */
export function openItem(path: ItemPath, item: object): void {
  useSharedState().RepairItem = item
  void openScreen(path, { type: 0 })
}
