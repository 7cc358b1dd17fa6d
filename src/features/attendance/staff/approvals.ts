import { AttendanceApi, type TodayApprovalItem } from '@/clients/erp/attendance'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { complete, describle, isOk } from '@/clients/reply'
import { openScreen } from '@/shell/navigation'
import { useLeaving } from '@/shell/screen'
import { answeredOrTold, tell } from '@/shell/tell'
import { LEAVE_NAMES } from '@/utils/leave-names'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'

/** Ways to the approval behind a leave, a trip or overtime. Whoever has left the screen meanwhile isn't taken there. */
export function useApprovals(waiting: string) {
  const { stillHere } = useLeaving()
  const wait = <T>(work: Promise<T>) => withWait(work, 30_000, waiting)

  async function openFlow(path: string, flowId: Id): Promise<void> {
    const reply = await answeredOrTold(FlowFormApi['FlowRecord/GetList']({ flow_ids: [flowId] }))
    if (!stillHere()) return
    if (!isOk(reply)) return tell(describle(reply))
    const [detaile] = listOf(reply.context?.list)
    if (!detaile) return tell('暂无数据')
    await openScreen(path, { detaile })
  }
  const openOvertime = (flowId: Id) => wait(openFlow('/workOvertime', flowId))
  const openLeave = (main_id: Id) =>
    wait(
      (async () => {
        const call = AttendanceApi['RestStatistics/GetRestMainDetail']({ main_id })
        const reply = complete(await answeredOrTold(call), ({ context }) => context.flow_id)
        if (isOk(reply)) await openFlow('/leave', reply.context.flow_id)
        else if (stillHere()) tell(describle(reply))
      })(),
    )
  const openTrip = (id: Id) =>
    wait(
      (async () => {
        const reply = complete(await answeredOrTold(FlowFormApi['TripRecord/LookDetail']({ id })), ({ context }) => context)
        if (!stillHere()) return
        if (!isOk(reply)) tell(describle(reply))
        else if (String(reply.context.state) === '0') tell('该审批单还未提交审批', 3000)
        else await openFlow('/onABusinessTrip', reply.context.flow_id)
      })(),
    )

  /** What covers today, by its name. */
  async function openItem({ name, id, flow_id }: Pick<TodayApprovalItem, 'name' | 'id' | 'flow_id'>): Promise<void> {
    if (name === '加班') await openOvertime(flow_id)
    else if (name === '出差') await openTrip(id)
    else if (name && LEAVE_NAMES.includes(name)) await openLeave(id)
  }
  return { openItem, openLeave, openOvertime }
}
