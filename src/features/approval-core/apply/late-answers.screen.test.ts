import { afterEach, expect, test, vi } from 'vitest'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { runtimeConfig } from '@/clients/runtime-config'
import { useSharedState } from '@/shell/shared-state'
import { HttpError, type Trouble, troubles } from '../../../../stand-ins/answers'
import { type Person, people } from '../../../../stand-ins/company/people'
import { erpAnswers } from '../../../../stand-ins/erp'
import { loginContext } from '../../../../stand-ins/erp/account'
import { choose, choosePicture, setMoment } from '../../../../tests/screens/choose'
import { addPerson, askAs, choosePerson, passPause } from '../../../../tests/screens/file-form'
import { closeApp, enter, fill, find, holds, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { heldBack, lostOnItsWay } from '../../../../tests/screens/held-back'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

type Body = { context: { form_data: { id: number | null } & Record<string, unknown> } } | undefined
const last = (name: string) => (sent(name).at(-1) as Body)?.context.form_data
const draftOf = async (account: string) => askAs(account, 'OaOfficeTravel/GetByUser', {})
/** Each look at a field asks for what is missing, unless an earlier answer is still on its way. */
async function lookUntilAsked(name: string, times: number) {
  const look = async () => {
    await choose('开始时间', '取消')
    return sent(name).length
  }
  await expect.poll(look).toBe(times)
}

/** A trip goes out a second after the tap. */
async function fillInTrip() {
  await openApp('/travelAlone', { person: 'wang' })
  await fill('出差地点', '南昌市')
  await fill('出差事由', '参加培训')
  await setMoment('开始时间', '2024-06-11')
  await setMoment('结束时间', '2024-06-12')
  await holds('时长(天)', '1.5天')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
}

async function keepDraft(address: string) {
  askAs('wang', 'OaOfficeTravel/SetDraftRecord', { context: { form_data: { person_id: 1001, address, reason: '送审' }, step_data: [] } })
  const arrive = heldBack(erpAnswers, 'OaOfficeTravel/GetByUser')
  await openApp('/officialBusiness', { person: 'wang' })
  await sees('请选择审批人')
  return arrive
}

test('a late draft fills the form, also when a popup was opened and cancelled', async () => {
  const arrive = await keepDraft('市财政局')
  await choose('开始时间', '取消')
  arrive()
  await holds('外出地点', '市财政局')
  await tap('保存草稿')
  await expect.poll(() => last('OaOfficeTravel/SetDraftRecord')).toMatchObject({ id: (await draftOf('wang')).id })
})

test('a draft that comes when another form was begun stays, until the user replaces it', async () => {
  const arrive = await keepDraft('市人社局')
  await fill('外出地点', '市交通运输局')
  arrive()
  await choose('保存草稿', '取消')
  await holds('外出地点', '市交通运输局')
  expect(sent('OaOfficeTravel/SetDraftRecord')).toEqual([])

  await fill('请假事由', '报送报表')
  await setMoment('开始时间', '2024-06-11 08:30')
  await setMoment('结束时间', '2024-06-11 12:00')
  await holds('时长(小时)', '3.5小时')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await sees('外出地点 市交通运输局')
  expect(last('OaOfficeTravel/SetRecord')).toMatchObject({ id: null })
  expect(await draftOf('wang')).toMatchObject({ address: '市人社局' })
})

test("a draft kept for somebody else never takes the place of that person's own", async () => {
  const look = vi.spyOn(erpAnswers, 'TradeReimbursement/GetByUser')
  const asked = vi.spyOn(FlowFormApi, 'TradeReimbursement/GetByUser')
  await openApp('/guildReimbursementForm', { person: 'li' })
  await choosePerson('申请人', '调度中心', '张伟')
  await holds('申请人', '张伟')
  await enter('摘要', '饮用水')
  await enter('金额(元)', '100')

  /** Under which id the draft goes out, once the answer to the save before has come. */
  async function keep(found: object) {
    await expect.poll(() => asked.mock.settledResults.every(({ type }) => type === 'fulfilled')).toBe(true)
    look.mockClear().mockReturnValue(found)
    passPause()
    await tap('保存草稿')
    await expect.poll(() => look.mock.calls.length).toBe(1)
    return last('TradeReimbursement/SetDraftRecord')?.id
  }
  // The same sum, but for something else.
  const draft = (id: number, remark: string) => {
    const details = [{ remark, count: null, fee: 100, pay_date: null }]
    return { id, user_id: 1003, fee_upper: '壹佰元整', doc_count: 0, resaon: null, details }
  }
  const [own, saved] = [draft(77, '慰问品'), draft(78, '饮用水')]
  await keep(own)
  expect(await keep(saved)).toBe(null)
  expect(await keep(own)).toBe(78)
  expect(await keep(own)).toBe(78)
})

test.each<[what: string, words: string, troubles: Trouble[]]>([
  ['its id comes late', '已保存为草稿', [{ name: 'RestManage/GetByUser', kind: 'late', value: 1500 }]],
  ['the answer got lost', '网络异常,请稍后重试', []],
])('a form goes out with the draft that was saved just before, also when %s', async (_what, words, troubles) => {
  const store = erpAnswers['RestManage/SetDraft']
  vi.spyOn(erpAnswers, 'RestManage/SetDraft').mockImplementation((ask) => {
    store?.(ask)
    if (!troubles.length) throw new HttpError(504)
  })
  await openApp('/vacate', { person: 'wang', troubles })
  await holds('时长(天)', '0.5天')
  await fill('请假事由', '回乡探亲')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('保存草稿')
  await sees(words)
  const { id } = askAs('wang', 'RestManage/GetByUser', {})
  passPause()
  await tap('提交')
  await expect.poll(() => last('RestManage/SetRecord')).toMatchObject({ id })
})

test('a form whose answer got lost goes out again only when the user wants it to', async () => {
  await openApp('/vacate', { person: 'wang' })
  await holds('时长(天)', '0.5天')
  await fill('请假事由', '回乡探亲')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  troubles.push({ name: 'RestManage/SetRecord', kind: 'broken', times: 1 })
  await tap('提交')
  await sees('网络异常')
  passPause()
  await choose('提交', '取消')
  passPause()
  expect(sent('RestManage/SetRecord')).toHaveLength(1)
  await choose('提交', '确认')
  await sees('操作成功')
})

test('what may have been filed isn’t touched by its draft any more, and stays on the screen', async () => {
  lostOnItsWay(erpAnswers, 'OaWorkOvertime/CreateOrUpdateReq')
  const times = { start_time: '2024-06-05 18:00:00', end_time: '2024-06-05 20:30:00', hour: 2.5, fee: 75 }
  askAs('wang', 'OaWorkOvertime/SaveDraft', { context: { form_data: { user_id: 1001, type: 3, ...times, reason: '值班' } } })
  const { id } = askAs('wang', 'OaWorkOvertime/LookDraft', {})
  await openApp('/overtime', { person: 'wang' })
  await holds('加班事由', '值班')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await sees('网络异常')
  expect(last('OaWorkOvertime/CreateOrUpdateReq')).toMatchObject({ id })
  passPause()
  await choose('提交', '取消')
  await holds('开始时间', '2024-06-05 18:00')
  passPause()
  await tap('保存草稿')
  await expect.poll(() => last('OaWorkOvertime/SaveDraft')).toMatchObject({ id: null, start_time: '2024-06-05 18:00:00' })
})

/** Asks for a car from the list of all. */
async function borrow(router: Awaited<ReturnType<typeof openApp>>, id: number) {
  await router.push('/BusDebit')
  const car = { id, name: `车${id}`, code: `赣C·${id}`, is_audit: 0, last_mile: 100, last_position: '东站' }
  useSharedState().c_savedata = JSON.stringify(car)
  await router.push('/BorrowCarApplication')
  await holds('车牌号', car.code)
}
async function submitBorrowing() {
  await holds('所在部门', '1路车队')
  await choose('预计还车时间', '确认')
  for (const field of ['请输入出发地', '请输入目的地', '请输入申请事由']) await fill(field, '总公司')
  await tap('提交')
}

test('a request for one car whose answer got lost doesn’t hold back another car’s', async () => {
  const router = await openApp('/BusDebit', { person: 'liu', troubles: [{ name: 'CreateBorrow', kind: 'broken', times: 1 }] })
  for (const [id, words] of [
    [503, '网络异常'],
    [504, '车辆维修中'],
  ] as const) {
    await borrow(router, id)
    await submitBorrowing()
    await sees(words)
    passPause()
  }
  expect(sent('BusManage/CreateBorrow')).toHaveLength(2)
})

test('a car’s draft fills its form, also when the request for another car is filed meanwhile', async () => {
  const form_data = { bus_id: 504, borrow_id: 1004, purpose: '接送考察团' }
  askAs('liu', 'BusManage/SaveBorrowDraft', { context: { form_data, step_data: [] } })
  const router = await openApp('/BusDebit', { person: 'liu' })
  await borrow(router, 503)
  troubles.push({ name: 'CreateBorrow', kind: 'late', value: 1000 }, { name: 'LookBorrowDraft', kind: 'late', value: 2500 })
  await submitBorrowing()
  await expect.poll(() => sent('BusManage/CreateBorrow')).toHaveLength(1)
  await borrow(router, 504)
  await holds('请输入申请事由', '接送考察团')
})

test('a draft that is stored during the pause before a submit goes out with it', async () => {
  await fillInTrip()
  troubles.push({ name: 'SaveDraft', kind: 'late', value: 100 }, { name: 'TripRecord/GetByUser', kind: 'late', value: 1500 })
  await tap('保存草稿')
  passPause()
  await tap('提交')
  await expect.poll(() => last('TripRecord/Create')).toMatchObject({ id: expect.any(Number) })
})

test('what is stored or filed for one person comes back to the order for the next one', async () => {
  const [store, file] = ['OaWorkOvertime/SaveDraft', 'OaWorkOvertime/CreateOrUpdateReq'].map((name) => heldBack(erpAnswers, name))
  const router = await openApp('/overtime', { person: 'li' })
  await sees('请选择审批人')
  await choose('加班类型', '工作日加班', '确认')
  await setMoment('开始时间', '2024-06-05 18:00')
  await setMoment('结束时间', '2024-06-05 20:30')
  await holds('总计金额(元)', '75')
  await tap('保存草稿')
  await choosePerson('加班人', '综合办公室', '赵敏')
  store?.()
  await sees('已保存为草稿')
  // It stays until the user replaces it.
  passPause()
  await choose('保存草稿', '取消')

  await choose('加班类型', '工作日加班', '确认')
  await setMoment('开始时间', '2024-06-05 18:00')
  await setMoment('结束时间', '2024-06-05 20:30')
  await holds('总计金额(元)', '75')
  await fill('加班事由', '整理年检资料')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect.poll(() => last('OaWorkOvertime/CreateOrUpdateReq')).toMatchObject({ id: null, user_id: 1101 })
  await choosePerson('加班人', '调度中心', '张伟')
  await fill('加班事由', '顶班')
  file?.()
  await sees('操作成功')
  await expect.poll(screenText).not.toContain('操作成功')
  expect(router.currentRoute.value.path).toBe('/overtime')
  await holds('加班事由', '顶班')
})

test('what got lost when the form opened is asked for again with the next field', async () => {
  const lost = (name: string) => ({ name, kind: 'broken' as const, times: 1 })
  askAs('li', 'OaOfficeTravel/SetDraftRecord', { context: { form_data: { person_id: 1002, address: '市财政局' }, step_data: [] } })
  await openApp('/officialBusiness', { person: 'li', troubles: [lost('GetBehalfById'), lost('OaOfficeTravel/GetByUser')] })
  await sees('请选择审批人')
  for (const name of ['FlowManage/GetBehalfById', 'OaOfficeTravel/GetByUser']) await lookUntilAsked(name, 2)
  await holds('外出地点', '市财政局')
  await choosePerson('申请人', '综合办公室', '赵敏')
  await holds('申请人', '赵敏')
})

test('nobody’s draft is asked for or stored until the phone app has named the user', async () => {
  let named: unknown = ''
  await openApp('/officialBusiness', { host: { native_getUserInfo: () => named } })
  await sees('登录失效')
  runtimeConfig.access_token = 'token-wang'
  await expect.poll(screenText).not.toContain('登录失效')
  await fill('外出地点', '市财政局')
  await tap('保存草稿')
  await sees('未获取到用户信息')
  expect([...sent('OaOfficeTravel/GetByUser'), ...sent('OaOfficeTravel/SetDraftRecord')]).toEqual([])
  named = loginContext(people.find(({ account }) => account === 'wang') as Person)
  await lookUntilAsked('OaOfficeTravel/GetByUser', 1)
  await holds('申请人', '王建国')
})

test('nobody whom the user has chosen is left out unseen by a newer way', async () => {
  const copies = { id: 1, title: '抄送', oper_type: 3, user_type: 6, users: [] }
  vi.spyOn(erpAnswers, 'FlowManage/GetByFormData').mockReturnValue([copies])
  await openApp('/vacate', { person: 'wang' })
  await addPerson('添加抄送人', '清江公交公司', '陈静')
  const arrive = heldBack(erpAnswers, 'FlowManage/GetByFormData', () => [copies])
  await choose('请假类型', '病假', '确认')
  await fill('请假事由', '发烧')
  await tap('提交')
  await expect.poll(() => document.querySelector('.van-button--loading')).toBeTruthy()
  arrive()
  await sees('审批流程已更新，请核对人员后再提交')
  expect(sent('RestManage/SetRecord')).toEqual([])
})

test('what is changed while the way is being asked for goes out with its own length', async () => {
  const decides = { id: 1, title: '主管审批', oper_type: 1, users: [{ id: 1002, name: '李秀英' }] }
  const arrive = heldBack(erpAnswers, 'FlowManage/GetByFormData', () => [decides])
  await openApp('/vacate', { person: 'wang', troubles: [{ name: 'GetRestHour', kind: 'late', value: 1500 }] })
  await fill('请假事由', '回乡探亲')
  await holds('时长(天)', '0.5天')
  await tap('提交')
  await setMoment('开始时间', '2024-06-11')
  arrive()
  await expect.poll(() => last('RestManage/SetRecord')).toMatchObject({ start_date: '2024-06-11 ' })
  expect(Number(last('RestManage/SetRecord')?.day)).toBeGreaterThan(1)
})

test('a picture chosen in the moment after the tap is waited for', async () => {
  await fillInTrip()
  troubles.push({ name: 'UploadPicture', kind: 'late', value: 2500 })
  await tap('提交')
  await expect.poll(() => document.querySelector('.van-button--loading')).toBeTruthy()
  choosePicture('1.png')
  await sees('数据加载中，请稍后')
  expect(sent('TripRecord/Create')).toEqual([])
  await sees('上传成功')
  await tap('提交')
  await expect.poll(() => last('TripRecord/Create')).toMatchObject({ img_list: [expect.stringContaining('1.png')] })
})

test('nothing is filed while the server refuses to say who decides', async () => {
  await openApp('/vacate', { person: 'wang', troubles: [{ name: 'GetByFormData', kind: 'refused', text: '审批流程未配置' }] })
  await sees('审批流程未配置')
  await tap('关闭')
  // With the length that came meanwhile it is refused as well, but whoever has read that isn't told again.
  await expect.poll(() => sent('FlowManage/GetByFormData')).toHaveLength(2)
  await sees('重新加载')
  await expect.poll(() => find('关闭')).toBeFalsy()
  await fill('请假事由', '回乡探亲')
  await tap('重新加载')
  await expect.poll(() => find('关闭')).toBeTruthy()
  await tap('关闭')
  await tap('提交')
  await expect.poll(() => find('关闭')).toBeTruthy()
  expect(sent('RestManage/SetRecord')).toEqual([])
  await tap('关闭')
  troubles.length = 0
  await tap('重新加载')
  await sees('部门主管审批')
})

test('a form that was filed without a word about its record begins anew, with a draft of its own', async () => {
  vi.spyOn(erpAnswers, 'RestManage/SetRecord').mockReturnValue(null)
  const router = await openApp('/vacate', { person: 'wang' })
  await holds('时长(天)', '0.5天')
  await fill('请假事由', '回乡探亲')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('保存草稿')
  await sees('已保存为草稿')
  passPause()
  await tap('提交')
  await sees('操作成功')
  await holds('请假事由', '')
  await expect.poll(screenText).not.toContain('操作成功')
  expect(router.currentRoute.value.path).toBe('/vacate')

  passPause()
  await tap('保存草稿')
  await expect.poll(() => sent('RestManage/SetDraft')).toHaveLength(2)
  expect(last('RestManage/SetDraft')).toMatchObject({ id: null })
})

test('a form that is filed when the user has gone to its records shows there', async () => {
  const file = heldBack(erpAnswers, 'TripRecord/Create')
  await fillInTrip()
  await fill('出差事由', '考察站台')
  await tap('提交')
  await expect.poll(() => last('TripRecord/Create')).toBeTruthy()
  await choose('菜单', '查看记录')
  await sees('参加全省公交信息化培训')
  file()
  await sees('申请事由: 考察站台')
})
