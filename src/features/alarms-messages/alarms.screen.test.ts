import { expect, test } from 'vitest'
import { troubles } from '../../../stand-ins/answers'
import { alarmsBetween } from '../../../stand-ins/company/alarms'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { choose } from '../../../tests/screens/choose'
import { fill, find, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

const cell = (text: string) => [...document.querySelectorAll('.van-swipe-cell')].find((one) => one.textContent?.includes(text))
const press = (name: string) =>
  [...(cell('车牌号')?.querySelectorAll<HTMLElement>('button') ?? [])].find((one) => one.textContent?.trim() === name)?.click()

/** A driver's own alarms of the last hour, in whichever category one is. */
async function openOwn() {
  await openApp('/PoliceStatisticsDriver', { person: 'liu', host: phoneData })
  await expect.poll(screenText).toMatch(/\([1-9]\d*\)/)
  await tap(/\S+\([1-9]\d*\)/.exec(screenText())?.[0] ?? '')
  await expect.poll(() => cell('车牌号')).toBeTruthy()
}

test('an alarm is handled once; only then the driver appeals against it, and finds the appeal again', async () => {
  await openOwn()
  press('申诉')
  expect(document.querySelector('.van-button--disabled')).toBeTruthy()
  const alarm = alarmsBetween(Date.now() - 3_600_000, Date.now(), (trip) => trip.driverId === 10000004, '', '').find(({ Postime }) =>
    cell(Postime),
  )

  const refusal = { name: 'InsertVehAlarmMessage_ex', kind: 'refused', times: 1 } as const
  const lost = { name: 'getGroupUser', kind: 'broken' } as const
  await openApp('/policeStatisticsEdit', { person: 'chen', query: { data: JSON.stringify(alarm) }, troubles: [refusal, lost] })
  await tap('保存')
  await sees('请选择处理人')
  await tap('处理人')
  await sees('网络异常')
  troubles.pop()
  await choose('重新加载', '孙丽', '确认', '处理方式', '误报', '确认')
  await fill('请输入', '已电话提醒')
  await tap('保存')
  await sees('提交失败')
  await tap('保存')
  await sees('提交成功')
  find('保存')?.click()
  expect(sent('InsertVehAlarmMessage_ex')).toHaveLength(2)
  expect(sent('InsertVehAlarmMessage_ex')[1]).toMatchObject({
    vehAlarm: { VehicleId: alarm?.ID, Describe: '已电话提醒', IsSendMessage: false },
  })

  await openOwn()
  await expect.poll(() => cell('已处理')).toBeTruthy()
  press('申诉')
  await fill('请输入内容', '当时在避让行人')
  await tap('提交')
  await sees('刘洋的报警申诉')
  await sees('当时在避让行人')
  expect(sent('InsertAlarmComplaint')).toEqual([{ alarm_id: alarm?.alarm_id, driver_id: '10000004', c_bz: '当时在避让行人' }])
  await openApp('/complaintRecord', { person: 'chen' })
  await sees('刘洋的车辆报警申诉 未审批')
})

test.each([
  ['liu', { driver_id: '10000004' }],
  ['chen', {}],
])('on a phone that a driver has used %s asks for the appeals of %j', async (person, own) => {
  await openApp('/complaintRecord', { person })
  localStorage.setItem('is_driver', '1')
  localStorage.setItem('dd_driver_id', '"10000004"')
  await tap('搜索')
  const period = { begindt: '2000-9-15 00:00:00', enddt: '2099-12-30 00:00:00' }
  await expect.poll(() => sent('SelectAlarmComplaint')[1]).toEqual({ ...period, ...own, content: '' })
})

test('neither alarms nor counts of vehicles that are no longer chosen stay', async () => {
  const late = { name: 'GetAlarmData', kind: 'late', value: 1500, times: 1 } as const
  await openApp('/PoliceStatistics', { person: 'chen', host: phoneData, troubles: [late] })
  const tick = async (...companies: string[]) => {
    document.querySelector<HTMLElement>('[aria-label="选择车辆"]')?.click()
    for (const company of companies) {
      const box = () => document.querySelector<HTMLElement>(`[role="checkbox"][aria-label^="${company}"]`)
      await expect.poll(box).toBeTruthy()
      box()?.click()
    }
    await choose('确认')
  }
  await tick('第一分公司')
  await expect.poll(() => sent('GetAlarmData')).toHaveLength(1)
  await tick('第一分公司')
  await sees('请选择车辆')
  await new Promise((resolve) => setTimeout(resolve, 1600))
  expect(screenText()).toContain('主动安全(0) 运营(0) 硬件(0) 其他(0)')

  await tick('第一分公司')
  await expect.poll(() => cell('车牌号')).toBeTruthy()
  expect(screenText()).toMatch(/\([1-9]\d*\)/)
  troubles.push({ name: 'GetAlarmData', kind: 'broken' })
  await tick('第一分公司', '第二分公司')
  await sees('网络异常')
  expect(cell('车牌号')).toBeUndefined()
  expect(screenText()).toContain('主动安全(--) 运营(--) 硬件(--) 其他(--)')
})

test('an appeal without its alarm goes nowhere', async () => {
  await openApp('/reportComplaint', { person: 'liu' })
  await tap('提交')
  await sees('暂无数据')
  expect(sent('InsertAlarmComplaint')).toEqual([])
})

test('an emergency message counts as read once it was opened', async () => {
  const router = await openApp('/integratedService', { person: 'chen' })
  await sees('应急指挥消息(2)')
  await tap('信息名称:暴雨橙色预警')
  await sees('应急指挥消息详情')
  router.back()
  await sees('应急指挥消息(1)')
})
