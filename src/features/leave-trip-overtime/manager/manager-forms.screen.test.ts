import { afterEach, expect, test, vi } from 'vitest'
import type { Trouble } from '../../../../stand-ins/answers'
import { erpAnswers } from '../../../../stand-ins/erp'
import { choose, flickWheel, setMoment } from '../../../../tests/screens/choose'
import {
  closeApp,
  enter,
  fill,
  find,
  fromHost,
  holds,
  hostCalls,
  openApp,
  screenText,
  sees,
  sent,
  tap,
} from '../../../../tests/screens/harness'
import { heldBack, lostOnItsWay } from '../../../../tests/screens/held-back'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

const open = (path: string, person = 'wang', troubles: Trouble[] = []) => openApp(path, { edition: 'manager', person, troubles })
/** Puts persons on the step that says `words`. */
async function add(words: string, ...path: string[]) {
  await sees(words)
  find(words)?.closest('li')?.querySelector<HTMLElement>('[aria-label=添加]')?.click()
  await choose(...path, '确定')
}
const formData = (endpoint: string) => (sent(endpoint).at(-1) as { context: { form_data: object } } | undefined)?.context.form_data

test('a leave in hours goes to its approvers, who find it, and back to the lists', async () => {
  const router = await open('/vacate')
  await choose('请假类型', '病假', '确认')
  await fill('请假事由', '发烧')
  await setMoment('开始时间', '2023-03-01 08:00')
  expect(sent('FlowManage/GetByFormData')).toEqual([])
  await setMoment('结束时间', '2023-03-01 17:30')
  await holds('时长(小时)', '9.50')
  await sees('1个指定成员会签(审批) 李秀英')

  await tap('提交')
  await sees('请将流程填写完整')
  await add('请选择审批人', '展开清江公交公司', '陈静')
  const hasty = setInterval(() => find('提交')?.click(), 5)
  await expect.poll(() => router.currentRoute.value.path).toBe('/leave')
  clearInterval(hasty)
  expect(sent('RestManage/SetRecord')).toHaveLength(1)
  expect(formData('RestManage/SetRecord')).toEqual({
    type: 4,
    start_date: '2023-03-01 08:00',
    end_date: '2023-03-01 17:30',
    day: '9.50',
    reason: '发烧',
    flow_id: '',
  })
  await sees('时长（小时） 9.50 请假事由 发烧')

  await open('/commission', 'li')
  await tap('发烧')
  await choose('同意', '确认')
  await sees('李秀英 (已同意)')
  fromHost('clickBack')
  await sees('全部 公文审批')
  await expect.poll(screenText).not.toContain('发烧')
  await choose('待办', '已办')
  await sees('发烧')
  await open('/MyApplication')
  await sees('分管领导审批中')
})

test('a leave in days counts half days; another unit empties the form, even when the wheel is left by 取消', async () => {
  await open('/vacate')
  await choose('请假类型', '年假', '确认')
  await choose('开始时间', '确认', '结束时间')
  await flickWheel()
  await choose('确认')
  await holds('时长(天)', '1')
  await fill('请假事由', '回乡')
  await expect
    .poll(() => sent('FlowManage/GetByFormData').at(-1))
    .toMatchObject({
      object_id: 1000,
      form_data: { type: 5, day: 1, start_date: expect.stringMatching(/\d $/), start_time: 1, end_time: 2 },
    })
  await choose('请假类型', '年假', '确认')
  await holds('开始时间', '')
  await sees('部门主管审批')

  await choose('开始时间', '确认', '结束时间', '确认')
  await fill('请假事由', '回乡')
  await choose('请假类型', '事假', '取消')
  await holds('请假类型', '事假')
  await holds('请假事由', '')
  await sees('必填项填写后，流程将自动显示')
})

test('an end that isn’t later takes the times and the steps away', async () => {
  await open('/vacate')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 08:00')
  await sees('开始时间必须小于结束时间')
  await holds('开始时间', '')
  await tap('提交')
  await sees('请选择开始时间')
  expect(sent('FlowManage/GetByFormData')).toEqual([])
})

