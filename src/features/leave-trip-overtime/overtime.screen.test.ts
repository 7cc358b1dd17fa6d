import { afterEach, expect, test, vi } from 'vitest'
import { erpAnswers } from '../../../stand-ins/erp'
import { choose, setMoment } from '../../../tests/screens/choose'
import { addPerson, choosePerson } from '../../../tests/screens/file-form'
import { closeApp, fill, holds, openApp, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

async function setTimes() {
  await setMoment('开始时间', '2024-06-05 18:00')
  await setMoment('结束时间', '2024-06-05 20:30')
}

test('hours and pay are the service’s, and are counted anew after a refused submit', async () => {
  await openApp('/overtime', { person: 'wang' })
  await sees('请选择审批人')
  await tap('提交')
  await sees('请选择输入总计金额')
  await setTimes()
  await sees('请先选择加班类型')
  await choose('加班类型', '节假日加班', '确认')
  await holds('总计金额(元)', '150')
  expect(sent('OaWorkOvertime/GetTimesData').at(-1)).toMatchObject({ user_id: '1001', type: '3', start: '2024-06-05 18:00' })
  await fill('加班事由', '端午值班')

  await tap('提交')
  await sees('请将流程填写完整')
  for (const label of ['开始时间', '结束时间', '时长（小时）', '总计金额(元)']) await holds(label, '')
  await holds('加班类型', '节假日加班')
  await holds('加班事由', '端午值班')
})

test('the times go out with seconds; the next order is for the same person', async () => {
  await openApp('/overtime', { person: 'li' })
  await sees('请选择审批人')
  await fill('加班事由', '将被清空')
  await choosePerson('加班人', '综合办公室', '赵敏')
  await holds('加班人', '赵敏')
  await holds('加班事由', '')
  await choose('加班类型', '工作日加班', '确认')
  await setTimes()
  await holds('时长（小时）', '2.5')
  await fill('加班事由', '整理年检资料')
  await tap('保存草稿')
  await sees('已保存为草稿')
  expect(sent('OaWorkOvertime/SaveDraft')).toMatchObject([{ context: { form_data: { start_time: '2024-06-05 18:00:00', type: 3 } } }])

  await openApp('/overtime', { person: 'li' })
  await holds('加班人', '赵敏')
  await holds('加班类型', '工作日加班')
  await holds('开始时间', '2024-06-05 18:00')
  await holds('总计金额(元)', '75')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await sees('加班人 赵敏 加班类型 延时加班 开始时间 2024-06-05 18:00:00')
  history.back()
  await holds('加班类型', '')
  await holds('加班人', '赵敏')
})

test('a draft without hours has them counted, for the person whom it names by the id', async () => {
  const times = { start_time: '2024-06-05 18:00:00', end_time: '2024-06-05 20:30:00', hour: null, fee: null }
  vi.spyOn(erpAnswers, 'OaWorkOvertime/LookDraft').mockReturnValue({ id: 7, user_id: 1005, type: 1, ...times, reason: '值班' })
  await openApp('/overtime', { person: 'li' })
  await holds('加班人', '陈静')
  await holds('时长（小时）', '2.5')
  expect(sent('OaWorkOvertime/GetTimesData').at(-1)).toMatchObject({ user_id: '1005' })

  await choosePerson('加班人', '综合办公室', '赵敏')
  await holds('加班事由', '')
  await tap('保存草稿')
  await sees('已有保存的草稿，是否覆盖？')
})

test('the kinds of overtime are asked for again when they got lost; a draft of another kind has to choose', async () => {
  const times = { start_time: '2024-06-05 18:00:00', end_time: '2024-06-05 20:30:00', hour: 2.5, fee: 100 }
  vi.spyOn(erpAnswers, 'OaWorkOvertime/LookDraft').mockReturnValue({ id: 7, user_id: 1004, type: 2, ...times, reason: '值班' })
  await openApp('/overtime', { person: 'liu', troubles: [{ name: 'GetUserRule', kind: 'broken', times: 1 }] })
  await sees('网络异常,请稍后重试')
  await holds('加班事由', '值班')
  await tap('加班类型')
  await sees('工作日加班')
  await tap('取消')
  await tap('保存草稿')
  await expect.poll(() => sent('OaWorkOvertime/SaveDraft')).toMatchObject([{ context: { form_data: { type: null, reason: '值班' } } }])
})

test('nobody files overtime without a rule for its pay', async () => {
  await openApp('/overtime', { person: 'zhang' })
  await sees('请选择审批人')
  await choose('加班类型', '休息日加班', '确认')
  await setTimes()
  await sees('该申请人未安排加班规则,请联系管理员添加')
  await holds('时长（小时）', '2.5')
  await fill('加班事由', '顶班')
  await tap('提交')
  await sees('请选择输入总计金额')
  expect(sent('OaWorkOvertime/CreateOrUpdateReq')).toEqual([])
})
