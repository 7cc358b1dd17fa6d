import type { FlowStep } from '@/clients/erp/types'

const STATES: Record<number, string> = { 1: '待审核', 2: '审核中', 3: '已同意', 4: '拒绝', 5: '退回', 6: '转交', 8: '撤销' }
/** From this place on only one name fits. */
const LATE = 5

function membersOf({ users }: FlowStep, at: number): string {
  const names = (users ?? []).map(({ name }) => name)
  if (names.length < 2) return names.join()
  return at < LATE ? names.map((name) => `${name} ,`).join('') : `${names[0]}等${names.length - 1}人`
}

/** Who is asked at a step of a record, and what became of it. Copies have no state, the initiator only when he took the record back. */
export function stepWords(step: FlowStep, at: number): string {
  const state = Number(step.state)
  const silent = step.title === '抄送人' || (step.title === '发起人' && state !== 8)
  return `${membersOf(step, at)}\u00a0\u00a0\u00a0${silent ? '' : `(${STATES[state] ?? ''})`}`
}
