import { expect, test } from 'vitest'
import type { MaterialRecord } from '@/clients/erp/repair-order'
import { itemOf, missingIn, newItem, payloadOf, takeProject } from './dispatch-item'
import { holds, searched } from './material-search'
import { type OrderTab, type SubState, stateQuery } from './order-state'
import { NO_FILTER, reportQuery, tabOf } from './repair-filter'
import { missingIn as missingInReport, newReport, payloadOf as reportPayload } from './report-form'

const parts = { c_name: '等配件', c_code: '2' }
test.each<[OrderTab, SubState | undefined, object | undefined]>([
  ['全部', parts, {}],
  ['维修完成', parts, { is_state: 3 }],
  ['维修中', undefined, { state: 2 }],
  ['维修中', { c_name: '维修中' }, { state: 2 }],
  ['维修中', parts, { state: 2, state_child: '2' }],
  ['维修中', { c_name: '其他', c_code: '9' }, undefined],
])('orders under %s with %j ask for %j', (tab, sub, query) => expect(stateQuery(tab, sub)).toEqual(query))

test('reports are asked for by state, workshop and category only where one is chosen', () => {
  const period = ['2024-03-01', '2024-03-08'] as const
  const days = { start_date: '2024-03-01', end_date: '2024-03-08 23:59:59', page_index: 2, page_size: 10 }
  expect(reportQuery({ period, filter: NO_FILTER, tab: 0 }, 2)).toEqual(days)
  const filter = { flowRecord: { id: 16 }, repairType: { c_code: '1' } }
  const all = { ...days, vehicle_ids: [5], department_id: 16, type_child: '1', check_state: '0' }
  expect(reportQuery({ period, filter, vehicle_ids: [5], tab: 1 }, 2)).toEqual(all)
  expect(['0', 1, 2, 3, undefined].map(tabOf)).toEqual([1, 2, 3, 0, 0])
})

test('hours and fee follow from the project and the quantity, in decimals', () => {
  const project = { i_id: 12, c_code: 'XM12', c_name: '更换皮带', group_name: '发动机', i_hours: 0.7, n_price: 120.1 }
  const form = { ...newItem(), count: 3 }
  expect(missingIn(form)).toBe('请选择派工项目')
  takeProject(form, project)
  expect([form.actual_hours, form.actual_fee]).toEqual([2.1, 360.3])
  expect(missingIn(form)).toBe('请选择维修班组')
  takeProject(form, undefined)
  expect([form.item_id, form.actual_fee]).toEqual(['', 360.3])
})

test('a changed piece of work keeps its order, a new one gets the order shown', () => {
  const sent = { actual_hours: 1, actual_fee: 40, count: 1, item_id: 31, shop_id: 2, person_id: '' }
  expect(payloadOf(itemOf({ ...sent, id: 7, order_id: 70, item_name: '更换蓄电池' }), 80)).toEqual({ ...sent, id: 7, order_id: 70 })
  expect(payloadOf(itemOf(sent), 80)).toEqual({ ...sent, order_id: 80 })
})

test.each<[Partial<MaterialRecord>, string, boolean]>([
  [{ name: '滤清器', code: 'WL1', specification: 'JX0810' }, 'jx08', true],
  [{ name: '滤清器', code: 'WL1' }, 'wl1', true],
  [{ name: 'LED灯', specification: 'JX0810' }, 'jx08', false],
  [{ name: 'LED灯' }, 'led', true],
  [{ code: 'WL1' }, 'wl1', false],
])('%j is found by %s: %s', (material, typed, found) => expect(holds(searched(material as MaterialRecord), typed)).toBe(found))

test('a report names the first thing that it lacks, and sends a driver and photos only when it has them', () => {
  const form = newReport('2024-03-05 08:07:09')
  const steps: [words: string, filled: Partial<typeof form>][] = [
    ['请选择车辆', { vehicle: { id: 5, v_num: '1003', lp_num: '', group: '', kind: '' } }],
    ['请选择报修类别', { type_child: '1' }],
    ['请选择报修人', { reporter: { id: 1001, name: '王建国' } }],
    ['请选择报修地点', { repair_address_id: 16, repair_address: '中心维修车间' }],
    ['请填写报修描述', { repair_describe: '前门打不开', isTowed: true }],
  ]
  for (const [words, filled] of steps) {
    expect(missingInReport(form)).toBe(words)
    Object.assign(form, filled)
  }
  expect(missingInReport(form)).toBe('')
  const sent = reportPayload(form, [])
  expect(sent).toMatchObject({ vehicle_id: 5, repair_user_id: 1001, repair_address_id: 16, is_trailer: 2 })
  expect(Object.keys(sent)).not.toEqual(expect.arrayContaining(['id']))
  expect('driver_id' in sent || 'imgs' in sent).toBe(false)
})
