import { afterEach, expect, test, vi } from 'vitest'
import { holdQuickTaps } from '@/shell/quick-taps'
import { useSharedState } from '@/shell/shared-state'
import { troubles } from '../../../stand-ins/answers'
import { lines } from '../../../stand-ins/company/lines'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { commandAnswers } from '../../../stand-ins/dispatch/index'
import { closeApp, fill, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap, tapTwice } from '../../../tests/screens/harness'
import { heldBack, lostOnItsWay } from '../../../tests/screens/held-back'

afterEach(() => {
  vi.useRealTimers()
  closeApp()
})

const [first] = lines
/** What the line sketch gets from the phone app. */
const stops = (up_down_type = '1') => {
  const answer = phoneData.native_getLineStation?.({ line_id: first?.id, up_down_type })
  return (answer as { stationList: { Name: string; Latitude: number }[] }).stationList
}
const names = (up_down_type: string) => stops(up_down_type).map(({ Name }) => Name)

async function open(options: Parameters<typeof openApp>[1] = {}) {
  const router = await openApp('/site-collection', { person: 'wang', host: phoneData, ...options })
  await sees('1路 上行')
  return router
}
/** The screen before this one has slid out. */
const settled = () => expect.poll(() => document.querySelector('[class*="leave-active"]')).toBeNull()
const menu = async (entry: string) => {
  await settled()
  await tap('菜单')
  await tap(entry)
  await settled()
}
const lastSent = (name: string) => sent(name).slice(-1)[0]
/** The button of the first stop in the list. */
const captureFirst = async () => {
  await expect.poll(() => document.querySelector('[aria-label="采集"]')).toBeTruthy()
  document.querySelector<HTMLElement>('[aria-label="采集"]')?.click()
}

test('a surveyor captures the stops that are missing, first with one point, then with three', async () => {
  holdQuickTaps(await open())
  await sees('火车站 东客站 全部(15) 当前定位:未定位')
  await tap('全部(15)')
  await tap('未采集')
  await sees('未采集(5)')
  await captureFirst()
  await sees('确定采集该站点？')
  await tap('确认')
  await sees('GPS信号弱，请稍后再试')
  fromHost('js_getGPS', '没有,位置')
  await sees('当前定位:未定位')
  expect(sent('update_station_lat_lng')).toEqual([])

  fromHost('js_getGPS', '28.1234567,115.6,91.7')
  await sees('当前定位:正常|28.123457|115.600000|92')
  // The phone loses its position: the last one counts.
  fromHost('js_getGPS', '')
  await captureFirst()
  await tap('确认')
  await sees('采集成功')
  await sees('未采集(4)')
  expect(sent('update_station_lat_lng')).toEqual([
    { station_id: 1111, i_type: 2, lng: '115.600000', lat: '28.123457', dist: 50, angle: '92' },
  ])
  expect(stops()[10]).toMatchObject({ Name: '大桥东', Latitude: 28.123457 })

  await menu('设置')
  await tap('进站,站中,出站')
  await fill('半径1000以内', '1001')
  await tap('保存')
  await sees('半径设置在 0-1000 之间！')
  await fill('半径1000以内', ' 80 ')
  document.querySelector<HTMLElement>('[role=switch]')?.click()
  await tap('保存')
  await sees('进站:未采集站中:未采集出站:未采集')
  fromHost('js_getGPS', '28.2,115.7')
  troubles.push({ name: 'update_station', kind: 'broken', times: 1 })
  await expect.poll(() => document.querySelectorAll('.captures')).toHaveLength(4)
  const button = () => document.querySelector<HTMLElement>('.captures > button')
  button()?.click()
  await sees('网络异常')
  button()?.click()
  await sees('进站:已采集站中:未采集出站:未采集')
  expect(lastSent('update_station_lat_lng')).toMatchObject({ i_type: 1, angle: '获取失败' })

  // A captured stop leaves the list, and a second tap isn't meant for the one that takes its place.
  const before = sent('update_station_lat_lng').length
  const middle = () => document.querySelector<HTMLElement>('.captures > :nth-child(2)')
  await tapTwice(middle(), '未采集(3)')
  middle()?.click()
  await sees('未采集(2)')
  expect(sent('update_station_lat_lng')).toHaveLength(before + 2)
})

