import { type ShallowRef, shallowRef } from 'vue'
import type { CommandFailure, CommandReply } from '@/clients/dispatch/command'
import { DriverStatsCommandClient } from '@/clients/dispatch/driver-stats'
import { VehicleLineCommandClient } from '@/clients/dispatch/vehicle-line'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { readHost, readHostBriefly } from '@/clients/host'
import { readHostCache } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { edition } from '@/clients/runtime-config'
import { within } from '@/shell/latest'
import { untilItComes } from '@/shell/missing'
import { listOf } from '@/utils/list-of'
import { toTree } from './to-tree'
import type { TreeNode } from './tree-index'

type Reply = CommandReply<{ items: TreeNode }> | CommandFailure | undefined

/** The phone app keeps the trees of the dispatch service and answers sooner; both are asked, and again when neither has one. */
function useTreeOf(ask: () => Promise<Reply>[], stands: 'first' | 'last'): ShallowRef<TreeNode | undefined> {
  const tree = shallowRef<TreeNode>()
  untilItComes(async () => {
    let refused = ''
    const take = (reply: Reply) => {
      if (!isOk(reply)) refused ||= describle(reply)
      else if (!tree.value || stands === 'last') tree.value = reply.content.items
    }
    // One that fails leaves the tree to the other.
    await within(10_000, Promise.all(ask().map((reply) => reply.then(take, () => {}))))
    return !!tree.value || refused
  })
  return tree
}

const vehiclesOfService = (): Promise<Reply> => VehicleLineCommandClient.get_safe_vehtree({ i_type: '1' })
const VEHICLE_TREES = {
  /** The service knows the latest changes: the answer that comes last stands. */
  both: () => [readHost('native_getCarTree', undefined), vehiclesOfService()],
  /** The service only when the phone app has none. */
  phoneFirst: () => [readHostBriefly('native_getCarTree', undefined).then((reply) => (isOk(reply) ? reply : vehiclesOfService()))],
  service: () => [vehiclesOfService()],
}

/** Company > line > vehicle. */
export const useVehicleTree = (from: keyof typeof VEHICLE_TREES = 'both'): ShallowRef<TreeNode | undefined> =>
  useTreeOf(VEHICLE_TREES[from], 'last')

async function phoneLineTree(after: number): Promise<Reply> {
  await new Promise((resolve) => setTimeout(resolve, after))
  return readHost('native_getLineTree', undefined)
}

/**
 * Company > line. The first answer stands, since screens begin with a line of it, or the last one.
 * The phone app is asked `phoneAfter` milliseconds later than the service, which knows the latest changes, or not at all.
 */
export const useLineTree = (phoneAfter: number | 'never' = 0, stands: 'first' | 'last' = 'first'): ShallowRef<TreeNode | undefined> =>
  useTreeOf(
    () => [DriverStatsCommandClient.get_line_tree_for_app(), ...(phoneAfter === 'never' ? [] : [phoneLineTree(phoneAfter)])],
    stands,
  )

/** The roots of company > line > vehicle with the ids of the ERP service, ready for `openTreePicker`. Nothing while there are none. */
export function useErpVehicleTree(): ShallowRef<TreeNode[] | undefined> {
  const roots = shallowRef<TreeNode[]>()
  untilItComes(async () => {
    const kept = edition() === 'enterprise' ? listOf(await readHostCache('ERP_CarTree')) : []
    const reply = kept.length ? undefined : await answered(RepairRecordApi['DataBase/GetVehicleTree']())
    const raw = isOk(reply) ? listOf(reply.context) : kept
    if (raw.length) roots.value = toTree(raw, 'i_id', [1, 2])
    return !!roots.value
  })
  return roots
}
