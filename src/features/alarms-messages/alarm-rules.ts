import type { AlarmQuery, AlarmRecord } from '@/clients/dispatch/vehicle-line'
import { formatDateTime } from '@/utils/date-format'

/** The tabs in their order: code, name, and where the reply counts them. */
export const CATEGORIES = [
  { code: 2, name: '主动安全', count: 'active_count' },
  { code: 1, name: '运营', count: 'operate_count' },
  { code: 3, name: '硬件', count: 'hardware_count' },
  { code: 4, name: '其他', count: 'other_count' },
] as const

const HOUR = 3_600_000
export type Span = readonly [start: string, end: string]
export const lastHour = (now = new Date()): Span => [formatDateTime(now.getTime() - HOUR), formatDateTime(now)]

/** A minute before the alarm to a minute after it. */
export function trackQuery({ ID, grandcode, Postime }: AlarmRecord) {
  const time = new Date((Postime ?? '').replace(/-/g, '/')).getTime()
  if (Number.isNaN(time)) return { id: ID, name: grandcode }
  return { id: ID, name: grandcode, startTime: formatDateTime(time - 60_000), endTime: formatDateTime(time + 60_000) }
}

/** The last two levels of where a vehicle belongs. */
export const getGrandcode = (vehgroup: string | null | undefined): string => (vehgroup ?? '').split('-').slice(-2).join('-')

export interface AlarmType {
  AlarmId: string | number
  AlarmName: string
  Alarmtype: string | number
  AlarmShow: string | number
}
export const offeredTypes = (types: readonly AlarmType[], category: number): string[] =>
  types.filter(({ Alarmtype, AlarmShow }) => Number(Alarmtype) === category && Number(AlarmShow) === 1).map(({ AlarmName }) => AlarmName)

/** What the alarms are narrowed to: names as they are offered, and the state by its place among `STATES`. */
export interface AlarmFilter {
  type: string
  solved: AlarmQuery['solved']
  handler: string
}
export const STATES = ['全部', '已处理', '未处理']
export const noFilter = (): AlarmFilter => ({ type: '', solved: '', handler: '' })

/** Types and handlers are chosen by name; of equal names the first counts. */
export function filterQuery({ type, solved, handler }: AlarmFilter, types: readonly AlarmType[], handlers: Record<string, string>) {
  const found = types.find(({ AlarmName }) => AlarmName === type)
  const handleId = Object.keys(handlers).find((id) => handlers[id] === handler)
  return { ...(type && found && { alarmId: JSON.stringify(found.AlarmId) }), solved, ...(handler && handleId && { handleId }) }
}
