import type { LineVehicleEntry } from '@/clients/dispatch/line-monitor'
import type { Id } from '@/clients/dispatch/records'
import type { LiveVehicleMessage } from '@/clients/host/handlers'
import type { Edition } from '@/clients/runtime-config'
import type { TagKind } from '../display-switches'

/** A vehicle of the line with what the phone app last heard of it. */
export interface StripVehicle extends LineVehicleEntry {
  showonLine: Id
  Operate: Id
  /** None: the phone app doesn't know it. */
  record: LiveVehicleMessage | undefined
}

/** A vehicle that the phone app doesn't know counts as online and in service. */
export function withLiveStates(vehicles: readonly LineVehicleEntry[], records: readonly LiveVehicleMessage[]): StripVehicle[] {
  const byId = new Map(records.map((record) => [String(record.id), record]))
  return vehicles.map((vehicle) => {
    const record = byId.get(String(vehicle.vid))
    return { ...vehicle, showonLine: record?.online ?? '1', Operate: record?.VehicleState ?? '0', record }
  })
}

/** The first test that holds, of those whose kind is shown, names a vehicle's kind. */
type Tests = [kind: TagKind, holds: (vehicle: StripVehicle) => boolean][]

const operates = ({ Operate }: StripVehicle) => Number(Operate) === 0
const isOnline = ({ showonLine }: StripVehicle) => String(showonLine) === '1'
const says = (code: string) => (vehicle: StripVehicle) => String(vehicle.on) === code

const byService: Tests = [
  ['operating', says('2')],
  ['idle', says('3')],
  ['offline', says('0')],
]
const inService: Tests = [
  ['operating', (vehicle) => operates(vehicle) && isOnline(vehicle)],
  ['offline', (vehicle) => operates(vehicle) && !isOnline(vehicle)],
]
const byPhone: Tests = [...inService, ['idle', (vehicle) => !operates(vehicle)]]
/** Managers don't look after vehicles in these states. */
const OUT_OF_SIGHT = [0, 4, 6, 13, 14]
const idleForManagers: Tests[number] = ['idle', ({ Operate }) => !OUT_OF_SIGHT.includes(Number(Operate))]

const KINDS: Record<Edition, Record<'atStart' | 'onWay', Tests>> = {
  enterprise: { atStart: byService, onWay: byService },
  manager: {
    atStart: [...inService, idleForManagers],
    onWay: [['offline', ({ showonLine }) => String(showonLine) === '0'], ['operating', operates], idleForManagers],
  },
  dispatch: { atStart: byPhone, onWay: byPhone },
}

/** Whether a vehicle has a place among those that wait at the start: in all editions as the phone app sees it. */
function waits({ showonLine, Operate }: StripVehicle, shown: ReadonlySet<TagKind>): boolean {
  if (Number(Operate) !== 0) return shown.has('idle')
  return shown.has(Number(showonLine) === 0 ? 'offline' : 'operating')
}

const PREFIX: Record<TagKind, string> = { offline: '离：', operating: '', idle: '非：' }
const MOST_AT_START = 3

/** Pixels of a page 375 px wide. */
export const COLUMN = 60
/** A tag begins so far before the vehicle's place: its pole stands right there. */
const POLE = 5
const GAP = 4
/** Higher up there is no room: from there on tags lie over each other. */
const MOST_LANES = 8

export interface VehicleTag {
  vehicle: StripVehicle
  kind: TagKind
  text: string
  left: number
  /** Its height above the line, from 0. */
  lane: number
}

/** The tags of a direction's vehicles. Those that would cover each other stand above each other. */
export function vehicleTags(
  vehicles: readonly StripVehicle[],
  shown: ReadonlySet<TagKind>,
  edition: Edition,
  widthOf: (text: string) => number,
): VehicleTag[] {
  const tags: VehicleTag[] = []
  const add = (vehicle: StripVehicle, tests: Tests, at: number, lane: number) => {
    const kind = tests.find(([one, holds]) => shown.has(one) && holds(vehicle))?.[0]
    if (kind) tags.push({ vehicle, kind, text: PREFIX[kind] + (vehicle.vcode ?? ''), left: COLUMN * at - POLE, lane })
  }
  const { atStart, onWay } = KINDS[edition]
  const waiting = vehicles.filter((vehicle) => Number(vehicle.idx) === 0 && waits(vehicle, shown)).slice(0, MOST_AT_START)
  waiting.forEach((vehicle, i) => void add(vehicle, atStart, 0, waiting.length - 1 - i))
  const startEnd = Math.max(0, ...tags.map(({ left, text }) => left + widthOf(text) + GAP))

  const first = tags.length
  for (const vehicle of vehicles) if (Number(vehicle.idx) > 0) add(vehicle, onWay, Number(vehicle.idx) + (Number(vehicle.rat) || 0), 0)
  // From the end of the line: so no tag covers the pole of the one above it.
  const lanes: number[] = Array.from({ length: MOST_LANES }, () => Number.POSITIVE_INFINITY)
  for (const tag of tags.slice(first).sort((a, b) => b.left - a.left)) {
    const end = tag.left + widthOf(tag.text) + GAP
    const free = lanes.findIndex((begin, lane) => end <= begin && (lane >= waiting.length || tag.left >= startEnd))
    tag.lane = free < 0 ? lanes.indexOf(Math.max(...lanes)) : free
    lanes[tag.lane] = tag.left
  }
  return tags
}
