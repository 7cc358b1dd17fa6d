import { afterEach, expect, test, vi } from 'vitest'
import { troubles } from '../../../stand-ins/answers'
import { erpAnswers } from '../../../stand-ins/erp'
import { choose, flickWheel, setMoment } from '../../../tests/screens/choose'
import { addPerson, fileForm, passPause } from '../../../tests/screens/file-form'
import { closeApp, fill, find, fromHost, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack } from '../../../tests/screens/held-back'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

const formData = () => (sent('RestManage/SetRecord').at(-1) as { context: { form_data: object } } | undefined)?.context.form_data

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

test('a leave never goes out without those who decide it: a lost way is asked for once more', async () => {
  await openApp('/vacate', { person: 'wang', troubles: [{ name: 'GetByFormData', kind: 'broken', times: 1 }] })
  await holds('时长(天)', '0.5天')
  await fill('请假事由', '办证')
  await tap('提交')
  await sees('请将流程填写完整')
  await sees('部门主管审批')
  expect(sent('RestManage/SetRecord')).toEqual([])
})

test('a long leave goes to those who decide on long ones too, and whoever was chosen before stays', async () => {
  const way = erpAnswers['FlowManage/GetByFormData']
  vi.spyOn(erpAnswers, 'FlowManage/GetByFormData').mockImplementation((ask) => {
    const steps = way?.(ask) as object[]
    const manager = { title: '总经理审批', oper_type: 1, users: [{ id: 1002, name: '李秀英' }] }
    return ask.data.form_data.day > 3 ? [...steps, manager] : steps
  })
  await openApp('/vacate', { person: 'wang' })
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await fill('请假事由', '回乡探亲')
  await setMoment('开始时间', '2024-06-03')
  await setMoment('结束时间', '2024-06-12')
  await tap('提交')
  const steps = () => (sent('RestManage/SetRecord').at(-1) as { context: { step_data: object[] } } | undefined)?.context.step_data
  await expect.poll(steps).toMatchObject([{}, {}, { users: [{ name: '陈静' }] }, {}, { title: '总经理审批' }])
})

test('yearly leave tells what is left', async () => {
  await openApp('/vacate', { person: 'wang' })
  await holds('时长(天)', '0.5天')
  await choose('请假类型', '年假', '确认')
  await sees('年假余额5天')
  await expect.poll(() => sent('RestManage/GetRestHour').at(-1)).toMatchObject({ type: 5, user_id: 1001 })
})

test('another type takes days and reason away as soon as the wheel stands at it', async () => {
  await openApp('/vacate', { person: 'wang' })
  await holds('时长(天)', '0.5天')
  await fill('请假事由', '发烧')
  await choose('请假类型', '病假', '取消')
  await holds('请假类型', '病假')
  for (const label of ['开始时间', '结束时间', '时长(天)', '请假事由']) await holds(label, '')
  // It may be decided by others.
  await expect.poll(() => sent('FlowManage/GetByFormData').at(-1)).toMatchObject({ form_data: { type: 4 } })

  await setMoment('开始时间', '2024-06-12')
  await setMoment('结束时间', '2024-06-11')
  await sees('开始时间必须小于结束时间')
  await holds('开始时间', '')
  await setMoment('开始时间', '2024-06-11')
  await setMoment('结束时间', '2024-06-12', '下午', '确认')
  await holds('时长(天)', '2天')
  expect(sent('RestManage/GetRestHour').at(-1)).toMatchObject({ type: 4, start_date: '2024-06-11 ', end_date: '2024-06-12 ', end_time: 2 })
})

test('a half day counts as its wheel shows it, also when the wheel is left while it rolls', async () => {
  await openApp('/vacate', { person: 'wang' })
  await holds('时长(天)', '0.5天')
  for (const [half, days, leave] of [
    ['下午', '1天', () => choose('确认')],
    ['上午', '0.5天', () => choose('取消')],
    ['下午', '1天', () => fromHost('clickBack')],
  ] as const) {
    await tap('结束时间')
    await flickWheel(half === '下午' ? 'last' : 'first')
    await leave()
    await expect.poll(() => find('确认')).toBeFalsy()
    await sees('时长(天)')
    await holds('时长(天)', days)
    await expect.poll(() => sent('RestManage/GetRestHour').at(-1)).toMatchObject({ end_time: half === '上午' ? 1 : 2 })
  }
})

