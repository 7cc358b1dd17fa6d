import { expect, test } from 'vitest'
import { isClearEntry } from './clear-entry'

test.each([
  [null, true],
  [{ type: 2 }, true],
  [{ id: null, lp_num: '点击选择车辆' }, true],
  [{ id: '', name: '点击选择线路' }, true],
  [{ i_id: 12, c_name: '二车队', type: 2 }, false],
  [{ c_name: '超速', type: 2 }, false],
  [{ id: 7, name: '王建国' }, false],
])('%j clears: %s', (entry, clears) => expect(isClearEntry(entry)).toBe(clears))
