import type { PunchStep } from '@/clients/erp/attendance'
import { sameId } from '@/clients/reply'
import { isPast } from '@/utils/date-format'
import { punchState } from '@/widgets/punch-states'

/** One punch as a list shows it. */
export interface PunchStop {
  title: string
  /** When it was punched, in words. */
  time?: string | undefined
  state?: { label: string; tone: string } | undefined
  /** Punched elsewhere than at the group's places. */
  isOutside?: boolean
  place?: string | undefined
}

const isIn = (state: unknown, ...states: number[]) => states.includes(Number(state))

/** Today's punches: coming and leaving take turns. */
export const todayStop = ({ ls_time, sj_time, state, is_wq, address }: PunchStep, at: number): PunchStop => ({
  title: `${at % 2 ? '下班打卡' : '上班打卡'}\u00A0${ls_time ?? ''}`,
  time: sj_time && `打卡时间 ${sj_time}`,
  state: punchState(state),
  isOutside: sameId(is_wq, 1) && isIn(state, 1, 2, 3, 10, 11),
  place: address,
})

/** The last one punched; -1 when none is. */
export const lastPunched = (steps: readonly PunchStep[]): number => steps.filter(({ state }) => !isIn(state, 0)).length - 1

const KINDS: Record<string, string> = { 1: '上班打卡', 2: '下班打卡' }

/** When the next punch of today is due, and which one it is; nothing on a day of rest. */
export function nextPunch(steps: readonly PunchStep[]): string {
  const next = steps.find(({ state }) => isIn(state, 0))
  if (!next) return steps.length ? '今日考勤已完成' : ''
  const kind = KINDS[String(next.type)]
  return kind ? `${(isIn(next.type, 2) && next.tx_time) || next.ls_time || ''} ${kind}` : ''
}

const TITLES: Record<string, string> = { 1: '上班时间', 2: '下班时间' }
const ODD = { label: '异常打卡', tone: 'is-orange' }

/** A punch of any day. */
export function dayStop({ type, ls_time, sj_time, state, is_wq, address }: PunchStep): PunchStop {
  if (isIn(type, 0)) return { title: '休息' }
  const title = TITLES[String(type)]
  const punched = !isIn(state, 0, 5)
  return {
    title: title ? `${title}${ls_time ?? ''}` : '',
    time: punched ? `打卡时间${sj_time ?? ''}` : undefined,
    state: isIn(state, 0) ? undefined : isIn(state, 4) ? ODD : punchState(state),
    isOutside: sameId(is_wq, 1),
    place: punched ? address : undefined,
  }
}

/** How many have been due by now; a time without its day never counts. */
export const stepsDue = (steps: readonly PunchStep[], now = new Date()): number =>
  steps.filter(({ ls_time }) => isPast(ls_time, now)).length