test('a stop is added once, after every fault was told and nothing typed was lost', async () => {
  await open()
  await menu('添加站点')
  await tap('保存')
  await sees('简称不能为空！')
  await fill('请输入站点简称', '新桥')
  await fill('方位角', '东')
  await tap('保存')
  await sees('方位角必须是数字！')
  await fill('方位角', '90')
  await fill('可为空', '115.7', 2)
  troubles.push({ name: 'add_line', kind: 'refused', text: '站点重复', times: 1 })
  await tap('保存')
  await sees('站点重复')
  await tap('保存')
  await sees('添加成功')
  await tap('保存')
  await sees('新桥 全部(16)')
  expect(sent('add_line_station_for_app')).toHaveLength(2)
  expect(lastSent('add_line_station_for_app')).toEqual({
    ...{ line_id: first?.id, up_down_type: '1', station_simple_name: '新桥', station_name: '新桥' },
    ...{ lng_in: '115.7', lat_in: 0, lng: 0, lat: 0, lng_out: 0, lat_out: 0, direction: '90', radius: 50, line_stat_seq: 17, remark: '' },
  })
  expect(names('1')[15]).toBe('新桥')

  await menu('批量添加')
  await fill('请输入站点简称', '甲')
  await tap('站点序号')
  // At the foot of the screen, not of the card that can be swiped.
  await expect.poll(() => document.querySelector('.van-picker')?.getBoundingClientRect().bottom).toBe(innerHeight)
  await tap('确认')
  await tap('新增站点')
  await tap('保存')
  await sees('第2组简称不能为空！')
  await expect.poll(() => document.querySelectorAll('[placeholder="请输入站点简称"]')).toHaveLength(2)
  const [, second] = document.querySelectorAll<HTMLInputElement>('[placeholder="请输入站点简称"]')
  if (second) second.value = '乙'
  second?.dispatchEvent(new Event('input', { bubbles: true }))
  await tap('保存')
  await sees('乙 全部(18)')
  const item = { stat_radius: 50, selectName: '最后' }
  expect(lastSent('add_batch_line_station_for_app')).toMatchObject({
    items: [
      { ...item, station_simple_name: '甲', station_name: '甲', line_stat_seq: 18 },
      { ...item, station_simple_name: '乙', station_name: '乙', line_stat_seq: 19 },
    ],
  })
})

test('a line for which the service has no stops can get its first one', async () => {
  await open({ troubles: [{ name: 'get_station_info', kind: 'refused', text: '没有站点' }] })
  await sees('没有站点')
  await menu('添加站点')
  await holds('站点序号', '最后')
})

test('a stop stored after its form was left stands in the list', async () => {
  await open()
  await menu('添加站点')
  await fill('请输入站点简称', '晚站')
  troubles.push({ name: 'add_line', kind: 'late', value: 1000, times: 1 })
  await tap('保存')
  fromHost('clickBack')
  await tap('确认')
  await sees('晚站 全部')
})

test('a stop keeps its stored full name until the short one is changed', async () => {
  await open()
  const edit = () => document.querySelector<HTMLElement>('.action:nth-child(2)')
  await expect.poll(edit).toBeTruthy()
  edit()?.click()
  await sees('修改站点')
  expect(screenText()).not.toContain('站点序号')
  await tap('保存')
  await sees('更新成功')
  expect(lastSent('update_station_for_app')).toMatchObject({ station_id: 1101, station_simple_name: '火车站', station_name: '火车站上行' })
})

