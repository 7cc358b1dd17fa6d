import type { FlowStep, FlowStepUser, Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { listOf } from '@/utils/list-of'
import type { TreeNode } from '@/widgets/tree/tree-index'

/** A step that a new form will go through, with the persons whom the applicant has chosen beside those the server named. */
export interface DraftStep {
  step: FlowStep
  /** Absent until the applicant has chosen. */
  chosen?: readonly FlowStepUser[]
}
/** What is shown and what goes out are read from the same value, so they can't differ. */
export type FlowDraft = readonly DraftStep[]

export const draftFlow = (steps: readonly FlowStep[] | null): FlowDraft => listOf(steps).map((step) => ({ step }))

/**
 * Where a step of one answer stands in another. Among those with its title and kind the id tells, if both answers have it once.
 * Ids may also be new in each answer, or just number the steps: of those it is the n-th.
 */
export function placeIn(other: FlowDraft, flow: FlowDraft, at: number): number {
  const step = flow[at]?.step
  const isNamesake = (one: DraftStep) => one.step.title === step?.title && isKind(one.step, Number(step?.oper_type))
  const hasOnce = (all: FlowDraft, id: unknown) => all.filter((one) => isNamesake(one) && String(one.step.id) === String(id)).length === 1
  const sharedId = (id: unknown) => (hasOnce(flow, id) && hasOnce(other, id) ? String(id) : undefined)
  const isAlike = (one: DraftStep) => isNamesake(one) && sharedId(one.step.id) === sharedId(step?.id)
  const alike = (all: FlowDraft) => all.map((one, place) => (isAlike(one) ? place : -1)).filter((place) => place >= 0)
  return alike(other)[alike(flow).indexOf(at)] ?? -1
}

/** Before a form goes out without somebody whom the user had chosen for the way as it was. */
export const WAY_CHANGED = '审批流程已更新，请核对人员后再提交'

/** The server's newer way. Persons chosen since it was asked for, when the flow was as in `asked`, stay with their step. */
export function renewedFlow(steps: readonly FlowStep[] | null, flow: FlowDraft, asked: FlowDraft): FlowDraft {
  const newer = draftFlow(steps)
  return newer.map((one, at) => {
    const former = flow[placeIn(flow, newer, at)]
    return former?.chosen && !asked.includes(former) && mayChoose(one) ? withChosen(one, former.chosen) : one
  })
}

export const isKind = (step: FlowStep, ...oper_types: number[]) => oper_types.includes(Number(step.oper_type))
export const chosenByApplicant = (step: FlowStep) => Number(step.user_type) === 6
/** Such a step's own members are its default: it may go out without anybody chosen. */
const mayStayEmpty = ({ step }: DraftStep): boolean => Number(step.is_empty) === 1

const named = ({ step }: DraftStep) => listOf(step.users)
const fixed = (one: DraftStep) => (mayStayEmpty(one) ? [] : named(one))
export const members = (one: DraftStep): readonly FlowStepUser[] => [...fixed(one), ...(one.chosen ?? [])]
export const mayChoose = (one: DraftStep): boolean => chosenByApplicant(one.step) || fixed(one).length === 0
export const isChosen = (one: DraftStep, member: FlowStepUser): boolean => one.chosen?.includes(member) ?? false

const SUMMARIES: Record<number, [one: string, several: string]> = {
  1: ['1个指定成员审批', '多个指定成员审批'],
  3: ['抄送1人', '抄送多人'],
  4: ['发起人', '发起人'],
}

/** The words beside a step: a small title and what will happen there. */
export function wordsOf(one: DraftStep): { title: string; summary: string; note?: string } {
  const { step } = one
  const count = fixed(one).length
  // Default members decide beside those chosen; without any, somebody chosen makes the words untrue.
  const note = mayStayEmpty(one) && (named(one).length || !one.chosen?.length) ? defaultsNote(named(one)) : undefined
  if (count) {
    const summary = SUMMARIES[Number(step.oper_type)]?.[count > 1 ? 1 : 0] ?? `${count}人`
    return { title: isKind(step, 3) ? (count > 1 ? '多个抄送人' : '1个抄送人') : step.title, summary }
  }
  if (isKind(step, 3) && chosenByApplicant(step)) return { title: '抄送人', summary: '添加抄送人', note }
  return { title: step.title || '审批人', summary: '请选择审批人', note }
}

function defaultsNote(defaults: readonly FlowStepUser[]): string {
  if (!defaults.length) return '未添加审批人，将自动通过'
  const names = defaults.slice(0, 2).map(({ name }) => name)
  return `未添加审批人, 默认由${names.join('、')}${defaults.length > 2 ? `等${defaults.length}人` : ''}审批`
}

/** A node of the person picker as a member; departments are none. The member keeps the node's id as `i_id`. */
export const memberOf = ({ id, i_id, name }: TreeNode): FlowStepUser => ({ id: i_id ?? id, name: name ?? '', i_id: id })
export const isPerson = ({ type }: TreeNode): boolean => Number(type) !== 1
/** A person as the picker shows and gives them. */
export type PersonNode = TreeNode & Pick<FlowStepUser, 'isOrigin'>
/** The same for a person whom a form has stored with the department in which they were found. */
export const storedMember = ({ user_id, dep_id, user_name }: { user_id: Id; dep_id: Id; user_name: string }): FlowStepUser => ({
  id: user_id,
  name: user_name ?? '',
  i_id: `${dep_id}_${user_id}`,
})
/** The same way back, so that the picker shows whom it gave. */
export const nodeOf = ({ id, i_id, name, isOrigin }: FlowStepUser): PersonNode => ({
  id: i_id ?? id,
  i_id: id,
  name,
  type: 0,
  user: true,
  isOrigin,
})

const isAmong = (others: readonly { id: unknown }[], id: unknown): boolean => others.some((member) => sameId(member.id, id))

/** The first of those that share an id. */
export function eachOnce<T extends { id: unknown }>(all: readonly T[]): T[] {
  const seen = new Set<string>()
  return all.filter(({ id }) => !seen.has(String(id)) && seen.add(String(id)))
}

/** Whom the server named is there anyway. */
const withChosen = (one: DraftStep, persons: readonly FlowStepUser[]): DraftStep => ({
  ...one,
  chosen: persons.filter(({ id }) => !isAmong(named(one), id)),
})

/** Puts the picker's choice in the place of the earlier one. */
export function choose(flow: FlowDraft, index: number, picked: readonly TreeNode[]): FlowDraft {
  const persons = eachOnce(picked.filter(isPerson).map(memberOf))
  return flow.map((one, at) => (at === index ? withChosen(one, persons) : one))
}

export const withoutMember = (flow: FlowDraft, index: number, member: FlowStepUser): FlowDraft =>
  flow.map((one, at) => (at === index ? { ...one, chosen: one.chosen?.filter((other) => other !== member) } : one))

/** Copies may go to nobody. */
export const isComplete = (flow: FlowDraft): boolean =>
  flow.every((one) => mayStayEmpty(one) || isKind(one.step, 3) || members(one).length > 0)

/** The steps as a submit or a draft sends them. A submit names the default members of a step too, a draft only until others are chosen. */
export const stepsToSend = (flow: FlowDraft, as: 'submit' | 'draft'): FlowStep[] =>
  flow.map((one) => ({
    ...one.step,
    users: [...(as === 'draft' && one.chosen ? fixed(one) : named(one)), ...(one.chosen ?? [])],
  }))
