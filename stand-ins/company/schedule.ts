import { lineById } from './lines.ts'
import { driverById } from './people.ts'
import { dayStart, momentText, replan, runsOfTask, type Trip, taskOf } from './trips.ts'
import { vehicleById, vehicles } from './vehicles.ts'

/** Who drives which vehicle on a task of a line's timetable, on one day. The day's trips follow from it. */
export interface Duty {
  id: number
  /** Its midnight, in milliseconds. */
  day: number
  lineId: number
  templateId: number
  vehicleId: number
  driverId: number
  task: number
  shift: Shift
}
export type Shift = keyof typeof SHIFTS
/** Name, and the hours in which the task's runs belong to it. */
const SHIFTS = { 1: ['全天', 0, 24], 2: ['上午', 0, 12], 3: ['下午', 12, 18], 4: ['晚上', 18, 24], 5: ['早上', 0, 9] } as const

/** Timetables that each line has, with the tasks that run by them. */
export const templates = [
  { id: 1, name: '平日', tasks: [1, 2, 3, 4, 5, 6] },
  { id: 2, name: '节假日', tasks: [1, 2, 3, 4] },
  { id: 3, name: '临时', tasks: [] },
]

const HOUR = 3_600_000
const days = new Map<number, Duty[]>()
let added = 0

function dutiesOfDay(day: number): Duty[] {
  let duties = days.get(day)
  if (!duties) {
    const first = (Math.round(day / HOUR / 24) % 10_000) * 100
    duties = vehicles.map((vehicle, i) => ({
      ...{ id: first + i + 1, day, lineId: vehicle.lineId, templateId: 1, shift: 1 },
      ...{ vehicleId: vehicle.id, driverId: vehicle.driverId, task: taskOf(vehicle) },
    }))
    days.set(day, duties)
  }
  return duties
}

/** The duties of a day, or of all days from one to another; two months at most. */
export function dutiesBetween(from: number, to: number, wanted: (duty: Duty) => boolean = () => true): Duty[] {
  const found: Duty[] = []
  for (let day = dayStart(from), i = 0; day <= to && i < 62; day = dayStart(day + 36 * HOUR), i++)
    found.push(...dutiesOfDay(day).filter(wanted))
  return found
}

/** A duty's runs by the timetable, in their order. */
export function runsOfDuty({ lineId, task, day, shift, vehicleId, driverId }: Omit<Duty, 'id' | 'templateId'>): Trip[] {
  const [, from, to] = SHIFTS[shift]
  return runsOfTask(lineId, task, day)
    .filter(({ departs }) => departs >= day + from * HOUR && departs < day + to * HOUR)
    .map((trip) => ({ ...trip, vehicleId, driverId, plannedDriverId: driverId }))
}

export function addDuty(duty: Omit<Duty, 'id'>): void {
  dutiesOfDay(duty.day).push({ ...duty, id: 90_000_000 + ++added })
  replan(duty.day, () => false, runsOfDuty(duty))
}

export function removeDuty(duty: Duty): void {
  const { day, lineId, task, driverId } = duty
  days.set(
    day,
    dutiesOfDay(day).filter((one) => one !== duty),
  )
  replan(day, (trip) => trip.lineId === lineId && trip.task === task && trip.plannedDriverId === driverId, [])
}

/** A line's tasks by one of its templates, each with today's runs. */
export function timetable(lineId: unknown, templateId: unknown): { task: number; runs: Trip[] }[] {
  const line = lineById(lineId)
  const tasks = templates.find(({ id }) => String(id) === String(templateId))?.tasks ?? []
  return line ? tasks.map((task) => ({ task, runs: runsOfTask(line.id, task, dayStart(Date.now())) })) : []
}

export const clockText = (time: number | undefined): string => momentText(time).slice(11, 16)

/** A duty as the dispatch service sends it. */
export function dutyRecord(duty: Duty) {
  const vehicle = vehicleById(duty.vehicleId)
  const runs = runsOfDuty(duty)
  const first = (direction: number) => clockText(runs.find((run) => run.direction === direction)?.departs)
  return {
    id: duty.id,
    i_vehicleId: duty.vehicleId,
    vehicle_name: vehicle?.plate ?? '',
    veh_no_code: vehicle?.selfNumber ?? '',
    i_driverId: duty.driverId,
    name: driverById(duty.driverId)?.name ?? '',
    taskid: duty.task,
    day_type: duty.shift,
    day_type_text: SHIFTS[duty.shift][0],
    up_time: first(1),
    down_time: first(2),
    i_lineid: duty.lineId,
  }
}
