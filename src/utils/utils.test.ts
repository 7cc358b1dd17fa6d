import { expect, test, vi } from 'vitest'
import {
  addDays,
  addMinutes,
  clockMinutesDiff,
  clockWindowState,
  dayCountInclusive,
  daysInMonth,
  formatDate,
  formatDateMinute,
  formatDateTime,
  formatTime,
  isPast,
  minutesBetween,
  monthRange,
  nowDateTime,
  parseDay,
  weekdayName,
} from './date-format'
import { formatFileSize } from './file-size-text'
import { isFormDataChanged } from './form-dirty-check'
import { directionMark, stripDirection, verticalBrackets } from './line-name-text'
import { addAmounts, fromChineseCapitals, toChineseCapitals } from './money-capitals'
import { findNodeById } from './tree-search'

const { showDialog } = vi.hoisted(() => ({ showDialog: vi.fn() }))
vi.mock('vant', () => ({ showDialog }))

const now = new Date(2024, 2, 5, 14, 5, 9)
const secondsAgo = (seconds: number) => new Date(Number(now) - 1000 * seconds)
vi.setSystemTime(now)

test.each<[actual: unknown, expected: unknown]>([
  [formatDate(now), '2024-03-05'],
  [formatDate('2024/3/5 08:00:00'), '2024-03-05'],
  [formatDate('2024-02-30'), ''],
  [formatDate(null), ''],
  [formatTime(Number(now)), '14:05:09'],
  [formatDateMinute('2024-3-5 14:05:09'), '2024-03-05 14:05'],
  [formatDateTime('2024-03-05T14:05:09.123'), '2024-03-05 14:05:09'],
  // A text that names its time zone is that moment here
  [formatDateTime('2024-03-05T08:30:00Z'), formatDateTime(Date.UTC(2024, 2, 5, 8, 30))],
  [formatDateTime('2024-03-05T08:30:00.000+08:00'), formatDateTime(Date.UTC(2024, 2, 5, 0, 30))],
  [formatDateTime('2024-03-05 20:30 -0330'), formatDateTime(Date.UTC(2024, 2, 6))],
  [nowDateTime(), '2024-03-05 14:05:09'],
  [parseDay('2024-3-5'), new Date(2024, 2, 5)],
  [parseDay('2024/3/5 00:00:00'), new Date(2024, 2, 5)],
  [parseDay('昨天'), undefined],
  [addDays('2024-12-31', 1), '2025-01-01'],
  [addMinutes('2024-12-31 23:58:30', 5), '2025-01-01 00:03:30'],
  [addDays(now, -5), '2024-02-29'],
  [addDays('2024-04-30', 1, 'plain'), '2024-5-1'],
  [daysInMonth(2024, 2), 29],
  [monthRange('2022-01-17'), ['2022/1/1 00:00:00', '2022/1/31 23:59:59']],
  [isPast('2024-03-05'), true],
  [isPast('2024-3-6'), false],
  [isPast('2024/3/5 23:59:59'), false],
  [isPast('2024-03-05 14:05:08'), true],
  [isPast(''), false],
  [weekdayName('2024-03-03'), '星期日'],
  [weekdayName(now), '星期二'],
  [clockMinutesDiff('14:05:59', '08:30'), 335],
  [minutesBetween(now, secondsAgo(290)), 5],
  [minutesBetween(now, secondsAgo(310)), 6],
  [minutesBetween(now, secondsAgo(-290)), 4],
  [clockWindowState('14:06', '15:00'), 1],
  [clockWindowState('08:00:00', '14:05:10'), 2],
  [clockWindowState('08:00', '14:05:09'), undefined],
  [clockWindowState('08:00', '14:05'), 3],
  [dayCountInclusive('2024-03-05', '2024-03-03'), 0],
  [dayCountInclusive('2024-03-03', '2024-03-03'), 1],
  [dayCountInclusive('2024-02-28', '2024-03-01'), 3],
])('dates %#: %s', (actual, expected) => expect(actual).toEqual(expected))

test.each([
  [1000.05, '壹仟元伍分'],
  [100000, '壹拾万元整'],
  [1001.5, '壹仟零壹元伍角'],
  [123.45, '壹佰贰拾叁元肆角伍分'],
  [0.8, '捌角'],
  ['0', '零元整'],
  [-20.5, '负 贰拾元伍角'],
  [100050000, '壹亿零伍万元整'],
  [3_000_000_000_001, '叁兆零壹元整'],
])('%s yuan read %s, and back', (amount, text) => {
  expect(toChineseCapitals(amount)).toBe(text)
  expect(fromChineseCapitals(text)).toBe(Number(amount))
})

test('amounts without capitals', () => {
  expect(['', 0, 'abc'].map(toChineseCapitals)).toEqual(['', '', '零元整'])
  expect(showDialog).not.toHaveBeenCalled()
  expect(toChineseCapitals(1e15)).toBe('')
  expect(showDialog).toHaveBeenCalledWith({ message: '超出最大处理数字' })
  expect(fromChineseCapitals('约壹佰元整')).toBeNaN()
})

test.each([
  ['0.10', 0.7, 0.8],
  ['', null, 0],
  [undefined, 'abc', 0],
  [-1.005, 2, 0.995],
])('%s + %s = %s', (a, b, sum) => expect(addAmounts(a, b)).toBe(sum))

test.each([
  [102400, '100KB'],
  [1999, '1.95KB'],
  [1000 * 1024, '0.97MB'],
  [5 * 1024 ** 3, '5GB'],
])('%i bytes read %s', (bytes, text) => expect(formatFileSize(bytes)).toBe(text))

test('a node is looked for in the list before what lies below it', () => {
  type Branch = { id: number | string; children?: Branch[] | null }
  const tree: Branch[] = [{ id: 1, children: [{ id: 3, children: [{ id: '9' }] }, { id: 7 }] }, { id: '7' }, { id: 8, children: null }]
  expect(findNodeById(7, tree)).toBe(tree[1])
  expect(findNodeById('9', tree)).toEqual({ id: '9' })
  expect(findNodeById(10, tree)).toBeUndefined()
})

test.each([
  ['新村 [ 东 ] ', '[东]'],
  ['新村【】[西]', '[西]'],
  ['新村西】', '【】'],
  ['新村[', '['],
  ['新村', ''],
])('the mark in "%s" is "%s"', (name, mark) => expect(directionMark(name)).toBe(mark))

test('names of lines and stations', () => {
  expect(stripDirection('12路上行(下行)')).toBe('12路()')
  expect(stripDirection(undefined)).toBeUndefined()
  expect(verticalBrackets('新村（东)')).toBe('新村  ︵  东  ︶  ')
  expect(isFormDataChanged({}, { a: 1 }, [], [])).toBe(false)
})
