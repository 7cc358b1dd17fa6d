import { getInstanceByDom } from 'echarts/core'
import { afterEach, expect, test } from 'vitest'
import { troubles } from '../../../../stand-ins/answers'
import { closeApp, find, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

const card = (title: string) => find(title)?.closest('section') as HTMLElement
/** Names along a chart's axis, as they are drawn. */
function drawnNames(title: string): unknown {
  const box = card(title)?.querySelector('canvas')?.parentElement?.parentElement
  const option = box && (getInstanceByDom(box)?.getOption() as { yAxis: { data: string[] }[] } | undefined)
  return option?.yAxis[0]?.data
}

test('a failed statistic empties its own card only', async () => {
  await openApp('/vehicle', { person: 'wang', troubles: [{ name: 'get_vehicle_kind_info', kind: 'refused' }] })
  await expect.poll(() => card('车辆类型占比')?.innerText).toContain('暂无数据')
  expect(card('车辆类型占比').innerText).not.toContain('车辆总数')
  await expect.poll(() => card('车龄分析').innerText).toMatch(/平均车龄\s*3.8/)
  expect(screenText().match(/暂无数据/g)).toHaveLength(1)
  await tap('视频监控')
  await tap('轨迹回放')
  const paths = hostCalls.filter(({ name }) => name === 'native_pushNextVC').map(({ data }) => JSON.parse(data as string).path)
  expect(paths).toEqual(['', 'track-playback'])
})

test('the order chosen last is drawn, also when an earlier one comes later', async () => {
  const late = { name: 'get_average_station_distance', kind: 'late' as const, value: 900, times: 1 }
  await openApp('/line', { person: 'wang', troubles: [late] })
  await tap('最短')
  expect(sent('get_average_station_distance')).toEqual([{ type: 1 }, { type: 2 }])
  await expect.poll(() => drawnNames('站距TOP10线路')).toEqual(['5路', '1路', '2路', '18路'])
  await new Promise((resolve) => setTimeout(resolve, 1000))
  expect(drawnNames('站距TOP10线路')).toEqual(['5路', '1路', '2路', '18路'])
})

test('one day drives the drivers’ charts; picked again it only renews the mileage', async () => {
  await openApp('/driver', { edition: 'dispatch', person: 'zhang' })
  await sees('平均里程')
  const asked = () => ['get_driver_odometer_info', 'get_driver_hours_info', 'get_driver_ontime_rate'].map((name) => sent(name).length)
  const today = new Date().toLocaleDateString('sv')
  await tap(today)
  await tap('确认')
  await expect.poll(asked).toEqual([2, 1, 1])

  await tap(today)
  await tap('2024')
  troubles.push({ name: 'get_driver_odometer_info', kind: 'late', value: 1000, times: 1 })
  await tap('确认')
  // Another day's figures never stand under this one.
  await expect.poll(() => card('日累积里程').innerText).not.toContain('平均里程')
  await sees('平均里程')
  await expect.poll(asked).toEqual([3, 2, 2])
  const day = today.replace(/^\d+/, '2024')
  await sees(day)
  expect(sent('get_driver_ontime_rate').pop()).toEqual({ begin_time: `${day} 00:00:00`, end_time: `${day} 23:59:59`, type: 2 })
  await tap('最差')
  await expect.poll(() => sent('get_driver_ontime_rate').pop()).toMatchObject({ begin_time: `${day} 00:00:00`, type: 1 })
})

test('the line tree is walked down and back by its breadcrumb', async () => {
  const line = { name: '1路', children: [] }
  const items = { name: '清江公交', children: [{ name: '第一分公司', children: [line] }, { name: '第二分公司' }] }
  await openApp('/cascader', { host: { native_getLineTree: { content: { result: '200', items } } } })
  await sees('公交公司')
  await tap('第一分公司')
  await tap('1路')
  await sees('清江公交 > 第一分公司 > 1路')
  await tap('清江公交')
  await sees('第二分公司')
})
