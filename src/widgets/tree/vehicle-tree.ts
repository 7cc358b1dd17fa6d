import { type ShallowRef, shallowRef } from 'vue'
import { VehicleLineCommandClient } from '@/clients/dispatch/vehicle-line'
import { readHost } from '@/clients/host'
import { isOk } from '@/clients/reply'
import type { TreeNode } from './tree-index'

/** Company > line > vehicle. The phone app answers sooner, the service knows the latest changes: the answer that comes last stands. */
export function useVehicleTree(): ShallowRef<TreeNode | undefined> {
  const tree = shallowRef<TreeNode>()
  const take = (reply: Awaited<ReturnType<typeof VehicleLineCommandClient.get_safe_vehtree>> | undefined) => {
    if (isOk(reply)) tree.value = reply.content.items
  }
  void readHost('native_getCarTree', undefined).then(take)
  VehicleLineCommandClient.get_safe_vehtree({ i_type: '1' }).then(take, () => {})
  return tree
}
