import { afterEach, expect, test, vi } from 'vitest'
import { openScreen } from '@/shell/navigation'
import { type Trouble, troubles } from '../../../../stand-ins/answers'
import { type Person, people } from '../../../../stand-ins/company/people'
import { erpAnswers } from '../../../../stand-ins/erp'
import { loginContext } from '../../../../stand-ins/erp/account'
import { choosePicture } from '../../../../tests/screens/choose'
import { askAs, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, fill, find, fromHost, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { heldBack, lostOnItsWay, readAhead } from '../../../../tests/screens/held-back'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

async function open(person: string, wanted: Trouble[] = []) {
  const id = fileForm(1080, { type: '1', req_reason: '签订合同' })
  const router = await openApp('/application-Details', { person, query: { detaile: { detail_id: id } }, troubles: wanted })
  await sees('签订合同')
  return { id, router }
}
const choose = async (...path: string[]) => {
  for (const name of path) await tap(name)
}
const gone = (text: string) => expect.poll(() => find(text)).toBeFalsy()

test('a record that was read before the agreement, but comes after it, doesn’t offer it again', async () => {
  await open('li')
  await sees('同意')
  await tap('评论')
  await fill('请输入', '请补充附件')
  const arrive = readAhead(erpAnswers, 'OaSealReq/LookDetail')
  await tap('提交')
  await gone('选择提醒人')
  await choose('同意', '确认')
  await sees('操作成功')
  arrive()
  await sees('李秀英 (已同意)')
  expect(screenText()).not.toContain('拒绝')
})

test('whoever leaves while the agreement is on its way, and comes back, can’t send it twice', async () => {
  const agree = heldBack(erpAnswers, 'FlowRecord/Check')
  const { router } = await open('li')
  await choose('同意', '确认')
  await router.push('/Document_Search')
  await sees('公文搜索')
  router.back()
  await choose('同意', '确认')
  await sees('请勿连续操作,稍后重试')
  agree()
  await sees('李秀英 (已同意)')
  expect(sent('FlowRecord/Check')).toHaveLength(1)
})

test.each([
  ['enterprise', ['更多', '转交', '转交人', '调度中心', '张伟']],
  ['manager', ['同意']],
] as const)('a record that is sent on when its approver is back at the list leaves it: %s', async (edition, way) => {
  fileForm(1000, { type: 4, start_date: '2024-06-03 08:00', end_date: '2024-06-03 17:30', reason: '参加听证' })
  const decide = heldBack(erpAnswers, 'FlowRecord/Check')
  const router = await openApp('/commission', { edition, person: 'li' })
  await choose('参加听证', ...way)
  await fill(edition === 'manager' ? '请输入审核意见' : '请输入', '今天休假')
  await tap(edition === 'manager' ? '确认' : '提交')
  await expect.poll(() => sent('FlowRecord/Check')).toHaveLength(1)
  router.back()
  await expect.poll(() => sent('FlowRecord/GetWait')).toHaveLength(2)
  await sees('公文审批')
  await sees('参加听证')
  decide()
  await gone('参加听证')
})

test.each([
  ['enterprise', '/application-Details', () => ({ detaile: { detail_id: fileForm(1080, { type: '1' }) } })],
  ['manager', '/Document_Detaile', () => ({ detail_id: '3', doc_type: '2' })],
] as const)('an approver may decide as soon as the phone app names them, however late: %s', async (edition, path, query) => {
  const user = loginContext(people.find(({ account }) => account === 'li') as Person)
  const native_getUserInfo = () => new Promise((resolve) => setTimeout(resolve, 2500, user))
  await openApp(path, { edition, query: { ...query(), access_token: 'token-li' }, host: { native_getUserInfo } })
  await sees('李秀英 (待审核)')
  await sees('同意')
})

test('when neither the decision nor what became of the record is known, it can be asked for again', async () => {
  await open('li')
  await tap('同意')
  troubles.push({ name: 'Check', kind: 'broken', times: 1 }, { name: 'LookDetail', kind: 'refused', text: '系统维护中', times: 1 })
  await tap('确认')
  await sees('系统维护中 重新加载')
  expect(screenText()).not.toContain('拒绝')
  expect(screenText()).toContain('李秀英 (待审核)')
  await tap('重新加载')
  await choose('同意', '确认')
  await sees('李秀英 (已同意)')
  await gone('重新加载')
})

test('where the record may be returned to is asked once more at the tap, and a refusal is no “nowhere”', async () => {
  const { id } = await open('li', [{ name: 'GetBackStep', kind: 'refused', times: 2, text: '系统维护中' }])
  await choose('更多', '退回')
  await sees('系统维护中')
  await tap('退回')
  await sees('无可退回节点，无法退回')

  const { flow_id } = askAs('wang', 'OaSealReq/LookDetail', { id })
  askAs('li', 'FlowRecord/Check', { context: { flow_id, state: 1 } })
  const troubles: Trouble[] = [{ name: 'GetBackStep', kind: 'broken', times: 1 }]
  await openApp('/application-Details', { person: 'chen', query: { detaile: { detail_id: id } }, troubles })
  await choose('更多', '退回', '退回节点')
  await sees('综合办公室审批')
})

test('a late way back never opens over what the user has turned to', async () => {
  const arrive = readAhead(erpAnswers, 'FlowRecord/GetBackStep')
  await open('li')
  await choose('更多', '退回')
  await sees('加载中')
  fromHost('clickBack')
  await gone('转交')
  await tap('评论')
  await fill('请输入', '请补充附件')
  arrive()
  await expect.poll(screenText).not.toContain('加载中')
  await sees('选择提醒人')
  expect(screenText()).not.toContain('退回节点')
})

test('a late way back is that of its own record', async () => {
  const arrive = readAhead(erpAnswers, 'FlowRecord/GetBackStep')
  const { router } = await open('li')
  await choose('更多', '退回')
  await router.push('/Document_Search')
  await sees('公文搜索')
  await openScreen('/application-Details', { detaile: { detail_id: fileForm(1080, { type: '1', req_reason: '另一份合同' }) } })
  await sees('另一份合同')
  await choose('更多')
  await sees('转交')
  arrive()
  await new Promise((resolve) => setTimeout(resolve, 100)) // it has to arrive
  expect(screenText()).not.toContain('无可退回节点')
})

test('nobody is reminded before the steps say whom', async () => {
  await open('wang', [{ name: 'GetFlowStep', kind: 'refused', text: '系统维护中', times: 1 }])
  await sees('系统维护中 重新加载')
  await tap('催办')
  await expect.poll(() => screenText().split('系统维护中').length - 1).toBe(2)

  const arrive = readAhead(erpAnswers, 'FlowRecord/GetFlowStep')
  await open('wang')
  await tap('催办')
  await fill('请输入', '请尽快')
  await tap('提交')
  await sees('数据加载中，请稍后')
  arrive()
  await sees('提醒: 李秀英')
  await tap('提交')
  await expect.poll(() => sent('FlowRecord/Rush')).toMatchObject([{ send_users: [1002] }])
})

test('a comment waits for its picture', async () => {
  await open('li', [{ name: 'UploadPicture', kind: 'late', value: 1000 }])
  await tap('评论')
  await fill('请输入', '请看照片')
  choosePicture('1.png')
  await expect.poll(() => document.querySelector('.panel .sending')).toBeTruthy()
  await tap('提交')
  await sees('数据加载中，请稍后')
  await expect.poll(() => document.querySelector('.panel .sending')).toBeNull()
  await tap('提交')
  await expect.poll(() => sent('FlowComment/Add')).toMatchObject([{ context: { img_urls: [expect.stringContaining('1.png')] } }])
})

test('a comment whose answer got lost shows behind its panel, and goes out again only when the user wants it to', async () => {
  lostOnItsWay(erpAnswers, 'FlowComment/Add')
  await open('li')
  await tap('评论')
  await fill('请输入', '请补充附件')
  await tap('提交')
  await sees('网络异常')
  await choose('提交', '取消')
  fromHost('clickBack')
  await sees('请补充附件')
  expect(sent('FlowComment/Add')).toHaveLength(1)
})
