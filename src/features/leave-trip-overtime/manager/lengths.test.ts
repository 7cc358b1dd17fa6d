import { expect, test } from 'vitest'
import { daysBetween, hoursBetween, payOf } from './lengths'

test.each([
  ['2023-03-01 08:00', '2023-03-01 17:30', '9.50'],
  ['2023-03-01 22:00', '2023-03-02 02:00', '4.00'],
  ['2023-03-01 08:00', '2023-03-01 08:00', undefined],
])('from %s to %s: %s hours', (start, end, hours) => expect(hoursBetween(start, end)).toBe(hours))

test('half a cent of pay goes up', () => expect(payOf('0.50', '2.01')).toBe('1.01'))

test.each([
  ['03-01', 1, '03-01', 2, 1],
  ['03-01', 1, '03-01', 1, 0.5],
  ['03-01', 1, '03-03', 1, 2.5],
  ['03-01', 2, '03-02', 1, 1],
  ['03-01', 2, '03-03', 2, 2.5],
  ['03-01', 2, '03-01', 1, undefined],
  ['03-03', 1, '03-01', 2, undefined],
])('from %s, half %i, to %s, half %i: %s days', (from, startHalf, to, endHalf, days) =>
  expect(daysBetween({ day: `2023-${from}`, half: startHalf }, { day: `2023-${to}`, half: endHalf })).toBe(days),
)
