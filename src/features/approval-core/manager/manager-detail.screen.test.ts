import { afterEach, expect, test } from 'vitest'
import { type Trouble, troubles } from '../../../../stand-ins/answers'
import { askAs, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, fill, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

const leave = { type: 4, start_date: '2023-03-01 08:00', end_date: '2023-03-01 17:30', day: '9.50', reason: '发烧' }
async function open(person: string, detail_id = fileForm(1000, leave), wanted: Trouble[] = []) {
  const detaile = { detail_id, state_name: '审核中', state_child_name: '部门主管审批中' }
  await openApp('/leave', { edition: 'manager', person, query: { detaile: JSON.stringify(detaile) }, troubles: wanted })
  await sees('部门主管审批中')
  await sees('请假类型 病假 开始时间 2023-03-01 08:00 结束时间 2023-03-01 17:30 时长（小时） 9.50 请假事由 发烧')
  await sees('李秀英 (')
  return detail_id
}

test('only who is to decide has a bar, and a refused decision leaves it there', async () => {
  const id = await open('wang')
  expect(screenText()).not.toContain('更多')

  await open('li', id, [{ name: 'FlowRecord/Check', kind: 'refused', times: 1 }])
  await tap('更多')
  await tap('撤销')
  await sees('此操作将撤销这条审批记录, 是否继续?')
  await tap('确认')
  await sees('您不是发起人无法撤销该流程')
  await expect.poll(screenText).not.toContain('是否继续')

  await tap('同意')
  await fill('请输入审核意见', '早日康复')
  await tap('确认')
  await sees('失败')
  await tap('同意')
  await tap('确认')
  await sees('李秀英 (已同意) 早日康复')
  await sees('审核中')
  expect(screenText()).not.toContain('更多')
  expect(screenText()).not.toContain('部门主管审批中')
  const asked = (name: string) => sent(`FlowRecord/${name}`).length
  expect(['Cancel', 'ReadCopy', 'GetBackStep'].map(asked)).toEqual([0, 0, 0])
})

test('a lost decision is no refused one; a flow that got lost as well leaves its steps and is asked for again', async () => {
  await open('li', undefined, [{ name: 'FlowRecord/Check', kind: 'broken' }])
  troubles.push({ name: 'GetFlowStep', kind: 'refused', text: '系统维护中', times: 1 })
  await tap('同意')
  await tap('确认')
  await sees('网络异常,请稍后重试')
  await sees('系统维护中 重新加载')
  expect(screenText()).not.toContain('失败')
  expect(screenText()).toContain('李秀英 (待审核)')
  expect(screenText()).not.toContain('更多')
  await tap('重新加载')
  await sees('更多')
})

test('an initiator who also decides takes the record back; the arrow leaves the web view', async () => {
  const id = fileForm(1000, leave)
  const { flow_id } = askAs('wang', 'RestManage/GetByPage', { id })[0]
  askAs('li', 'FlowRecord/Check', { context: { flow_id, state: 4, object_id: 1001 } })
  await open('wang', id)
  await tap('更多')
  await tap('撤销')
  await tap('确认')
  await sees('已撤销')
  await sees('王建国 (撤销)')
  document.querySelector<HTMLElement>('.van-nav-bar__left')?.click()
  expect(hostCalls.map(({ name }) => name)).toContain('native_goBack')
})
