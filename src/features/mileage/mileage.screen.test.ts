import { expect, test, vi } from 'vitest'
import { type Ask, troubles } from '../../../stand-ins/answers'
import { people } from '../../../stand-ins/company/people'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { commandAnswers } from '../../../stand-ins/dispatch'
import { dispatchContext } from '../../../stand-ins/dispatch/account'
import { fill, find, fromHost, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

const yesterday = new Date(Date.now() - 86_400_000).toLocaleDateString('sv')
const day = { begin_time: yesterday, end_time: yesterday }

test('a manager narrows the fleet to drivers, reads a vehicle’s days and changes what the cards show', async () => {
  await openApp('/MileageStatistics', { person: 'chen', host: phoneData })
  await sees('暂无数据')
  await tap('查询')
  await sees('请选择车辆或驾驶员')
  expect(sent('get_vehicle_mileage_detail')).toEqual([])

  await tap('驾驶员')
  await sees('刘洋')
  const row = find('刘洋')
  await fill('搜索', '宋涛')
  await expect.poll(() => find('刘洋')).toBeFalsy()
  // A finger may still be on it.
  expect(row?.textContent).toBe('刘洋')
  await fill('搜索', '')
  await tap('刘洋')
  await tap('宋涛')
  await tap('确定')
  await sees('自编号:1002')
  const query = { ...day, type: 0, vehicle_ids: '', pageindex: 1, pagesize: 15, driver_ids: '10000004,10000113' }
  expect(sent('get_vehicle_mileage_detail')).toEqual([query])

  // Who has only looked into the picker keeps the list.
  await tap('点击搜索车辆')
  await expect.poll(() => document.querySelector('.ui-layer')).toBeTruthy()
  document.querySelector<HTMLElement>('.ui-layer .van-nav-bar__left')?.click()
  await expect.poll(() => document.querySelector('.ui-layer')).toBeFalsy()

  await tap('自编号:1002')
  await sees('驾驶员:宋涛')
  expect(sent('get_vehicle_mileage_detail')[1]).toEqual({ ...query, type: 1, pagesize: 999, vehicle_ids: '100663298' })
  await expect.poll(screenText).not.toContain('里程统计')
  fromHost('clickBack')

  await tap('设置')
  await tap('车牌号')
  await tap('开始时间')
  await tap('保存')
  await tap('确认')
  await sees('车牌号:赣C·01002D')
  await expect.poll(screenText).not.toContain('开始时间')
})

test('kilometres leave with the driver whose they were, and unknown ones aren’t none', async () => {
  await openApp('/MileageStatistics', { person: 'chen', host: phoneData })
  const turn = async () => {
    await tap('驾驶员')
    await tap('刘洋')
    await tap('确定')
  }
  await turn()
  await expect.poll(screenText).toMatch(/总里程 [1-9]/)
  await turn()
  await sees('总里程 0 暂无数据')

  const lost = { name: 'get_vehicle_mileage', kind: 'broken' } as const
  await openApp('/MileageStatistics', { edition: 'dispatch', person: 'liu', troubles: [lost] })
  await sees('合计 -- 暂无数据')
})

test('drivers get the mileage of the vehicles they had, and each refusal says why', async () => {
  const refusal = { name: 'get_driver_vehicle', kind: 'refused', text: '车辆查询失败', times: 1 } as const
  await openApp('/MileageStatistics', { edition: 'dispatch', person: 'liu', troubles: [refusal] })
  await sees('车辆查询失败')
  expect(sent('get_vehicle_mileage')).toEqual([])
  await tap('查询')
  await expect.poll(() => find('自编号:1001')).toBeTruthy()
  expect(sent('get_vehicle_mileage')).toMatchObject([{ vehicle_ids: 100663297 }])
  await sees('合计 1')

  troubles.push({ name: 'get_vehicle_mileage', kind: 'refused', text: '服务繁忙', times: 1 })
  const finger = (type: string, clientY: number) =>
    find('自编号:1001')?.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { touches: [{ clientY }] }))
  finger('touchstart', 400)
  finger('touchmove', 300)
  await sees('服务繁忙')
  expect(find('自编号:1001')).toBeTruthy()

  await openApp('/MileageStatistics', { edition: 'dispatch', person: 'zhang' })
  await sees('请以司机身份登录')
  expect(sent('get_driver_vehicle')).toEqual([])

  // Only the phone app knows that the user drives.
  const liu = people.find(({ account }) => account === 'liu')
  const host = { native_getUserInfo: liu && dispatchContext(liu, location.origin) }
  await openApp('/MileageStatistics', { edition: 'dispatch', query: { user_id: liu?.id }, host })
  await sees('自编号:1001')
})

test('what comes late for one period never counts for another', async () => {
  const chooseFirst = async () => {
    document.querySelector<HTMLElement>('.ui-top button')?.click()
    await tap('1')
    await tap('确定')
  }
  const late = (name: string) => ({ troubles: [{ name, kind: 'late', value: 1500, times: 1 } as const] })
  const itHasCome = () => new Promise((resolve) => setTimeout(resolve, 1600))
  const dayOf = ({ data }: Ask) => Number(String(data.begin_time).split('-')[2])

  // As many kilometres as the day's number
  vi.spyOn(commandAnswers, 'get_vehicle_mileage_detail').mockImplementation((ask) => ({ list: [], total_mileage: dayOf(ask) }))
  await openApp('/driver_MileageStatistics', { person: 'liu', ...late('get_vehicle_mileage_detail') })
  await sees('合计 --')
  await chooseFirst()
  await sees('合计 1 ')
  await itHasCome()
  await sees('合计 1 ')

  // Each day another vehicle
  vi.spyOn(commandAnswers, 'get_driver_vehicle').mockImplementation((ask) => ({ items: [{ vehicle_id: dayOf(ask) }] }))
  await openApp('/MileageStatistics', { edition: 'dispatch', person: 'liu', ...late('get_driver_vehicle') })
  await chooseFirst()
  await itHasCome()
  expect(sent('get_vehicle_mileage')).toMatchObject([{ vehicle_ids: 1 }])
  vi.restoreAllMocks()
})
