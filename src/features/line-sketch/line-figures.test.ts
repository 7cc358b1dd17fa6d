import { expect, test } from 'vitest'
import { percent } from './line-figures'

test.each([
  [2, 3, 67],
  ['1', '8', 13],
  [57, 200, 28],
  [123, 200, 61],
  [3, 3, 100],
  [0, 5, 0],
  [4, 0, 0],
  [undefined, 3, 0],
])('%s of %s is %s percent', (part, whole, expected) => expect(percent(part, whole)).toBe(expected))
