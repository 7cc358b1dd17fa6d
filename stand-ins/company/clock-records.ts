import { departmentName } from './departments.ts'
import { lineById, placeOn, type Station, stationsOf } from './lines.ts'
import { driverById, people } from './people.ts'
import { type Duty, dutiesBetween } from './schedule.ts'
import { dayStart, momentText } from './trips.ts'
import { runAt, type Vehicle, vehicleById, vehicles } from './vehicles.ts'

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

const began = Date.now()
const FIVE = 5 * MINUTE
/** Who can sign in has something to clock on the day on which the stand-ins begin: not before half an hour from then. */
const isAwaited = (driverId: number, start: number) => start === dayStart(began) && people.some((person) => person.driverId === driverId)

function recordOf({ vehicleId, driverId, lineId, day: start }: Duty, now: number) {
  const vehicle = vehicleById(vehicleId) as Vehicle
  const at = vehicles.indexOf(vehicle)
  const date = today(start)
  const awaited = isAwaited(driverId, start)
  let due = runAt(vehicle, start + 300 * MINUTE).next - 15 * MINUTE
  if (awaited) due = Math.min(Math.max(due, Math.ceil((began + 30 * MINUTE) / FIVE) * FIVE), start + DAY - MINUTE)
  const late = HABITS[(at * 5 + Math.round(start / DAY)) % HABITS.length] as number
  const byPhone = clocked.get(`${driverId} ${date}`)
  const time = byPhone ?? (awaited || Number.isNaN(late) ? undefined : due + (late - 3) * MINUTE)
  const came = time !== undefined && time <= now ? time : undefined
  const state = came === undefined ? 2 : came > due ? 1 : 0
  const driver = driverById(driverId)
  const stop = stationsOf(lineId, 1)[0] as Station
  const { lat, lng } = placeOn(lineById(lineId)?.path[1] ?? [stop, stop], stop.at + 70)
  return {
    ...{ card_id: Math.round(start / DAY) * 100 + at, date, i_kq_state: at % 2 ? state : String(state), kq_state: STATES[state] },
    ...{
      kq_date: came ? momentText(came) : '',
      dispatch_kq_date: momentText(due),
      late_min: state === 1 ? ((came as number) - due) / MINUTE : 0,
    },
    ...{ kq_type: byPhone || at % 3 ? 2 : 1, kq_type_name: byPhone || at % 3 ? '手机打卡' : '考勤机打卡' },
    ...{ kq_station_name: stop.name, kq_lat: lat, kq_lng: String(lng) },
    ...{ vehicle_id: vehicle.id, vehicle_name: vehicle.plate, driver_id: driverId, driver_name: driver?.name ?? '' },
    ...{ line_id: lineId, line_name: lineById(lineId)?.name ?? '' },
    ...{ group_id: driver?.deptId, group_name: departmentName(driver?.deptId ?? 0) },
  }
}
export type ClockRecord = ReturnType<typeof recordOf>

/** Once a week a driver rests; today everybody is at work. */
const rests = ({ vehicleId, day }: Duty, now: number) => day < dayStart(now) && (vehicleId + Math.round(day / DAY)) % 7 === 0

/** One record for each day and driver on duty, of one driver or of all; none of days to come. */
export function clockRecords(from: number, to: number, driverId?: unknown, now = Date.now()): ClockRecord[] {
  const seen = new Set<string>()
  return dutiesBetween(from, Math.min(to, now), (duty) => {
    const key = `${duty.driverId} ${duty.day}`
    if (seen.has(key) || rests(duty, now) || (driverId !== undefined && String(duty.driverId) !== String(driverId))) return false
    return Boolean(seen.add(key))
  }).map((duty) => recordOf(duty, now))
}

/** The first clock-in of a day counts. */
export function clockIn(driverId: unknown, now = Date.now()): void {
  const key = `${driverId} ${today(now)}`
  if (!clocked.has(key)) clocked.set(key, now)
}
