import { expect, test } from 'vitest'
import { cellAt, tagAt } from './board-places'

/** "-" leads on to the right, "|" down. */
const bars = (stations: number) =>
  Array.from({ length: stations }, (_, i) => {
    const { isLine, isDow } = cellAt(i, stations)
    return `${isLine ? '-' : ''}${isDow ? '|' : ''}` || '.'
  }).join(' ')

test.each([
  [1, '.'],
  [5, '- - - - .'],
  [8, '- - - - | . - -'],
  [10, '- - - - | . - - - -'],
  [12, '- - - - | . - - - -| - .'],
])('%i stations are joined in their order', (stations, expected) => expect(bars(stations)).toBe(expected))

test.each([
  [1, 0.5, { columns: 1.5, top: 15, mirrored: false }],
  [4, 0, { columns: 4.3, top: 15, mirrored: false }],
  [4, 0.5, { columns: 4.3, top: 50, mirrored: false }],
  [7, 0.5, { columns: 1.5, top: 85, mirrored: true }],
  [10, 0, undefined],
  [Number.NaN, 0, undefined],
])('past station %s and %s of the way', (index, part, place) => expect(tagAt(index, part, 10)).toEqual(place))
