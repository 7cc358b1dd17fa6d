import type { FlowStep, FlowStepUser } from '@/clients/erp/types'
import { listOf } from '@/utils/list-of'

const WHO: Record<number, string> = { 1: '指定成员', 2: '主管', 3: '角色' }
const WHAT: Record<number, string> = { 1: '(审批)', 3: '(抄送)', 4: '(发起人)' }

const isApproval = ({ oper_type }: FlowStep) => Number(oper_type) === 1
const countOf = ({ users }: FlowStep) => listOf(users).length

/** What a step that the server has filled is about: "2个指定成员依次会签(审批)". */
export function summaryOf(step: FlowStep): string {
  const count = countOf(step)
  const sign = { 1: count > 1 ? '依次会签' : '会签', 2: '或签' }[Number(step.confirm_type)]
  return [count && `${count}个`, WHO[Number(step.user_type)], sign, WHAT[Number(step.oper_type)]].filter(Boolean).join('')
}

export const namesOf = ({ users }: FlowStep, isLast: boolean): string =>
  listOf(users)
    .map(({ name }) => name)
    .join(isLast ? ' + ' : ' -> ')

export const promptOf = (step: FlowStep): string => (isApproval(step) ? '请选择审批人' : '请选择抄送人')

/** Copies may go to nobody. */
export const isComplete = (steps: readonly FlowStep[]): boolean => steps.every((step) => !isApproval(step) || countOf(step) > 0)

export const withMembers = (steps: readonly FlowStep[], index: number, users: FlowStepUser[]): FlowStep[] =>
  steps.map((step, at) => (at === index ? { ...step, users } : step))
