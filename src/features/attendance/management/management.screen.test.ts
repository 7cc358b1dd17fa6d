import { afterAll, expect, test, vi } from 'vitest'
import { troubles } from '../../../../stand-ins/answers'
import { setMoment } from '../../../../tests/screens/choose'
import { find, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

// Set before the stand-ins load: who has yet to clock in follows from the moment at which they begin.
vi.hoisted(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 5, 12, 8) }))
afterAll(() => void vi.useRealTimers())

/** A finger that goes over it from one side to the other. */
function swipe(element: Element, from: number, to: number) {
  for (const [name, clientX] of [
    ['touchstart', from],
    ['touchend', to],
  ] as const) {
    const point = new Touch({ identifier: 1, target: element, clientX, clientY: 300 })
    element.dispatchEvent(new TouchEvent(name, { touches: [point], changedTouches: [point], bubbles: true }))
  }
}

test('a manager goes from the day to its drivers, to one of them and through the months, none beyond today', async () => {
  const written = vi.spyOn(CanvasRenderingContext2D.prototype, 'fillText')
  const router = await openApp('/AttendanceManagement', { person: 'chen' })
  await sees('总人数 24')
  // The ring names each of its parts in full.
  await expect.poll(() => new Set(written.mock.calls.map(([text]) => text))).toEqual(new Set(['打卡人数18', '未打卡人数3', '迟到人数3']))
  await tap('总人数')
  await sees('考勤机')
  // The late ones are beside, and the way back begins in the empty place below them as well.
  swipe(document.querySelector('.driver') as HTMLElement, 300, 100)
  await expect.poll(() => document.querySelectorAll('.driver')).toHaveLength(3)
  swipe(document.elementFromPoint(innerWidth / 2, innerHeight - 10) as Element, 100, 300)
  await expect.poll(() => document.querySelectorAll('.driver')).toHaveLength(21)
  await tap('未打卡 (')
  await tap('刘洋')
  await sees('当日打卡记录')
  await tap('6月考勤汇总')
  await sees('出勤天数')
  const month = { begin_time: '2024/6/1 00:00:00', end_time: '2024/6/30 23:59:59' }
  await expect.poll(() => sent('get_driver_kq_detail_ex').at(-1)).toEqual(month)
  document.querySelector<HTMLElement>('[aria-label=下个月]')?.click()
  await sees('最多可查看到当前月份')
  await tap('确定')
  document.querySelector<HTMLElement>('[aria-label=上个月]')?.click()
  await sees('2024-05')
  const asked = { begin_time: '2024-05-01', end_time: '2024-5-31 23:59:59' }
  await expect.poll(() => sent('get_driver_kq_detail_ex').at(-1)).toEqual(asked)
  router.go(-3)
  await sees('总人数 24')
  // The list was left at those who are missing: each visit begins afresh.
  await tap('总人数')
  await sees('考勤机')
})

test('a month that is still to come is refused, and the arrows lead from it to the present one', async () => {
  await openApp('/summarys', { person: 'chen', query: { date: '2024-9-1' } })
  await sees('最多查看当前月')
  await tap('确定')
  await sees('2024-9-1')
  document.querySelector<HTMLElement>('[aria-label=上个月]')?.click()
  await sees('2024-06 迟到人数')
})

test('of a driver without an id nothing is asked: it would be everybody’s', async () => {
  const router = await openApp('/singleStatistics', { person: 'chen', query: { item: '{"driver_name":"刘洋","driver_id":null}' } })
  await sees('刘洋')
  await tap('汇总统计')
  await sees('出勤天数 --')
  await router.push('/summarys?date=2024-06')
  await expect.poll(() => sent('get_kq_type_count')).toHaveLength(1)
  expect(sent('get_driver_kq_detail_ex')).toEqual([])
})

const driver = { driver_id: 10000004, driver_name: '刘洋' }
test.each<[path: string, person: string, command: string, query: object, figure: string]>([
  ['/summary', 'liu', 'get_driver_kq_detail_ex', {}, '出勤天数'],
  ['/monthSummary', 'chen', 'get_driver_kq_detail_ex', { detail: driver, date: '2024-06' }, '出勤天数'],
  ['/summarys', 'chen', 'get_kq_type_count', { date: '2024-06' }, '迟到人数'],
])('%s: figures of another month go, the reason shows, and a tap asks again', async (path, person, name, query, figure) => {
  await openApp(path, { person, query: { ...query } })
  await sees(figure)
  await expect.poll(screenText).not.toContain('--')
  troubles.push({ name, kind: 'refused', text: '服务繁忙', times: 1 })
  document.querySelector<HTMLElement>('[aria-label=上个月]')?.click()
  await sees('2024-05')
  await sees('服务繁忙')
  expect(screenText()).not.toContain(figure)
  await tap('重新加载')
  await sees(figure)
})

test('another month shows nothing of the day before, and its late answer doesn’t come back', async () => {
  const troubles = [{ name: 'get_driver_kq_detail_ex', kind: 'late', value: 600, times: 1 } as const]
  await openApp('/AttendanceManagement', { person: 'chen', edition: 'manager', troubles })
  await expect.poll(() => sent('get_driver_kq_detail_ex')).toHaveLength(1)
  swipe(document.querySelector('.ui-month') as HTMLElement, 300, 100)
  await sees('暂无数据')
  await new Promise((resolve) => setTimeout(resolve, 800))
  expect(screenText()).toContain('暂无数据')
})

test('a chosen day comes back with its month; left open overnight, the screen goes on to the new day', async () => {
  await openApp('/AttendanceManagement', { person: 'chen' })
  const days = () => (sent('get_driver_kq_detail_ex') as { begin_time: string }[]).map(({ begin_time }) => begin_time.split(' ')[0])
  const turn = (from: number, to: number) => swipe(document.querySelector('.ui-month') as HTMLElement, from, to)
  await sees('总人数 24')
  await tap('2024-6-11')
  await sees('总人数 20')
  turn(100, 300)
  await sees('暂无数据')
  turn(300, 100)
  await sees('总人数 20')
  await tap('2024-6-12')
  vi.setSystemTime(new Date(2024, 5, 13, 8))
  await expect.poll(days).toEqual(['2024-6-12', '2024-6-11', '2024-6-11', '2024-6-12', '2024-6-13'])
  vi.setSystemTime(new Date(2024, 5, 12, 8))
})

test('settings that couldn’t be read are never overwritten with what the screen begins with, nor what was chosen with them', async () => {
  const troubles = [{ name: 'get_kq_distance', kind: 'refused', text: '服务繁忙', times: 3 } as const]
  await openApp('/AttendanceManagement', { person: 'chen', troubles })
  await tap('设置')
  await tap('保存')
  await sees('考勤设置加载失败')
  expect(sent('set_kq_distance')).toEqual([])
  await setMoment('打卡距离', '500m')
  await expect
    .poll(() => {
      find('保存')?.click()
      return screenText()
    })
    .toContain('保存成功')
  expect(sent('set_kq_distance')).toEqual([{ distance: '500', kq_type: 1, enable: 1 }])
  await tap('确认')

  // The back key takes the wheel away first: what was changed and not saved stays.
  await tap('打卡距离')
  await sees('取消')
  fromHost('clickBack')
  await expect.poll(() => find('取消')).toBeUndefined()
  expect(hostCalls.map(({ name }) => name)).not.toContain('native_goBack')
  fromHost('clickBack')
  expect(hostCalls.at(-1)?.name).toBe('native_goBack')
})
