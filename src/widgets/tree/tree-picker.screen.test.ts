import { afterEach, expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { takeBack } from '@/shell/hand-back'
import { openScreen, stepBack } from '@/shell/navigation'
import { troubles } from '../../../stand-ins/answers'
import { closeApp, fill, fromHost, type OpenScreen, openApp, screenText, sees, tap } from '../../../tests/screens/harness'
import { enterprise } from '../routes'
import { openTreePicker } from './open-tree-picker'
import type { PickedNode } from './tree-picker'
import { useVehicleChoice } from './vehicle-choice'

afterEach(closeApp)

const person = (name: string) => ({ id: name, name, user: true })
const fleet = { id: 1, name: '一车队', user: false, children: [person('王建国'), person('<i>李秀英</i>'), { ...person('张伟'), id: 7 }] }
const tree = [{ id: 0, name: '公司', user: false, children: [fleet, person('张伟')] }]

/** A screen that opens the picker and shows what comes back. */
const caller = {
  setup() {
    const list = takeBack<PickedNode[]>('list')
    return () => h('button', { onClick: () => openTreePicker(tree, list ?? []) }, list ? `选了${list.map(({ name }) => name)}。` : '选择')
  },
}
const openCaller = () => openApp('/caller', { routes: [{ path: '/caller', component: caller }, ...enterprise] })
const box = (name: string) => document.querySelector<HTMLElement>(`[aria-label="${name}"]`)

test('the choice of a level, a group and a search reaches the screen shown next', async () => {
  await openCaller()
  await tap('选择')
  await tap('公司')
  await sees('全部 > 公司')
  box('一车队')?.click()
  await tap('一车队')
  await sees('<i>李秀英</i>')
  await tap('王建国')
  await tap('公司')
  await expect.poll(() => box('一车队')?.ariaChecked).toBe('mixed')

  await fill('搜索', '伟')
  box('开始搜索')?.click()
  await expect.poll(() => box('一车队')).toBeNull()
  await sees('全部 > 搜索结果')
  // One of the two was chosen with the group; which one the other is, only its place tells.
  await expect.poll(() => box('张伟（一车队）')?.ariaChecked).toBe('true')
  await tap('张伟（公司）')
  await tap('确认')
  await sees('选了<i>李秀英</i>,张伟,张伟。')
})

test.each([
  ['the back key', () => fromHost('clickBack')],
  ['the arrow', () => box('返回')?.click()],
])('%s hands the choice back too', async (_, leave) => {
  await openCaller()
  await tap('选择')
  await tap('公司')
  await tap('张伟')
  await expect.poll(() => box('张伟')?.ariaChecked).toBe('true')
  leave()
  await sees('选了张伟。')
})

const narrowed = defineComponent(() => {
  const { ids, text, choose } = useVehicleChoice('点击选择车辆')
  return () => h('button', { onClick: choose }, `${text.value}:${ids.value.length}`)
})
const before = { path: '/before', component: defineComponent(() => () => h('main', '前一页')) }
const narrows: OpenScreen = { person: 'wang', routes: [before, { path: '/fuel', component: narrowed }, ...enterprise] }

test('vehicles narrow a screen, which says so in one line', async () => {
  await openApp('/fuel', { ...narrows, troubles: [{ name: 'GetVehicleTree', kind: 'refused' }] })
  await tap('点击选择车辆:0')
  await sees('暂无车辆数据，请退出后重试')
  // A tap asks again, and the picker opens by itself.
  troubles.splice(0, 1, { name: 'GetVehicleTree', kind: 'late', value: 300 })
  await tap('点击选择车辆:0')
  await tap('清江公交公司')
  await tap('第一分公司')
  box('1路')?.click()
  await tap('确认')
  await sees('赣C·01001D等6辆车:6')
})

test('vehicles that come when the user has gone back open nothing', async () => {
  await openApp('/before', { ...narrows, troubles: [{ name: 'GetVehicleTree', kind: 'late', value: 600 }] })
  await openScreen('/fuel')
  await expect.poll(screenText).not.toContain('前一页')
  await tap('点击选择车辆:0')
  stepBack()
  await sees('前一页')
  await new Promise((resolve) => setTimeout(resolve, 700))
  expect(location.hash).toMatch('#/before')
})

test('a picker that has lost its tree in a reload hands nothing back', async () => {
  await openCaller()
  await openScreen('/quorelUser', { data: '~before.1', checkList: '~before.2' })
  await sees('暂无数据')
  await tap('确认')
  await sees('选择')
})

test('an address may carry the values as JSON; unreadable ones show the empty state', async () => {
  await openApp('/quorelUser', { query: { data: JSON.stringify(tree), checkList: 'null', prop: '{"label":"name","multiple":true}' } })
  await sees('公司')
  await openApp('/quorelUser', { query: { data: '[{"id":', checkList: '5' } })
  await sees('暂无数据')
  expect(screenText()).toContain('确认')
})
