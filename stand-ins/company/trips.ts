import { type Direction, lineById, stationsOf } from './lines.ts'
import { driverById } from './people.ts'
import { runAt, type Standing, type Vehicle, vehicleAt, vehicleById, vehicles } from './vehicles.ts'

/** One run of a vehicle along its line, as planned and as driven. Times are milliseconds. */
export interface Trip {
  id: number
  lineId: number
  direction: Direction
  task: number
  /** Its place in the vehicle's day, from 1. */
  seq: number
  vehicleId: number
  plannedDriverId: number
  driverId: number
  /** Whose clock it runs by: the vehicle that was planned at first. None: added by hand. */
  pace?: number
  firstPlanned: number
  departs: number
  arrives: number
  /** When the vehicle's break after it is over. */
  free: number
  /** Milliseconds after the plan; before it when negative. */
  late: number
  /** Written by hand, in place of what the vehicle reported. */
  started?: number
  ended?: number
  from: string
  to: string
  kilometres: number
  stopped?: boolean
  violation?: boolean
  handled?: boolean
  remark: string
  remarkType: string
  operator: string
}

const MINUTE = 60_000
const DAY = 1440 * MINUTE
export const dayStart = (time: number): number => new Date(time).setHours(0, 0, 0, 0)
/** Reads "2024-5-7", "2024/05/07 8:00" and the like as local time; nothing readable is NaN. */
export function timeOf(text: unknown): number {
  const [year, month, day, hour = 0, minute = 0, second = 0] =
    String(text ?? '')
      .match(/\d+/g)
      ?.map(Number) ?? []
  return year && month && day ? new Date(year, month - 1, day, hour, minute, second).getTime() : Number.NaN
}
/** The end of a period; a day without a time of day is meant whole. */
export const endOf = (text: unknown): number => timeOf(text) + (String(text).includes(':') ? 0 : DAY - 1)
export const momentText = (time: number | undefined): string => (time ? new Date(time).toLocaleString('sv') : '')

/** Most leave in time; some early, some late, by minutes that stay when asked again. */
const LATE = [0, 0, 1, 0, -3, 0, 6, 0, 0, 9]

const days = new Map<number, Trip[]>()
let added = 0

const endsOf = (lineId: number, direction: Direction) => {
  const stops = stationsOf(lineId, direction)
  return { from: stops[0]?.name ?? '', to: stops.at(-1)?.name ?? '', kilometres: (stops.at(-1)?.at ?? 0) / 1000 }
}

const PER_LINE = 6
/** The task that a vehicle drives unless the schedule says otherwise. */
export const taskOf = (vehicle: Vehicle): number => (vehicles.indexOf(vehicle) % PER_LINE) + 1

/** A vehicle's runs that begin on this day. */
function planned(vehicle: Vehicle, number: number, start: number): Trip[] {
  const trips: Trip[] = []
  let run = runAt(vehicle, start)
  if (run.departs < start) run = runAt(vehicle, run.next)
  for (let seq = 1; run.departs < start + DAY; seq++, run = runAt(vehicle, run.next)) {
    const id = (Math.round(start / DAY) % 10_000) * 10_000 + number * 100 + seq
    trips.push({
      ...{ id, seq, lineId: vehicle.lineId, direction: run.direction, task: (number % 6) + 1 },
      ...{ vehicleId: vehicle.id, pace: vehicle.id, plannedDriverId: vehicle.driverId, driverId: vehicle.driverId },
      ...{ firstPlanned: run.departs, departs: run.departs, arrives: run.arrives, free: run.next },
      late: (LATE[id % LATE.length] as number) * MINUTE,
      ...endsOf(vehicle.lineId, run.direction),
      ...{ remark: '', remarkType: '', operator: '' },
    })
  }
  return trips
}

function tripsOfDay(start: number): Trip[] {
  let trips = days.get(start)
  if (!trips) {
    trips = vehicles.flatMap((vehicle, i) => planned(vehicle, i, start))
    days.set(start, trips)
  }
  return trips
}

