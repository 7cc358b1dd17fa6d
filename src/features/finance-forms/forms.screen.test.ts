import { afterEach, expect, test, vi } from 'vitest'
import { whyEmpty } from '@/shell/missing'
import { erpAnswers } from '../../../stand-ins/erp'
import { addPerson, askAs, fileForm, passPause } from '../../../tests/screens/file-form'
import { closeApp, enter, find, fromHost, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

const formData = (name: string) => (sent(name).at(-1) as { context: { form_data: object } } | undefined)?.context.form_data
const openRecord = (path: string, detail_id: number, person = 'li') => openApp(path, { person, query: { detaile: { detail_id } } })

test('a claim is kept as a draft and handed in, with its amount in capitals', async () => {
  await openApp('/Reimbursement', { person: 'wang' })
  await sees('财务审批')
  await tap('保存草稿')
  await sees('请填写信息后再保存')
  await enter('报销金额(小写)(元)', '-')
  await holds('报销金额(小写)(元)', '')
  await enter('报销金额(小写)(元)', '1268.5')
  await holds('报销金额(大写)', '壹仟贰佰陆拾捌元伍角')
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/Reimbursement', { person: 'wang' })
  await holds('报销金额(小写)(元)', '1268.5')
  await enter('申请事由', '资料印刷费')
  await tap('提交')
  await sees('报销金额（大写） 壹仟贰佰陆拾捌元伍角')
  expect(formData('Reimbursement/SetRecord')).toMatchObject({ fee: '1268.5', dept_id: null, department: '综合办公室' })
})

test('an approver corrects the amount of a claim and agrees to it', async () => {
  await openRecord('/Reimbursement-details', fileForm(1100, { fee: 1268.5, resaon: '资料印刷费', img_list: [] }))
  await tap('编辑')
  await enter('报销金额（小写）', '')
  await tap('保存')
  await sees('报销金额不能为空')
  await enter('报销金额（小写）', '1200.05')
  await sees('报销金额（大写） 壹仟贰佰元伍分')
  await tap('保存')
  await sees('报销金额（小写） 1200.05元')
  expect(Object.keys(formData('Reimbursement/UpdateFee') ?? {})).toEqual(
    'id user_id fee resaon flow_code flow_id created_id created_date img_list state'.split(' '),
  )
  for (const name of ['同意', '确认']) await tap(name)
  await sees('操作成功')
})

test('guests are announced with those who keep them company', async () => {
  await openApp('/businessServeProcess', { person: 'wang' })
  await holds('招待正餐', '早餐')
  for (const name of ['招待日期', '确认']) await tap(name)
  await enter('招待地点', '江畔饭店')
  await enter('招待人数', '05')
  await sees('请输入正确格式的人数')
  await enter('招待人数', '5')
  await enter('招待对象', '市交通运输局')
  await enter('人数合计', '7')
  await enter('费用预算', '800.5')
  await addPerson('招待陪同人员', '清江公交公司', '陈静', '综合办公室', '李秀英')
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/businessServeProcess', { person: 'wang' })
  await holds('招待陪同人员', '陈静,李秀英')
  await holds('费用预算', '800.5')
  await enter('申请事由', '年度检查')
  await tap('提交')
  await sees('王建国提交的业务招待单')
  expect(formData('OaFormEntertain/SetRecord')).toMatchObject({
    entertain_count: 5,
    entertain_date: expect.stringMatching(/^\d{4}-\d\d-\d\d 00:00:00$/),
    entertain_ids: [1005, 1002],
    fee: 800.5,
    user_Infos: [
      { user_id: 1005, dep_id: 10, user_name: '陈静' },
      { user_id: 1002, dep_id: 11, user_name: '李秀英' },
    ],
  })
})

test('an approver changes who keeps the guests company, three at most', async () => {
  const form = { type: 1, entertain_date: '2024-06-03 09:30:00', entertain_address: '江畔饭店', entertain_ids: [1005], fee: 0 }
  await openRecord('/businessServeDetail', fileForm(1130, form))
  await tap('编辑')
  await tap('保存')
  await sees('请先填写费用预算')
  await enter('费用预算', '600')
  await addPerson('招待陪同人员', '清江公交公司', '综合办公室', '李秀英', '王建国', '赵敏')
  await holds('费用预算', '600')
  await holds('招待陪同人员', '陈静,李秀英,王建国')
  await tap('保存')
  await sees('编辑成功')
  await sees('费用预算 600')
  await sees('招待陪同人员 陈静、李秀英、王建国')
  const user_Infos = [10, 11, 11].map((dep_id) => ({ dep_id }))
  expect(formData('OaFormEntertain/UpdateEntertain')).toMatchObject({ entertain_date: '2024-06-03 00:00:00', fee: 600, user_Infos })
})

test('a look at who keeps the guests company leaves the record as it is', async () => {
  const entertain_ids = [1005, 1002, 1001, 1003]
  const form = { type: 1, entertain_date: '2024-06-03 09:30:00', entertain_address: '江畔饭店', entertain_ids, fee: 600 }
  await openRecord('/businessServeDetail', fileForm(1130, form))
  await tap('编辑')
  await addPerson('招待陪同人员')
  for (const name of ['同意', '确认']) await tap(name)
  await sees('操作成功')
  expect(sent('OaFormEntertain/UpdateEntertain')).toEqual([])
})

test('expenses are summed to the cent, and a large sum needs one approver more', async () => {
  await openApp('/costSpending', { person: 'wang' })
  await sees('财务审批')
  await tap('保存草稿')
  await sees('请填写 总金额、总单据张数 后再保存')
  await enter('金额(元)', '0.1')
  await enter('单据张数(张)', '2')
  await tap('增加明细')
  await enter('金额(元)', '5999.704', 1)
  await enter('单据张数(张)', '1', 1)
  await holds('总金额(小写)(元)', '5999.8')
  await holds('总金额(大写)', '伍仟玖佰玖拾玖元捌角')
  await sees('大额审批')
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/costSpending', { person: 'wang' })
  await holds('总金额(小写)(元)', '5999.8')
  await sees('大额审批')
  await tap('删除')
  await holds('总金额(小写)(元)', '0.1')
  await holds('单据总数(张)', '2')
  await expect.poll(screenText).not.toContain('大额审批')
  for (const name of ['支出日期', '确认']) await tap(name)
  await enter('摘要', '停车费')
  await enter('申请事由', '外出办事')
  await tap('提交')
  await sees('金额 0.1元')
  await sees('总金额（大写） 壹角')
  expect(formData('OaFormFee/CreateOrUpdate')).toMatchObject({ fee_lower: 0.1, fee_upper: '壹角', count: 2, dept_id: 11 })
})

test('an advance counts while it is typed and names the work orders that it is for', async () => {
  askAs('wang', 'OaFormAdvanceFee/SaveDraft', {
    context: { form_data: { user_id: 1001, details: [{ fee: 3, content: '场地', remark: '押金' }], relevances: [] } },
  })
  await openApp('/cashAdvance', { person: 'wang' })
  await holds('金额', '3')
  await holds('总金额(大写)：', '叁元整')
  for (let lines = 1; lines < 10; lines++) await tap('增加明细')
  await sees('费用明细数量：10')
  await tap('增加明细')
  await sees('明细最多不超过10条')
  for (let lines = 10; lines > 2; lines--) await tap('删除')
  await enter('金额', '12.345', 1)
  await sees('请输入正确格式的金额')
  await holds('总金额(小写)(元)：', '3')
  await enter('金额', '12.5', 1)
  await holds('总金额(小写)(元)：', '15.5')
  await enter('申请内容', '奖品', 1)
  await enter('备注', '无', 1)

  await tap('关联工作处理单：')
  await tap('我发起的')
  await tap('申请事由：添置调度室空调')
  await tap('确定')
  const [{ id, flow_code }] = askAs('wang', 'WorkDeal/GetMyCreateByPage', { content: '空调' }).list
  await holds('关联工作处理单：', flow_code)
  await tap('提交')
  await sees('合计预支金额(大写) 壹拾伍元伍角')
  expect(formData('OaFormAdvanceFee/Create')).toMatchObject({ total_fee_lower: 15.5, relevances: [{ work_deal_id: id, flow_code }] })
  await tap(flow_code)
  await sees('王建国提交的工作处理单')
  fromHost('clickBack')
  await sees('合计预支金额(大写)')
})

test('a car is refuelled: kilometres and fuel come with its plate', async () => {
  // The list of cars that was refused is asked for again with the next tap on its field.
  await openApp('/busRefuel', { person: 'wang', troubles: [{ name: 'BusManage/GetByPage', kind: 'refused', times: 1 }] })
  await sees('财务审批')
  await expect.poll(() => whyEmpty().waits).toBe(false)
  for (const name of ['车牌号', '赣C·A1688', '确认']) await tap(name)
  await holds('加油时公里数(公里)', '68420')
  await enter('加油金额(元)', '350.678')
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/busRefuel', { person: 'wang', troubles: [{ name: 'BusManage/GetByPage', kind: 'refused' }] })
  await holds('车牌号', '赣C·A1688')
  await holds('加油金额(元)', '350.68')
  await enter('加油位置', '城东加油站')
  await enter('申请事由', '送检')
  await tap('提交')
  await expect.poll(() => formData('OaFormOilReq/SetRecord')).toMatchObject({ bus_id: 501, oil_fee: 350.68, oil_type: '汽油' })
  await sees('车牌号 赣C·A1688')
})

test.each([
  [
    '/busMaintain',
    '维修项目',
    'OaFormRepairReq/SetRecord',
    {
      bus_id: 501,
      dept_id: 11,
      hour_total_fee: 50.5,
      material_total_fee: 5000,
      repair_total_fee: 5050.5,
      repair_items: [{ repair_name: '更换轮胎', material_fee: 5000, hour_fee: '50.5', repair_fee: 5050.5 }],
    },
  ],
  [
    '/busUpkeep',
    '保养项目',
    'OaFormBusMaintain/Create',
    {
      up_date: '2024-04-12',
      up_mile: 68420,
      maintain_type: '1',
      maintain_type_name: '首保',
      total_fee: 5050.5,
      details: [{ item_name: '更换轮胎', material_fee: 5000, hours_fee: '50.5', total_fee: 5050.5 }],
    },
  ],
] as const)('%s: work on a car adds up, and a large sum needs one approver more', async (path, work, submit, body) => {
  await openApp(path, { person: 'wang' })
  await sees('财务审批')
  for (const name of ['车牌号', '赣C·A1688', '确认']) await tap(name)
  if (path === '/busUpkeep') {
    await enter('保养时公里数(公里)', '70000')
    for (const name of ['保养类型', '首保', '确认']) await tap(name)
  }
  await enter(work, '更换轮胎')
  await enter('预估材料费(元)', '4900')
  await enter('预估工时费(元)', '50.5')
  await holds('小计(元)', '4950.5')
  expect(screenText()).not.toContain('大额审批')
  await tap('增加明细')
  await enter('预估材料费(元)', '100', 1)
  await holds('预估总金额(元)', '5050.5')
  await sees('大额审批')
  await tap('删除')
  await holds('预估总金额(元)', '4950.5')
  await enter('预估材料费(元)', '5000')
  await tap('提交')
  await expect.poll(() => formData(submit)).toMatchObject(body)
  await sees('预估总金额 5050.5')
  await sees('小计(元) 5050.5')
})

test("a draft that is quicker than the user's profile goes out with their department", async () => {
  const form_data = { user_id: 1001, user_name: '王建国', department: '综合办公室', remark: '夏季保养' }
  askAs('wang', 'OaFormBusMaintain/SaveDraft', { context: { form_data, step_data: [] } })
  await openApp('/busUpkeep', { person: 'wang', troubles: [{ name: 'SysPerson/GetByApp', kind: 'late', value: 1000 }] })
  await holds('申请事由', '夏季保养')
  // Nothing on the screen tells that the department's id has come: it is saved until it goes along.
  const saveAgain = () => {
    passPause()
    find('保存草稿')?.click()
    return formData('OaFormBusMaintain/SaveDraft')
  }
  await expect.poll(saveAgain).toMatchObject({ dept_id: 11, department: '综合办公室' })
})

test.each([
  ['/Reimbursement', 'Reimbursement/GetByUser', { fee: 300, resaon: '差旅' }, 'Reimbursement/SetDraftRecord', {}],
  ['/costSpending', 'OaFormFee/LookDraft', { fee_lower: 300, reason: '差旅' }, 'OaFormFee/SaveDraft', { dept_id: 0 }],
  ['/busMaintain', 'OaFormRepairReq/GetByUser', { remark: '差旅' }, 'OaFormRepairReq/SetDraftRecord', { dept_id: 0 }],
])('%s: a draft for somebody without a department is theirs, not the user’s', async (path, read, form, save, department) => {
  const draft = { id: 7, user_id: 1005, user_name: '陈静', app_dept_name: null, ...form }
  vi.spyOn(erpAnswers, read).mockReturnValue(draft)
  await openApp(path, { person: 'li', troubles: [{ name: 'GetByApp', kind: 'late', value: 300 }] })
  await holds('申请事由', '差旅')
  await holds('申请人', '陈静')
  // The user's own department comes only now.
  await new Promise((resolve) => setTimeout(resolve, 400))
  expect(document.querySelector('[placeholder="加载中..."]:placeholder-shown')).toBeNull()
  await tap('保存草稿')
  await expect.poll(() => formData(save)).toMatchObject({ user_id: 1005, department: '', ...department })
})

test('after a form for somebody else comes the user’s own, also when their profile got lost meanwhile', async () => {
  const draft = { id: 7, user_id: 1005, user_name: '陈静', app_dept_name: '财务部', fee: 300, resaon: '差旅' }
  vi.spyOn(erpAnswers, 'Reimbursement/GetByUser').mockReturnValue(draft)
  const router = await openApp('/Reimbursement', { person: 'li', troubles: [{ name: 'GetByApp', kind: 'broken', times: 1 }] })
  await holds('所在部门', '财务部')
  await tap('提交')
  await sees('陈静提交的报销单')
  router.back()
  await holds('申请人', '李秀英')
  await holds('所在部门', '综合办公室')
})