test('overtime is reckoned and filed for a colleague, once more after a refusal', async () => {
  const router = await open('/overtime', 'li', [{ name: 'CreateOrUpdateReq', kind: 'refused', text: '系统维护中', times: 1 }])
  const pay = () => document.querySelector<HTMLInputElement>('[placeholder=请输入]') as HTMLInputElement
  const enterPay = async (text: string) => {
    await sees('标准(小时/元)')
    pay().focus()
    await fill('请输入', text)
    pay().blur()
  }
  await enterPay('30')
  await sees('请先获取加班时长')
  expect(pay().value).toBe('')

  await setMoment('开始时间', '2023-03-01 22:00')
  await setMoment('结束时间', '2023-03-02 00:30')
  await enterPay('30')
  await holds('时长', '2.50')
  await holds('总计金额(元)', '75.00')
  await fill('加班事由', '末班车延时')
  await add('请选择审批人', '展开清江公交公司', '陈静')
  const asked = sent('FlowManage/GetByFormData').length
  await choose('加班人', '展开清江公交公司', '展开调度中心', '张伟', '调度中心', '确定')
  await holds('加班人', '')
  await choose('加班人', '展开清江公交公司', '展开调度中心', '张伟', '确定')
  expect(sent('FlowManage/GetByFormData')).toHaveLength(asked)

  await tap('提交')
  await sees('系统维护中')
  await tap('提交')
  await expect.poll(() => router.currentRoute.value.path).toBe('/workOvertime')
  expect(formData('OaWorkOvertime/CreateOrUpdateReq')).toEqual({
    user_id: 1003,
    type: 1,
    start_time: '2023-03-01 22:00:00',
    end_time: '2023-03-02 00:30:00',
    hour: '2.50',
    standard: '30',
    fee: '75.00',
    reason: '末班车延时',
    flow_id: '',
  })
  await sees('加班人 张伟 加班类型 节假日加班')
})

test('a member list opens over the form, and the back key closes it first', async () => {
  await open('/vacate')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 09:00')
  await add('请选择抄送人', '清江公交公司')
  await tap('......查看所有')
  await sees('全选')
  const closed = () => hostCalls.filter(({ name }) => name === 'native_goBack').length
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('全选')
  expect(closed()).toBe(0)
  await tap('......查看所有')
  await tap('确认')
  await expect.poll(screenText).not.toContain('全选')
  await tap('......查看所有')
  document.querySelector<HTMLElement>('.van-button--danger')?.click()
  await sees('确认删除已选人员？')
  await tap('确认')
  await expect.poll(screenText).not.toContain('确认删除已选人员？')
  // Whoever was deleted is gone, whichever way the list is left.
  fromHost('clickBack')
  await expect.poll(screenText).not.toMatch(/全选|查看所有/)
  fromHost('clickBack')
  expect(closed()).toBe(1)
})

test('whoever was to get a copy isn’t left out unseen when the steps come anew', async () => {
  const copies = { id: 1, title: '抄送', oper_type: 3, user_type: 6, users: [] }
  vi.spyOn(erpAnswers, 'FlowManage/GetByFormData').mockReturnValue([copies])
  await open('/vacate')
  await fill('请假事由', '办证')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 09:00')
  await add('请选择抄送人', '展开清江公交公司', '陈静')
  await setMoment('结束时间', '2023-03-01 10:00')
  await tap('提交')
  await sees('审批流程已更新，请核对人员后再提交')
  expect(sent('RestManage/SetRecord')).toEqual([])
  await tap('提交')
  await expect.poll(() => sent('RestManage/SetRecord')).toHaveLength(1)
})

const decides = { id: 1, title: '主管审批', oper_type: 1, users: [{ id: 1002, name: '李秀英' }] }
const stepsHeldBack = () => heldBack(erpAnswers, 'FlowManage/GetByFormData', () => [decides])

test('a time that is changed while the submit waits goes out with its own length, once the user has left its field', async () => {
  let decide = stepsHeldBack()
  await open('/vacate')
  await fill('请假事由', '办证')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 09:00')
  await tap('提交')
  await tap('结束时间')
  await sees('取消')
  decide()
  await sees('表单正在修改，请完成后重新提交')
  expect(formData('RestManage/SetRecord')).toBeUndefined()

  await choose('取消')
  decide = stepsHeldBack()
  await setMoment('结束时间', '2023-03-01 10:00')
  await tap('提交')
  await setMoment('结束时间', '2023-03-01 11:00')
  decide()
  await expect.poll(() => formData('RestManage/SetRecord')).toMatchObject({ end_date: '2023-03-01 11:00', day: '3.00' })
})

