import { afterEach, expect, test, vi } from 'vitest'
import type { Router } from 'vue-router'
import type { CarUseRecord, PoolCar } from '@/clients/erp/car-pool'
import { troubles } from '../../../stand-ins/answers'
import { erpAnswers } from '../../../stand-ins/erp'
import { choose } from '../../../tests/screens/choose'
import { addPerson, askAs, choosePerson, fileForm } from '../../../tests/screens/file-form'
import { closeApp, enter, fill, find, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { lostOnItsWay, readAhead } from '../../../tests/screens/held-back'
import { takeCar, takeRecord } from './car-in-hand'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

// biome-ignore lint/suspicious/noExplicitAny: each form has its own fields
const filed = (name: string) => (sent(name).at(-1) as any)?.context
const agree = (flow_id: number, ...accounts: string[]) => {
  for (const account of accounts) askAs(account, 'FlowRecord/Check', { context: { flow_id, step_id: null, state: 1 } })
}
const chooseMinute = async (label: string) => {
  await tap(label)
  await tap('确认')
}

/** Once nothing slides any more, a name is found on the screen in front. */
const stands = () => expect.poll(() => document.querySelector('[class*="leave-active"]')).toBeNull()
async function goBack(router: Router, steps: number) {
  const { path } = router.currentRoute.value
  await stands()
  router.go(-steps)
  await expect.poll(() => router.currentRoute.value.path).not.toBe(path)
  await stands()
}
const openCar = async (name: string) => {
  await tap(name)
  await sees(`车辆别名 ${name}`)
}

test('a car is borrowed, agreed to and given back', async () => {
  const router = await openApp('/BusDebit', { person: 'wang' })
  await tap('丰田凯美瑞')
  await sees('车辆停放位置 总公司停车场')
  expect(sent('BusManage/GetByPage')).toHaveLength(1)
  await tap('借车')
  await holds('出车里程', '55018')
  await chooseMinute('预计还车时间')
  await fill('请输入出发地', '总公司')
  await fill('请输入目的地', '市政府')
  await fill('请输入申请事由', '报送材料')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect.poll(() => router.currentRoute.value.path).toBe('/busDetails')
  expect(filed('BusManage/CreateBorrow')).toMatchObject({
    type: 2,
    form_data: {
      borrow_id: 1001,
      department: '综合办公室',
      bus_id: 505,
      code: '赣C·A0925',
      borrow_mile: '55018',
      files_list: [],
      file_list: [],
    },
  })
  // The car is asked for afresh, and nobody else can have it.
  await expect.poll(() => sent('BusManage/GetByPage').at(-1)).toMatchObject({ id: 505, page_size: 1 })
  await expect.poll(screenText).not.toMatch(/借车$/)

  const [record] = askAs('wang', 'BusManage/GetUseRecord', { bus_id: 505 }).reserved
  agree(record.borrow_flow_id, 'li', 'chen')

  const again = await openApp('/BorrowCarRecord', { person: 'wang', query: { user_id: 1003 } })
  await sees('进行中')
  expect(sent('BusManage/GetUseRecord')).toEqual([expect.objectContaining({ user_id: '1001' })])
  await tap('丰田凯美瑞')
  await sees('借车用途 报送材料')
  await tap('菜单')
  await tap('借车审批单')
  await sees('王建国提交的借车申请单')
  await sees('停放位置 总公司停车场')
  await goBack(again, 1)
  await sees('借车用途 报送材料')
  await tap('还车')
  await enter('请输入还车里程', '055100')
  await sees('请输入正确格式的公里数')
  await holds('还车里程', '')
  await enter('请输入还车里程', '55100.5')
  await fill('请输入停放位置', '东站停车场')
  await fill('请输入备注', '已加油')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect.poll(() => filed('BusManage/CreateBack')?.form_data).toMatchObject({ back_id: 1001, bus_id: 505, back_mile: '55100.5' })
  expect(filed('BusManage/CreateBack').form_data).not.toHaveProperty('borrow_id')
  await expect.poll(() => again.currentRoute.value.path).toBe('/busDetails')

  const [returned] = askAs('wang', 'BusManage/GetUseRecord', { bus_id: 505 }).reserved
  agree(returned.back_flow_id, 'li', 'chen')
  expect(askAs('wang', 'BusManage/GetByPage', { id: 505, page_index: 1, page_size: 1 })).toMatchObject([
    { state: 0, last_mile: 55100.5, last_position: '东站停车场', record: null },
  ])
})

test('a car that needs no approval has no flow, and the form shows the car now in hand', async () => {
  const router = await openApp('/BusDebit', { person: 'liu' })
  await openCar('大众帕萨特')
  await tap('借车')
  await holds('车牌号', '赣C·A1688')
  await sees('保存草稿')
  await fill('请输入目的地', '东站')
  await goBack(router, 2)
  await openCar('比亚迪秦')
  await tap('借车')
  await holds('车牌号', '赣C·D30117')
  await holds('请输入目的地', '')
  await holds('所在部门', '1路车队')
  await expect.poll(screenText).not.toMatch(/审批流程|保存草稿/)
  await chooseMinute('预计还车时间')
  for (const field of ['请输入出发地', '请输入目的地', '请输入申请事由']) await fill(field, '总公司')
  await tap('提交')
  await expect.poll(() => filed('BusManage/CreateBorrow')).toMatchObject({ step_data: [], form_data: { bus_id: 503 } })
  await tap('还车')
  await holds('车牌号', '赣C·D30117')

  // Opened from a record, the car shows what has been done with it since.
  const records = await openApp('/BorrowCarRecord', { person: 'liu' })
  await tap('比亚迪秦')
  await sees('借车用途 总公司')
  await tap('还车')
  await holds('所在部门', '1路车队')
  await enter('请输入还车里程', '22000')
  for (const field of ['请输入停放位置', '请输入备注']) await fill(field, '东站')
  await tap('提交')
  await sees('还车里程 22000 停车位置 东站')
  await stands()
  await tap('借车')
  await holds('所在部门', '1路车队')
  await chooseMinute('预计还车时间')
  for (const field of ['请输入出发地', '请输入目的地', '请输入申请事由']) await fill(field, '高铁站')
  await tap('提交')
  await sees('借车用途 高铁站')
  await stands()
  await tap('还车')
  await holds('车牌号', '赣C·D30117')
  await goBack(records, 1)
  await sees('借车用途 高铁站')
})

test('a look at another car’s record leaves the form as it was, opened for a car or not; a draft comes and goes with its car', async () => {
  const choosePlate = (plate = '赣C·A0925') => choose('车牌号', plate, '确认')
  fileForm(20, { borrow_id: 1001, borrow_name: '王建国', bus_id: 507, name: '吉利几何', purpose: '接待' })
  for (const way of ['/BusDebit', '/BorrowCarApplication']) {
    const router = await openApp(way, { person: 'wang' })
    if (way === '/BusDebit') {
      await openCar('丰田凯美瑞')
      await tap('借车')
    } else await choosePlate()
    await holds('车辆别名', '丰田凯美瑞')
    await fill('请输入出发地', '总公司')
    await stands()
    await tap('菜单')
    await tap('查看记录')
    await sees('进行中')
    await stands()
    await tap('吉利几何')
    await sees('借车用途 接待')
    await goBack(router, 1)
    await sees('进行中')
    await goBack(router, 1)
    await holds('车辆别名', '丰田凯美瑞')
    await holds('请输入出发地', '总公司')
  }
  await tap('保存草稿')
  await sees('已保存为草稿')
  await openApp('/BorrowCarApplication', { person: 'wang' })
  await choosePlate()
  await holds('请输入出发地', '总公司')
  await choosePlate('赣C·B3160')
  await holds('请输入出发地', '')
})

test('the uses of a car that was left come too late to take the place of the next car’s record', async () => {
  fileForm(20, { borrow_id: 1001, borrow_name: '王建国', bus_id: 509, name: '大众朗逸', purpose: '探访' })
  const router = await openApp('/BorrowCarRecord', { person: 'wang' })
  await openCar('大众帕萨特')
  await tap('借车')
  await holds('车牌号', '赣C·A1688')
  const uses = readAhead(erpAnswers, 'BusManage/GetUseRecord')
  await goBack(router, 1)
  await goBack(router, 1)
  await openCar('大众朗逸')
  await tap('菜单')
  await tap('借车审批单')
  await sees('申请事由 探访')
  uses()
  await goBack(router, 1)
  await sees('借车用途 探访')
})

test('a record stays what it is when its car comes; a car without its place can’t be borrowed', async () => {
  const loan = { id: 7, borrow_id: 1003, borrow_flow_id: 70 } as CarUseRecord
  const car = { id: 505, name: '丰田凯美瑞', code: '赣C·A0925', state: 0, last_mile: 55018, record: loan } as PoolCar
  vi.spyOn(erpAnswers, 'BusManage/GetByPage').mockReturnValue([car])
  vi.spyOn(erpAnswers, 'BusManage/GetBusRequestDetail').mockReturnValue({ id: 7, user_name: '张伟' })
  const router = await openApp('/BusDebit', { person: 'zhang' })
  for (const [record, words] of [
    [{ id: 7, request_state: 1 }, '车辆详情 预约信息 预约借车人 张伟'],
    [{ ...loan, purpose: '报送材料' }, '借车用途 报送材料'],
  ] as const) {
    takeRecord(record as CarUseRecord)
    await router.push({ path: '/busDetails', query: { name: '记录', bus_id: 505, user_id: 1003 } })
    await sees(words)
    await stands()
    expect(!!find('菜单')).toBe('purpose' in record)
    await goBack(router, 1)
  }

  await router.push('/BorrowCarApplication')
  await holds('所在部门', '调度中心')
  await holds('停放位置', '')
  await chooseMinute('预计还车时间')
  for (const field of ['请输入出发地', '请输入目的地', '请输入申请事由']) await fill(field, '总公司')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect.poll(() => document.querySelector('.van-field--error .van-field__label')?.textContent).toBe('停放位置')
  expect(sent('BusManage/CreateBorrow')).toEqual([])
})

test('a car is given back for somebody else, and the next form names nobody but the user', async () => {
  await openApp('/carReturnForm', { person: 'li' })
  await holds('所在部门', '综合办公室')
  for (const name of ['车牌号', '赣C·A5206', '确认']) await tap(name)
  await holds('车辆别名', '别克GL8')
  const asked = () => sent('FlowManage/GetByFormData') as { user_id?: number }[]
  for (const _ of ['chosen', 'chosen again']) {
    await choosePerson('还车人', '综合办公室', '王建国')
    await holds('还车人', '王建国')
  }
  await expect.poll(() => asked().map(({ user_id }) => user_id)).toEqual([undefined, undefined, 1001])
  await enter('请输入还车里程', '102400')
  await fill('请输入停放位置', '东站停车场')
  await fill('请输入备注', '代还')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect
    .poll(() => filed('BusManage/CreateBack')?.form_data)
    .toMatchObject({ back_id: 1001, borrow_id: 1001, borrow_name: '王建国', bus_id: 502 })
  await expect.poll(() => asked()).toHaveLength(4)
  expect(asked().at(-1)).not.toHaveProperty('user_id')
})

test('a car under repair says why it can’t be borrowed', async () => {
  const router = await openApp('/BusDebit', { person: 'wang' })
  await openCar('江铃皮卡')
  await tap('借车')
  await sees('车辆维修中，请借用其他车辆')
  expect(router.currentRoute.value.path).toBe('/busDetails')
})

test('a reservation without a car in hand waits for its plate', async () => {
  await openApp('/bus-Subscribe', { person: 'li', troubles: [{ name: 'BusManage/GetByPage', kind: 'broken', times: 1 }] })
  await holds('申请部门', '综合办公室')
  await chooseMinute('预计还车时间')
  for (const field of ['请输入出发地', '请输入目的地', '请输入申请事由']) await fill(field, '总公司')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  expect(sent('BusManage/CreateBusRequest')).toEqual([])
  for (const name of ['车牌号', '赣C·B3160', '确认']) await tap(name)
  await tap('提交')
  await expect.poll(() => filed('BusManage/CreateBusRequest')?.form_data).toMatchObject({ bus_id: 506, user_id: 1002 })
  expect(sent('FlowManage/GetByFormData')[0]).not.toHaveProperty('user_id')

  const [{ id }] = askAs('li', 'BusManage/GetBusRequest', { bus_id: 506 })
  await openApp('/busDetails', { person: 'li', query: { name: '记录', object_id: 1340, id } })
  await sees('预约借车人 李秀英')
  await sees('车辆别名 福特全顺')

  // The next one sees the car taken; without an answer it doesn't look free.
  await openApp('/bus-Subscribe', { person: 'li' })
  for (const name of ['车牌号', '赣C·B3160', '确认']) await tap(name)
  await expect.poll(() => sent('BusManage/GetBusRequestDraftByUser')).toHaveLength(1)
  troubles.push({ name: 'GetBusRequest', kind: 'broken', times: 1 })
  await tap('菜单')
  await tap('查看记录')
  await sees('网络异常')
  await tap('重新加载')
  await sees('李秀英')
})

test('a reservation that was kept for somebody else can be handed in, with the user’s department', async () => {
  const form_data = {
    user_id: 1005,
    bus_id: 506,
    back_time: '2024-06-03 12:00:00',
    from_address: '总公司',
    to_address: '市政府',
    purpose: '接待',
  }
  askAs('li', 'BusManage/SaveBusRequestDraft', { context: { form_data } })
  const router = await openApp('/BusDebit', { person: 'li', troubles: [{ name: 'SysPerson/GetByApp', kind: 'late', value: 500 }] })
  takeCar({ id: 506 } as PoolCar)
  await router.push('/bus-Subscribe')
  await holds('申请人', '陈静')
  await holds('申请部门', '综合办公室')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect.poll(() => filed('BusManage/CreateBusRequest')?.form_data).toMatchObject({ user_id: 1005, department: '综合办公室' })
})

test('the sheet of a request lets whose turn it is decide, and its initiator take it back', async () => {
  const form = { borrow_id: 1001, borrow_name: '王建国', bus_id: 508, name: '本田奥德赛', purpose: '接待' }
  const detaile = JSON.stringify({ detail_id: fileForm(20, form) })
  const lost = [{ name: 'GetFlowStep', kind: 'broken', times: 1 } as const]
  await openApp('/Bus-ExaminationApproval', { person: 'li', query: { detaile, type: 20 }, troubles: lost })
  await tap('重新加载')
  await sees('李秀英审批中')
  expect(screenText()).not.toContain('撤销')
  await tap('同意')
  await fill('请输入意见', '注意安全')
  await tap('确定')
  await sees('陈静审批中')
  expect(filed('FlowRecord/Check')).toMatchObject({ state: 1, remark: '注意安全' })

  await openApp('/Bus-ExaminationApproval', { person: 'wang', query: { detaile, type: '20' } })
  await sees('王建国提交的借车审批单')
  await tap('撤销')
  await tap('确定')
  await sees('操作成功')
  await expect.poll(screenText).not.toContain('撤销 ')
})

test('a decision whose answer got lost isn’t offered again once it is stored', async () => {
  const form = { borrow_id: 1001, borrow_name: '王建国', bus_id: 508, name: '本田奥德赛', purpose: '接待' }
  const detaile = JSON.stringify({ detail_id: fileForm(20, form) })
  lostOnItsWay(erpAnswers, 'FlowRecord/Check')
  await openApp('/Bus-ExaminationApproval', { person: 'li', query: { detaile, type: 20 } })
  await tap('同意')
  troubles.push({ name: 'GetFlowStep', kind: 'late', value: 1500 })
  await tap('确定')
  await expect.poll(() => sent('FlowRecord/GetFlowStep')).toHaveLength(2)
  expect(screenText()).not.toContain('拒绝')
  await sees('陈静审批中')
  expect(screenText()).not.toContain('拒绝')
})
