import { expect, test } from 'vitest'
import { clashOf, type NewEntry } from './schedule-edit'

const PAIR = '已有重复车辆司机排班'
const TASK = '任务号，班次类型有重复'
const entry = (i_vehicleId: unknown, i_driverId: unknown, taskid: unknown, day_type: unknown) =>
  ({ i_vehicleId, i_driverId, taskid, day_type }) as NewEntry
const whole = entry(1, 11, 5, 1)
const morning = entry('2', '12', '6', '2')

test.each<[string, NewEntry, NewEntry[], string]>([
  ['the same vehicle and driver, ids as text', entry('1', '11', 9, '2'), [whole], PAIR],
  ['another driver on the vehicle', entry(1, 12, 9, '2'), [whole], ''],
  ['the whole day on a task that anybody has', entry(3, 13, 6, '1'), [morning], TASK],
  ['a part of the day on a task that is taken for the whole day', entry(3, 13, 5, '2'), [whole], ''],
  ['the same part of the day', entry(3, 13, 6, 2), [morning], TASK],
  ['the first entry that clashes has the word', entry(2, 12, 5, 1), [whole, morning], TASK],
  ['two without a task', entry(3, 13, null, null), [entry(1, 11, null, null)], ''],
  ['no other entry', whole, [], ''],
])('%s', (_, wanted, others, words) => expect(clashOf(wanted, others)).toBe(words))
