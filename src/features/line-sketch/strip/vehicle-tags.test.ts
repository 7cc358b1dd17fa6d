import { expect, test } from 'vitest'
import type { LiveVehicleMessage } from '@/clients/host/handlers'
import type { Edition } from '@/clients/runtime-config'
import type { TagKind } from '../display-switches'
import { vehicleTags, withLiveStates } from './vehicle-tags'

const ALL: TagKind[] = ['offline', 'operating', 'idle']
const widthOf = (text: string) => 10 * text.length

interface Vehicle {
  idx?: string | number
  rat?: string | number
  on?: number | string
  online?: string
  state?: number | string
}
/** Vehicles called 1, 2, …; one without `online` is unknown to the phone app. */
function tagsOf(edition: Edition, vehicles: Vehicle[], shown = ALL) {
  const entries = vehicles.map(({ idx = '1', rat = '0', on = 2 }, i) => ({
    ...{ vid: i + 1, vcode: String(i + 1), idx: idx as string, rat: rat as string, on },
  }))
  const records = vehicles.flatMap(({ online, state = 0 }, i) => (online ? [{ id: String(i + 1), online, VehicleState: state }] : []))
  return vehicleTags(withLiveStates(entries, records as LiveVehicleMessage[]), new Set(shown), edition, widthOf)
}
const texts = (edition: Edition, vehicles: Vehicle[], shown?: TagKind[]) => tagsOf(edition, vehicles, shown).map(({ text }) => text)

const SEEN: Vehicle[] = [
  { on: 2, online: '1', state: '0' },
  { on: 3, online: '1', state: 5 },
  { on: 0, online: '0', state: 0 },
  { on: 1, online: '1', state: 4 },
  { on: '2' },
]
test.each<[Edition, 'on the way' | 'at the start', TagKind[], string[]]>([
  ['enterprise', 'on the way', ALL, ['1', '非：2', '离：3', '5']],
  ['dispatch', 'on the way', ALL, ['1', '非：2', '离：3', '非：4', '5']],
  ['manager', 'on the way', ALL, ['1', '非：2', '离：3', '5']],
  ['enterprise', 'on the way', ['offline', 'idle'], ['非：2', '离：3']],
  ['dispatch', 'on the way', ['operating'], ['1', '5']],
  // There an offline vehicle in service shows among those in service while the offline ones are hidden.
  ['manager', 'on the way', ['operating'], ['1', '3', '5']],
  ['manager', 'at the start', ['operating'], ['1', '5']],
  // The fourth has its place there but no tag.
  ['manager', 'at the start', ['idle'], ['非：2']],
  ['dispatch', 'at the start', [], []],
])('%s edition, %s, shown: %s', (edition, place, shown, expected) => {
  const vehicles = place === 'on the way' ? SEEN : SEEN.map((vehicle) => ({ ...vehicle, idx: 0 }))
  expect(texts(edition, vehicles, shown)).toEqual(expected)
})

test('a tag stands in proportion to the way driven', () => {
  const lefts = tagsOf('enterprise', [
    { idx: '3', rat: '0.5' },
    { idx: 1, rat: 0 },
    { idx: '2', rat: '' },
  ]).map(({ left }) => left)
  expect(lefts).toEqual([205, 55, 115])
})

test('of those at the start the first three stand above each other, the first on top', () => {
  const waiting = tagsOf('enterprise', Array(5).fill({ idx: '0' }))
  expect(waiting.map(({ text, lane }) => [text, lane])).toEqual([
    ['1', 2],
    ['2', 1],
    ['3', 0],
  ])
  expect(tagsOf('enterprise', [{ idx: '0', rat: '0.9' }])[0]).toMatchObject({ left: -5, lane: 0 })
})

test('no tag covers another, even with 200 vehicles on 60 stations, while there is room above', () => {
  const vehicles = Array.from({ length: 200 }, (_, i) => ({ idx: Math.floor((i * 59) / 200), rat: ((i * 7) % 10) / 10 }))
  const tags = tagsOf('dispatch', vehicles)
  expect(tags.length).toBeGreaterThan(190)
  const covered = tags.filter((tag) =>
    tags.some((other) => other !== tag && other.lane === tag.lane && other.left >= tag.left && other.left < tag.left + widthOf(tag.text)),
  )
  expect(covered).toEqual([])
  // More than fit above each other in one place stay on the strip all the same.
  expect(Math.max(...tagsOf('dispatch', Array(30).fill({ idx: 59 })).map(({ lane }) => lane))).toBe(7)
})
