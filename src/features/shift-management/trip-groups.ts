import type { DispatchTripRecord } from '@/clients/dispatch/records'
import type { TreeNode } from '@/widgets/tree/tree-index'
import { storedShiftSetting } from './display-setting'

type Trips = readonly DispatchTripRecord[]

/** Trips are grouped 1 by line, 2 by line and direction, 3 by line and task number, 4 by all three. */
export type ShiftGroupMode = 1 | 2 | 3 | 4
const MODES: Record<string, ShiftGroupMode> = { 'true true true': 4, 'true true false': 2, 'true false true': 3 }

export function shiftGroupMode(): ShiftGroupMode {
  const setting = storedShiftSetting()
  return setting ? (MODES[setting.vehicleListShow.map(({ shows }) => !!shows).join(' ')] ?? 1) : 2
}

export interface TripGroup {
  task?: DispatchTripRecord['i_Taskid']
  /** None for a direction that has no name. */
  label: '上行' | '下行' | ''
  trips: Trips
}
export interface LineTripGroup {
  Linename: string
  groups: TripGroup[]
}

/** Whose trips they are: those of chosen vehicles, of chosen lines or of one driver. */
export type TripsOf = 'vehicles' | 'driver' | { lines: readonly TreeNode[] }

const LABELS = ['', '上行', '下行'] as const
const labelOf = (trip: DispatchTripRecord | undefined) => LABELS[Number(trip?.UpdownType)] ?? ''

/** Task numbers are whole numbers from 0 up. Trips with any other make one task more, and those of odd directions one direction. */
const LAST = 2 ** 40
const taskOf = ({ i_Taskid }: DispatchTripRecord) => (/^\d+$/.test(String(i_Taskid)) ? Number(i_Taskid) : LAST)
const directionOf = (trip: DispatchTripRecord) => LABELS.indexOf(labelOf(trip)) || 3
/** A driver's trips that don't go up go down. */
const upOrDown = (trip: DispatchTripRecord) => Math.min(directionOf(trip), 2)

/** Trips with the same key, in their order; the keys in order of appearance. */
function split<Key>(trips: Trips, keyOf: (trip: DispatchTripRecord) => Key): Map<Key, DispatchTripRecord[]> {
  const groups = new Map<Key, DispatchTripRecord[]>()
  for (const trip of trips) {
    const key = keyOf(trip)
    const group = groups.get(key)
    if (group) group.push(trip)
    else groups.set(key, [trip])
  }
  return groups
}

function byDirection(trips: Trips, of: TripsOf): TripGroup[] {
  const ways = split(trips, of === 'driver' ? upOrDown : directionOf)
  const groups = [1, 2, 3].map((way) => ({ label: LABELS[way] ?? '', trips: ways.get(way) ?? [] }))
  // A dispatcher's line shows both directions, also without trips.
  return groups.filter((group, at) => group.trips.length || (at < 2 && of !== 'driver'))
}

function byTask(trips: Trips, of: TripsOf, withDirection: boolean): TripGroup[] {
  const wayOf = of === 'driver' ? upOrDown : directionOf
  const groups = [...split(trips, (trip) => taskOf(trip) * 4 + (withDirection ? wayOf(trip) : 0))]
  // Those of chosen vehicles stay as they appear.
  groups.sort(([a], [b]) => (of === 'vehicles' ? 0 : a - b))
  return groups.map(([, own]) => ({ task: own[0]?.i_Taskid, label: withDirection ? labelOf(own[0]) : '', trips: own }))
}

export function groupTrips(trips: Trips, mode: ShiftGroupMode, of: TripsOf): LineTripGroup[] {
  const byLine = split(trips, ({ LineId }) => String(LineId))
  const lines: [name: string, trips: Trips][] =
    typeof of === 'object'
      ? of.lines.map(({ id, name = '' }) => [name, byLine.get(String(id)) ?? []])
      : [...byLine.values()].map((own) => [own[0]?.Linename ?? '', own])
  const groupsOf = (own: Trips): TripGroup[] => {
    if (mode === 1) return [{ label: '', trips: own }]
    return mode === 2 ? byDirection(own, of) : byTask(own, of, mode === 4)
  }
  return lines.map(([Linename, own]) => ({ Linename, groups: groupsOf(own) }))
}
