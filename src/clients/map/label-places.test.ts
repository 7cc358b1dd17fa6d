import { expect, test } from 'vitest'
import { type Marked, NEAR, placesOfLabels } from './label-places'

const view = [375, 400] as const
const car = (x: number, y: number, rest: Partial<Marked> = {}): Marked => ({ corner: [x, y], icon: [20, 20], label: [80, 40], ...rest })
const sides = (...marks: Marked[]) =>
  placesOfLabels(marks, view).map((place) => place && `${place.x},${place.y}${place.away > NEAR ? ' off' : ''}`)

test('a label stands right of its icon, or where the view and the others leave room', () => {
  expect(sides(car(100, 100))).toEqual(['1,0'])
  expect(sides(car(340, 100))).toEqual(['-1,0'])
  expect(sides(car(-30, 100))).toEqual(['-1,0']) // beyond the edge: nor does it hang into the view
  expect(sides(car(100, 100), car(130, 100))).toEqual(['-1,0', '1,0'])
  // Four in one place: none can be read but those that move off.
  expect(new Set(sides(...[0, 1, 2, 3].map((i) => car(150 + i, 200)))).size).toBe(4)
})

test('a small label stays away where it would cover something, and comes back with the room', () => {
  const stops = Array.from({ length: 9 }, (_, i) => car(20 + 12 * i, 200, { icon: [10, 10], label: [60, 16], room: 'beside' }))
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

test('labels touch nothing, but for those that have to show', () => {
  const cars = Array.from({ length: 60 }, (_, i) => car((i * 7919) % 360, (i * 104_729) % 390))
  const boxes = (marks: Marked[]) =>
    placesOfLabels(marks, view).map((place, i) => {
      const { corner, icon, label = [0, 0] } = marks[i] as Marked
      if (!place) return undefined
      const begin = (axis: 0 | 1, side: number) =>
        side
          ? corner[axis] + (side > 0 ? icon[axis] + place.away : -place.away - label[axis])
          : corner[axis] + (icon[axis] - label[axis]) / 2
      const [left, top] = [begin(0, place.x) + place.slide, begin(1, place.y)]
      return { left, top, right: left + label[0], bottom: top + label[1] }
    })
  const touch = (a: NonNullable<ReturnType<typeof boxes>[number]>, b: typeof a) =>
    a.left <= b.right && b.left <= a.right && a.top <= b.bottom && b.top <= a.bottom
  const placed = boxes(cars)
  const labels = placed.filter((box) => box !== undefined)
  expect(labels.length).toBeGreaterThan(3)
  for (const [i, label] of labels.entries()) {
    expect(labels.slice(i + 1).filter((other) => touch(label, other))).toEqual([])
    const icons = cars.map(({ corner: [left, top] }) => ({ left, top, right: left + 20, bottom: top + 20 }))
    expect(icons.filter((icon) => touch(label, icon))).toEqual([])
  }
  const hidden = placed.indexOf(undefined)
  const [first] = boxes([{ ...(cars[hidden] as Marked), room: 'any' }, ...cars.filter((_, i) => i !== hidden)])
  expect(first).toBeTruthy()
})

test('a long name by the edge of the view moves aside until all of it shows', () => {
  const [place] = placesOfLabels([car(60, 100, { label: [320, 20], room: 'any' })], view)
  expect(place).toMatchObject({ x: 0, y: 1, slide: 92 })
})