test('pay that is being typed when the steps come never goes out with the total of another one', async () => {
  const decide = stepsHeldBack()
  await open('/overtime', 'li')
  await choose('加班人', '展开清江公交公司', '展开调度中心', '张伟', '确定')
  await setMoment('开始时间', '2023-03-01 18:00')
  await setMoment('结束时间', '2023-03-01 20:00')
  await enter('请输入', '30')
  await fill('加班事由', '末班车延时')
  await tap('提交')
  await expect.poll(() => document.querySelector('.van-button__loading')).toBeTruthy()
  const pay = document.querySelector<HTMLInputElement>('[placeholder=请输入]')
  pay?.focus()
  await fill('请输入', '45')
  decide()
  await sees('表单正在修改，请完成后重新提交')
  expect(formData('OaWorkOvertime/CreateOrUpdateReq')).toBeUndefined()
  pay?.blur()
  await tap('提交')
  await expect.poll(() => formData('OaWorkOvertime/CreateOrUpdateReq')).toMatchObject({ standard: '45', fee: '90.00' })
})

test('a form whose answer got lost stays until the user sends it again, and begins anew once it is filed', async () => {
  vi.spyOn(erpAnswers, 'RestManage/SetRecord').mockReturnValue(null)
  await open('/vacate', 'wang', [{ name: 'SetRecord', kind: 'broken', times: 1 }])
  await fill('请假事由', '办证')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 09:00')
  await add('请选择审批人', '展开清江公交公司', '陈静')
  await tap('提交')
  await sees('网络异常')
  await choose('提交', '取消')
  await holds('请假事由', '办证')
  expect(sent('RestManage/SetRecord')).toHaveLength(1)
  await choose('提交', '确认')
  await sees('操作成功')
  await holds('请假事由', '')
})

test('the records to which a lost answer sends the user are read anew', async () => {
  lostOnItsWay(erpAnswers, 'RestManage/SetRecord')
  await open('/vacate')
  await choose('菜单', '查看记录')
  await sees('回老家探望父母')
  await expect.poll(screenText).not.toContain('必填项')
  history.back()
  await sees('必填项填写后，流程将自动显示')
  await fill('请假事由', '换领驾驶证')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 09:00')
  await add('请选择审批人', '展开清江公交公司', '陈静')
  await tap('提交')
  await sees('网络异常')
  await choose('菜单', '查看记录')
  await sees('申请事由: 换领驾驶证')
})

test('nothing is filed without the steps: lost ones are asked for once more', async () => {
  await open('/vacate', 'wang', [{ name: 'GetByFormData', kind: 'broken', times: 1 }])
  await fill('请假事由', '办证')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 09:00')
  await tap('提交')
  await sees('请将流程填写完整')
  await sees('部门主管审批')
  expect(sent('RestManage/SetRecord')).toEqual([])
})

test('a late answer leaves the user at the records he has gone to, and the form begins anew behind them', async () => {
  const file = heldBack(erpAnswers, 'RestManage/SetRecord')
  const router = await open('/vacate')
  await fill('请假事由', '办证')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 09:00')
  await add('请选择审批人', '展开清江公交公司', '陈静')
  await tap('提交')
  await expect.poll(() => sent('RestManage/SetRecord')).toHaveLength(1)
  await tap('菜单')
  await tap('查看记录')
  await expect.poll(() => router.currentRoute.value.path).toBe('/vacateitem')
  file()
  await sees('操作成功')
  await sees('申请事由: 办证')
  await expect.poll(screenText).not.toContain('操作成功')
  expect(router.currentRoute.value.path).toBe('/vacateitem')
  history.back()
  await holds('请假事由', '')
  await sees('必填项填写后，流程将自动显示')
})

test('a half-filled form doesn’t outlive a look at the records; one that is sent does, until it is filed', async () => {
  const decide = stepsHeldBack()
  await open('/vacate')
  const lookAtRecords = async () => {
    await choose('菜单', '查看记录')
    await sees('请假单历史记录')
    await expect.poll(screenText).not.toContain('请假事由')
    history.back()
    await sees('请假事由')
  }
  await fill('请假事由', '办证')
  await lookAtRecords()
  await holds('请假事由', '')

  await fill('请假事由', '办证')
  await setMoment('开始时间', '2023-03-01 08:00')
  await setMoment('结束时间', '2023-03-01 09:00')
  await tap('提交')
  // Its steps are still being named.
  await lookAtRecords()
  decide()
  await expect.poll(() => formData('RestManage/SetRecord')).toMatchObject({ reason: '办证', day: '1.00' })
  await sees('审批流程已变更')
  await lookAtRecords()
  await holds('请假事由', '办证')
})
