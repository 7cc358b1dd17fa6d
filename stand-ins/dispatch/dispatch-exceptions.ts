/*
 * Works out what is wrong with recent trips, vehicle devices and drivers' clocking, and records
 * what dispatchers do about it. Exceptions aren't stored: each list is computed again from trips,
 * vehicles and clock records, less those whose id is in the handled set. The update handlers write
 * to that set, to the repairs set or to the shared trip objects, so their effect shows in the next
 * list. Stopping trips is passed on to stopTrips.
 */
import { type Answers, Refusal } from '../answers.ts'
import { clockRecords } from '../company/clock-records.ts'
import { lineById } from '../company/lines.ts'
import { driverById } from '../company/people.ts'
import { dayStart, hasLeft, momentText, startedAt, type Trip, timeOf, tripById, tripsBetween, whereIs } from '../company/trips.ts'
import { type Vehicle, vehicleById, vehicles } from '../company/vehicles.ts'
import { stopTrips } from './trips.ts'

const MINUTE = 60_000
const DAY = 1440 * MINUTE
/** What happened longer ago, a colleague has dealt with. */
const OPEN_FOR = 120 * MINUTE

/** The same trip can be late and bring an alarm: the ids of exceptions are their own, and tell which it is. */
const TRIP = 'T'
const ALARM = 'A'
const DEVICE = 'D'
const PERSON = 'P'
/**
 * Trip 1204 gives "T1204" as a faulty trip and "A1204" as an alarm, so settling one leaves the
 * other open. Kinds must stay one character long, because slice(1) is used to get the number back.
 */
const exceptionId = (kind: string, id: number) => `${kind}${id}`
const handled = new Set<string>()
const isOpen = (kind: string, { id }: { id: number }) => !handled.has(exceptionId(kind, id))
/**
 * Takes the whole exception id, letter included, as isOpen compares it in that form. Unknown ids
 * are remembered without an error.
 */
function settle(id: unknown): void {
  handled.add(String(id))
  const trip = tripById(String(id).slice(1))
  if (trip) trip.handled = true
}

interface Asked {
  line_list?: unknown
  begin_time?: unknown
  end_time?: unknown
}
/** Trips of the lines that have left or should have, newest first. */
function recentTrips({ line_list, begin_time, end_time }: Asked): Trip[] {
  // An empty list becomes a set with just an empty text, which matches no line, so no lines asked
  // means no trips.
  const lines = new Set(String(line_list ?? '').split(','))
  const now = Date.now()
  // The asked period is cut to the last two hours and never reaches into the future: at 10:00, a
  // request for the whole day covers 08:00 to 10:00.
  const [from, to] = [Math.max(timeOf(begin_time), now - OPEN_FOR), Math.min(timeOf(end_time), now)]
  return tripsBetween(from, to, (trip) => !!trip.pace && !trip.stopped && lines.has(String(trip.lineId))).reverse()
}

const place = (trip: Trip) => ({
  line_id: String(trip.lineId),
  line_name: lineById(trip.lineId)?.name ?? '',
  vehicle_id: String(trip.vehicleId),
  vehicle_code: vehicleById(trip.vehicleId)?.plate ?? '',
})
const stateOf = (vehicleId: number) => (vehicleById(vehicleId)?.silentFor ? '离线' : '在线')

/** What is wrong with a trip; nothing with most of them. */
function faultsOf(trip: Trip): string {
  // Negative when the trip left early, positive when late, in milliseconds. The device counts as
  // lost only if the trip started after it fell silent. The last fault needs a punctual trip, a
  // device that isn't silent and an id divisible by 20. With no fault the text is empty, which
  // get_error_scheduling relies on to drop the trip.
  const late = startedAt(trip) - trip.departs
  const silent = vehicleById(trip.vehicleId)?.silentFor ?? 0
  return [
    ...(late < 0 ? ['早发'] : late > 0 ? ['晚发'] : []),
    ...(silent && startedAt(trip) > Date.now() - silent ? ['掉线'] : []),
    ...(late || silent || trip.id % 20 ? [] : ['未收未发']),
  ].join('、')
}

