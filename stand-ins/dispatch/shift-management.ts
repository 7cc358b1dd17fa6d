import { type Answers, Refusal } from '../answers.ts'
import { staff } from '../company/people.ts'
import { dayStart, momentText, type Trip, tripsBetween } from '../company/trips.ts'

const DAY = 86_400_000

/** Today's departures of a line by task number, as its timetable has them. */
function timetable(lineId: unknown) {
  const today = dayStart(Date.now())
  const tasks = new Map<number, Trip[]>()
  for (const trip of tripsBetween(today, today + DAY - 1, (one) => String(one.lineId) === String(lineId)))
    tasks.set(trip.task, [...(tasks.get(trip.task) ?? []), trip])
  return [...tasks].sort(([a], [b]) => a - b)
}

export const shiftManagement: Answers = {
  get_driver_info_for_app: () => ({
    items: staff.flatMap(({ driverId, name }) => (driverId ? { driver_id: driverId, driver_name: name } : [])),
  }),

  get_departure_time_kind({ data }) {
    if (!timetable(data.line_id).length) throw new Refusal('该线路没有时刻表')
    return {
      items: [
        { ID: 1, Type_name: '平日' },
        { ID: 2, Type_name: '节假日' },
      ],
    }
  },
  get_departure_time_detail: ({ data }) => ({
    items: [
      {
        departureTimeTaskModels: timetable(data.line_id).map(([task_id, trips]) => ({
          task_id,
          departureTimeTaskDetailModels: trips.map(({ from, firstPlanned }) => ({
            name: from,
            time: momentText(firstPlanned).slice(11, 16),
          })),
        })),
      },
    ],
  }),
}
