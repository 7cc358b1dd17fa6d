import type { CarUseRecord } from '@/clients/erp/car-pool'
import type { FlowStep, Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { listOf } from '@/utils/list-of'

const state = (step: FlowStep) => Number(step.state)

/** The step that waits: the last open one, else the first approval under way. */
export const waitingStep = (steps: readonly FlowStep[]): FlowStep | undefined =>
  steps.filter((step) => state(step) === 1).pop() ?? steps.find((step) => state(step) === 2 && Number(step.oper_type) === 1)

/** What the user may do with a request: its initiator takes it back, whose turn it is decides. */
export function sheetRights(record: CarUseRecord | undefined, steps: readonly FlowStep[], user: Id) {
  const last = steps[steps.length - 1]
  const isFinished = (!!last && state(last) === 3) || steps.some((step) => state(step) > 3)
  const isOpen = [1, 4].includes(Number(record?.state_child)) && !isFinished
  const isInitiator = sameId(listOf(steps[0]?.users)[0]?.id, user)
  const isApprover = listOf(waitingStep(steps)?.users).some(({ id }) => sameId(id, user))
  return { revoke: isOpen && isInitiator, decide: isOpen && isApprover }
}

/** Head and lines of the sheet: 20 is for a borrowed car, 21 for its return; another type has neither. */
export function sheetOf(record: CarUseRecord | undefined, type: unknown) {
  if (record && String(type) === '20')
    return {
      title: `${record.borrow_name ?? ''}提交的借车审批单`,
      code: record.borrow_flow_code,
      facts: [
        ['借车人', record.borrow_name],
        ['借车时间', record.borrow_time],
        ['预计还车时间', record.expect_back_time],
        ['借车用途', record.purpose],
        ['出发地', record.from_address],
        ['目的地', record.to_address],
        ['车辆别名', record.name],
        ['车牌号', record.code],
      ],
    } as const
  if (record && String(type) === '21')
    return {
      title: `${record.back_name ?? ''}提交的还车审批单`,
      code: record.back_flow_code,
      facts: [
        ['还车人', record.back_name],
        ['还车时间', record.back_time],
        ['还车里程(KM)', record.back_mile],
        ['停车位置', record.back_position],
        ['车辆别名', record.name],
        ['车牌号', record.code],
      ],
    } as const
  return undefined
}
