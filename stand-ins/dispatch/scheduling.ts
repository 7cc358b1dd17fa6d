/*
 * Answers requests for timetables and for the duty roster, and saves changes to that roster.
 * Reading picks duties by a test over a span of time and turns them into records. Saving turns
 * form entries into duties, finds the ones to drop, and touches the roster only after both steps
 * have succeeded.
 */
import { type Answers, Refusal } from '../answers.ts'
import { lineById } from '../company/lines.ts'
import { driverById } from '../company/people.ts'
import {
  addDuty,
  clockText,
  type Duty,
  dutiesBetween,
  dutyRecord,
  removeDuty,
  type Shift,
  templates,
  timetable,
} from '../company/schedule.ts'
import { dayStart, timeOf } from '../company/trips.ts'
import { vehicleById } from '../company/vehicles.ts'

/**
 * Ids are compared as text, so 3 matches '3' whichever side holds the number.
 */
const same = (a: unknown, b: unknown) => String(a) === String(b)

/** Where a task leaves from, with all its times there. */
function departures(runs: ReturnType<typeof timetable>[number]['runs']) {
  // A Map keeps the order in which keys first come, so runs from A, B, A give two entries: A with
  // its first and third time joined by a comma, then B with one.
  const times = new Map<string, string[]>()
  for (const { from, departs } of runs) times.set(from, [...(times.get(from) ?? []), clockText(departs)])
  return [...times].map(([name, all]) => ({ name, time: all.join() }))
}

function newDuty(entry: Record<string, unknown>): Omit<Duty, 'id'> {
  const [line, vehicle, driver] = [lineById(entry.i_lineid), vehicleById(entry.i_vehicleId), driverById(entry.i_driverId)]
  if (!line) throw new Refusal('请选择线路')
  if (!vehicle) throw new Refusal('请选择车辆')
  if (!driver?.driverId) throw new Refusal('请选择司机')
  // The duty gets the timetable's own task value, not the form's, and a number that the chosen
  // template lacks is refused below.
  const task = timetable(line.id, entry.templeteID).find((one) => same(one.task, entry.i_taskId))?.task
  if (!task) throw new Refusal('任务模版下没有该任务号')
  return {
    ...{ day: dayStart(timeOf(entry.date)), lineId: line.id, templateId: Number(entry.templeteID), task },
    ...{ vehicleId: vehicle.id, driverId: driver.driverId, shift: Number(entry.day_type) as Shift },
  }
}

/** Timetables and who drives when. */
export const scheduling: Answers = {
  get_departure_time_kind({ data }) {
    if (!lineById(data.line_id)) throw new Refusal('该线路没有时刻表')
    return { items: templates.map(({ id, name }) => ({ ID: id, Type_name: name })) }
  },
  get_departure_time_detail: ({ data }) => ({
    items: [
      {
        departureTimeTaskModels: timetable(data.line_id, data.departurekind_id).map(({ task, runs }) => ({
          task_id: task,
          departureTimeTaskDetailModels: departures(runs),
        })),
      },
    ],
  }),

  get_vehicle_day_dispatch({ data }) {
    const { line_id, departurekind_id } = data
    // Without a departurekind_id the duties of every template on the line are wanted.
    const wanted = ({ lineId, templateId }: Duty) => same(lineId, line_id) && (!departurekind_id || same(templateId, departurekind_id))
    const duties = dutiesBetween(timeOf(data.begin_time), timeOf(data.end_time), wanted)
    return { items: duties.sort((a, b) => a.task - b.task).map(dutyRecord) }
  },
  get_driver_day_dispatch: ({ data, head }) => ({
    items: dutiesBetween(timeOf(data.begin_time), timeOf(data.end_time), ({ driverId }) => same(driverId, head.driver_id)).map(dutyRecord),
  }),

  save_line_scheme({ data }) {
    const day = dayStart(timeOf(data.begin_time))
    // Today still passes. The test is negated because NaN fails any comparison, so a day that
    // comes out as NaN is refused too.
    if (!(day >= dayStart(Date.now()))) throw new Refusal('不可操作过去数据')
    // A bad entry throws here, before any duty has been removed or added.
    const come = ((data.insert_list ?? []) as Record<string, unknown>[]).map(newDuty)
    // A pair is matched by line, vehicle and driver but not by task, so one pair can take away
    // several duties of that day.
    const gone = ((data.delete_list ?? []) as Record<string, unknown>[]).flatMap((pair) =>
      dutiesBetween(
        day,
        day,
        ({ lineId, vehicleId, driverId }) =>
          same(lineId, data.line_id) && same(vehicleId, pair.i_vehicleId) && same(driverId, pair.i_driverId),
      ),
    )
    if (data.delete_list && !gone.length) throw new Refusal('该排班已不存在')
    // What goes was picked before anything is added, so a new duty for the same vehicle and driver
    // is not taken out again.
    gone.forEach(removeDuty)
    come.forEach(addDuty)
    return { describle: come.length ? '保存成功' : '删除成功' }
  },
}
