import { expect, test } from 'vitest'
import { troubles } from '../../../stand-ins/answers'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { erpAnswers } from '../../../stand-ins/erp'
import { fill, find, fromHost, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack } from '../../../tests/screens/held-back'

const first = { page_index: '1', page_size: '10' }

test('documents are narrowed by tab, state, words and filter, each in its own way', async () => {
  await openApp('/DocumentManagement', { person: 'li', host: phoneData })
  await sees('关于节日期间值班安排的通知')
  await tap('发文管理')
  await sees('王建国提交的发文审批')
  await tap('全部')
  await tap('待处理')
  await fill('请输入公文标题，编号', '充电桩')
  await tap('确定')
  await expect.poll(screenText).not.toContain('值班安排')
  await tap('收文管理')
  await expect.poll(() => sent('DocumentAccept/GetByPage').length).toBe(1)
  const [own, all, waiting, searched, received] = [
    sent('DocumentFlow/GetByPage'),
    sent('DocumentMain/GetByPage'),
    sent('DocumentAccept/GetByPage'),
  ].flat()
  expect([own, all, waiting, searched, received]).toMatchObject([
    first,
    first,
    { ...first, state: '1' },
    { ...first, state: '1', keyword: '充电桩' },
    { ...first, keyword: '充电桩' },
  ])
  expect(received).not.toHaveProperty('state')
})

test('an approver answers the document’s own service; what needs a desk isn’t sent', async () => {
  await openApp('/Document_Detaile', { person: 'li', query: { detail_id: '1', doc_type: '1' } })
  await sees('标题:关于节日期间值班安排的通知')
  await tap('同意')
  await tap('确认')
  await sees('操作成功')
  expect(sent('DocumentMain/UpdateState')).toMatchObject([
    { context: { document_id: 1, flow_id: 31, result: 0, document_code: 'GW2401', head_id: 0, document_seals: [], code: '' } },
  ])
  expect(sent('FlowRecord/Check')).toEqual([])
})

test('in the manager edition only the first of those who wait answers, and only once', async () => {
  await openApp('/Document_Detaile', { edition: 'manager', person: 'li', query: { detail_id: '2', doc_type: '1' } })
  await tap('拒绝')
  await fill('请输入意见', '请补充预算')
  // The new steps don't come.
  troubles.push({ name: 'GetReviewProcess', kind: 'refused' })
  await tap('确定')
  await expect
    .poll(() => sent('DocumentMain/UpdateState'))
    .toMatchObject([{ context: { document_id: 2, result: 1, remark: '请补充预算' } }])
  await expect.poll(() => find('拒绝')).toBeFalsy()
  await openApp('/Document_Detaile', { edition: 'manager', person: 'chen', query: { detail_id: '3', doc_type: '2' } })
  await sees('审批流程')
  expect(screenText()).not.toContain('同意')
})

test('in the manager edition a lost answer is looked for before it can be given again', async () => {
  const query = { detail_id: '3', doc_type: '2' }
  await openApp('/Document_Detaile', { edition: 'manager', person: 'li', query, troubles: [{ name: 'GetReviewProcess', kind: 'refused' }] })
  await sees('服务繁忙,请稍后重试 重新加载')
  expect(find('同意')).toBeFalsy()
  troubles.splice(0, 1, { name: 'DocumentAccept/UpdateState', kind: 'broken', times: 1 })
  await tap('重新加载')
  await tap('同意')
  await tap('确定')
  await sees('网络异常,请稍后重试')
  await expect.poll(() => find('同意')).toBeFalsy()
  await tap('同意')
})

test('in the manager edition whoever comes back while the answer is on its way can’t give it twice', async () => {
  const agree = heldBack(erpAnswers, 'DocumentAccept/UpdateState')
  const router = await openApp('/DocumentManagement', { edition: 'manager', person: 'li' })
  await tap('收文管理')
  await tap('王建国提交的收文审批')
  await tap('拒绝')
  await fill('请输入意见', '请补充预算')
  await tap('取消')
  await tap('同意')
  await holds('请输入意见', '')
  await tap('确定')
  router.back()
  await tap('王建国提交的收文审批')
  await tap('同意')
  await tap('确定')
  await sees('请勿连续操作,稍后重试')
  agree()
  await sees('已同意')
  expect(find('拒绝')).toBeFalsy()
  expect(sent('DocumentAccept/UpdateState')).toHaveLength(1)
})

test('the filter is there without its departments, which are asked for again when they are to be chosen', async () => {
  await openApp('/DocumentManagement', { person: 'li', troubles: [{ name: 'GetDeptTree', kind: 'refused' }] })
  await tap('筛选')
  await tap('主送部门')
  await sees('服务繁忙,请稍后重试')
  troubles.length = 0
  fromHost('clickBack')
  await tap('筛选')
  await tap('主送部门')
  await tap('清江公交公司')
  await sees('调度中心')
})