test('stops are ordered and removed; an order that wasn’t sent leaves no trace', async () => {
  await open()
  const before = names('2')
  await tap('换向')
  await sees('下行 东客站 火车站')
  const top = async () => {
    await expect.poll(() => document.querySelectorAll('[aria-label="置顶"]')).toHaveLength(before.length)
    document.querySelectorAll<HTMLElement>('[aria-label="置顶"]')[1]?.click()
  }
  await menu('站点排序')
  await top()
  fromHost('clickBack')
  await sees('下行 东客站 火车站')

  await menu('站点排序')
  await top()
  troubles.push({ name: 'reorder', kind: 'refused', text: '正在使用', times: 1 })
  for (const words of ['正在使用', '站点排序成功']) {
    await tap('完成')
    await tap('确认')
    await sees(words)
  }
  await sees('下行 科技园 火车站')
  expect(
    stops('2')
      .map(({ Name }) => Name)
      .slice(0, 3),
  ).toEqual(['科技园', '东客站', '体育馆'])

  await menu('站点排序')
  await tap('全选')
  await sees('全不选 删除（15）')
  await tap('全不选')
  await tap('科技园')
  await tap('体育馆')
  await tap('删除（2）')
  await tap('仅删除站点关联')
  await sees('确定仅删除站点关联')
  await tap('确认')
  await sees('下行 东客站 火车站 全部(13)')
  expect(sent('delete_line_station_for_app')).toEqual([{ line_id: first?.id, up_down_type: 2, station_id: '1202,1203', delete_stat: 2 }])
})

test('the map shows the line, what was measured at a stop, and where the phone is', async () => {
  await open({ host: { ...phoneData, native_getGPS: '28.054575,115.514168' } })
  await sees('火车站上行')
  /** How far down the map it stands. */
  const down = (what: string) => {
    const [here, map] = [what, '.area'].map((one) => document.querySelector(one)?.getBoundingClientRect().top ?? Number.NaN)
    return Math.round(Number(here) - Number(map))
  }
  // When the line's shape has come, the map moves to it.
  await expect.poll(() => document.querySelector('[data-name]')?.getBoundingClientRect().height).toBeTruthy()
  const [stop, way] = [down('[data-key="0"]'), down('[data-name]')]
  await tap('放大地图')
  await expect.poll(() => down('[data-key="0"]')).toBeGreaterThan(stop + 50)
  expect(down('[data-name]') - way).toBe(down('[data-key="0"]') - stop)

  document.querySelector<HTMLElement>('header [aria-label="地图"]')?.click()
  await sees('1路-上')
  const onMap = (what: string) => [...document.querySelectorAll<HTMLElement>(`.screen:last-child ${what}`)].pop()
  await expect.poll(() => onMap('[data-key="2"]')).toBeTruthy()
  onMap('[data-key="2"]')?.click()
  await sees('3. 胜利路口上行 经纬度：115.514168, 28.054575 方位角：83')
  expect(onMap('[data-key=here]')).toBeUndefined()
  await settled()
  await tap('定位')
  await expect.poll(() => onMap('[data-key=here]')).toBeTruthy()
  // Whoever stands at a stop can still tap it.
  const { x = 0, y = 0, width = 0 } = onMap('[data-key="2"]')?.getBoundingClientRect() ?? {}
  expect(onMap('[data-key="2"]')?.contains(document.elementFromPoint(x + width / 2, y + width / 2))).toBe(true)
})

test('when the line’s shape gets lost, the map shows the stop where the work goes on', async () => {
  await open({ troubles: [{ name: 'get_line_anchor', kind: 'broken' }] })
  await expect.poll(() => document.querySelector<SVGElement>('[data-zoom]')?.dataset.zoom).toBe('17')
})

test('a phone that keeps silent is asked whether its signal is weak, whatever screen is shown', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const asked = () => hostCalls.filter(({ name }) => name === 'native_authLocation').length
  await open({ host: { ...phoneData, native_authLocation: '弱' } })
  const kept = document.querySelector('main')
  vi.advanceTimersByTime(9000)
  fromHost('js_getGPS', '28,115,3')
  await menu('设置')
  vi.advanceTimersByTime(9000)
  expect(asked()).toBe(0)
  vi.advanceTimersByTime(1000)
  expect(asked()).toBe(1)
  // On the way back the silence is measured anew: this answer must have come.
  await expect.poll(() => kept?.textContent).toContain('当前信号弱')
  fromHost('clickBack')
  await sees('当前信号弱')
})

