import { expect, test } from 'vitest'
import { getMonthList, getOtherMonth } from './month-grid'

test.each([
  // [month, days of the month before, of the next one, first day, last day]
  [2024, 3, 4, 7, '2024-2-26', '2024-4-7'],
  [2021, 2, 0, 7, '2021-2-1', '2021-3-7'],
  [2016, 2, 0, 6, '2016-2-1', '2016-3-6'],
  [2026, 2, 6, 1, '2026-1-26', '2026-3-1'],
  [2024, 12, 6, 5, '2024-11-25', '2025-1-5'],
])('%i-%i fills whole weeks with its neighbours', (year, month, before, after, first, last) => {
  const cells = getMonthList(new Date(year, month - 1, 15), '2024-04-01')
  expect(cells.length % 7).toBe(0)
  expect(cells.filter(({ otherMonth }) => otherMonth === 'preMonth')).toHaveLength(before)
  expect(cells.filter(({ otherMonth }) => otherMonth === 'nextMonth')).toHaveLength(after)
  expect([cells[0]?.date, cells.at(-1)?.date]).toEqual([first, last])
  // Today among the days of the next month isn't marked.
  expect(cells.some(({ isToday }) => isToday)).toBe(false)
})

test('a day that the other month doesn’t have becomes its last one', () => {
  const text = (date: Date) => date.toLocaleDateString('sv')
  expect(text(getOtherMonth(new Date(2024, 2, 31), 'preMonth'))).toBe('2024-02-29')
  expect(text(getOtherMonth(new Date(2023, 0, 30)))).toBe('2023-02-28')
  expect(text(getOtherMonth(new Date(2024, 0, 5), 'preMonth'))).toBe('2023-12-05')
})
