import type { DriverClockRecord } from '@/clients/dispatch/records'

interface ClockGroup {
  name: string
  value: number
  list: readonly DriverClockRecord[]
}
/** How the drivers clocked in on a day. */
export interface DayClockStats {
  total: number
  /** On time, late, not clocked, and all: the last has no count of its own. */
  items: readonly [onTime: ClockGroup, late: ClockGroup, notClocked: ClockGroup, all: ClockGroup]
}

export function dayStats(records: readonly DriverClockRecord[]): DayClockStats {
  const group = (name: string, isIn: (state: string) => boolean): ClockGroup => {
    const list = records.filter(({ i_kq_state }) => isIn(String(i_kq_state)))
    return { name, value: list.length, list }
  }
  return {
    total: records.length,
    items: [
      group('打卡人数', (state) => state === '0'),
      group('迟到人数', (state) => state === '1'),
      group('未打卡人数', (state) => state !== '0' && state !== '1'),
      { name: '总人数', value: 0, list: records },
    ],
  }
}

export interface DepartmentCount {
  name: string
  attended: number
  total: number
}
/** How many of each department came; `attended` are the states that count. */
export function departmentCounts(records: readonly DriverClockRecord[], attended: readonly string[]): DepartmentCount[] {
  const counts = new Map<string, DepartmentCount>()
  for (const { group_id, group_name, i_kq_state } of records) {
    const count = counts.get(String(group_id)) ?? { name: group_name, attended: 0, total: 0 }
    counts.set(String(group_id), count)
    count.total++
    if (attended.includes(String(i_kq_state))) count.attended++
  }
  return [...counts.values()]
}
