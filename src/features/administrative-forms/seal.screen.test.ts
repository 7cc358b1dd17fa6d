import { afterEach, expect, test, vi } from 'vitest'
import { erpAnswers } from '../../../stand-ins/erp'
import { chooseFiles } from '../../../tests/screens/choose'
import { addPerson, choosePerson } from '../../../tests/screens/file-form'
import { closeApp, fill, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

type Body = { context: { form_data: Record<string, unknown>; step_data: { users: { id: number }[] }[]; type?: number } }

test('a seal is asked for, from the first field to the record', async () => {
  const router = await openApp('/sealApplication', { person: 'wang' })
  await sees('请选择审批人')
  await tap('提交')
  expect(sent('OaSealReq/CreateOrUpdateReq')).toEqual([])

  await tap('事件重要程度')
  await tap('紧急')
  await tap('确认')
  await tap('用印类型')
  await tap('财务章')
  await tap('公章')
  await tap('确认')
  await holds('用印类型', '公章,财务章,')
  await fill('申请事由', '签订年度采购合同')
  await addPerson('分管领导审批', '清江公交公司', '陈静')

  await tap('提交')
  await expect.poll(() => router.currentRoute.value.path).toBe('/application-Details')
  const [body] = sent('OaSealReq/CreateOrUpdateReq') as [Body]
  expect(body.context).toMatchObject({
    type: 2,
    form_data: { user_id: 1001, department: '综合办公室', use_count: 1, type: '1,3', req_reason: '签订年度采购合同', id: null },
  })
  expect(body.context.step_data.map(({ users }) => users.map(({ id }) => id))).toEqual([[1001], [1002], [1005], [], []])
  await sees('王建国提交的用印申请单')
  await sees('李秀英 (待审核)')
  expect(screenText()).toContain('公章,财务章')
})

const body = () => (sent('OaSealReq/CreateOrUpdateReq').at(-1) as Body | undefined)?.context

async function fillIn() {
  await sees('请选择审批人')
  for (const name of ['事件重要程度', '紧急', '确认', '用印类型', '公章', '确认']) await tap(name)
  await fill('申请事由', '报送年检材料')
}

test('a draft comes back with all it had, and goes with the submit', async () => {
  await openApp('/sealApplication', { person: 'chen' })
  await tap('保存草稿')
  await sees('请填写信息后再保存')
  await fillIn()
  chooseFiles(new File(['x'.repeat(2048)], '年检表.pdf', { type: 'application/pdf' }))
  await sees('年检表.pdf 2KB')
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/sealApplication', { person: 'chen' })
  await holds('申请事由', '报送年检材料')
  await holds('事件重要程度', '紧急')
  await holds('用印类型', '公章,')
  await sees('年检表.pdf 2KB')
  await addPerson('分管领导审批', '清江公交公司', '综合办公室', '李秀英')
  await tap('提交')
  await expect.poll(body).toMatchObject({ form_data: { id: expect.any(Number), file_list: [{ name: '年检表.pdf' }] } })
})

test('a draft means the seals that it names, wherever they stand in the list by now; one that is gone never goes unseen', async () => {
  const draft = { id: 5, event_importance: 2, event_importance_name: '紧急', use_date: '2024-06-05', type: '8,9', type_name: '公章,钢印' }
  vi.spyOn(erpAnswers, 'OaSealReq/LookDraft').mockReturnValue({ ...draft, req_reason: '报送年检材料' })
  await openApp('/sealApplication', { person: 'wang', troubles: [{ name: 'GetDictionary', kind: 'refused', times: 2 }] })
  await holds('用印类型', '公章,钢印,')
  await tap('提交')
  await sees('服务繁忙,请稍后重试')
  await tap('提交')
  await sees('用印类型已更新，请核对后再提交')
  await expect.poll(() => sent('FlowManage/GetByFormData').at(-1)).toMatchObject({ form_data: { type: '1' } })
  await holds('用印类型', '公章,')
})

test.each([
  ['refused', '服务繁忙,请稍后重试'],
  ['lost', ''],
] as const)('a %s submit takes nothing away and isn’t sent twice', async (kind, words) => {
  await openApp('/sealApplication', { person: 'wang', troubles: [{ name: 'CreateOrUpdateReq', kind }] })
  await fillIn()
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect.poll(body).toBeTruthy()
  await sees(words)
  document.querySelector<HTMLFormElement>('form')?.requestSubmit()
  await expect.poll(screenText).toContain('请勿连续操作,稍后重试')
  expect(sent('OaSealReq/CreateOrUpdateReq')).toHaveLength(1)
  await holds('申请事由', '报送年检材料')
  await sees('陈静')
})

test('the form goes with the person for whom it is', async () => {
  await openApp('/sealApplication', { person: 'li' })
  await holds('所在部门', '综合办公室')
  await choosePerson('申请人', '调度中心', '张伟')
  await holds('申请人', '张伟')
  await holds('所在部门', '调度中心')
  await expect.poll(() => sent('FlowManage/GetByFormData').at(-1)).toMatchObject({ user_id: 1003, form_data: { department: '调度中心' } })
})

test('the back key closes an open wheel, then the web view', async () => {
  await openApp('/sealApplication', { person: 'wang' })
  await sees('请选择审批人')
  await tap('用印日期')
  await sees('取消')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('取消')
  expect(hostCalls.filter(({ name }) => name === 'native_goBack')).toEqual([])
  fromHost('clickBack')
  expect(hostCalls.filter(({ name }) => name === 'native_goBack')).toHaveLength(1)
})
