import { afterEach, expect, test } from 'vitest'
import { addPerson } from '../../../../tests/screens/file-form'
import { closeApp, openApp, sees } from '../../../../tests/screens/harness'
import { applyScreen } from '../form-screens'

afterEach(closeApp)

const leave = { path: '/vacate', component: applyScreen(() => import('../../leave-trip-overtime/leave')), meta: { keepAlive: true } }
const picker = () => import('@/widgets/tree/TreePickerScreen.vue')

test('whom the phone app doesn’t know yet can be chosen, since the server is asked too', async () => {
  const kept = {
    index: '11',
    i_id: 11,
    c_name: '清江公交公司',
    type: 1,
    children: [{ index: '11_1003', i_id: 1003, c_name: '张伟', type: 0 }],
  }
  const host = { native_GetAPPInfo: (key: string) => (key === 'ERP_PersonTree' ? kept : '') }
  await openApp('/vacate', { person: 'wang', host, routes: [leave, { path: '/quorelUser', component: picker }] })
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await sees('陈静')
})

test('persons can still be chosen when the picker’s script got lost on the way', async () => {
  let lost = 1
  const component = () => (lost-- > 0 ? Promise.reject(new Error('Failed to fetch')) : picker())
  await openApp('/vacate', { person: 'wang', routes: [leave, { path: '/quorelUser', component }] })
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await sees('陈静')
  expect(lost).toBeLessThan(0)
})