/** The last one is newer than the screens. */
const ALARM_TYPES = ['路堵', '纠纷', '故障', '事故', '请求排班', '放空', '包车', '加油', '请求通话', '换车', '乘客求助']
/** Every other trip brings an alarm, and twelve in a row bring all types. It stays the same when it is asked for again. */
function alarmTypeOf(trip: Trip): string | undefined {
  // With id 1204 and seq 4, number is 12 % 6 = 0, the sum 4 is even, and the index is (12 + 0) %
  // 11 = 1, so the type is 纠纷. An odd sum means no alarm. For one number, alarms come at every
  // second seq, which moves the index by 6; as 6 and 11 share no factor, no type repeats before
  // all have come.
  const number = Math.floor(trip.id / 100) % 6
  if ((trip.seq + number) % 2) return undefined
  return ALARM_TYPES[(trip.seq * 3 + Math.floor(number / 2)) % ALARM_TYPES.length]
}

function alarmRecord(trip: Trip, error_type: string) {
  // The search starts a millisecond after this departure, so the trip can't find itself, and ends
  // a day later. If the vehicle has no further trip, next is undefined.
  const [next] = tripsBetween(trip.departs + 1, trip.departs + DAY, ({ vehicleId, stopped }) => vehicleId === trip.vehicleId && !stopped)
  return {
    ...place(trip),
    ...{ e_id: exceptionId(ALARM, trip.id), i_id: String(trip.id), driver_id: String(trip.driverId), task_number: String(trip.task) },
    ...{ error_type, departure_time: momentText(trip.departs), do_state: '未处理', alarm_gen_time: momentText(trip.departs + 5 * MINUTE) },
    msg: `调度已收到您的${error_type}请求`,
    next_departure_time: momentText(next?.departs),
    next_departure_arrive_time: momentText(next?.arrives),
  }
}

/** Devices that are silent, and some that have come back. */
function deviceRecord(vehicle: Vehicle, at: number) {
  const now = Date.now()
  // A device that isn't silent now is shown as lost 80 minutes ago and back 50 minutes ago, a gap
  // of half an hour.
  const lost = now - (vehicle.silentFor || 80 * MINUTE)
  const { lineId, trip } = whereIs(vehicle, now)
  return {
    ...{ line_id: String(lineId), line_name: lineById(lineId)?.name ?? '', vehicle_id: String(vehicle.id), vehicle_code: vehicle.plate },
    ...{ e_id: exceptionId(DEVICE, vehicle.id), current_state: repairs.has(String(vehicle.id)) ? '已报修' : trip ? '运营' : '停运' },
    ...{ recent_ontime: momentText(lost), recovery_time: vehicle.silentFor ? '' : momentText(now - 50 * MINUTE) },
    ...{ off_line_speed: String(20 + at), distance: `${(at / 7).toFixed(2)}公里`, anomaly_gen_time: momentText(lost + 5 * MINUTE) },
  }
}
/**
 * Vehicle ids as text. deviceRecord above may read this because it runs only on a request, after
 * the module has loaded.
 */
const repairs = new Set<string>()

const lackTypes = ['停班', '故障', '事故', '纠纷', '换车', '包车', '其他'].map((common_name, at) => ({ Id: at + 1, common_name }))
const found = <T>(items: T[]) => ({ describle: '查询成功', items })

const ofLines = ({ line_list }: Asked) => {
  // Vehicles are matched by the line they are on now, not the planned one. The index at is taken
  // before the filter, so a vehicle keeps its number whichever lines are asked for.
  const lines = new Set(String(line_list ?? '').split(','))
  return vehicles.map((vehicle, at) => ({ vehicle, at })).filter(({ vehicle }) => lines.has(String(whereIs(vehicle).lineId)))
}

