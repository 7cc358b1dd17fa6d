import type { FlowStep } from '@/clients/erp/types'

/** Passed, refused or returned. */
export const countDone = (steps: readonly FlowStep[]): number => steps.filter(({ state }) => [3, 4, 5].includes(Number(state))).length

export const waitingStep = (steps: readonly FlowStep[]): FlowStep | undefined =>
  steps.find(({ state, oper_type }) => [1, 2].includes(Number(state)) && Number(oper_type) === 1)

/** What is numbered, printed or sealed needs a desk. */
export const mayAnswer = (step?: FlowStep): 'answer' | 'desk' => (['套红', '签章', '编号'].includes(step?.title ?? '') ? 'desk' : 'answer')

/** Documents whose answer is on its way. Whoever leaves and comes back finds them as they were before. */
export const underWay = new Set<string>()
