import { expect, test } from 'vitest'
import { averageText, lastToSecond } from './driver-figures'

test.each([
  [[10, 12, 14], '12.0'],
  [[7.2, 7.3], '7.3'],
  [[4.3, 4.4], '4.4'],
  [[], '0.0'],
])('the average of %j reads %s', (values, text) => expect(averageText(values)).toBe(text))

test.each([
  ['AB', 'AB'],
  ['ABC', 'ACB'],
  ['ABCD', 'ADBC'],
])('%s is drawn as %s', (items, drawn) => expect(lastToSecond([...items]).join('')).toBe(drawn))
