import { afterEach, expect, test } from 'vitest'
import { type Component, nextTick, shallowReactive } from 'vue'
import type { Edition } from '@/clients/runtime-config'
import { whyEmpty } from '@/shell/missing'
import { closeApp, fill, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { openWidget } from '../../../tests/screens/widget'
import departmentList from './departmentList.vue'
import FormSearchList from './FormSearchList.vue'
import PagedSearchList from './PagedSearchList.vue'
import SearchListTwo from './SearchListTwo.vue'
import Setting from './Setting.vue'
import VehicleSearchList from './VehicleSearchList.vue'

afterEach(closeApp)

const cars = [
  { id: 1, v_num: '1805', lp_num: '赣C·01' },
  { id: 2, v_num: '1901', lp_num: '赣C·18' },
]
const persons = [
  { id: 1, name: '刘洋', is_driver: 1 },
  { id: 2, name: '刘<i>静</i>', is_driver: 0 },
]

test.each<[string, Component, object, string, string]>([
  ['plates of a form', FormSearchList, { searchList: cars }, '18', '车牌号:赣C·18'],
  ['self-numbers of a form', FormSearchList, { searchList: cars, types: 2 }, '18', '自编号:1805'],
  ['self-numbers of a list', PagedSearchList, { searchList: cars, types: 1 }, '18', '自编号:1805'],
  ['drivers', departmentList, { searchList: persons, mode: 'driver' }, '刘', '刘洋'],
  ['persons', FormSearchList, { searchList: persons, mode: 'user' }, '静', '刘<i>静</i>'],
])('%s', async (_, widget, inputs, text, found) => {
  const { events } = await openWidget(widget, inputs, { closedBy: 'closeSearch' })
  await fill('搜索', text)
  await expect.poll(() => document.querySelector<HTMLElement>('.long-list')?.innerText.trim()).toBe(found)
  await tap(found)
  await sees('已关闭')
  expect(events.map(([name]) => name)).toEqual(['selectList', 'closeSearch'])
})

test.each<[Component, Edition, object, unknown]>([
  [FormSearchList, 'enterprise', {}, null],
  [departmentList, 'enterprise', { mode: 'duty' }, { type: 2 }],
  [departmentList, 'manager', { mode: 'duty' }, { id: null, name: '点击选择驾驶员' }],
  [PagedSearchList, 'enterprise', { mode: 'driver' }, { id: null, name: '点击选择驾驶员' }],
  [PagedSearchList, 'enterprise', { mode: 'driver', types: 3 }, { id: '', name: '点击选择线路' }],
  [PagedSearchList, 'manager', { mode: 'driver', types: 3 }, { id: null, lp_num: '点击选择车辆' }],
])('清空所选 %#', async (widget, edition, inputs, cleared) => {
  const { events } = await openWidget(widget, inputs, { edition, closedBy: 'closeSearch' })
  await sees('暂无数据')
  await tap('清空所选')
  expect(events).toEqual([['selectList', cleared], ['closeSearch']])
})

test('lines are searched by the screen', async () => {
  const { events } = await openWidget(PagedSearchList, { types: 3, lineListArr: [{ id: 5, name: '5路' }] })
  await fill('搜索', '18')
  await sees('5路')
  expect(events).toEqual([['changeInputs', '18']])
})

test('a newer list doesn’t put other names under the finger, unless the first one offers none', async () => {
  const inputs = shallowReactive({ mode: 'driver', searchList: [{ name: '吴芳', is_driver: 0 }] })
  await openWidget(departmentList, inputs)
  await sees('暂无数据')
  for (const name of ['刘洋', '宋涛']) {
    inputs.searchList = [{ name, is_driver: 1 }]
    await nextTick()
  }
  await sees('刘洋')
})

test('a long list turns its pages; a search looks through all of them', async () => {
  const searchList = Array.from({ length: 41 }, (_, i) => ({ id: i + 1, vehicle_code: `车${i + 1}。` }))
  const { events } = await openWidget(VehicleSearchList, { searchList })
  await sees('车40。')
  const pages = document.querySelector('.pages') as HTMLElement
  pages.scrollTop = 1e6
  await sees('车41。')
  expect(screenText()).not.toContain('车40。')
  await fill('搜索', '车4')
  await sees('车4。 车40。 车41。')
  await fill('搜索', '')
  await expect.poll(screenText).not.toContain('车40。')
  await tap('车41。')
  expect(events).toEqual([['selectList', searchList[40]], ['closeSearch']])
})

test('a penalty basis is chosen below its group', async () => {
  const searchList = [{ c_name: '行车安全', children: [{ i_id: 1, c_name: '超速' }] }, { c_name: '其他' }]
  const { events } = await openWidget(SearchListTwo, { searchList }, { closedBy: 'closeSearch' })
  // A group may hold nothing: that isn't a list that got lost.
  expect(screenText()).toContain('其他 取消')
  await tap('行车安全')
  await tap('超速')
  expect(events).toEqual([['selectList', { i_id: 1, c_name: '超速' }], ['closeSearch']])
})

test('the filter is reported in the order of choosing, kept for the next opening, and cleared', async () => {
  const item = ['有责', '无责', '同责'].map((c_name, at) => ({ c_code: String(at), c_name }))
  const { events, reopen } = await openWidget(
    Setting,
    { dictionarieType: [{ name: '事故责任', item }] },
    { closedBy: 'bottonClick', host: { native_GetAPPInfo: persons } },
  )
  await new Promise((resolve) => setTimeout(resolve, 20)) // until the phone app has answered with its drivers
  for (const chip of ['同责', '有责', '无责', '有责']) await tap(chip)
  await tap('点击选择驾驶员')
  await tap('刘洋')
  await tap('确定')
  await sees('已关闭')
  expect(events).toEqual([['bottonClick', { workshop: ['2', '1'], driver_id: 1, driver_name: '刘洋' }]])

  reopen()
  await sees('驾驶员 刘洋')
  expect([...document.querySelectorAll('.is-on')].map((chip) => chip.textContent)).toEqual(['无责', '同责'])
  await tap('重置')
  await tap('确定')
  expect(events.slice(1)).toEqual([['resetScreening'], ['bottonClick', { workshop: [], driver_id: '', driver_name: '点击选择驾驶员' }]])
})

test('a driver is chosen from those of the service where the phone app keeps none; who only works in an office isn’t one', async () => {
  const troubles = [{ name: 'GetListByApp', kind: 'refused', times: 1 } as const]
  await openWidget(Setting, {}, { person: 'wang', troubles })
  await expect.poll(() => sent('SysPerson/GetListByApp')).toHaveLength(1)
  // Once the refusal is known, the search asks again.
  await expect.poll(() => whyEmpty().waits).toBe(false)
  await tap('点击选择驾驶员')
  await sees('刘洋')
  expect(screenText()).not.toContain('张伟')
})
