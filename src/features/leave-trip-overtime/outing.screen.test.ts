import { afterEach, expect, test } from 'vitest'
import { setMoment } from '../../../tests/screens/choose'
import { addPerson, choosePerson } from '../../../tests/screens/file-form'
import { closeApp, fill, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

test('an outing never goes out with the hours of other times', async () => {
  const troubles = [{ name: 'GetRestHour', kind: 'refused' as const, text: '考勤日历未设置', times: 2 }]
  await openApp('/officialBusiness', { person: 'wang', troubles })
  await sees('请选择审批人')
  await fill('外出地点', '市交通运输局')
  await fill('请假事由', '报送季度报表')
  await setMoment('开始时间', '2024-06-11 08:30')
  await setMoment('结束时间', '2024-06-11 08:30')
  await sees('开始时间必须小于结束时间')
  await holds('结束时间', '')
  await setMoment('开始时间', '2024-06-11 08:30')
  await setMoment('结束时间', '2024-06-11 12:00')
  await sees('考勤日历未设置')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await expect.poll(screenText).not.toContain('考勤日历未设置')
  await tap('提交')
  await sees('考勤日历未设置')
  expect(sent('OaOfficeTravel/SetRecord')).toEqual([])
  await tap('提交')
  await holds('时长(小时)', '3.5小时')
})

test('hours are counted for whoever hands the form in, until another person is chosen', async () => {
  const asked = () => sent('RestManage/GetRestHour').at(-1)
  await openApp('/officialBusiness', { person: 'li' })
  await sees('请选择审批人')
  await choosePerson('申请人', '综合办公室', '赵敏')
  await setMoment('开始时间', '2024-06-11 08:30')
  await setMoment('结束时间', '2024-06-11 12:00')
  await expect.poll(asked).toMatchObject({ type: 1, user_id: 1101, start_date: '2024-06-11 08:30:00' })
  await tap('保存草稿')
  await sees('已保存为草稿')

  await openApp('/officialBusiness', { person: 'li' })
  await holds('申请人', '赵敏')
  await setMoment('结束时间', '2024-06-11 11:00')
  await expect.poll(asked).toMatchObject({ user_id: 1002 })
  await choosePerson('申请人', '综合办公室', '赵敏')
  await expect.poll(asked).toMatchObject({ user_id: 1101 })
})