/** What went wrong with trips, and what was done about it. */
export const dispatchExceptions: Answers = {
  get_error_scheduling: ({ data }) =>
    found(
      recentTrips(data)
        .filter((trip) => faultsOf(trip) && isOpen(TRIP, trip))
        .map((trip) => ({
          ...place(trip),
          ...{ e_id: exceptionId(TRIP, trip.id), i_id: String(trip.id), task_number: String(trip.task) },
          ...{ current_state: stateOf(trip.vehicleId), error_type: faultsOf(trip), departure_time: momentText(trip.departs) },
          is_violation: trip.violation ? '1' : '0',
          do_state: trip.violation === undefined ? '未违规处理' : '已违规处理',
          anomaly_gen_time: momentText(Math.max(trip.departs, startedAt(trip))),
        })),
    ),
  get_error_alarm: ({ data }) =>
    found(
      recentTrips(data).flatMap((trip) => {
        const type = alarmTypeOf(trip)
        return type && isOpen(ALARM, trip) ? alarmRecord(trip, type) : []
      }),
    ),
  get_error_equipment: ({ data }) =>
    found(
      ofLines(data)
        .filter(({ vehicle, at }) => (vehicle.silentFor || at % 6 === 3) && isOpen(DEVICE, vehicle))
        .map(({ vehicle, at }) => deviceRecord(vehicle, at)),
    ),
  get_error_person({ data }) {
    const now = Date.now()
    // A week is read so that the last real clock-in can be found even when the newest record has
    // none.
    const records = clockRecords(dayStart(now) - 7 * DAY, now)
    return found(
      ofLines(data).flatMap(({ vehicle }) => {
        const own = records.filter(({ vehicle_id }) => vehicle_id === vehicle.id)
        const [today, last] = [own.at(-1), own.filter(({ kq_date }) => kq_date).at(-1)]
        // Left out are vehicles without records, those clocked on time (state 0), those whose
        // clock time is still ahead, and settled ones.
        if (!today || Number(today.i_kq_state) === 0 || timeOf(today.dispatch_kq_date) > now || !isOpen(PERSON, vehicle)) return []
        return {
          ...{ line_id: String(vehicle.lineId), line_name: today.line_name, vehicle_id: String(vehicle.id), vehicle_code: vehicle.plate },
          ...{ check_state: today.kq_state, recent_driver: driverById(last?.driver_id)?.name ?? '', recent_time: last?.kq_date ?? '' },
          anomaly_gen_time: today.dispatch_kq_date,
        }
      }),
    )
  },
  get_lack_type: () => ({ items: lackTypes }),

  update_handle_state: ({ data }) => settle(data.id),
  update_alarm_state: ({ data }) => settle(data.alarm_id),
  update_alarm_bz({ data }) {
    // dispatch_id is the bare trip id here, without the kind letter that stop_work and
    // update_error_state cut off.
    const trip = tripById(data.dispatch_id)
    if (!trip) throw new Refusal('没有这个班次')
    trip.remark = String(data.bz)
    trip.remarkType = lackTypes.find(({ Id }) => String(Id) === String(data.i_bz_type))?.common_name ?? ''
  },
  update_error_state({ data }) {
    const trip = tripById(String(data.id).slice(1))
    if (!trip) throw new Refusal('没有这个异常')
    // Any other state stores false, not undefined, so the trip then shows as dealt with either way
    // and is_violation tells which.
    trip.violation = String(data.state) === '1'
  },
  update_error_repair: ({ data }) => void repairs.add(String(data.vehicle_id)),

  /** 0: this trip; 1: the whole day; 2: from this trip on. Trips that have left earlier were driven. */
  stop_work({ data, person }) {
    const own = tripById(String(data.dispatch_id).slice(1))
    if (!own) throw new Refusal('没有这个班次')
    const day = dayStart(own.departs)
    const others = Number(data.type)
      ? tripsBetween(day, day + DAY - 1, (trip) => String(trip.vehicleId) === String(data.vehicle_id) && !trip.stopped && !hasLeft(trip))
      : []
    stopTrips([own, ...others], person?.name)
    return { describle: `已停班${others.length + 1}个班次` }
  },
}
