import { afterEach, expect, test } from 'vitest'
import type { Trouble } from '../../../../stand-ins/answers'
import { closeApp, fill, find, holds, openApp, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

const open = (path: string, person = 'wang', troubles: Trouble[] = []) => openApp(path, { edition: 'manager', person, troubles })
const choose = async (...path: string[]) => {
  for (const name of path) await tap(name)
}

/** Turns the wheels under a field, "2023-03-01 08:00", and confirms. */
async function setMoment(label: string, moment: string) {
  await tap(label)
  const wheels = () => [...document.querySelectorAll('.van-picker-column')].filter((wheel) => wheel.getClientRects().length)
  await expect.poll(() => wheels().length).toBe(5)
  for (const [at, part] of moment.split(/[- :]/).entries()) {
    const entry = () => [...(wheels()[at]?.querySelectorAll<HTMLElement>('li') ?? [])].find((one) => one.innerText === part)
    await expect.poll(entry).toBeTruthy()
    entry()?.click()
  }
  await tap('确认')
}
/** Puts persons on the step that says `words`. */
async function add(words: string, ...path: string[]) {
  await sees(words)
  find(words)?.closest('li')?.querySelector<HTMLElement>('[aria-label=添加]')?.click()
  await choose(...path, '确定')
}
const formData = (endpoint: string) => (sent(endpoint).at(-1) as { context: { form_data: object } } | undefined)?.context.form_data

test('a leave in hours goes to its approvers', async () => {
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
  await tap('提交')
  await expect.poll(() => router.currentRoute.value.path).toBe('/leave')
  expect(formData('RestManage/SetRecord')).toEqual({
    type: 4,
    start_date: '2023-03-01 08:00',
    end_date: '2023-03-01 17:30',
    day: '9.50',
    reason: '发烧',
    flow_id: '',
  })
  await sees('时长（小时） 9.50 请假事由 发烧')
})
