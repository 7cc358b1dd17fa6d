import { afterEach, expect, test } from 'vitest'
import { addPerson, askAs, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, openApp, screenText, sees, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

const data = [
  { id: 1002, name: '李秀英', isOrigin: true },
  { id: 1003, name: '张伟' },
]

test('all persons of a step are to be read, and on a record to be changed', async () => {
  await openApp('/process-participant-list', { person: 'wang', query: { data: JSON.stringify(data), type: 1 } })
  await sees('抄送人2人')
  expect(document.querySelector('[aria-label=添加]')).toBeNull()

  await openApp('/process-participant-list', { person: 'wang', query: { data, origin: data.slice(0, 1), fromDetail: true } })
  await sees('审批人2人')
  expect([...document.querySelectorAll('[aria-label^=移除]')].map((mark) => mark.textContent?.trim())).toEqual(['张张伟'])
  await addPerson('添加', '清江公交公司', '陈静')
  await sees('审批人3人')
  expect(screenText()).toContain('张伟')
})

test('of two persons with one name the right one is taken off', async () => {
  const namesakes = ['12_1003', '11_1001'].map((i_id) => ({ id: i_id.slice(3), i_id, name: '张伟' }))
  await openApp('/process-participant-list', { person: 'wang', query: { data: namesakes, fromDetail: true } })
  await sees('张伟 调度中心')
  await tap('移除张伟综合办公室')
  await sees('审批人1人')
  expect(document.querySelector('[aria-label=移除张伟]')).toBeTruthy()
})

test('who has opened a copy', async () => {
  const id = fileForm(1100, { fee: 20 })
  const { flow_id } = askAs('wang', 'Reimbursement/GetByPage', { id })[0]
  await openApp('/check-copy-list', { person: 'wang', query: { flowId: flow_id } })
  await sees('已读 0 未读 2')
  await tap('未读 2')
  await sees('吴芳')
})

test('thousands of persons are there at once', async () => {
  const many = Array.from({ length: 20_000 }, (_, id) => ({ id: id + 1, name: `员工${id}` }))
  await openApp('/process-participant-list', { person: 'wang', query: { data: many } })
  await sees('审批人20000人')
  expect(document.querySelectorAll('.ui-face').length).toBeLessThan(500)
})
