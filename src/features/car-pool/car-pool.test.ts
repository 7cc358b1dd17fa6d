import { expect, test } from 'vitest'
import type { CarUseRecord, PoolCar } from '@/clients/erp/car-pool'
import type { FlowStep } from '@/clients/erp/types'
import { sheetRights, waitingStep } from './approval-sheet'
import { badgesOf } from './car-badges'
import { approvalsOf, barOf, deedOn, latestRecord, recordAfterForm } from './car-sections'

test.each<[string, Partial<PoolCar>, string]>([
  ['free, with approval', { state: 0, state_name: '空闲', is_audit: 1 }, '-需审批 空闲'],
  ['reserved', { state: 0, state_name: '空闲', is_audit: 1, request_state: 1, request_state_name: '已预约' }, '空闲 -已预约'],
  ['in use, in words of its own', { state: 1, state_name: '已借出', use_state_name: '出车中' }, '出车中'],
  ['lent, at a usual stage', { state: 1, state_name: '已借出', state_child: 2, state_child_name: '借车通过' }, '已借出'],
  ['lent, at a stage without words', { state: 1, state_name: '已借出', state_child: 4 }, '已借出 -还车审批中'],
  ['asked for', { state: 2, state_name: '审批中', is_audit: 1, state_child: 1, state_child_name: '借车审批中' }, '-借车审批中'],
  ['asked for, in other words', { state: 2, state_child: 1, state_child_name: '待主管审批' }, '待主管审批 -借车审批中'],
  ['at an unknown stage', { state: 2, state_child: 9, state_child_name: '待交接' }, '待交接'],
  ['in an unknown state', { state: 3, state_name: '报废', is_audit: 1 }, ''],
  ['without a state', { state_name: '空闲', is_audit: 1 }, ''],
])('badges of a car %s', (_, car, words) => {
  expect(
    badgesOf(car)
      .map(([text, tone]) => (tone === 'is-red' ? `-${text}` : text))
      .join(' '),
  ).toBe(words)
})

const use = (own: Partial<CarUseRecord>) => own as CarUseRecord
const car = (own: Partial<PoolCar>) => own as PoolCar

test('what the user can do with a car', () => {
  const record = use({ borrow_id: '1001' })
  expect([
    deedOn(car({ state: 0 }), 1001),
    deedOn(car({ state: 1, record }), 1001),
    deedOn(car({ state: 1, record }), 1002),
    deedOn(car({ state: 1, record: use({ borrow_id: '' }) }), ''),
    deedOn(car({ state: 2, record }), 1001),
  ]).toEqual(['借车', '还车', undefined, undefined, undefined])
  expect(barOf(car({ bus_state: 3, bus_state_name: '维修中' }))).toBe('车辆维修中，请借用其他车辆')
  expect(barOf(car({ bus_state: 1, bus_state_name: '正常' }))).toBeUndefined()
})

test('a title bar leads to the user’s own requests only', () => {
  const record = use({ borrow_id: 1001, borrow_flow_id: 7, back_id: 1002, back_flow_id: 8 })
  const names = (one: CarUseRecord, user: number) => approvalsOf(one, user).map(({ name }) => name)
  expect(names(record, 1001)).toEqual(['借车审批单'])
  expect(names(record, 1002)).toEqual(['还车审批单'])
  expect(names({ ...record, request_state: 1 }, 1001)).toEqual([])
})

test('a reloaded car shows the running record, the one that has ended, or its own', () => {
  const [running, ended, own] = [1, 2, 3].map((id) => use({ id }))
  const lists = { reserved: [running as CarUseRecord], finished: [ended as CarUseRecord] }
  expect(latestRecord(lists, car({ record: own }), false)).toBe(running)
  expect(latestRecord(lists, car({ record: own }), true)).toBe(ended)
  expect(latestRecord({ ...lists, reserved: [] }, car({ record: own }), true)).toBe(own)
  expect(latestRecord({ ...lists, reserved: [] }, car({}), true)).toBe(ended)
  expect(latestRecord({}, car({}), false)).toBeUndefined()
})

test('after a form the running loan shows, or the one in hand as it has ended; a reservation isn’t the loan with its number', () => {
  const [running, ended, reserved] = [use({ id: 1 }), use({ id: 2, back_id: 1001 }), use({ id: 2, request_state: 1 })]
  const before = use({ id: '2' })
  expect(recordAfterForm({ reserved: [reserved, running], finished: [ended] }, before)).toBe(running)
  expect(recordAfterForm({ reserved: [reserved], finished: [running, ended] }, before)).toBe(ended)
  expect(recordAfterForm({ finished: [ended] }, reserved)).toBe(reserved)
  expect(recordAfterForm({}, before)).toBe(before)
})

const step = (id: number, state: number | string, ...users: number[]) =>
  ({ id, state, oper_type: '1', users: users.map((user) => ({ id: user, name: '' })) }) as unknown as FlowStep
const initiator = { ...step(1, 3, 1001), oper_type: 4 } as FlowStep

test.each<[string, number, FlowStep[], number, string]>([
  ['its initiator', 1, [initiator, step(2, '1', 1002)], 1001, 'revoke'],
  ['who decides', 4, [initiator, step(2, 1, 1002)], 1002, 'decide'],
  ['an initiator who decides', 1, [initiator, step(2, 1, 1001)], 1001, 'revoke decide'],
  ['somebody else', 1, [initiator, step(2, 1, 1002)], 1003, ''],
  ['one of several who sign', 1, [initiator, step(2, 2, 1002, 1003), step(3, 2, 1004)], 1003, 'decide'],
  ['anybody once it has passed', 2, [initiator, step(2, 1, 1002)], 1001, ''],
  ['anybody once the last step has agreed', 1, [initiator, step(2, 3, 1002)], 1001, ''],
  ['anybody after a refusal', 1, [initiator, step(2, 4, 1002), step(3, 0, 1003)], 1001, ''],
])('an approval sheet offers to %s', (_, state_child, steps, user, deeds) => {
  const rights = sheetRights(use({ state_child }), steps, user)
  expect([rights.revoke && 'revoke', rights.decide && 'decide'].filter(Boolean).join(' ')).toBe(deeds)
})

test('the last open step waits, before any that is under way', () => {
  expect(waitingStep([step(1, 2), step(2, 1), step(3, 1)])?.id).toBe(3)
  expect(waitingStep([{ ...step(1, 2), oper_type: 3 }, step(2, 2), step(3, 2)])?.id).toBe(2)
})
