import { afterEach, expect, test } from 'vitest'
import { addPerson } from '../../../tests/screens/file-form'
import { closeApp, fill, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

test('departments get copies in the order of ticking, and a draft keeps them', async () => {
  await openApp('/workProcess', { person: 'wang' })
  await sees('请选择审批人')
  await tap('提交')
  await expect.poll(() => document.querySelectorAll('.van-field__control--error').length).toBe(2)

  await tap('抄送部门')
  for (const name of ['财务部', '综合办公室', '调度中心', '财务部', '财务部', '确认']) await tap(name)
  await holds('抄送部门', '综合办公室,调度中心,财务部')
  await fill('事由', '会议室投影仪更换')
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/workProcess', { person: 'wang' })
  await holds('事由', '会议室投影仪更换')
  await tap('抄送部门')
  // Until the departments have come, only the step "综合办公室审批" says its name.
  await sees('调度中心')
  await tap('综合办公室')
  await tap('确认')
  await holds('抄送部门', '调度中心,财务部')
  await fill('申请内容', '灯泡老化')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await sees('王建国提交的工作处理单')
  expect(sent('WorkDeal/Create')).toMatchObject([
    { context: { form_data: { id: expect.any(Number), copy_dept: '12,14', copy_dept_names: '调度中心,财务部', file_list: [] }, type: 2 } },
  ])
  await expect.poll(screenText).toContain('抄送部门 调度中心,财务部')
})
