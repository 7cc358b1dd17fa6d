import { afterEach, expect, test } from 'vitest'
import { choose, flickWheel, setMoment } from '../../../tests/screens/choose'
import { addPerson } from '../../../tests/screens/file-form'
import { closeApp, fill, holds, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

const formData = (endpoint: string) => (sent(endpoint).at(-1) as { context: { form_data: object } } | undefined)?.context.form_data

test('a trip is planned, kept as a draft and filed', async () => {
  await openApp('/travelAlone', { person: 'wang' })
  await sees('请选择审批人')
  await fill('出差地点', '南昌市')
  await fill('自驾车车牌', '赣C·12345')
  await choose('出行方式', '飞机出行', '铁路出行', '自驾出行', '确认')
  await holds('出行方式', '铁路出行、飞机出行')
  expect(screenText()).not.toContain('自驾车车牌')

  await setMoment('开始时间', '2024-06-11')
  // A half day that isn't confirmed with a day doesn't count; the wheel stays where it has rolled to.
  await tap('开始时间')
  await flickWheel()
  await choose('取消')
  await holds('开始时间', '2024-06-11 上午')
  await setMoment('结束时间', '2024-06-12')
  await holds('时长(天)', '1.5天')
  await choose('开始时间', '确认')
  await holds('开始时间', '2024-06-11 下午')
  await holds('时长(天)', '1天')
  expect(sent('TripRecord/GetTripDays').at(-1)).toMatchObject({ start_date: '2024-06-11 ', end_date: '2024-06-12 ', start_time: 2 })

  await tap('保存草稿')
  await sees('已保存为草稿')
  expect(formData('TripRecord/SaveDraft')).toMatchObject({
    start_date: '2024-06-11 下午',
    end_date: '2024-06-12 上午',
    user_name: '王建国',
  })

  await openApp('/travelAlone', { person: 'wang' })
  await holds('开始时间', '2024-06-11 下午')
  await holds('时长(天)', '1天')
  await fill('出差事由', '参加培训')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await sees('出行方式 铁路出行、飞机出行 开始时间 2024-06-11 下午')
  expect(formData('TripRecord/Create')).toMatchObject({
    start_date: '2024-06-11',
    way_ids: [2, 3],
    vehicle_name: '赣C·12345',
    duration: 1,
  })
})
