import { openScreen } from '@/shell/navigation'
import type { TreeNode } from './tree-index'
import type { PickedNode, TreePickerOptions } from './tree-picker'

/** Any number of items; a tick on a group stands for all of its items. */
const MANY: TreePickerOptions = { label: 'name', children: 'children', multiple: true, checkStrictly: true }

/** Opens the full-screen picker. Every way out of it hands the choice, `PickedNode[]`, to the next screen: `takeBack('list')`. */
export const openTreePicker = (data: readonly TreeNode[], checkList: readonly PickedNode[], prop = MANY): Promise<void> =>
  openScreen('/quorelUser', { checkList, prop, data })
