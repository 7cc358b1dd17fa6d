import { expect, test } from 'vitest'
import { type Marked, placesOfLabels } from './label-places'

const view = [375, 400] as const
const car = (x: number, y: number, rest: Partial<Marked> = {}): Marked => ({ corner: [x, y], icon: [20, 20], label: [80, 40], ...rest })
const sides = (...marks: Marked[]) =>
  placesOfLabels(marks, view).map((place) => place && `${place.x},${place.y}${place.away > 4 ? ' off' : ''}`)

test('a label stands right of its icon, or where the view and the others leave room', () => {
  expect(sides(car(100, 100))).toEqual(['1,0'])
  expect(sides(car(340, 100))).toEqual(['-1,0'])
  expect(sides(car(-30, 100))).toEqual(['-1,0']) // beyond the edge: nor does it hang into the view
  expect(sides(car(100, 100), car(130, 100))).toEqual(['-1,0', '1,0'])
  // Four in one place: none can be read but those that move off.
  expect(new Set(sides(...[0, 1, 2, 3].map((i) => car(150 + i, 200)))).size).toBe(4)
})

test('a small label stays away where it would cover something, and comes back with the room', () => {
  const stops = Array.from({ length: 9 }, (_, i) => car(20 + 12 * i, 200, { icon: [10, 10], label: [60, 16], room: 'free' }))
  const shown = sides(...stops).filter(Boolean).length
  expect(shown).toBeGreaterThan(2)
  expect(shown).toBeLessThan(9)
  expect(sides(...stops.map((stop, i) => ({ ...stop, corner: [20, 20 + 40 * i] as const })))).not.toContain(undefined)
})

test('a label stays on its side while there is room, though a better one becomes free', () => {
  const [, place] = placesOfLabels([car(130, 100), car(100, 100)], view)
  expect(place?.x).toBe(-1)
  expect(placesOfLabels([car(100, 100, { place })], view)).toEqual([place])
})
