import { expect, test } from 'vitest'
import { inRange, readPosition } from './position'

test.each([
  ['28.1,115.5', { lat: 28.1, lng: 115.5 }],
  ['28.1,115.5,90', { lat: 28.1, lng: 115.5, azimuth: 90 }],
  ['28.1, 115.5,0,12,more', { lat: 28.1, lng: 115.5, azimuth: 0 }],
  ['28.1,115.5,', { lat: 28.1, lng: 115.5 }],
  ['-33.9,-70.7,x', { lat: -33.9, lng: -70.7 }],
  ...['', '28.1', '28.1,', ',115.5', 'null,null', 'undefined', '115.5,28.1'].map((text) => [text, undefined] as const),
])('the phone app says %j', (text, position) => expect(readPosition(text)).toEqual(position))

test('whole metres decide who is in range', () => {
  expect([99.4, 99.5, 100, Number.NaN].map((metres) => inRange(metres, '100'))).toEqual([true, false, false, false])
})
