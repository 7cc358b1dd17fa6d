import { afterEach, expect, test } from 'vitest'
import { troubles } from '../../../stand-ins/answers'
import { choose, setMoment } from '../../../tests/screens/choose'
import { closeApp, holds, openApp, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

type Body = { context: { form_data: object } } | undefined
const kept = (name: string) => (sent(name).at(-1) as Body)?.context.form_data

const HOURS = ['2024-06-11 08:00', '2024-06-11 12:00', '2024-06-11 09:00'] as const
const DAYS = ['2024-06-11', '2024-06-13', '2024-06-11'] as const

test.each([
  ['/officialBusiness', HOURS, '时长(小时)', ['4小时', '1小时'], 'RestManage/GetRestHour', 'OaOfficeTravel/SetDraftRecord', { hours: 0 }],
  ['/vacate', DAYS, '时长(天)', ['2.5天', '0.5天'], 'RestManage/GetRestHour', 'RestManage/SetDraft', { day: 0 }],
  ['/travelAlone', DAYS, '时长(天)', ['2.5天', '0.5天'], 'TripRecord/GetTripDays', 'TripRecord/SaveDraft', { duration: 0 }],
  ['/overtime', HOURS, '总计金额(元)', ['120', '30'], 'GetTimesData', 'OaWorkOvertime/SaveDraft', { hour: '', totalAmount: '' }],
] as const)(
  '%s: a draft never keeps the length of other times',
  async (path, [start, end, newEnd], label, [length, newLength], ask, save, none) => {
    await openApp(path, { person: 'li' })
    await sees('请选择审批人')
    if (path === '/overtime') await choose('加班类型', '工作日加班', '确认')
    await setMoment('开始时间', start)
    await setMoment('结束时间', end)
    await holds(label, length)
    troubles.push({ name: ask, kind: 'lost' })
    await setMoment('结束时间', newEnd)
    await tap('保存草稿')
    await expect.poll(() => kept(save)).toMatchObject(none)

    await openApp(path, { person: 'li' })
    await holds(label, newLength)
  },
)
