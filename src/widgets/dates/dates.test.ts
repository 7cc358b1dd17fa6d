import { describe, expect, test, vi } from 'vitest'
import { wheelOf } from './minute-wheel'
import { type Choosable, daysOf, isChoosable, monthTitle, stepMonth, tapDay } from './month-page'
import { useDays } from './use-days'

test('months step over the ends of years and begin their weeks on Monday', () => {
  expect(monthTitle(stepMonth({ year: 2024, month: 1 }, -1))).toBe('2023年12月')
  expect(monthTitle(stepMonth({ year: 2024, month: 12 }, 1))).toBe('2025年1月')
  const { gaps, days } = daysOf({ year: 2024, month: 9 })
  expect([gaps, days.length, days[0]]).toEqual([6, 30, '2024-09-01'])
})

const now = new Date(2024, 2, 10, 12)
test.each<[Choosable, string[]]>([
  ['toToday', ['2024-02-29', '2024-03-10']],
  ['toMonthEnd', ['2024-02-29', '2024-03-10', '2024-03-31']],
  ['fromToday', ['2024-03-10', '2024-03-31', '2024-04-01']],
  ['everyDay', ['2024-02-29', '2024-03-10', '2024-03-31', '2024-04-01']],
])('on 10 March %s offers %j', (rule, offered) => {
  const days = ['2024-02-29', '2024-03-10', '2024-03-31', '2024-04-01']
  expect(days.filter((day) => isChoosable(rule, day, now))).toEqual(offered)
})

describe('taps on days, at most three at once', () => {
  test.each<[string, string[], string[], boolean]>([
    ['one tap is a day', ['2024-03-05'], ['2024-03-05', '2024-03-05'], false],
    ['the second completes the range', ['2024-02-28', '2024-03-01'], ['2024-02-28', '2024-03-01'], false],
    ['an earlier day begins anew', ['2024-03-05', '2024-03-02', '2024-03-04'], ['2024-03-02', '2024-03-04'], false],
    ['a longer range stays on its first day', ['2024-03-05', '2024-03-08'], ['2024-03-05', '2024-03-05'], true],
    ['and the next tap begins anew', ['2024-03-05', '2024-03-08', '2024-03-06'], ['2024-03-06', '2024-03-06'], false],
    ['a third tap begins anew', ['2024-03-05', '2024-03-06', '2024-03-07'], ['2024-03-07', '2024-03-07'], false],
  ])('%s', (_name, taps, range, tooLong) => {
    let choice = { start: '2024-03-03', end: '2024-03-10', begun: false, tooLong: false }
    for (const day of taps) choice = tapDay(choice, choice.begun, day, 3)
    expect([choice.start, choice.end, choice.tooLong]).toEqual([...range, tooLong])
  })
})

test.each([
  ['the month’s last day when it has fewer', [2024, 2, 31, 8, 30], '2024 02 29 08 30', 29],
  ['not before the first moment', [2022, 1, 1, 0, 0], '2022 02 01 09 15', 28],
  ['not after the last one', [2030, 5, 5, 5, 5], '2030 02 01 00 00', 1],
  ['to the second, where seconds are wanted', [2022, 2, 1, 9, 15, 7], '2022 02 01 09 15 07', 28],
])('a wheel stands %s', (_name, wanted, stands, days) => {
  const { values, columns } = wheelOf(wanted, new Date(2022, 1, 1, 9, 15), new Date(2030, 1, 1))
  expect(values.join(' ')).toBe(stands)
  expect(columns[2]).toHaveLength(days)
})

test('overnight the days of a list move on, unless somebody chose them', () => {
  vi.setSystemTime(new Date(2024, 2, 10, 22))
  const [one, other] = [useDays(-7), useDays(-7)]
  other.days.value = ['2024-03-03', '2024-03-10']
  vi.setSystemTime(new Date(2024, 2, 11, 6))
  for (const { moveOn } of [one, other]) moveOn()
  vi.useRealTimers()
  expect([one.days.value, other.days.value]).toEqual([
    ['2024-03-04', '2024-03-11'],
    ['2024-03-03', '2024-03-10'],
  ])
})
