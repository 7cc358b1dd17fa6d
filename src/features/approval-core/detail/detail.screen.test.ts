import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import type { Trouble } from '../../../../stand-ins/answers'
import { erpAnswers } from '../../../../stand-ins/erp'
import { choosePicture } from '../../../../tests/screens/choose'
import { addPerson, askAs, choosePerson, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, fill, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { detailScreen } from '../form-screens'
import { defineDetail } from './detail-form'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

let detail_id: number
beforeEach(() => void (detail_id = fileForm(1080, { type: '1', req_reason: '签订合同' })))
const open = async (person: string, troubles: Trouble[] = []) => {
  await openApp('/application-Details', { person, query: { detaile: { detail_id } }, troubles })
  await sees('王建国提交的用印申请单')
  await sees('审批流程')
}
const choose = async (...path: string[]) => {
  for (const name of path) await tap(name)
}

test('a record goes through many hands until it is refused', async () => {
  await open('li')
  await choose('更多', '转交', '转交人', '调度中心', '张伟')
  await fill('请输入', '今天休假')
  await tap('提交')
  await sees('李秀英 (已转交)')
  expect(screenText()).not.toContain('同意 ')

  await open('zhang')
  await choose('更多', '加签', '加签方式', '在我之前', '加签审批人', '清江公交公司', '陈静', '确认')
  await sees('陈静、')
  await tap('提交')
  await sees('添加审批人：陈静')

  const { flow_id } = askAs('wang', 'OaSealReq/LookDetail', { id: detail_id })
  for (const person of ['chen', 'zhang']) askAs(person, 'FlowRecord/Check', { context: { flow_id, state: 1 } })
  await open('chen')
  await choose('更多', '退回', '退回节点', '综合办公室审批')
  await fill('请输入', '缺少附件')
  await tap('提交')
  await sees('陈静 (已退回)')

  await open('zhang')
  await choose('拒绝', '确认')
  await sees('审核拒绝')
  expect(sent('FlowRecord/Check')).toMatchObject([{ context: { state: 2, remark: '' } }])
})

test('the initiator urges once and revokes', async () => {
  await open('wang')
  await tap('催办')
  await sees('提醒: 李秀英')
  await fill('请输入', '请尽快')
  await choose('提交', '提交')
  await sees('已催办提醒人员')
  await expect.poll(() => sent('FlowRecord/Rush')).toMatchObject([{ send_users: [1002], content: '请尽快', is_sms: 0 }])
  await sees('操作成功')

  await choose('撤销', '确认')
  await sees('已撤销')
  await expect.poll(screenText).not.toContain('催办')
})

test('a comment names whom it reminds, and its author may take it back', async () => {
  await open('li')
  await choose('评论', '选择提醒人', '王建国')
  await fill('请输入', '请补充附件')
  await tap('提交')
  await sees('"@王建国"请补充附件')
  await choose('删除', '确认')
  await sees('原评论已删除')
})

describe('answers that don’t come as hoped', () => {
  test.each<[string, Trouble[], words: string]>([
    ['refused', [{ name: 'FlowRecord/Check', kind: 'refused', text: '系统维护中' }], '系统维护中'],
    ['lost', [{ name: 'FlowRecord/Check', kind: 'lost' }], '今天休假'],
  ])('%s: the transfer stays as entered and goes out once', async (_what, troubles, words) => {
    await open('li', troubles)
    await choose('更多', '转交')
    await choosePerson('转交人', '陈静')
    await fill('请输入', '今天休假')
    await tap('提交')
    if (words === '今天休假') document.querySelector<HTMLElement>('.panel .ui-foot button')?.click()
    else await sees(words)
    await expect.poll(() => sent('FlowRecord/Check')).toHaveLength(1)
    expect(document.querySelector<HTMLTextAreaElement>('.panel textarea')?.value).toBe('今天休假')
    expect(screenText()).toContain('陈静')
  })

  test('the opinion of a refused decision is there for the next', async () => {
    await open('li', [{ name: 'FlowRecord/Check', kind: 'refused', times: 1 }])
    await tap('同意')
    await fill('请输入审核意见', '同意采购')
    await tap('确认')
    await sees('服务繁忙,请稍后重试')
    await sees('拒绝')
    await choose('同意', '确认')
    await sees('李秀英 (已同意)')
    expect(sent('FlowRecord/Check')).toMatchObject([{ context: { remark: '同意采购' } }, { context: { remark: '同意采购' } }])
  })
})

const button = (text: string) => [...document.querySelectorAll('button')].find((one) => one.innerText === text) as HTMLElement
const back = () => document.querySelector<HTMLElement>('.panel .van-nav-bar__left')?.click()

test('an answer that comes late leaves the panel alone that is open by then', async () => {
  await open('li', [{ name: 'FlowRecord/Check', kind: 'late', value: 1000 }])
  await choose('更多', '转交')
  await choosePerson('转交人', '陈静')
  await fill('请输入', '今天休假')
  await tap('提交')
  back()
  await tap('评论')
  await fill('请输入', '请补充附件')
  await sees('李秀英 (已转交)')
  expect(screenText()).toContain('选择提醒人')
  expect(screenText()).not.toContain('操作成功')
  await tap('提交')
  await sees('请补充附件')
  expect(sent('FlowComment/Add')).toMatchObject([{ context: { content: '请补充附件' } }])
})

test('agreeing and refusing look different, and neither gets the other’s words', async () => {
  await open('li')
  const opinion = () => document.querySelector<HTMLTextAreaElement>('.van-dialog textarea')?.value
  const colour = () => getComputedStyle(button('确认')).color
  await tap('同意')
  await fill('请输入审核意见', '同意采购')
  const agreeing = colour()
  await choose('取消', '拒绝')
  await expect.poll(opinion).toBe('')
  expect(colour()).not.toBe(agreeing)
  await choose('取消', '同意')
  await expect.poll(opinion).toBe('同意采购')
})

test('what didn’t come is asked for again: the record, then its flow', async () => {
  const refusal = { kind: 'refused', times: 1 } as const
  const troubles: Trouble[] = [
    { ...refusal, name: 'OaSealReq/LookDetail', text: '系统维护中' },
    { ...refusal, name: 'GetFlowStep', text: '流程加载失败' },
  ]
  await openApp('/application-Details', { person: 'li', query: { detaile: { detail_id } }, troubles })
  await sees('系统维护中 重新加载')
  await tap('重新加载')
  await sees('签订合同')
  await sees('审批流程 暂无数据 流程加载失败')
  expect(screenText()).not.toContain('同意')
  await tap('重新加载')
  await sees('李秀英 (待审核)')
  await sees('同意')
})

test('a good answer without a record is no success', async () => {
  const detail = defineDetail({ load: async () => ({ head: { result: '200', describle: '操作成功' }, context: [] }), rows: () => [] })
  const routes = [{ path: '/record', component: detailScreen(async () => ({ detail })) }]
  await openApp('/record', { person: 'li', query: { detaile: { detail_id } }, routes })
  await sees('暂无数据')
  expect(screenText()).not.toContain('操作成功')
})

test('what a record lacks is never read out', async () => {
  const router = await openApp('/ApprovalFor', { person: 'li' })
  for (const [path, endpoint, label] of [
    ['/leave', 'RestManage/GetByPage', '开始时间'],
    ['/onABusinessTrip', 'TripRecord/LookDetail', '出差地点'],
    ['/officialBusinessDetail', 'OaOfficeTravel/GetByPage', '外出地点'],
    ['/routineDetails', 'VehicleCheck/GetById', '例检情况'],
  ] as const) {
    vi.spyOn(erpAnswers, endpoint).mockReturnValue([{ id: 1, hours: null }])
    await router.push({ path, query: { detaile: JSON.stringify({ detail_id: 1 }) } })
    await sees(label)
    expect(screenText()).not.toMatch(/null|undefined|NaN/)
  }
})

test.each([
  [1000, '/leave', { start_date: '2024-06-03', end_date: '2024-06-04' }, 2],
  [1010, '/workOvertime', { start_time: '2024-06-03 18:00:00', end_time: '2024-06-03 20:00:00' }, 0],
])('a form of kind %i handed in for somebody says so on %s %j %i times', async (object_id, path, span, times) => {
  const query = { detaile: { detail_id: fileForm(object_id, { person_id: 1001, type: 2, reason: '值班', ...span }, [], 'li') } }
  await openApp(path, { person: 'li', query })
  await sees('值班')
  await sees('李秀英 (待审核)')
  expect(screenText().split('代提交').length - 1).toBe(times)
})

test('a comment takes four pictures; the tick for a short message outlasts it', async () => {
  await open('li')
  await choose('评论', '短信提醒')
  await fill('请输入', '请补充附件')
  for (let count = 1; count <= 4; count++) {
    expect(document.querySelector('.panel [aria-label=上传]')).toBeTruthy()
    choosePicture(`${count}.png`)
    await expect.poll(() => document.querySelectorAll('.panel .van-image').length).toBe(count)
  }
  await expect.poll(() => document.querySelector('.panel [aria-label=上传]')).toBeNull()
  await expect.poll(() => document.querySelector('.panel .sending')).toBeNull()
  await tap('提交')
  await sees('操作成功')
  await tap('评论')
  await expect.poll(() => document.querySelectorAll('.panel .van-image').length).toBe(0)
  expect(document.querySelector('.panel [role=checkbox]')?.getAttribute('aria-checked')).toBe('true')
})

async function lookAtAll(count: number, change = async () => {}) {
  await tap('查看全部')
  await expect.poll(screenText).not.toContain('审批流程')
  await change()
  await sees(`抄送人${count}人`)
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain(`抄送人${count}人`)
}

test('a look at a step’s persons names no signers, but whoever is added there is one, on that record alone', async () => {
  const router = await openApp('/ApprovalFor', { person: 'li' })
  const copies = [1001, 1002, 1101, 1102, 1103, 1104]
  const [first, other] = ['签订合同', '报送年检'].map((req_reason) => fileForm(1080, { type: '1', req_reason }, copies))
  async function turnTo(id: number | undefined, reason: string) {
    await router.push('/ApprovalFor')
    await router.push({ path: '/application-Details', query: { detaile: JSON.stringify({ detail_id: id }) } })
    await sees(reason)
  }
  const addOne = () => lookAtAll(7, () => addPerson('添加', '清江公交公司', '陈静'))
  await turnTo(first, '签订合同')
  await addOne()
  await turnTo(other, '报送年检')
  await lookAtAll(6)
  await choose('更多', '加签')
  await sees('请选择加签人(最多3人)')
  fromHost('clickBack')

  await turnTo(first, '签订合同')
  await addOne()
  await choose('更多', '加签')
  await sees('加签审批人 陈静、 ')
})

test('the back key closes what lies on top, then the web view', async () => {
  await open('li')
  await choose('更多', '加签', '加签方式')
  await sees('在我之前')
  const closed = () => hostCalls.filter(({ name }) => name === 'native_goBack').length
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('在我之前')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('加签方式')
  expect(closed()).toBe(0)
  fromHost('clickBack')
  expect(closed()).toBe(1)
})
