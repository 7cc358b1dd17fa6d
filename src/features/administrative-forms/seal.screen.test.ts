import { afterEach, expect, test } from 'vitest'
import { closeApp, fill, find, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

type Body = { context: { form_data: Record<string, unknown>; step_data: { users: { id: number }[] }[]; type?: number } }

/** Opens the picker of the step that says `words` and ticks a person. */
async function addPerson(words: string, ...path: string[]) {
  const openPicker = () => {
    find(words)?.closest('li')?.querySelector<HTMLElement>('[aria-label=添加]')?.click()
    return find('全部')
  }
  await expect.poll(openPicker, { message: 'persons are still loading' }).toBeTruthy()
  for (const name of path) await tap(name)
  await tap('确认')
  await sees(path.at(-1) as string)
}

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
  await sees('操作成功')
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
