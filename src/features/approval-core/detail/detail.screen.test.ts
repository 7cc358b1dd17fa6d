import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import type { Trouble } from '../../../../stand-ins/answers'
import { addPerson, askAs, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, fill, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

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
  expect(screenText()).not.toContain('催办')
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
    await choose('更多', '转交', '转交人', '陈静')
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

async function lookAtAll(count: number, change = async () => {}) {
  await tap('查看全部')
  await expect.poll(screenText).not.toContain('审批流程')
  await change()
  await sees(`抄送人${count}人`)
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain(`抄送人${count}人`)
}

test('a look at a step’s persons names no signers, but whoever is added there is one', async () => {
  detail_id = fileForm(1080, { type: '1', req_reason: '签订合同' }, [1001, 1002, 1101, 1102, 1103, 1104])
  await open('li')
  await lookAtAll(6)
  await choose('更多', '加签')
  await sees('请选择加签人(最多3人)')
  fromHost('clickBack')

  await lookAtAll(7, () => addPerson('添加', '清江公交公司', '陈静'))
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
