import { departmentName } from './departments.ts'
import { lineById, stationsOf } from './lines.ts'
import { driverById } from './people.ts'
import { dayStart, momentText } from './trips.ts'
import { runAt, vehicles } from './vehicles.ts'

const MINUTE = 60_000
const DAY = 1440 * MINUTE
/** Minutes late on most days; NaN: not clocked. They stay when asked again. */
const HABITS = [0, 0, 0, 12, 0, 0, Number.NaN, 0, 0, 4, 0, 0, 0]
const STATES = ['正常', '迟到', '未打卡']

/** How drivers clock in on their phones. */
export const clockRule = { distance: '300', enable: 1, kq_type: 1 }

/** What drivers have clocked on their phones, by driver and day. */
const clocked = new Map<string, number>()
const today = (now: number) => new Date(now).toLocaleDateString('sv')

function recordOf(at: number, start: number, now: number) {
  const vehicle = vehicles[at] as (typeof vehicles)[0]
  const date = today(start)
  let run = runAt(vehicle, start + 300 * MINUTE)
  if (run.departs < start + 300 * MINUTE) run = runAt(vehicle, run.next)
  const due = run.departs - 15 * MINUTE
  const late = HABITS[(at * 5 + Math.round(start / DAY)) % HABITS.length] as number
  const byPhone = clocked.get(`${vehicle.driverId} ${date}`)
  const time = byPhone ?? (Number.isNaN(late) ? undefined : due + (late - 3) * MINUTE)
  const came = time !== undefined && time <= now ? time : undefined
  const state = came === undefined ? 2 : came > due ? 1 : 0
  const driver = driverById(vehicle.driverId)
  const stop = stationsOf(vehicle.lineId, run.direction)[0]
  return {
    ...{ card_id: Math.round(start / DAY) * 100 + at, date, i_kq_state: at % 2 ? state : String(state), kq_state: STATES[state] },
    ...{
      kq_date: came ? momentText(came) : '',
      dispatch_kq_date: momentText(due),
      late_min: state === 1 ? ((came as number) - due) / MINUTE : 0,
    },
    ...{ kq_type: byPhone || at % 3 ? 2 : 1, kq_type_name: byPhone || at % 3 ? '手机打卡' : '考勤机打卡' },
    ...{ kq_station_name: stop?.name ?? '', kq_lat: stop?.lat, kq_lng: stop?.lng },
    ...{ vehicle_id: vehicle.id, vehicle_name: vehicle.plate, driver_id: vehicle.driverId, driver_name: driver?.name ?? '' },
    ...{ line_id: vehicle.lineId, line_name: lineById(vehicle.lineId)?.name ?? '' },
    ...{ group_id: driver?.deptId, group_name: departmentName(driver?.deptId ?? 0) },
  }
}
export type ClockRecord = ReturnType<typeof recordOf>

/** One record for each driver and day, of one driver or of all; none of days to come. */
export function clockRecords(from: number, to: number, driverId?: unknown, now = Date.now()): ClockRecord[] {
  const records: ClockRecord[] = []
  for (let start = dayStart(from); start <= Math.min(to, now); start = dayStart(start + 1.5 * DAY))
    vehicles.forEach((vehicle, at) => {
      if (driverId === undefined || String(vehicle.driverId) === String(driverId)) records.push(recordOf(at, start, now))
    })
  return records
}

/** The first clock-in of a day counts. */
export function clockIn(driverId: unknown, now = Date.now()): void {
  const key = `${driverId} ${today(now)}`
  if (!clocked.has(key)) clocked.set(key, now)
}
