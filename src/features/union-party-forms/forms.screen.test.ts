import { afterEach, expect, test, vi } from 'vitest'
import { erpAnswers } from '../../../stand-ins/erp'
import { addPerson, askAs, choosePerson, fileForm } from '../../../tests/screens/file-form'
import { closeApp, enter, find, fromHost, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(() => {
  vi.useRealTimers()
  closeApp()
  vi.restoreAllMocks()
})

// biome-ignore lint/suspicious/noExplicitAny: forms have their own fields
const formData = (name: string) => (sent(name).at(-1) as any)?.context.form_data
const openRecord = (path: string, id: number, person = 'li') =>
  openApp(path, { person, query: { detaile: JSON.stringify({ detail_id: id }) } })

type Step = string | [label: string, text: string]

/** What is tapped and typed in its order; the other lists are what goes out and what the record says. */
const forms: [path: string, submit: string, steps: Step[], sentForm: object, record: string[]][] = [
  [
    '/workUnionProcess',
    'OaTradeWork/CreateOrUpdateReq',
    [['事由', '职工体检'], '抄送部门', '财务部', '人力资源部', '财务部', '确认', ['申请内容', '组织一线职工体检']],
    { apply_reason: '职工体检', copy_dept: '15', copy_dept_names: '人力资源部' },
    ['发起人部门 综合办公室', '抄送部门 人力资源部', '申请内容 组织一线职工体检'],
  ],
  [
    '/workUnionProposal',
    'OaTradeBill/CreateOrUpdateReq',
    [
      ['议案名称', '更换篮球架'],
      ['申请事由', '已经锈蚀'],
    ],
    { bill_name: '更换篮球架', resaon: '已经锈蚀' },
    ['议案名称 更换篮球架'],
  ],
  [
    '/partyCommitteeProposal',
    'OaPartyBill/CreateOrUpdateReq',
    [
      ['议案名称', '发展新党员'],
      ['申请事由', '培养期已满'],
    ],
    { party_name: '发展新党员', party_resaon: '培养期已满' },
    ['议案名称 发展新党员'],
  ],
  [
    '/workMeetingMinutes',
    'TradeWorkSummary/SetRecord',
    ['主办单位', '财务部', '安全保卫部', '确认', ['标题', '第二季度例会'], ['申请事由', '存档']],
    { sponsor: 17, sponsor_name: '安全保卫部', work_title: '第二季度例会' },
    ['主办单位 安全保卫部', '标题 第二季度例会'],
  ],
  [
    '/workUnionContractProcess',
    'TradeContract/SetRecord',
    [['合同名称', '体检合同'], '合同经办人', '清江公交公司', '陈静', ['合同金额(元)', '12800.5'], ['申请事由', '每年一次']],
    { contract_title: '体检合同', handle_user: 1005, contract_fee: 12800.5, flow_id: 0 },
    ['经办人 陈静', '合同金额 12800.5元'],
  ],
  [
    '/workWithdrawMoney',
    'TradeDrawMoney/SetRecord',
    [
      ['支取金额（小写）元', '1200.5'],
      ['申请事由', '购买奖品'],
    ],
    { draw_fee: 1200.5, trade_post_name: '工会小组长', relevances: [] },
    ['工会职务 工会小组长', '支取金额（大写）元 壹仟贰佰元伍角'],
  ],
]

test.each(forms)('%s: filled in, kept as a draft, handed in and read', async (path, submit, steps, sentForm, record) => {
  await openApp(path, { person: 'wang' })
  await holds('所在部门', '综合办公室')
  await sees('工会主席审批')
  const typed = steps.filter((step) => typeof step !== 'string')
  for (const step of steps) {
    if (step === '合同经办人') await choosePerson(step)
    else if (typeof step === 'string') await tap(step)
    else await enter(...step)
  }
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp(path, { person: 'wang' })
  for (const [label, text] of typed) await holds(label, text)
  await sees('工会主席审批')
  await tap('提交')
  await expect.poll(() => formData(submit)).toMatchObject({ ...sentForm, user_id: 1001, department: '综合办公室' })
  for (const line of record) await sees(line)
})

test.each([
  ['/workUnionProposalDetail', 1110, { bill_name: '旧名称', bill_date: '2024-06-03' }, '议案名称', '请先输入议案名称'],
  ['/partyCommitteeProposalDetail', 1120, { party_name: '旧名称', party_date: '2024-06-03' }, '议案名称', '请先输入议案名称'],
  ['/workMeetingMinutesDetail', 1380, { work_title: '旧名称', proposal_date: '2024-06-03' }, '标题', '请先输入标题'],
  ['/workUnionContractProcessDetail', 1370, { contract_title: '旧名称', contract_fee: 10 }, '合同名称', '请先输入合同名称'],
])('%s: an approver corrects it; a refusal leaves what is stored', async (path, code, form, label, missing) => {
  const id = fileForm(code, form)
  await openRecord(path, id)
  await tap('编辑')
  await enter(label, '')
  await tap('保存')
  await sees(missing)
  await enter(label, '新名称')
  await tap('保存')
  await sees('编辑成功')
  await sees(`${label} 新名称`)

  const save = { 1110: 'OaTradeBill/CreateOrUpdateReq', 1120: 'OaPartyBill/CreateOrUpdateReq', 1380: 'TradeWorkSummary/EditRecord' }[code]
  await openApp(path, {
    person: 'li',
    query: { detaile: JSON.stringify({ detail_id: id }) },
    troubles: [{ name: save ?? 'TradeContract/UpdateContract', kind: 'refused' }],
  })
  await tap('编辑')
  await enter(label, '别的名称')
  await tap('保存')
  await sees('保存失败，请稍后再试')
  await holds(label, '新名称')
})

test('money is drawn for a work order, which stays for the next part', async () => {
  await openApp('/workWithdrawMoney', { person: 'li' })
  await holds('工会职务', '工会副主席')
  await choosePerson('支款人', '清江公交公司', '综合办公室', '王建国')
  await holds('工会职务', '工会小组长')
  await enter('支取金额（小写）元', '12.345')
  await sees('请输入正确格式的金额')
  await holds('支取金额（大写）元', '')
  await enter('支取金额（小写）元', '300')
  await enter('申请事由', '预付场地费')
  // Whoever saves for somebody else finds that person's post again.
  await tap('保存草稿')
  await sees('已保存为草稿')
  const router = await openApp('/workWithdrawMoney', { person: 'li' })
  await holds('支款人', '王建国')
  await holds('工会职务', '工会小组长')

  await tap('关联工会工作处理单')
  await tap('申请事由：职工篮球赛')
  await tap('确定')
  const [{ id, flow_code }] = askAs('li', 'OaTradeWork/GetMyDealByPage', { content: '篮球' }).list
  await holds('关联工会工作处理单', flow_code)
  await tap('提交')
  await sees('支取金额（大写）元 叁佰元整')
  const sentForm = { user_id: 1001, trade_post_name: '工会小组长', relevances: [{ work_deal_id: id, flow_code }] }
  expect(formData('TradeDrawMoney/SetRecord')).toMatchObject(sentForm)
  await tap(flow_code)
  await sees('申请内容 场地、裁判和奖品')
  fromHost('clickBack')
  await sees('支取金额（大写）元 叁佰元整')
  router.back()
  await holds('支款人', '李秀英')
  await holds('支取金额（小写）元', '')
  await holds('关联工会工作处理单', flow_code)

  await openRecord('/workWithdrawMoneyDetail', fileForm(1390, { draw_fee: 300, draw_date: '2024-06-03' }), 'zhang')
  await sees('同意')
  await expect.poll(screenText).not.toContain('支取金额')
})

test('who decides on a large sum can be chosen before it is handed in; a smaller one says that they are gone, until it grows again', async () => {
  const way = erpAnswers['FlowManage/GetByFormData']
  vi.spyOn(erpAnswers, 'FlowManage/GetByFormData').mockImplementation((ask) => {
    const steps = way?.(ask) as object[]
    return ask.data.form_data.draw_fee > 5000 ? [...steps, { title: '大额审批', oper_type: 1, users: [] }] : steps
  })
  await openApp('/workWithdrawMoney', { person: 'wang' })
  await enter('支取金额（小写）元', '6000')
  await addPerson('大额审批', '清江公交公司', '陈静')
  await enter('支取金额（小写）元', '300')
  await sees('审批流程已更新，请核对人员后再提交')
  expect(screenText()).not.toContain('大额审批')
  await enter('支取金额（小写）元', '7000')
  await expect.poll(() => find('大额审批')?.closest('li')?.textContent).toContain('陈静')
})

test.each([{ kind: 'broken' }, { kind: 'late', value: 4000 }] as const)(
  'a form goes out in spite of $kind news about the post',
  async (trouble) => {
    await openApp('/workWithdrawMoney', { person: 'wang', troubles: [{ name: 'GetCode', times: 1, ...trouble }] })
    await holds('所在部门', '综合办公室')
    await sees('工会主席审批')
    await enter('支取金额（小写）元', '1200.5')
    await enter('申请事由', '购买奖品')
    await tap('提交')
    await sees('工会职务 工会小组长')
  },
)

test('a post that is slow in coming still shows', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const later = () => vi.advanceTimersByTimeAsync(500).then(() => document.querySelector<HTMLInputElement>('[placeholder=暂无]')?.value)
  await openApp('/workWithdrawMoney', { person: 'wang', troubles: [{ name: 'GetCode', kind: 'late', value: 6000 }] })
  await expect.poll(later).toBe('工会小组长')
})