test('while another direction is on its way, nothing of the earlier one is left to be captured or counted', async () => {
  await open()
  await sees('火车站上行')
  troubles.push({ name: 'get_station_info', kind: 'late', value: 300, times: 1 }, { name: 'get_station_info', kind: 'refused', times: 1 })
  await tap('换向')
  await expect.poll(screenText).not.toContain('火车站上行')
  await tap('换向')
  await sees('服务繁忙')
  await new Promise((resolve) => setTimeout(resolve, 400))
  expect(screenText()).not.toContain('下行')
  // The list is asked for again, since a new stop takes its place from it.
  await menu('添加站点')
  await holds('站点序号', '最后')
  await settled()
  await tap('取消')
  await sees('火车站上行')
})

test.each([
  ['enterprise', true],
  ['manager', false],
  ['dispatch', false],
] as const)('where the service has no line tree, the %s edition asks the phone app: %s', async (edition, asks) => {
  await openApp('/site-collection', { edition, person: 'wang', host: phoneData, troubles: [{ name: 'get_line_tree', kind: 'refused' }] })
  if (asks) await sees('1路 上行')
  else await new Promise((resolve) => setTimeout(resolve, 700))
  expect(hostCalls.some(({ name }) => name === 'native_getLineTree')).toBe(asks)
  if (!asks) {
    await menu('添加站点')
    await sees('未选择到线路！')
  }
})

test('a stop whose bearing and entrance were never measured can be corrected, and keeps what is stored of them', async () => {
  const azimuth = '获取失败'
  const stationItem = { station_id: 1101, simple_name: '火车站', station_name: '火车站上行', azimuth, enter_lng: null, radius: 50 }
  await openApp('/addStation', { person: 'wang', query: { title: '修改站点', stationItem: JSON.stringify(stationItem) } })
  await fill('请输入1000以内半径', '80')
  await tap('保存')
  await sees('更新成功')
  expect(lastSent('update_station_for_app')).toMatchObject({ radius: 80, direction: azimuth, lng_in: null })
})

test('a captured position whose answer got lost isn’t overwritten by the next correction', async () => {
  await open()
  fromHost('js_getGPS', '28.1,115.6,91')
  lostOnItsWay(commandAnswers, 'update_station_lat_lng')
  await captureFirst()
  await tap('确认')
  await sees('网络异常')
  await expect.poll(screenText).not.toContain('加载中')
  document.querySelector<HTMLElement>('.action:nth-child(2)')?.click()
  await sees('修改站点')
  await settled()
  await fill('请输入1000以内半径', '80')
  await tap('保存')
  await sees('更新成功')
  expect(lastSent('update_station_for_app')).toMatchObject({ lng: 115.6, lat: 28.1 })
})

test('a corrected stop is worked on as it is now, however long the list takes to come anew', async () => {
  await open()
  const edit = async () => {
    await settled()
    await expect.poll(() => document.querySelector('.action:nth-child(2)')).toBeTruthy()
    document.querySelector<HTMLElement>('.action:nth-child(2)')?.click()
    await sees('修改站点')
    await settled()
  }
  const correct = async (radius: string) => {
    await fill('请输入1000以内半径', radius)
    await tap('保存')
    await sees('更新成功')
    await expect.poll(screenText).not.toContain('修改站点')
  }
  await edit()
  const list = heldBack(commandAnswers, 'get_station_info_for_app')
  await correct('80')
  await edit()
  await holds('请输入1000以内半径', '80')
  // The list comes while its stop is being corrected once more.
  const before = useSharedState().siteCollectionList
  list()
  await expect.poll(() => useSharedState().siteCollectionList !== before).toBe(true)
  heldBack(commandAnswers, 'get_station_info_for_app')
  await correct('90')
  fromHost('js_getGPS', '28.1,115.6,91')
  await captureFirst()
  await tap('确认')
  await sees('采集成功')
  expect(lastSent('update_station_lat_lng')).toMatchObject({ station_id: 1101, dist: 90 })
})
