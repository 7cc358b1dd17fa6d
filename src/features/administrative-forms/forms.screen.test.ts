import { afterEach, expect, test } from 'vitest'
import { setMoment } from '../../../tests/screens/choose'
import { addPerson, askAs, fileForm } from '../../../tests/screens/file-form'
import { closeApp, enter, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

type Step = [label: string, text: string] | [label: string, wheel: 'on a wheel', entry: string]

/** Fields by what stands in them at the end; the other lists are what goes out and what the record says. */
const forms: [path: string, submit: string, steps: Step[], sentForm: object, record: string[]][] = [
  [
    '/archivesBorrowing',
    'OaFormBorrow/SetRecord',
    [
      ['是否外带', 'on a wheel', '是'],
      ['申请事由', '核对旧线路图'],
    ],
    { borrow_type: 1, borrow_day: 1, resaon: '核对旧线路图', user_id: 1001, department: '综合办公室' },
    ['借阅时长 1', '是否外带 是'],
  ],
  [
    '/contractProcess',
    'OaFormContract/SetRecord',
    [
      ['合同类别', 'on a wheel', '常规合同'],
      ['合同名称', '车身广告合同'],
      ['合同金额（小写）元', '1001.5'],
      ['申请事由', '续签一年'],
    ],
    { contract_type: 1, contract_fee: 1001.5, contract_code: expect.stringMatching(/^HT-/), flow_id: 0 },
    ['合同金额（大写）元 壹仟零壹元伍角', '合同类别 常规合同'],
  ],
  [
    '/projectBusiness',
    'OaProjectReq/CreateOrUpdateReq',
    [
      ['项目/业务名称', '站台改造'],
      ['项目/业务预算金额(元)', '12.35'],
      ['项目/业务概述', '更换顶棚'],
      ['项目/业务必要性', '漏雨'],
      ['项目/业务实施计划', '暑期完成'],
    ],
    { fee: '12.35', duty_id: 1005, duty_name: '陈静', plan: '暑期完成' },
    ['项目/业务负责人 陈静', '项目/业务预算金额(元) 12.35'],
  ],
  [
    '/enterpriseCertificateLend',
    'OaFormCertificate/SetRecord',
    [
      ['事件程度', 'on a wheel', '一般事项'],
      ['借用份数', '7'],
      ['证照内容', '营业执照副本'],
      ['申请事由', '投标'],
    ],
    { leave: 1, borrow_type: 1, borrow_count: 7, content: '营业执照副本' },
    ['借用份数 7', '借用方式 复印'],
  ],
  [
    '/newsInformation',
    'OaFormNews/CreateOrUpdateReq',
    [
      ['新闻标题', '18路恢复营运'],
      ['信息类别', 'on a wheel', '常规类信息'],
      ['申请事由', '施工已结束'],
    ],
    { type: 1, new_title: '18路恢复营运', flow_id: null },
    ['信息类别 常规类信息'],
  ],
]

test.each(forms)('%s: filled in, kept as a draft, handed in and read', async (path, submit, steps, sentForm, record) => {
  await openApp(path, { person: 'wang' })
  await holds('申请人', '王建国')
  await sees('请选择审批人')
  for (const [label, text, entry] of steps) {
    if (!entry) await enter(label, text)
    else for (const name of [label, entry, '确认']) await tap(name)
  }
  if (path === '/projectBusiness') for (const name of ['项目/业务负责人', '陈静']) await tap(name)
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp(path, { person: 'wang' })
  for (const [label, text, entry] of steps) await holds(label, entry ?? text)
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  // The service numbers the contracts.
  const given = () => [...document.querySelectorAll<HTMLInputElement>('[placeholder="加载中..."]')].map(({ value }) => value)
  await expect.poll(given).not.toContain('')
  await tap('提交')
  await expect.poll(() => sent(submit)).toMatchObject([{ context: { type: 2, form_data: sentForm } }])
  await sees('王建国提交的')
  for (const words of record) await sees(words)
})

test('personnel files are wanted of each person once', async () => {
  await openApp('/personnelFiles', { person: 'wang' })
  await sees('请选择审批人')
  await tap('保存草稿')
  await sees('请填写信息后再保存')
  for (const name of ['借阅方式', '原件', '确认']) await tap(name)
  // 李秀英 works in two departments.
  await addPerson('借阅对象', '清江公交公司', '综合办公室', '李秀英', '清江公交公司', '工会', '李秀英')
  await holds('借阅对象', '李秀英,')
  await enter('档案资料名称及编号', '劳动合同')
  await enter('借阅份数', '3')
  await enter('申请事由', '续签')
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/personnelFiles', { person: 'wang' })
  await holds('借阅对象', '李秀英,')
  await holds('借阅方式', '原件')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await sees('借阅对象 李秀英')
  await sees('借阅份数 3份')
  expect(sent('OaFormArchivesBorrow/SetRecord')).toMatchObject([{ context: { form_data: { borrow_count: '3', obj_ids: ['1002'] } } }])
})

test('archives come back on the day they are taken or later', async () => {
  await openApp('/archivesBorrowing', { person: 'wang' })
  await holds('借阅时长(天)', '1')
  await tap('保存草稿')
  await sees('请填写信息后再保存')
  await tap('归还日期')
  await tap('2022')
  await tap('确认')
  await sees('归还日期不能早于借阅日期')
  await holds('归还日期', '')
  await holds('借阅时长(天)', '')

  // The service gives the days of a draft with a time.
  const form_data = { user_id: 1001, borrow_type: 1, borrow_date: '2024-06-11 00:00:00', back_date: '2024-06-12 00:00:00' }
  askAs('wang', 'OaFormBorrow/SetDraftRecord', { context: { form_data } })
  await openApp('/archivesBorrowing', { person: 'wang' })
  await holds('归还日期', '2024-06-12')
  await setMoment('归还日期', '2024-06-11')
  await holds('借阅时长(天)', '1')
})

test('a contract’s amount is taken to the cent, in figures and capitals, or not at all', async () => {
  await openApp('/contractProcess', { person: 'wang' })
  for (const [text, capitals] of [
    ['0.5', '伍角'],
    ['0', '零元整'],
  ] as const) {
    await enter('合同金额（小写）元', text)
    await holds('合同金额（大写）元', capitals)
  }
  for (const text of ['01', '1.234', '.5', '-1']) {
    await enter('合同金额（小写）元', text)
    await holds('合同金额（大写）元', '')
    await holds('合同金额（小写）元', '')
  }
  await sees('请输入正确格式的金额')
})

test('an approver corrects name and amount of a contract; the server words the amount', async () => {
  const id = fileForm(1140, { contract_title: '广告合同', contract_fee: 1000, contract_type: 2 })
  await openApp('/contractProcessDetail', { person: 'li', query: { detaile: { detail_id: id } } })
  await tap('编辑')
  await enter('合同金额（小写）元', '0')
  await tap('保存')
  await sees('请先输入合同金额')
  await enter('合同金额（小写）元', '980.7')
  await holds('合同金额（大写）元', '玖佰捌拾元柒角')
  await tap('保存')
  await sees('编辑成功')
  await sees('合同金额（大写）元 玖佰捌拾元柒角')
  expect(screenText()).toContain('合同金额（小写）元 980.7')
})

test('a project without a budget can be neither changed nor decided', async () => {
  const id = fileForm(1090, { project_name: '站台改造', fee: 0 })
  await openApp('/projectBusinessDetaile', { person: 'li', query: { detaile: { detail_id: id } } })
  for (const way of [['编辑'], ['同意', '确认']]) {
    for (const name of way) await tap(name)
    await sees('预算金额不能为空')
  }
  expect(sent('FlowRecord/Check')).toEqual([])
})

test('what only the service can fill in is asked for again when a contract is held back', async () => {
  const troubles = ['GetContractCode', 'SysPerson/GetByApp'].map((name) => ({ name, kind: 'refused' as const, times: 1 }))
  await openApp('/contractProcess', { person: 'wang', troubles })
  await holds('申请人', '王建国')
  await expect.poll(() => sent('SysPerson/GetByApp').length).toBe(1)
  await holds('所在部门', '')
  await tap('提交')
  await holds('所在部门', '综合办公室')
  await expect.poll(() => sent('OaFormContract/GetContractCode').length).toBe(2)
})

test('a look at the budget to be corrected leaves its cents', async () => {
  const id = fileForm(1090, { project_name: '站台改造', fee: 12500.75 })
  await openApp('/projectBusinessDetaile', { person: 'li', query: { detaile: { detail_id: id } } })
  await tap('编辑')
  await holds('项目/业务预算金额(元)', '12500.75')
  await tap('保存')
  await sees('项目/业务预算金额(元) 12500.75')
  const [body] = sent('OaProjectReq/CreateOrUpdateReq') as [{ context: { form_data: { fee: unknown } } }]
  expect(Number(body.context.form_data.fee)).toBe(12500.75)
})