/** A task's runs on a day as the timetable has them, whoever drives them. */
export function runsOfTask(lineId: number, task: number, day: number): Trip[] {
  const own = vehicles.find((vehicle) => vehicle.lineId === lineId && taskOf(vehicle) === task)
  return own ? planned(own, vehicles.indexOf(own), day) : []
}

/** Changes a day's trips that haven't left yet: some go, some come. */
export function replan(day: number, goes: (trip: Trip) => boolean, come: readonly Trip[]): void {
  const stay = tripsOfDay(day).filter((trip) => hasLeft(trip) || !goes(trip))
  const known = new Set(stay.map(({ id }) => id))
  days.set(day, [...stay, ...come.filter((trip) => !known.has(trip.id) && !hasLeft(trip))])
}

const LONGEST = 62

/** The trips that leave between two moments, both included, in their order; two months at most. */
export function tripsBetween(from: number, to: number, wanted: (trip: Trip) => boolean = () => true): Trip[] {
  const found: Trip[] = []
  for (let day = dayStart(from), i = 0; day <= to && i < LONGEST; day = dayStart(day + 1.5 * DAY), i++)
    found.push(...tripsOfDay(day).filter((trip) => trip.departs >= from && trip.departs <= to && wanted(trip)))
  return found.sort((a, b) => a.departs - b.departs)
}

/** A trip of any day that has been looked at. */
export function tripById(id: unknown): Trip | undefined {
  tripsOfDay(dayStart(Date.now()))
  for (const trips of days.values()) {
    const trip = trips.find((one) => String(one.id) === String(id))
    if (trip) return trip
  }
  return undefined
}

type NewTrip = Pick<Trip, 'lineId' | 'vehicleId' | 'driverId' | 'departs' | 'arrives' | 'task'> & Partial<Trip>

export function addTrip(trip: NewTrip): Trip {
  const direction = trip.direction ?? 1
  const whole: Trip = {
    ...{
      id: 900_000_000 + ++added,
      seq: 90 + added,
      direction,
      plannedDriverId: trip.driverId,
      firstPlanned: trip.departs,
      free: trip.arrives,
      late: 0,
    },
    ...endsOf(trip.lineId, direction),
    ...{ remark: '', remarkType: '', operator: '' },
    ...trip,
  }
  tripsOfDay(dayStart(trip.departs)).push(whole)
  return whole
}

/** Whoever drives the trip from now on is `vehicleId`; on the map and in the sketch too. */
export const replaceVehicle = (trips: readonly Trip[], vehicleId: number, driverId: number): void => {
  for (const trip of trips) Object.assign(trip, { vehicleId, driverId })
}

export const startedAt = (trip: Trip): number => trip.started ?? trip.departs + trip.late
export const endedAt = (trip: Trip): number => trip.ended ?? trip.arrives + trip.late
export const hasLeft = (trip: Trip, now = Date.now()): boolean => !trip.stopped && startedAt(trip) <= now
const hasArrived = (trip: Trip, now = Date.now()): boolean => !trip.stopped && endedAt(trip) <= now

/** The trip that a vehicle is on, the break after it included. One that it took over from another goes first. */
export function tripNow(vehicleId: unknown, now = Date.now()): Trip | undefined {
  const own = tripsBetween(now - 2 * 60 * MINUTE, now, (trip) => String(trip.vehicleId) === String(vehicleId) && !trip.stopped)
  return own.filter((trip) => trip.pace !== trip.vehicleId && trip.free > now).at(-1) ?? own.at(-1)
}

export interface Place extends Standing {
  lineId: number
  /** Without a trip a vehicle stands where its line begins. */
  trip?: Trip
}

