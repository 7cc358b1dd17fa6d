import { expect, test } from 'vitest'
import { inRange, type Position, readPosition } from './position'

test.each<[said: string, position?: Position]>([
  ['28.1,115.5', { lat: 28.1, lng: 115.5 }],
  ['28.1,115.5,90', { lat: 28.1, lng: 115.5, azimuth: 90 }],
  ['28.1, 115.5,0,12,more', { lat: 28.1, lng: 115.5, azimuth: 0 }],
  ['28.1,115.5,', { lat: 28.1, lng: 115.5 }],
  ['-33.9,-70.7,x', { lat: -33.9, lng: -70.7 }],
  [''],
  ['28.1'],
  ['28.1,'],
  [',115.5'],
  ['null,null'],
  ['115.5,28.1'],
])('the phone app says %j', (said, position) => expect(readPosition(said)).toEqual(position))

test('whole metres decide who is in range', () => {
  expect([99.4, 99.5, 100, Number.NaN].map((metres) => inRange(metres, '100'))).toEqual([true, false, false, false])
})
