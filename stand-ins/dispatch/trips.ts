/*
 * Looks up trips and adds, corrects, stops or hands them to another vehicle. Most requests are
 * first narrowed to a period and a set of ids; the trips found are then changed, and note records
 * each change with the name of the person. Two lists in memory, one of changes and one of messages
 * to vehicles, are filled from the front and read back by answers of their own. The exported
 * functions let other modules stop trips and log messages through the same lists.
 */
import { type Answers, Refusal } from '../answers.ts'
import { type Direction, lineById, stations, stationsOf } from '../company/lines.ts'
import { driverById } from '../company/people.ts'
import {
  addTrip,
  dayStart,
  endedAt,
  hasLeft,
  isOfKind,
  momentText,
  replaceVehicle,
  startedAt,
  type Trip,
  timeOf,
  tripById,
  tripRecord,
  tripsBetween,
} from '../company/trips.ts'
import { vehicleById } from '../company/vehicles.ts'

const DAY = 86_400_000
/**
 * Both the Western and the Chinese comma separate ids. A missing text gives one empty id, not an
 * empty list.
 */
const idsOf = (text: unknown) => String(text ?? '').split(/[,，]/)

/** A period as screens write it: up to a later day is without that day, no end or the same day is a whole one. */
function period({ begin_time, end_time }: { begin_time?: unknown; end_time?: unknown }): [from: number, to: number] {
  const [from, to] = [timeOf(begin_time), timeOf(end_time || begin_time)]
  if (Number.isNaN(from)) throw new Refusal('请选择时间')
  // A colon shows that the end has a clock time, and it is then used as it stands. Otherwise the
  // end is a date: from the 1st to the 3rd stops one millisecond before the 3rd, and from the 1st
  // to the 1st at the last millisecond of the 1st.
  if (String(end_time || '').includes(':')) return [from, to]
  return [from, (to > from ? to : dayStart(from) + DAY) - 1]
}

/** Trips are asked for by their vehicles, lines, driver or own ids. */
function tripsWanted(data: Record<string, unknown>): Trip[] {
  // The first of these fields that is given decides alone: with both vehicle_list and driver_id,
  // the driver is ignored. With none of them only an empty id is looked for, so no trip matches.
  const [field, key] = (
    [
      ['vehicle_list', 'vehicleId'],
      ['line_list', 'lineId'],
      ['driver_id', 'driverId'],
      ['dispatch_list', 'id'],
    ] as const
  ).find(([name]) => data[name] != null) ?? ['', 'id']
  const ids = new Set(idsOf(data[field]))
  return tripsBetween(...period(data), (trip) => ids.has(String(trip[key])))
}

/** Who changed which trip, and how. */
const changes: { id: number; c_modifier: string; ModiDate: string; LineName: string; i_taskid: string; Modify_Info: string }[] = []

/**
 * Call this after the trip has been changed, because the line's name and the task are copied into
 * the entry at once. The trip also keeps the person as its operator, or an empty text if nobody is
 * known.
 */
function note(trip: Trip, who: string | undefined, what: string): void {
  trip.operator = who ?? ''
  const { name: LineName = '' } = lineById(trip.lineId) ?? {}
  changes.unshift({
    id: trip.id,
    c_modifier: trip.operator,
    ModiDate: momentText(Date.now()),
    LineName,
    i_taskid: `${trip.task}`,
    Modify_Info: what,
  })
}

/**
 * A stopped trip is only flagged, not removed. get_stop_work_info and replace_vehicle pass over it
 * because of that flag.
 */
export function stopTrips(trips: readonly Trip[], who: string | undefined): void {
  for (const trip of trips) {
    trip.stopped = true
    note(trip, who, '停班')
  }
}

const wantedTrip = (id: unknown): Trip => {
  const trip = tripById(id)
  if (!trip) throw new Refusal('没有这个班次')
  return trip
}

const stationName = (id: unknown) => stations.find((station) => String(station.id) === String(id))?.name

/** A trip's fields as the form writes them; an id of 0 leaves the station as it was. */
function written(data: Record<string, unknown>) {
  const { id: lineId } = lineById(data.line_id) ?? {}
  const { id: vehicleId } = vehicleById(data.vehicle_id) ?? {}
  if (!lineId) throw new Refusal('请选择线路')
  if (!vehicleId) throw new Refusal('请选择车辆')
  const [departs, arrives] = [timeOf(data.dispatch_start_time), timeOf(data.dispatch_end_time)]
  // Equal times are refused, and so is a time that comes out as NaN, since it fails the
  // comparison.
  if (!(arrives > departs)) throw new Refusal('到达时间必须晚于发车时间')
  const [from, to] = [stationName(data.start_station_id), stationName(data.end_station_id)]
  // The direction follows from the start station. Like the station names and the kilometres, it is
  // put in only when it has a value, so that Object.assign leaves the trip's old one alone. The
  // fields started and ended are always put in, so an empty one clears what the trip had.
  const direction = stations.find((station) => String(station.id) === String(data.start_station_id))?.direction
  return {
    ...{ lineId, vehicleId, driverId: Number(data.driver_id) || 0, task: Number(data.task_id) || 0, departs, arrives },
    ...{ started: timeOf(data.true_start_time) || undefined, ended: timeOf(data.true_end_time) || undefined },
    ...{ ...(from && { from }), ...(to && { to }), ...(direction && { direction: direction as Direction }) },
    ...(Number(data.dispatch_odometer) && { kilometres: Number(data.dispatch_odometer) }),
    remark: String(data.bz_text ?? ''),
  }
}

