import type { FlowStep } from '@/clients/erp/types'
import { byEdition } from '@/clients/runtime-config'
import { listOf } from '@/utils/list-of'

const STATES = ['', '待审核', '审核中', '已同意', '拒绝', '退回', '转交', '', '撤销']
/** From this place on only one name fits. */
const LATE = 5

/** How the editions write a read-only list of steps. */
const STEP_LISTS = {
  enterprise: {
    unknown: '未知',
    /** Up to four names; of more, the last one stands for the rest. */
    members(names: readonly string[], at: number): string {
      const last = names.length - 1
      const short = `${names[last]}等${last}人`
      if (at >= LATE) return short
      const shown = names.slice(0, 4).map((name, place) => (place === last ? `${name} ` : `${name} 、`))
      return shown.join('') + (names.length > 4 ? short : '')
    },
    isStart: (at: number, _state: number) => at === 0,
  },
  manager: {
    unknown: '',
    members: (names: readonly string[], at: number): string =>
      at < LATE ? names.map((name) => `${name} ,`).join('') : `${names[0]}等${names.length - 1}人`,
    /** An initiator who took the record back has a state to show. */
    isStart: (_at: number, state: number) => state !== 8,
  },
}

/** Who is asked at a step of a record, and what became of it. Copies and the start have no state. */
export function stepWords(step: FlowStep, at: number): string {
  const rules = byEdition(STEP_LISTS)
  const names = listOf(step.users).map(({ name }) => name ?? '')
  const who = names.length < 2 ? names.join() : rules.members(names, at)
  const state = Number.parseInt(String(step.state), 10)
  const silent = step.title === '抄送人' || (step.title === '发起人' && rules.isStart(at, state))
  return `${who}\u00a0\u00a0\u00a0${silent ? '' : `(${state === 0 ? rules.unknown : (STATES[state] ?? '')})`}`
}
