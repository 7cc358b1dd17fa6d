import { expect, test } from 'vitest'
import { choicesFrom, filterOf, nothingChosen, queryOf, RECEIVED_KINDS, SENT_KINDS } from './document-filter'

test('the last day counts whole, also when the filter is confirmed again', () => {
  const first = filterOf({ ...nothingChosen(), start: '2023-05-01', end: '2023-05-23' })
  expect(first).toEqual({ start_time: '2023-05-01', end_time: '2023-05-23 23:59:59' })
  expect(filterOf(choicesFrom(JSON.stringify(first)))).toEqual(first)
})

test('what the filter says goes before the search; departments go out as ids', () => {
  const filter = filterOf({ ...nothingChosen(), title: ' 值班', departments: [{ id: 12, name: '安全部' }] })
  expect(queryOf('通知', filter)).toEqual({ main_department_ids: [12], keyword: ' 值班' })
  expect(queryOf('通知', {})).toEqual({ keyword: '通知' })
})

test('a car kept in the same place, or a damaged text, is no filter', () => {
  for (const kept of [{ id: 3, type: '1' }, '{"id":3}', '{', '', null]) expect(choicesFrom(kept)).toEqual(nothingChosen())
})

test('kinds by code', () => {
  expect(SENT_KINDS.filter(([, name]) => name === '意见').map(([code]) => code)).toEqual(['102', '206', '309'])
  expect([RECEIVED_KINDS[0], RECEIVED_KINDS[16]]).toEqual([
    ['1', '命令'],
    ['17', '会议纪要'],
  ])
})
