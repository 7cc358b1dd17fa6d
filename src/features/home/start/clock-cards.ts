import type { DriverClockRecord } from '@/clients/dispatch/records'
import type { PunchStep } from '@/clients/erp/attendance'
import { sameId } from '@/clients/reply'

/** Noon and six o'clock belong to no part of the day. */
export function greeting(name: string | null | undefined, now: Date): string {
  const hour = now.getHours()
  const phrase = hour >= 7 && hour <= 11 ? '早上好！' : hour >= 13 && hour <= 17 ? '下午好！' : hour >= 19 ? '晚上好！' : '注意休息哦！'
  return `${name ?? ''} ${phrase}`
}

const WORK = ['', '上班', '下班']
/** What was to be done at a punch, and when. */
export const punchRule = ({ type, ls_time }: Pick<PunchStep, 'type' | 'ls_time'>): string =>
  WORK[Number(type)] ? `${WORK[Number(type)]}\u00A0 ${ls_time ?? ''}` : ''

/** Why nobody has to punch today, by the first punch's `xx_kqz`; nothing on a working day. */
export function restReason(steps: readonly PunchStep[]): string | undefined {
  const flag = steps[0]?.xx_kqz
  if (sameId(flag, 1)) return '今日休息，无需打卡'
  return sameId(flag, 2) ? '不在考勤组，无需打卡' : undefined
}

/** As far as it is known. */
export interface DriverClock {
  /** When dispatch expects the driver. */
  due?: string | undefined
  clocked?: string | undefined
  state?: string | undefined
  /** In time is plain. */
  tone?: string | undefined
}
/** By `i_kq_state`: late, not yet clocked in. */
const CLOCK_TONES: Record<string, string> = { 1: 'ui-badge is-orange', 2: 'ui-badge is-grey' }

const minuteOf = (moment: string | undefined) => moment?.split(' ')[1]?.split(':').slice(0, 2).join(':')

/** Takes over what the record says, up to its first missing time. */
export function driverClock(record: Partial<DriverClockRecord> | undefined): DriverClock {
  const due = minuteOf(record?.dispatch_kq_date)
  const clocked = due && minuteOf(record?.kq_date)
  return clocked ? { due, clocked, state: record?.kq_state, tone: CLOCK_TONES[String(record?.i_kq_state)] } : { due }
}

/** The number on a tab; nothing for 0 and for what isn't known. */
export const badge = (count: unknown): string | undefined => (count && count !== '0' ? String(count) : undefined)