/** What vehicles were told, newest first. */
const messages: { vehicleId: string; at: number; text: string }[] = []
/**
 * The Set gives a vehicle named twice a single entry. Ids stay text here, and get_send_record_info
 * compares them as text.
 */
export function noteMessage(vehicleIds: unknown, text: string): void {
  for (const vehicleId of new Set(idsOf(vehicleIds))) messages.unshift({ vehicleId, at: Date.now(), text })
}

/** A vehicle's way past the stations of a trip, as far as it has come. */
function crossings(trip: Trip) {
  const stops = stationsOf(trip.lineId, trip.direction)
  // The 1 keeps the division below valid when there are no stations or the last one lies at 0.
  const length = stops.at(-1)?.at || 1
  // Milliseconds per metre, as if the vehicle drove evenly: 60 minutes over 12000 metres give 300,
  // so a station at 3000 metres is reached after 900000 ms, or 15 minutes.
  const pace = (endedAt(trip) - startedAt(trip)) / length
  return stops.flatMap(({ name, at }, i) => {
    const reached = startedAt(trip) + at * pace
    // Stations still ahead are dropped, so a trip under way shows only its first part.
    if (reached > Date.now()) return []
    return {
      veh_no_code: vehicleById(trip.vehicleId)?.plate ?? '',
      lname: lineById(trip.lineId)?.name ?? '',
      LineTypeName: trip.direction === 1 ? '上行' : '下行',
      name,
      edate: momentText(reached),
      odate: momentText(reached + 20_000),
      stoptime: '20',
      runtime: `${Math.round(((at - (stops[i - 1]?.at ?? 0)) * pace) / 1000)}`,
      mileage: (at / 1000).toFixed(2),
    }
  })
}

/** Trips: looked up, added, corrected, stopped, given to another vehicle. */
export const trips: Answers = {
  get_dispatch_info: ({ data }) => ({ describle: '查询成功', items: tripsWanted(data).map((trip) => tripRecord(trip)) }),
  get_dispatch_info_erp: ({ data }) => ({
    list: tripsWanted(data)
      .filter((trip) => isOfKind(trip, data.type))
      .map((trip) => tripRecord(trip)),
  }),
  add_dispatch_info({ data, person }) {
    // A bad form is refused by written before addTrip runs, so nothing is added or noted then.
    note(addTrip(written(data)), person?.name, '添加班次')
    return { describle: '添加成功' }
  },
  modify_dispatch_info({ data, person }) {
    const trip = wantedTrip(data.id)
    // The form is read completely before the first field is assigned, so a refusal leaves the trip
    // untouched.
    Object.assign(trip, written(data))
    note(trip, person?.name, '修改班次')
    return { describle: '修改成功' }
  },
  sys_recalculation({ data }) {
    for (const id of idsOf(data.id)) wantedTrip(id)
    return { describle: '操作成功' }
  },

  get_stop_work_info: ({ data }) => {
    const from = timeOf(data.key_time)
    // The search runs from the key time to the end of that same day.
    const own = tripsBetween(from, dayStart(from) + DAY - 1, (trip) => String(trip.vehicleId) === String(data.vehicle_id) && !trip.stopped)
    return { items: own.filter((trip) => !hasLeft(trip)).map((trip) => tripRecord(trip)) }
  },
  stop_work_batch({ data, person }) {
    // Every id is resolved before the first trip is stopped, so one unknown id refuses the whole
    // batch without changing anything.
    stopTrips(idsOf(data.dispatch_ids).map(wantedTrip), person?.name)
    return { describle: '停班成功' }
  },
  replace_vehicle({ data, person }) {
    const next = vehicleById(data.new_vehicle_id)
    if (!next) throw new Refusal('请选择新车辆')
    const found = tripsBetween(...period(data), (trip) => String(trip.vehicleId) === String(data.old_vehicle_id) && !trip.stopped)
    if (!found.length) throw new Refusal('该时间段没有班次')
    // The driver named in the request comes first. If none is found, or that person has no driver
    // id, the new vehicle's own driver takes over.
    replaceVehicle(found, next.id, driverById(data.i_driver_id)?.driverId ?? next.driverId)
    for (const trip of found) note(trip, person?.name, `更换车辆为${next.plate}`)
    return { describle: '更换成功' }
  },

  get_station_crossing_info: ({ data }) => {
    const own = tripsBetween(...period(data), (trip) => String(trip.vehicleId) === String(data.vehicle_id))
    // A page_size that is missing, 0 or no number becomes undefined, and slice then returns
    // everything.
    return { items: own.flatMap(crossings).slice(0, Number(data.page_size) || undefined) }
  },
  get_dispatch_record_modify: ({ data }) => ({ items: changes.filter(({ id }) => String(id) === String(data.id)) }),
  get_send_record_info: ({ data }) => {
    const [from, to] = period(data)
    const sent = messages.filter(({ vehicleId, at }) => vehicleId === String(data.vehicle_id) && at >= from && at <= to)
    return {
      items: sent.map(({ vehicleId, at, text }) => ({
        VEH_NO_CODE: vehicleById(vehicleId)?.plate ?? '',
        I_SMSSRTYPE: '发送成功',
        DT_SMSSRDATETIME: momentText(at),
        C_SMSSRNR: text,
      })),
    }
  },
}
