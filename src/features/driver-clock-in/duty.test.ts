import { expect, test } from 'vitest'
import { distanceText } from './duty'

test.each([
  [1000, '1000米内'],
  ['1001', '1.00公里内'],
  [2500, '2.50公里内'],
  [undefined, '范围内'],
])('a distance of %s reads %s', (distance, text) => expect(distanceText(distance)).toBe(text))