test('union expenses are summed to the cent and come back as they were kept', async () => {
  await openApp('/guildReimbursementForm', { person: 'wang' })
  await holds('工会职务', '工会小组长')
  await holds('所在部门', '综合办公室')
  await sees('工会主席审批')
  await tap('保存草稿')
  await sees('请填写 总金额、总单据张数 后再保存')
  await enter('金额(元)', '0')
  await holds('总金额(大写)', '零元整')
  await enter('金额(元)', '0.1')
  await enter('摘要', '饮用水')
  await enter('单据张数(张)', '2')
  for (const name of ['支出日期', '确认', '增加明细']) await tap(name)
  await enter('金额(元)', '5999.704', 1)
  await enter('单据张数(张)', '1', 1)
  await holds('总金额(小写)(元)', '5999.8')
  await sees('大额审批')
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/guildReimbursementForm', { person: 'wang' })
  await holds('总金额(小写)(元)', '5999.8')
  await tap('删除')
  await holds('总金额(大写)', '壹角')
  await expect.poll(screenText).not.toContain('大额审批')
  await enter('申请事由', '比赛用水')
  await tap('提交')
  await sees('支出明细(1)')
  await sees('总金额（大写） 壹角')
  expect(formData('TradeReimbursement/SetRecord')).toMatchObject({
    total_fee: 0.1,
    doc_count: 2,
    dept_id: 11,
    detail_create: [{ remark: '饮用水', count: '2', fee: '0.1', pay_date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) }],
  })
})

test('a kept line of expenses goes out whole, whatever it holds or lacks', async () => {
  const form_data = { detail_create: [{ id: 5, fee: '1.5', count: '2.5' }], fee_upper: '壹元伍角', doc_count: '2.5', resaon: '比赛用水' }
  askAs('wang', 'TradeReimbursement/SetDraftRecord', { context: { form_data } })
  await openApp('/guildReimbursementForm', { person: 'wang' })
  await holds('金额(元)', '1.5')
  await holds('所在部门', '综合办公室')
  await enter('摘要', '饮用水')
  await tap('保存草稿')
  const line = { id: 5, fee: '1.5', count: '2.5', remark: '饮用水', pay_date: '' }
  await expect
    .poll(() => formData('TradeReimbursement/SetDraftRecord'))
    .toMatchObject({ total_fee: 1.5, doc_count: '2.5', detail_create: [line] })
})
