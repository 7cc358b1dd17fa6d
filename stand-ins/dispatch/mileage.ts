/*
 * Sums the trips that have left into mileage rows, one for each vehicle or, with type 1, for each
 * vehicle and day. Both handlers use rows, which filters, groups, totals and cuts out a page. Sums
 * are kept in whole metres and turned into kilometres at the end, which avoids drift from adding
 * fractions.
 */
import type { Answers } from '../answers.ts'
import { lineById } from '../company/lines.ts'
import { driverById } from '../company/people.ts'
import { dayStart, endedAt, hasLeft, momentText, startedAt, type Trip, timeOf, tripsBetween } from '../company/trips.ts'
import { vehicleById } from '../company/vehicles.ts'

const DAY = 86_400_000
/**
 * Dropping empty parts makes a missing list a set of size 0, which rows reads as no restriction.
 */
const idsOf = (text: unknown) =>
  new Set(
    String(text ?? '')
      .split(',')
      .filter(Boolean),
  )
/**
 * Rounds to two decimals: 12,345 m becomes 1235 and then 12.35.
 */
const kilometres = (metres: number) => Math.round(metres / 10) / 100

/** What one vehicle drove: in a whole period, or on one day of it. */
function rowOf(trips: Trip[], byDay: boolean) {
  // Groups are never empty, as rows creates one only with its first trip. Start and end times rely
  // on the trips being in time order.
  const [first, last] = [trips[0] as Trip, trips.at(-1) as Trip]
  const vehicle = vehicleById(first.vehicleId)
  // For 12 km of trips this is 12,000 m, idle is 480 m and the total 12.48 km.
  const driven = Math.round(trips.reduce((sum, trip) => sum + trip.kilometres * 1000, 0))
  // To the depot and back, and for charging.
  const idle = Math.round(driven * 0.04)
  return {
    vehicle_id: first.vehicleId,
    vehicle_group: lineById(first.lineId)?.name ?? '',
    vehicle_name: vehicle?.selfNumber ?? '',
    vehicle_code: vehicle?.plate ?? '',
    total_mileage: kilometres(driven + idle),
    operation_mileage: String(kilometres(driven)),
    no_operation_mileage: kilometres(idle),
    begin_time: momentText(startedAt(first)),
    end_time: momentText(endedAt(last)),
    ...(byDay && { date: momentText(first.departs).slice(0, 10), driver_name: driverById(first.driverId)?.name }),
  }
}

function rows(data: Record<string, unknown>) {
  // The period is widened to whole days, up to the last millisecond of the end day.
  const [from, to] = [dayStart(timeOf(data.begin_time)), dayStart(timeOf(data.end_time)) + DAY - 1]
  const [vehicles, drivers, byDay] = [idsOf(data.vehicle_ids), idsOf(data.driver_ids), Number(data.type) === 1]
  const wanted = (trip: Trip) =>
    hasLeft(trip) && (!vehicles.size || vehicles.has(String(trip.vehicleId))) && (!drivers.size || drivers.has(String(trip.driverId)))
  const groups = new Map<string, Trip[]>()
  // With neither vehicles nor drivers asked for, nothing is searched and the answer is empty.
  for (const trip of vehicles.size || drivers.size ? tripsBetween(from, to, wanted) : []) {
    const key = `${trip.vehicleId}${byDay ? dayStart(trip.departs) : ''}`
    groups.set(key, [...(groups.get(key) ?? []), trip])
  }
  const all = [...groups.values()].map((trips) => rowOf(trips, byDay))
  const [size, at] = [Number(data.pagesize) || 15, Number(data.pageindex) || 1]
  // The total covers all rows, not just this page, and adds the rounded figures so that it agrees
  // with them.
  return {
    page: all.slice((at - 1) * size, at * size),
    total_mileage: kilometres(all.reduce((sum, row) => sum + Math.round(row.total_mileage * 1000), 0)),
  }
}

/** Mileage by vehicle, day and driver, as the trips have it. */
export const mileage: Answers = {
  get_vehicle_mileage_detail({ data }) {
    const { page: list, total_mileage } = rows(data)
    return { list, total_mileage }
  },
  get_vehicle_mileage: ({ data }) => ({ items: rows(data).page }),
}
