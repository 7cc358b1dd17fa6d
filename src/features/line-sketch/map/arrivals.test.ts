import { expect, test } from 'vitest'
import { arrivalText } from './arrivals'

test.each([
  [499, undefined, '即将到站'],
  ['500', undefined, '约2分钟'],
  [1000, undefined, '约3分钟'],
  [2000, undefined, '约6分钟'],
  [1000, 60, '约1分钟'],
  [null, undefined, '--'],
])('%s metres at %s km/h: %s', (metres, kmh, text) => expect(arrivalText(metres, kmh)).toBe(text))
