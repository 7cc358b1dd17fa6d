import { shallowRef } from 'vue'
import {
  AttendanceApi,
  type AttendanceGroup,
  type OvertimeRule,
  type PunchStep,
  type TodayApprovalItem,
  type TodayShift,
} from '@/clients/erp/attendance'
import { answered, type ErpReply } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { untilItComes } from '@/shell/missing'
import { answeredOrTold, tell } from '@/shell/tell'
import { formatDate } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { askOwn } from './ask-own'

const today = () => formatDate(new Date())

/** What the service knows of an employee's day: the group with its rules, shifts, punches and approvals. */
export function useClockGroup(onGroup: (group: AttendanceGroup) => void) {
  const group = shallowRef<AttendanceGroup>()
  /** The service has named none. */
  const isInNone = shallowRef(false)
  const hours = shallowRef<string[]>([])
  const shifts = shallowRef<readonly TodayShift[]>([])
  const steps = shallowRef<readonly PunchStep[]>([])
  const approvals = shallowRef<readonly TodayApprovalItem[]>([])
  const overtimeRule = shallowRef<OvertimeRule>()

  /**
   * Asks, and takes every good answer but those older than the one taken last: hasty taps never put off what is on its way.
   * A refusal says why. Whether a good one has come.
   */
  function asking<R>(ask: (user_id: Id) => Promise<ErpReply<R>>, take: (context: R) => void, refused?: () => void) {
    let asked = 0
    let taken = 0
    return async (): Promise<boolean> => {
      const mine = ++asked
      const reply = await answered(askOwn(ask))
      if (!reply || mine < taken) return false
      if (isOk(reply)) {
        taken = mine
        take(reply.context)
        return true
      }
      refused?.()
      tell(describle(reply))
      return false
    }
  }

  /** Those of the group, once it is known. */
  async function loadHours(): Promise<boolean> {
    const name = group.value?.name
    if (!name) return false
    const reply = await answered(AttendanceApi['OaKqz/GetByPage']({ context: { name, page_index: 1, page_size: 20 } }))
    if (!isOk(reply)) return false
    hours.value = (listOf(reply.context?.list)[0]?.kqsj ?? '').split(/<br *\/?>/i).filter(Boolean)
    return true
  }
  const loadGroup = asking(
    (user_id) => AttendanceApi['OaKqz/GetById']({ user_id }),
    (found) => {
      isInNone.value = !found?.name
      if (!found?.name) return
      group.value = found
      onGroup(found)
      void loadHours()
    },
    () => void (isInNone.value = !group.value),
  )
  const loadSteps = asking(
    (user_id) => AttendanceApi['KqRecord/GetDetil']({ user_id, start_date: today(), end_date: today() }),
    (found) => {
      if (listOf(found).length) steps.value = found
    },
  )
  const loadApprovals = asking(
    (user_id) => AttendanceApi['RestStatistics/GetUserRest']({ user_id, start_time: today(), end_time: today() }),
    (found) => void (approvals.value = listOf(found)),
  )
  const loadOvertimeRule = asking(
    (user_id) => AttendanceApi['OaJbgz/GetUserRule']({ user_id }),
    (found) => void (overtimeRule.value = found ?? undefined),
  )

  for (const load of [loadGroup, loadApprovals, loadOvertimeRule]) untilItComes(load)
  untilItComes(async () => hours.value.length > 0 || loadHours())

  let shiftsAsked = 0
  let shiftsTaken = 0
  /** Today's shifts anew; the punches follow in any case. Those that are known stand until others come: then a failure is no news. */
  async function loadShifts(): Promise<void> {
    const mine = ++shiftsAsked
    const asked = askOwn((user_id) => AttendanceApi['OaKqz/GetKqbc']({ user_id }))
    const reply = await (shifts.value.length ? answered(asked) : answeredOrTold(asked))
    void loadSteps()
    const found = isOk(reply) ? listOf(reply.context) : []
    if (!found.length && !shifts.value.length) tell(isOk(reply) ? '暂无排班数据' : describle(reply))
    // Those asked for earlier may be older than the punch that has moved the end of the day.
    if (!found.length || mine < shiftsTaken) return
    shiftsTaken = mine
    shifts.value = found
  }
  return {
    group,
    isInNone,
    hours,
    shifts,
    steps,
    approvals,
    overtimeRule,
    loadGroup,
    loadSteps,
    loadShifts,
  }
}

export type ClockGroup = ReturnType<typeof useClockGroup>
