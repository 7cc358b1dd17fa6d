import { type Direction, lineById, lines, type Point, placeOn, stations, vehicleId } from './lines.ts'
import { staff } from './people.ts'

export interface Vehicle {
  id: number
  selfNumber: string
  plate: string
  lineId: number
  driverId: number
  model: string
  fuel: string
  /** Milliseconds since its last sign; 0: it is online. */
  silentFor: number
}

const HOUR = 3_600_000
const PER_LINE = 6
/** By number among all vehicles: each kind of offline vehicle is there. */
const SILENT: Record<number, number> = { 5: 2 * HOUR, 11: 48 * HOUR, 17: 120 * HOUR }

/** Out of service in one way or another, by number too; all others are 0, in service. */
const STATES: Record<number, number> = { 2: 8, 8: 12, 9: 11, 13: 5, 20: 9 }

const drivers = staff.flatMap(({ driverId }) => driverId ?? [])
export const vehicles: Vehicle[] = drivers.map((driverId, i) => {
  const line = lines[Math.floor(i / PER_LINE)] as (typeof lines)[number]
  const selfNumber = `${1000 + Math.floor(i / PER_LINE) * 100 + (i % PER_LINE) + 1}`
  const [model, fuel] = i % 3 ? ['纯电动 10.5 米', '电'] : ['混合动力 12 米', '柴油']
  const plate = `赣C·0${selfNumber}D`
  return { id: vehicleId(i + 1), selfNumber, plate, lineId: line.id, driverId, model, fuel, silentFor: SILENT[i] ?? 0 }
})

export const vehicleById = (id: unknown): Vehicle | undefined => vehicles.find((vehicle) => String(vehicle.id) === String(id))

export const stateOf = (vehicle: Vehicle): number => STATES[vehicles.indexOf(vehicle)] ?? 0

/** Metres a second between stations, seconds at a station, seconds at the end of the line. */
const PACE = 7
const STOP = 20
const BREAK = 360

/** Shares of the way and of the top speed after a share of the time between two stations: vehicles start and brake gently. */
const eased = (time: number) => ({
  way: time - Math.sin(2 * Math.PI * time) / (2 * Math.PI),
  speed: (1 - Math.cos(2 * Math.PI * time)) / 2,
})

/** A run along the line in one direction. */
export interface Run {
  direction: Direction
  /** Milliseconds; the next run begins at `next`. */
  departs: number
  arrives: number
  next: number
}

export interface Standing extends Run, Point {
  /** Degrees from north. */
  angle: number
  /** Kilometres an hour. */
  speed: number
  /** Metres from the first station. */
  at: number
  /** Place of the station that it stands at or has left last, from 1, and the part of the way to the next one. */
  station: number
  toNext: number
  online: boolean
  /** When it last sent its position, in milliseconds. */
  seen: number
}

const stopsOf = (lineId: number, direction: Direction) =>
  stations.filter((station) => station.lineId === lineId && station.direction === direction)

const seconds = (lineId: number, direction: Direction) => {
  const stops = stopsOf(lineId, direction)
  return (stops.at(-1)?.at ?? 0) / PACE + (stops.length - 1) * STOP
}

/** The timetable stays as it is while surveyors add, move and remove stations. */
const runTimes = new Map(lines.map(({ id }) => [id, { 1: seconds(id, 1), 2: seconds(id, 2) }]))

/** The run a vehicle is on at `time`, its break afterwards included. All follows from the clock: there is no state. */
export function runAt(vehicle: Vehicle, time: number): Run {
  const times = runTimes.get(vehicle.lineId) ?? { 1: 0, 2: 0 }
  const there = Math.round(times[1] + BREAK) * 1000
  const back = Math.round(times[2] + BREAK) * 1000
  const shift = Math.round(((there + back) * ((vehicle.id - vehicleId(1)) % PER_LINE)) / PER_LINE)
  const round = Math.floor((time + shift) / (there + back)) * (there + back) - shift
  const [direction, departs, next]: [Direction, number, number] =
    time < round + there ? [1, round, round + there] : [2, round + there, round + there + back]
  return { direction, departs, arrives: next - BREAK * 1000, next }
}

/** Where a vehicle stands at `time` (milliseconds): the same for the map, the line sketch and the track. */
export function vehicleAt(vehicle: Vehicle, time: number): Standing {
  const seen = time - vehicle.silentFor
  // A silent vehicle stands where it was, however the clock goes on.
  const run = runAt(vehicle, vehicle.silentFor || time)
  const since = ((vehicle.silentFor || time) - run.departs) / 1000
  const stops = stopsOf(vehicle.lineId, run.direction)
  const reached = (i: number) => (stops[i]?.at ?? 0) / PACE + i * STOP
  let i = stops.length - 1
  while (i > 0 && reached(i) > since) i--
  const from = stops[i]?.at ?? 0
  const way = (stops[i + 1]?.at ?? from) - from
  const moved = eased(way ? Math.min((Math.max(since - reached(i) - STOP, 0) * PACE) / way, 1) : 0)
  const driven = moved.way * way
  const path = lineById(vehicle.lineId)?.path[run.direction] ?? []
  return {
    ...run,
    ...placeOn(path, from + driven),
    speed: Math.round(moved.speed * 2 * PACE * 3.6),
    at: Math.round(from + driven),
    station: i + 1,
    toNext: moved.way,
    online: !vehicle.silentFor,
    seen,
  }
}
