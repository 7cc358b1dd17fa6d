import type { FlowFormRecord, FlowStep, FlowStepUser, Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { listOf } from '@/utils/list-of'
import { eachOnce, isKind } from './draft-flow'

type Judged = Pick<FlowFormRecord, 'state' | 'state_name' | 'created_id' | 'user_ids'>

const isIn = (step: FlowStep, ...states: number[]) => states.includes(Number(step.state))

/** What the user may do with a record. The service checks it again. */
export function rightsOn(record: Judged | undefined, user: Id) {
  const own = sameId(record?.created_id, user)
  const ended = ['审核完成', '已撤销', '审核拒绝'].includes(record?.state_name ?? '')
  return {
    decide: listOf(record?.user_ids).some((id) => sameId(id, user)),
    urge: own && Number(record?.state) === 1,
    revoke: own && !ended,
  }
}

/**
 * Where the record stands: at the approval that is open, else as many steps in as are behind it. Copies may stand between
 * approvals; notes on added signers do too and are no steps.
 * A record that has passed is nowhere any more, unless its form says otherwise.
 */
export function currentStep(steps: readonly FlowStep[], recordState: Id, evenWhenPassed = false): FlowStep | undefined {
  if (Number(recordState) === 2 && !evenWhenPassed) return undefined
  const behind = steps.filter((step) => isIn(step, 3, 6) && isKind(step, 1, 4, 5)).length
  return steps.find((step) => isIn(step, 1, 2) && isKind(step, 1)) ?? steps.filter((step) => !isKind(step, 6))[behind]
}

/** The step that an agreement or refusal is for. */
export const stepToDecide = (steps: readonly FlowStep[]): FlowStep | undefined => steps.find((step) => isIn(step, 1) && isKind(step, 1))

interface Copies {
  flow_id: Id
  /** The message that brought the user here. */
  message_id?: Id
  /** Some forms leave copies unread until the step before the last has agreed. */
  onlyAfterAgreement?: boolean
}
/** Under which ids the user's unread copies are told to be read: the flow's for each of them, and the message's for the last. */
export function copiesToRead(steps: readonly FlowStep[], user: Id, { flow_id, message_id, onlyAfterAgreement }: Copies): Id[] {
  const isUnread = (member: FlowStepUser) => sameId(member.id, user) && Number(member.read) === 0
  const unread = steps.filter((step) => isKind(step, 3) && listOf(step.users).some(isUnread))
  const before = steps[steps.length - 2]
  const waits = onlyAfterAgreement && !(before && isIn(before, 3))
  const isLast = unread.includes(steps[steps.length - 1] as FlowStep)
  return [...(waits ? [] : unread.map(() => flow_id)), ...(message_id && isLast ? [message_id] : [])]
}

/** Everybody on the record's way, each once. */
export const personsOf = (steps: readonly FlowStep[]): FlowStepUser[] =>
  eachOnce(steps.reduce<FlowStepUser[]>((all, { users }) => all.concat(listOf(users)), []))
