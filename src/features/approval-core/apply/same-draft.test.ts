import { expect, test } from 'vitest'
import { repeats } from './same-draft'

const saved = {
  user_id: 1001,
  department: '综合办公室',
  borrow_date: '2024-06-03',
  fee: '12.50',
  count: 1,
  reason: '',
  end_time: undefined,
  details: [{ content: '停车费', fee: 12.5, count: null }],
}
const { department: _, ...given } = { ...saved, id: 7, user_id: '1001' }

test.for<[string, boolean, object]>([
  ['as it was saved, without a field', true, {}],
  ['an amount as a number', true, { fee: 12.5 }],
  ['a day with a time', true, { borrow_date: '2024-06-03 00:00:00' }],
  ['nothing written otherwise', true, { reason: null, end_time: 0 }],
  ['lines with numbers of their own', true, { details: [{ id: 9, content: '停车费', fee: '12.50', count: 0 }] }],
  ['another person', false, { user_id: 1002 }],
  ['another day', false, { borrow_date: '2024-06-04 00:00:00' }],
  ['another number that begins alike', false, { count: 12 }],
  ['a longer text that begins alike', false, { details: [{ content: '停车费和过路费', fee: 12.5, count: null }] }],
  ['something where nothing was', false, { reason: '出差' }],
  ['a time where none was', false, { end_time: '2024-06-03 18:00:00' }],
  ['nothing where something was', false, { fee: null }],
  ['a line more', false, { details: [...saved.details, { content: '', fee: 3, count: 1 }] }],
  ['no lines', false, { details: null }],
])('a draft with %s: %s', ([, same, own]) => {
  expect(repeats({ ...given, ...own }, saved)).toBe(same)
})
