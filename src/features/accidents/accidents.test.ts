import { expect, test } from 'vitest'
import type { AccidentRecord } from '@/clients/erp/accident'
import { type AccidentFilter, headerWindow, queryOf } from './accident-query'
import { netLoss, newCosts } from './net-loss'
import { isSame } from './same-accident'

test.each([
  [{ n_medical_fee: '100.8', n_actual_fee: '50.5', n_insurance_pay_fee: 20 }, 130, 131.3],
  [{ n_medical_fee: 0.1, n_food_fee: 0.2 }, 0, 0.3],
  [{ n_fee: 5000, n_insurance_post_fee: 900, n_personal_fee: '100', n_actual_fee: '' }, -100, -100],
  [{}, 0, 0],
])('%j costs %d in whole yuan and %d exactly', (own, whole, exact) => {
  const costs = { ...newCosts(''), ...own }
  expect([netLoss(costs, 'drop'), netLoss(costs, 'keep')]).toEqual([whole, exact])
})

const days = { begin: '2024-05-01', end: '2024-05-08 23:59:59' }
const both: AccidentFilter = { workshop: ['1'], driver_id: 4 }
test.each<[string, number[], AccidentFilter | undefined, 'whole' | 'none', object]>([
  ['nothing chosen', [], undefined, 'whole', {}],
  ['an emptied filter', [], { workshop: [], driver_id: '' }, 'whole', {}],
  ['driver and codes', [], both, 'none', { i_driver_id: [4], i_accident_duty: ['1'] }],
  ['vehicles beside the filter', [7], both, 'whole', { i_vehicle_id: [7], i_driver_id: [4], i_accident_duty: ['1'] }],
  ['vehicles before any filter', [7], undefined, 'whole', { i_vehicle_id: [7], i_driver_id: [] }],
  ['vehicles in place of the filter', [7], both, 'none', { i_vehicle_id: [7] }],
])('%s', (_name, vehicles, filter, beside, asked) =>
  expect(queryOf({ period: ['2024-05-01', '2024-05-08'], vehicles, filter }, beside)).toEqual({ ...days, ...asked }),
)

test('the header looks back thirty days, with plain days', () =>
  expect(headerWindow(new Date(2024, 5, 8))).toEqual({ begin: '2024-05-9', end: '2024-06-8 23:59:59' }))

test('a stored accident is known by what was sent, however the service words what is empty', () => {
  const sent = {
    i_vehicle_id: 7,
    i_line_id: '',
    d_accident_date: '2024-05-08 10:30:00',
    d_result_date: '2024-05-09',
    accident_reasons: [2],
  }
  const stored = { ...sent, i_id: 5, i_vehicle_id: '7', i_line_id: 0, d_result_date: '2024-05-09T00:00:00' } as unknown as AccidentRecord
  expect([isSame(sent, stored), isSame({ ...sent, i_vehicle_id: 8 }, stored)]).toEqual([true, false])
})
