import { afterEach, expect, test } from 'vitest'
import { troubles } from '../../../../stand-ins/answers'
import { askAs, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, fill, find, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

const pushed = () => hostCalls.filter(({ name }) => name === 'native_pushNextVC').map(({ data }) => JSON.parse(data as string))
const told = (name: string) => hostCalls.some((call) => call.name === name)

test('forms with a screen open in a web view of their own, and can be kept at hand', async () => {
  await openApp('/ApprovalFor', { person: 'zhang' })
  await sees('公车年审')
  for (const hidden of ['电脑端表单', '旧用车单']) expect(screenText()).not.toContain(hidden)
  await tap('公车年审')
  await sees('功能开发中，尽请期待')
  await tap('报销单')
  expect(pushed()).toEqual([{ title: '功能列表', subTitle: '报销单', path: 'Reimbursement' }])

  await tap('编辑')
  await tap('添加报销单')
  await tap('添加报销单')
  await sees('该功能已经添加至常用列表里了哦！')
  await tap('移除地图监控')
  await tap('完成')
  await expect.poll(() => told('native_editCommonUseComplete')).toBe(true)
  const [saved] = sent('WorkPlace/AddCommonUse') as { context: { name: string }[] }[]
  expect(saved?.context.map(({ name }) => name)).toEqual(['请假单', '班次管理', '车辆例检', '加班单', '报销单'])
  expect(saved?.context[4]).toMatchObject({ user_id: 1003, jump_url: 'Reimbursement', type_name: '财务' })
})

test('what was refused is asked for again: the forms, and the kinds that narrow the records', async () => {
  const refusal = { kind: 'refused', times: 1 } as const
  await openApp('/ApprovalFor', { person: 'li', troubles: ['GetGroupList', 'GetFormType'].map((name) => ({ ...refusal, name })) })
  await tap('重新加载')
  await sees('公车年审')
  for (const name of ['我的审批', '关联表单']) await tap(name)
  // The refusal may still be on its way at the first tap.
  await expect
    .poll(() => {
      find('表单流程')?.click()
      return find('用印申请单')
    })
    .toBeTruthy()
  await tap('用印申请单')
  await expect.poll(() => (sent('FlowRecord/GetWait') as { form_id?: number[] }[]).pop()?.form_id).toEqual([1080])
})

test('a function without a colour is kept with none', async () => {
  askAs('wang', 'WorkPlace/AddCommonUse', {
    context: [{ name: '请假单', paths: '', jump_url: 'vacate', type_name: '考勤', logo_color: '' }],
  })
  await openApp('/ApprovalFor', { person: 'wang' })
  await sees('我的常用')
  await tap('编辑')
  await tap('完成')
  await expect.poll(() => sent('WorkPlace/AddCommonUse')).toMatchObject([{ context: [{ name: '请假单', logo_color: null }] }])
})

test('records are narrowed by form, initiator and day, whichever box is shown', async () => {
  await openApp('/ApprovalFor', { person: 'li' })
  await tap('我的审批')
  await sees('王建国提交的请假单')
  const asked = (box: string) => (sent(`FlowRecord/${box}`) as object[]).pop()
  const all = { page_index: 1, page_size: 15, no_object_ids: [30, 40] }
  expect(asked('GetWait')).toMatchObject(all)

  await tap('关联表单')
  await tap('表单流程')
  await tap('用印申请单')
  await sees('暂无数据')
  await tap('发起人')
  for (const name of ['清江公交公司', '综合办公室', '王建国', '确认']) await tap(name)
  await tap('发起日期')
  await tap('确定')
  await tap('已处理')
  await sees('王建国提交的用印申请单')
  const narrowed = asked('GetFinish') as Record<string, string>
  expect(narrowed).toMatchObject({ ...all, form_id: [1080], submit_id: [1001] })
  expect(narrowed.submit_time_start).toMatch(/ 00:00:00$/)
  expect(narrowed.submit_time_end).toMatch(/ 23:59:59$/)

  await tap('发起日期')
  await tap('全部')
  await tap('关联表单')
  await tap('全部')
  await tap('全部')
  await expect
    .poll(() => Object.keys(asked('GetFinish') ?? {}).sort())
    .toEqual(['no_object_ids', 'page_index', 'page_size', 'server_id', 'submit_id'])
})

test('the back key closes a filter before the web view; two quick taps open one record', async () => {
  await openApp('/ApprovalFor', { person: 'li' })
  await tap('我的审批')
  await tap('完成日期')
  await sees('截止时间')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('截止时间')
  expect(told('native_goBack')).toBe(false)
  await tap('王建国提交的请假单')
  await tap('王建国提交的请假单')
  expect(pushed()).toMatchObject([{ title: '待办', path: { object_id: 1000, object_name: '请假单' } }])
  fromHost('clickBack')
  expect(told('native_goBack')).toBe(true)
})

test('functions of the approval menu are found by name', async () => {
  await openApp('/ApprovalFor', { person: 'wang' })
  await expect.poll(() => sent('SysMenu/GetMenuRecords')).toHaveLength(1)
  await sees('考勤')
  await tap('搜索')
  await sees('工资条')
  await fill('请输入搜索内容', '单')
  await expect.poll(screenText).toBe('审批单 加班单 请假单')
  await tap('请假单')
  expect(pushed()).toEqual([{ title: '行政办公', subTitle: '请假单', path: 'vacate' }])
})

test('a menu that got lost isn’t searched as an empty one', async () => {
  await openApp('/ApprovalFor', { person: 'wang', troubles: [{ name: 'GetMenuRecords', kind: 'refused', text: '系统维护中' }] })
  await sees('考勤')
  await tap('搜索')
  await sees('系统维护中')
  troubles.length = 0
  await tap('重新加载')
  await sees('工资条')
})

test('a record is searched for once the text was sent off, in every box', async () => {
  fileForm(1050, { describe: '迎检例检' })
  await openApp('/search-approvalFor', { person: 'wang' })
  await tap('已发送')
  await sees('回老家探望父母')
  await fill('请输入搜索内容', '迎检')
  await tap('待处理')
  await tap('已发送')
  await sees('回老家探望父母')
  await tap('搜索')
  await sees('迎检例检')
  expect(screenText()).not.toContain('回老家探望父母')
})
