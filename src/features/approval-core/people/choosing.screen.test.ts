import { afterEach, expect, test, vi } from 'vitest'
import type { Trouble } from '../../../../stand-ins/answers'
import { erpAnswers } from '../../../../stand-ins/erp'
import { choose } from '../../../../tests/screens/choose'
import { addPerson } from '../../../../tests/screens/file-form'
import { closeApp, fill, hostCalls, openApp, sees, sent, tap } from '../../../../tests/screens/harness'
import { heldBack } from '../../../../tests/screens/held-back'
import { applyScreen } from '../form-screens'
import { personTreeCame } from './person-tree'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

const leave = { path: '/vacate', component: applyScreen(() => import('../../leave-trip-overtime/leave')), meta: { keepAlive: true } }
const picker = () => import('@/widgets/tree/TreePickerScreen.vue')

test('whom the phone app doesn’t know yet can be chosen, since the server is asked until it answers', async () => {
  const kept = {
    index: '11',
    i_id: 11,
    c_name: '清江公交公司',
    type: 1,
    children: [{ index: '11_1003', i_id: 1003, c_name: '张伟', type: 0 }],
  }
  const host = { native_GetAPPInfo: (key: string) => (key === 'ERP_PersonTree' ? kept : '') }
  const troubles: Trouble[] = (['lost', 'refused'] as const).map((kind) => ({ name: 'GetDeptEmpTree', kind, times: 1 }))
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await openApp('/vacate', { person: 'wang', host, troubles, routes: [leave, { path: '/quorelUser', component: picker }] })
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  await sees('分管领导审批')
  const reads = () => hostCalls.filter(({ data }) => data === 'ERP_PersonTree').length
  let before = 0
  // Each look at a field asks again, unless the refusal is still on its way.
  const look = async () => {
    before = reads()
    await choose('请假类型', '取消')
    return sent('DataBase/GetDeptEmpTree').length
  }
  await expect.poll(look).toBe(3)
  expect(await personTreeCame()).toBe(true)
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await sees('陈静')
  // Reading it holds the screen up: nobody does so again once it has come.
  expect(reads()).toBe(before)
})

test('persons can still be chosen when the picker’s script got lost on the way', async () => {
  let lost = 1
  const component = () => (lost-- > 0 ? Promise.reject(new Error('Failed to fetch')) : picker())
  await openApp('/vacate', { person: 'wang', routes: [leave, { path: '/quorelUser', component }] })
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await sees('陈静')
  expect(lost).toBeLessThan(0)
})

test('no form goes out without what the user is about to choose, however long the list’s file takes', async () => {
  const component = () => new Promise((come) => setTimeout(come, 4000, { render: () => null }))
  const list = { path: '/relateOvertimeList', component, meta: { isChooser: true } } as const
  await openApp('/vacate', { person: 'wang', routes: [leave, list, { path: '/quorelUser', component: picker }] })
  await choose('请假类型', '调休', '确认')
  await fill('请假事由', '补休')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  const arrive = heldBack(erpAnswers, 'RestManage/GetRestHour')
  await choose('结束时间', '下午', '取消')
  await tap('提交')
  await tap('关联加班单')
  arrive()
  await sees('表单正在修改，请完成后重新提交')
  expect(sent('RestManage/SetRecord')).toEqual([])
})
