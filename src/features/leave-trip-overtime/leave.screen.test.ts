import { afterEach, expect, test } from 'vitest'
import { fileForm } from '../../../tests/screens/file-form'
import { closeApp, fill, holds, openApp, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

test('a leave never goes out with the length of other days', async () => {
  await openApp('/vacate', { person: 'wang', troubles: [{ name: 'GetRestHour', kind: 'refused', text: '考勤日历未设置', times: 2 }] })
  await sees('请选择审批人')
  await fill('请假事由', '回乡探亲')
  await tap('提交')
  await sees('考勤日历未设置')
  expect(sent('RestManage/SetRecord')).toEqual([])
  await tap('提交')
  await holds('时长(天)', '0.5天')
  await sees('请将流程填写完整')
})

test('yearly leave tells what is left', async () => {
  await openApp('/vacate', { person: 'wang' })
  await holds('时长(天)', '0.5天')
  for (const name of ['请假类型', '年假', '确认']) await tap(name)
  await sees('年假余额5天')
  await expect.poll(() => sent('RestManage/GetRestHour').at(-1)).toMatchObject({ type: 5, user_id: 1001 })
})

test('the record reads in days and half days', async () => {
  const span = { start_date: '2024-06-11', end_date: '2024-06-12', start_time: 1, end_time: 2, day: 2 }
  const detail_id = fileForm(1000, { person_id: 1001, type: 5, reason: '回乡探亲', ...span })
  await openApp('/leave', { person: 'li', query: { detaile: JSON.stringify({ detail_id }) } })
  await sees('请假类型 年假 开始时间 2024-06-11 上午 结束时间 2024-06-12 下午 时长（天） 2 请假事由 回乡探亲')
})