/** Where a vehicle is: the same for the map, the line sketch and the track, whichever trips were changed. */
export function whereIs(vehicle: Vehicle, now = Date.now(), trip = tripNow(vehicle.id, now)): Place {
  const pace = vehicleById(trip?.pace)
  if (pace) return { ...vehicleAt({ ...pace, silentFor: vehicle.silentFor }, now), lineId: trip?.lineId ?? vehicle.lineId, trip }
  const first = runAt(vehicle, now)
  return { ...vehicleAt(vehicle, first.departs), ...first, speed: 0, seen: now, lineId: trip?.lineId ?? vehicle.lineId, trip }
}

const statusOf = (trip: Trip, now: number): string => {
  if (trip.stopped) return '误班'
  if (!trip.pace) return ''
  if (!hasLeft(trip, now)) return '待发'
  const late = startedAt(trip) - trip.departs
  if (late < -MINUTE) return '早发'
  return late > 5 * MINUTE ? '晚发' : '准时'
}

/** The kinds that a list of trips may be narrowed to; any other number is all of them. */
export function isOfKind(trip: Trip, kind: unknown, now = Date.now()): boolean {
  const kinds: Record<number, () => boolean> = {
    1: () => !hasArrived(trip, now),
    2: () => statusOf(trip, now) === '早发',
    3: () => statusOf(trip, now) === '晚发',
    12: () => hasLeft(trip, now),
    13: () => hasArrived(trip, now),
  }
  return kinds[Number(kind)]?.() ?? true
}

const minutes = (ms: number) => `${Math.round(ms / MINUTE)}`

/** A trip as the dispatch service sends it: times as text, direction as a number, figures as either. */
export function tripRecord(trip: Trip, now = Date.now()) {
  const vehicle = vehicleById(trip.vehicleId)
  const [left, arrived] = [hasLeft(trip, now), hasArrived(trip, now)]
  const status = statusOf(trip, now)
  const driven = arrived ? endedAt(trip) - startedAt(trip) : 0
  const stops = stationsOf(trip.lineId, trip.direction).length
  return {
    AId: trip.id,
    i_Taskid: trip.task,
    i_Seq: String(trip.seq),
    LineId: trip.lineId,
    Linename: lineById(trip.lineId)?.name ?? '',
    UpdownType: trip.direction,
    VehicleId: trip.vehicleId,
    VehicleCode: vehicle?.selfNumber ?? '',
    VehicleNoCode: vehicle?.plate ?? '',
    DriverId: trip.driverId,
    DriverNamePlan: driverById(trip.plannedDriverId)?.name ?? '',
    DriverName: driverById(trip.driverId)?.name ?? '',
    DName: trip.from,
    EName: trip.to,
    ATimeSD_Original: momentText(trip.firstPlanned),
    ATimeSD: momentText(trip.departs),
    ATimeST: left ? momentText(startedAt(trip)) : '',
    ATimeAD: momentText(trip.arrives),
    ATimeAT: arrived ? momentText(endedAt(trip)) : '',
    msg_send: left ? '已发送' : '未发送',
    Status: status,
    ExceptionStatus: status === '误班' ? '异常班次' : left ? '正常' : '',
    AgainstRule: trip.violation ? '是' : '否',
    HandleStatus: trip.handled ? '已处理' : '未处理',
    c_oprator_last: trip.operator,
    c_Bz: trip.remark,
    RemarkType: trip.remarkType,
    dispatchRuntime: minutes(trip.arrives - trip.departs),
    Runtime: arrived ? minutes(driven) : '',
    AveSpeed: driven ? ((trip.kilometres / driven) * 60 * MINUTE).toFixed(1) : 0,
    AOdometer: trip.kilometres.toFixed(2),
    TrueOdometer: arrived ? (trip.kilometres * 1.01).toFixed(2) : 0,
    MiddleStationCheck: arrived ? '合格' : '',
    SysReamrk: '',
    ArriveStationState: arrived ? `${stops}/${stops}` : `0/${stops}`,
    d_create: momentText(dayStart(trip.firstPlanned) - 6 * 60 * MINUTE),
  }
}