test('time off is given for an overtime order, which the list marks when it opens again', async () => {
  const router = await openApp('/vacate', { person: 'wang' })
  const order = '王建国提交的加班单'
  const listed = async () => {
    await expect.poll(() => router.currentRoute.value.path).toBe('/relateOvertimeList')
    await sees('结束时间：2024-06-05 20:30:00')
    await expect.poll(() => document.querySelectorAll('.screen').length).toBe(1)
  }
  const tapOrder = async () => {
    await tap('关联加班单')
    await listed()
    await choose(order, '确定')
  }
  await choose('请假类型', '调休', '确认')
  await tap('关联加班单')
  await listed()
  await choose(order, '查看详情')
  await sees('加班类型 延时加班')
  // Over a list to choose from, the way back doesn't close the form with it, and the mark stands.
  fromHost('clickBack')
  await listed()
  await choose('确定')
  await holds('关联加班单', order)
  await tapOrder()
  await holds('关联加班单', '')
  await tapOrder()

  await fill('请假事由', '补休')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect
    .poll(formData)
    .toMatchObject({ type: 13, overtime_id: expect.any(Number), over_flow_id: expect.any(Number), person_id: 1001 })
  await sees(`时长（天） 0.5 关联加班单 ${order}`)
})

test('a list of overtime orders that got lost is asked for again, and takes no order off the leave', async () => {
  await openApp('/vacate', { person: 'wang' })
  const order = '王建国提交的加班单'
  const openList = async (words: string) => {
    await tap('关联加班单')
    await sees(words)
    await expect.poll(() => document.querySelectorAll('.screen').length).toBe(1)
  }
  await choose('请假类型', '调休', '确认')
  await openList(order)
  await choose(order, '确定')
  await holds('关联加班单', order)
  troubles.push({ name: 'OaWorkOvertime/GetList', kind: 'broken', times: 2 })
  await openList('重新加载')
  await choose('确定')
  await holds('关联加班单', order)
  await openList('重新加载')
  await tap('重新加载')
  await sees('开始时间：')
})

test('a leave waits for the order being chosen for it, and one chosen too late is for no other leave', async () => {
  await openApp('/vacate', { person: 'wang' })
  await choose('请假类型', '调休', '确认')
  await fill('请假事由', '补休')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  const count = heldBack(erpAnswers, 'RestManage/GetRestHour')
  await choose('结束时间', '下午', '取消')
  await tap('提交')
  await tap('关联加班单')
  await tap('查看详情')
  await sees('总金额')
  count()
  await sees('表单正在修改，请完成后重新提交')
  expect(formData()).toBeUndefined()
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('总金额')
  await choose('王建国提交的加班单', '确定')

  const file = heldBack(erpAnswers, 'RestManage/SetRecord')
  await tap('提交')
  await expect.poll(formData).toMatchObject({ type: 13, overtime_id: expect.any(Number) })
  await tap('关联加班单')
  await sees('结束时间：')
  file()
  await sees('操作成功')
  await choose('确定')
  passPause()
  await tap('保存草稿')
  await expect.poll(() => sent('RestManage/SetDraft')).toMatchObject([{ context: { form_data: { type: 2, overtime_id: null } } }])
})

test('the record reads in days and half days', async () => {
  const span = { start_date: '2024-06-11', end_date: '2024-06-12', start_time: 1, end_time: 2, day: 2 }
  const detail_id = fileForm(1000, { person_id: 1001, type: 5, reason: '回乡探亲', ...span })
  await openApp('/leave', { person: 'li', query: { detaile: JSON.stringify({ detail_id }) } })
  await sees('请假类型 年假 开始时间 2024-06-11 上午 结束时间 2024-06-12 下午 时长（天） 2 请假事由 回乡探亲')
})
