import { afterEach, expect, test } from 'vitest'
import { defineComponent, h, ref, shallowReactive } from 'vue'
import type { Edition } from '@/clients/runtime-config'
import { askForMissing } from '@/shell/missing'
import { openScreen, stepBack } from '@/shell/navigation'
import { useBackKey } from '@/shell/screen'
import { closeApp, fill, find, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { openWidget } from '../../../tests/screens/widget'
import getUserTree from './get-user-tree.vue'
import LineCascader from './LineCascader.vue'
import MapSelect from './MapSelect.vue'
import PersonMapSelect from './PersonMapSelect.vue'
import SelectTree from './SelectTree.vue'
import selected from './selected.vue'
import { toTree } from './to-tree'
import type { TreeNode } from './tree-index'
import { useErpVehicleTree, useVehicleTree } from './tree-sources'

afterEach(closeApp)

// The dispatch service's ids tell what a node is.
const COMPANY = 14 << 23
const LINE = 20 << 24
const VEHICLE = 12 << 23
const node = (id: number, name: string, parent_id: number, children: TreeNode[] = []) => ({ id, name, parent_id, children })
const vehicles = (...numbers: number[]) => numbers.map((number) => node(VEHICLE + number, `车${number}`, LINE + 1))
const tree = node(COMPANY, '公交', 0, [
  node(COMPANY + 1, '一分公司', COMPANY, [node(LINE + 1, '1路', COMPANY + 1, vehicles(1, 2, 3)), node(LINE + 2, '空线', COMPANY + 1)]),
])

const box = (name: string) => document.querySelector<HTMLElement>(`[role="checkbox"][aria-label^="${name}"]`)
const names = (list: unknown) => (list as TreeNode[]).map(({ name }) => name).join()
const ticked = (list: unknown) => names((list as { showIcon: number }[]).filter(({ showIcon }) => showIcon === 1))

test('vehicles are chosen by level and by search, looked over, and reported once each', async () => {
  const { events } = await openWidget(MapSelect, { lineTreeData: tree }, { closedBy: 'ListBack' })
  await sees('一分公司 (4)')
  await tap('一分公司 (4)')
  await tap('1路')
  await tap('车2')
  await sees('已选择1辆车')
  await tap('一分公司')
  box('1路')?.click()
  await sees('已选择0辆车')
  box('1路')?.click()
  await sees('已选择3辆车')

  document.querySelector<HTMLElement>('.ui-search')?.click()
  await fill('搜索', '空')
  await tap('空线')
  await sees('已选择4辆车')

  await tap('点击查看更多>>>')
  await sees('已选择列表')
  box('车1')?.click()
  await removeMarked('确认删除已选车辆？')
  await tap('确认')
  await sees('已选择3辆车')
  await tap('确认')
  await sees('已关闭')
  expect(events.map(([name]) => name)).toEqual(['choiceList', 'ListBack'])
  expect(names(events[0]?.[1])).toBe('车2,车3,空线')
  expect(ticked(events[0]?.[2])).toBe('公交,一分公司,1路,车2,车3,空线')
})

test.each<[Edition, string[], string]>([
  ['enterprise', ['ListBack'], '已选择3辆车'],
  ['manager', ['choiceList', 'ListBack'], '已选择0辆车'],
  ['dispatch', ['choiceList', 'ListBack'], '已选择0辆车'],
])('in the %s edition 取消 reports %j, and the next opening says %s', async (edition, reported, next) => {
  const { events, reopen } = await openWidget(MapSelect, { lineTreeData: tree }, { edition, closedBy: 'ListBack' })
  await tap('一分公司 (4)')
  box('1路')?.click()
  await tap('取消')
  await sees('已关闭')
  expect(events.map(([name]) => name)).toEqual(reported)
  reopen()
  await sees(next)
})

test('the arrow closes the picker first and still reports; lines are not opened', async () => {
  const { events } = await openWidget(MapSelect, { lineTreeData: tree, lineData: 'lineData' }, { closedBy: 'ListBack' })
  await sees('搜索线路')
  await tap('一分公司 (4)')
  await tap('1路')
  box('空线')?.click()
  await sees('已选择1条线路')
  document.querySelector<HTMLElement>('.van-nav-bar__left')?.click()
  await sees('已关闭')
  expect(events.map(([name]) => name)).toEqual(['ListBack', 'choiceList'])
})

test('the back key closes the list of what is chosen, then the search, then the picker', async () => {
  const isOpen = ref(true)
  const screen = defineComponent(() => {
    useBackKey([isOpen])
    return () => h('main', isOpen.value ? h(MapSelect, { lineTreeData: tree }) : '已关闭')
  })
  await openApp('/screen', { edition: 'manager', routes: [{ path: '/screen', component: screen }] })
  await tap('点击查看更多>>>')
  await sees('已选择列表')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('已选择列表')
  document.querySelector<HTMLElement>('.ui-search')?.click()
  await expect.poll(() => document.querySelector('.van-search')).not.toBeNull()
  fromHost('clickBack')
  await expect.poll(() => document.querySelector('.van-search')).toBeNull()
  await sees('已选择0辆车')
  fromHost('clickBack')
  await sees('已关闭')
})

test('a picker still open when its screen shows again has the back key, and gives it back', async () => {
  const isOpen = ref(true)
  const screen = defineComponent(() => {
    useBackKey([], () => void (isOpen.value = true))
    return () => h('main', isOpen.value ? h(MapSelect, { lineTreeData: tree, onListBack: () => void (isOpen.value = false) }) : '已关闭')
  })
  const other = defineComponent(() => () => h('main', '另一页'))
  const routes = [
    { path: '/screen', component: screen, meta: { keepAlive: true } },
    { path: '/other', component: other },
  ]
  await openApp('/screen', { routes })
  await sees('搜索车辆')
  await openScreen('/other')
  await sees('另一页')
  stepBack()
  await expect.poll(() => location.hash).toBe('#/screen')
  await expect.poll(screenText).not.toContain('另一页')
  await tap('点击查看更多>>>')
  await sees('已选择列表')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('已选择列表')
  fromHost('clickBack')
  expect(hostCalls.map(({ name }) => name)).toContain('native_goBack')
  await tap('取消')
  await sees('已关闭')
  fromHost('clickBack')
  await sees('搜索车辆')
})

/** A person with the number of a department. */
const [persons] = toTree(
  {
    i_id: 1,
    index: '1',
    c_name: '公司',
    type: 1,
    children: [
      { i_id: 3, index: '3', c_name: '车队', type: 1, children: [{ i_id: 8, index: '3_8', c_name: '王一', type: 0 }] },
      {
        i_id: 4,
        index: '4',
        c_name: '机关',
        type: 1,
        children: [
          { i_id: 3, index: '4_3', c_name: '王二', type: 0 },
          { i_id: 5, index: '5', c_name: '<b>空组</b>', type: 1 },
        ],
      },
    ],
  },
  'index',
)

const kept = [{ i_id: 5, c_name: '手机里的车辆', type: 1, children: [] }]
test.each<[string, Edition, unknown, string, number]>([
  ['the phone app keeps it', 'enterprise', kept, '手机里的车辆', 0],
  ['the phone app has none', 'enterprise', '', '清江公交公司', 1],
  ['the phone app has an empty one', 'enterprise', [], '清江公交公司', 1],
  ['the edition keeps none', 'manager', kept, '清江公交公司', 1],
])('the vehicle tree is asked for unless %s', async (_, edition, native_GetAPPInfo, name, requests) => {
  const screen = defineComponent(() => {
    const tree = useErpVehicleTree()
    return () => h('main', names(tree.value ?? []))
  })
  await openApp('/tree', { edition, person: 'wang', host: { native_GetAPPInfo }, routes: [{ path: '/tree', component: screen }] })
  await sees(name)
  expect(sent('DataBase/GetVehicleTree')).toHaveLength(requests)
})

test.each([
  ['the phone app keeps them', { content: { result: '200', items: { ...tree, name: '手机里的公司' } } }, '手机里的公司', 0],
  ['what it keeps is a refusal', { content: { result: '401', describle: '登录失效' } }, '清江公交公司', 1],
])('vehicles come from the phone app first: %s', async (_, native_getCarTree, name, requests) => {
  const screen = defineComponent(() => {
    const found = useVehicleTree('phoneFirst')
    return () => h('main', found.value?.name)
  })
  await openApp('/tree', { person: 'wang', host: { native_getCarTree }, routes: [{ path: '/tree', component: screen }] })
  await sees(name)
  expect(sent('get_safe_vehtree')).toHaveLength(requests)
})

test('a tree that got lost is asked for again when the user is about to choose, until it has come', async () => {
  const screen = defineComponent(() => {
    const found = useVehicleTree('service')
    return () => h('button', { onClick: askForMissing }, found.value?.name ?? '选择车辆')
  })
  const troubles = [{ name: 'get_safe_vehtree', kind: 'refused', times: 1 } as const]
  await openApp('/tree', { person: 'wang', troubles, routes: [{ path: '/tree', component: screen }] })
  const button = document.querySelector('button')
  const name = () => {
    button?.click()
    return button?.innerText
  }
  await expect.poll(name).toBe('清江公交公司')
  name()
  expect(sent('get_safe_vehtree')).toHaveLength(2)
})

test('ticks on persons change the list of the screen, and mark the department right above', async () => {
  const saveArrList: TreeNode[] = []
  const { events } = await openWidget(PersonMapSelect, { lineTreeData: persons, saveArrList }, { closedBy: 'close' })
  box('机关')?.click()
  await sees('已选择2位人员')
  expect(names(saveArrList)).toBe('王二,<b>空组</b>')
  expect([box('机关')?.ariaChecked, box('车队')?.ariaChecked]).toEqual(['true', 'false'])
  await tap('取消')
  await sees('已关闭')
  expect(events).toEqual([['close']])
  expect(saveArrList).toHaveLength(2)
})

test.each<[Edition, string, string]>([
  ['enterprise', '王二', '公司 > 机关'],
  ['manager', '', '公司 > 机关 > 王二'],
])('in the %s edition a tap on a person in the cascade reports "%s" and leads to %s', async (edition, reported, crumbs) => {
  const inputs = shallowReactive({ lineTreeData: persons, DataType: 'carData' })
  const { events } = await openWidget(LineCascader, inputs, { edition })
  await tap('机关')
  // A slow tree may come twice.
  inputs.lineTreeData = { ...persons } as TreeNode
  await tap('王二')
  await expect.poll(() => document.querySelector('nav')?.innerText.replace(/\s+/g, ' ')).toBe(crumbs)
  expect(names(events.map(([, found]) => found))).toBe(reported)
})

test('a single person is found by search, a department is not', async () => {
  const { events } = await openWidget(SelectTree, { dataList: [persons], selectTreeData: persons }, { closedBy: 'closeTreeSelect' })
  await tap('点击搜索')
  await fill('搜索', '空组')
  await sees('暂无数据')
  await fill('搜索', '王')
  await tap('王一')
  await sees('已关闭')
  expect(events).toMatchObject([['closeTreeSelect', { i_id: 8 }]])
})

test('two persons of one name are told apart in the search and among those chosen, and reported as they are', async () => {
  const department = (name: string, ...children: object[]) => ({ i_id: name, c_name: name, type: 1, children })
  const wang = (i_id: number) => ({ i_id, c_name: '王一', type: 0 })
  const teams = ['一分公司', '二分公司'].map((name, at) => department(name, department('车队', wang(at))))
  const [lineTreeData] = toTree(department('公司', department('机关', wang(2)), ...teams), 'i_id')
  const { events } = await openWidget(PersonMapSelect, { lineTreeData }, { closedBy: 'close' })
  for (const found of ['王一（二分公司-车队）', '王一（机关）']) {
    document.querySelector<HTMLElement>('.ui-search')?.click()
    await fill('搜索', '王')
    await sees('王一（一分公司-车队）')
    await tap(found)
  }
  await tap('点击查看更多>>>')
  await sees('王一（二分公司-车队） 删除 王一（机关） 删除')
  await tap('确认')
  await expect.poll(() => document.querySelectorAll('.remove').length).toBe(0)
  await tap('确认')
  expect(events[0]?.[1]).toMatchObject([
    { i_id: 1, name: '王一' },
    { i_id: 2, name: '王一' },
  ])
})

test('checking a department checks those beneath it, and nobody with its number', async () => {
  const { events } = await openWidget(getUserTree, {}, { edition: 'manager', person: 'wang' })
  await tap('清江公交公司')
  await tap('清江公交公司')
  expect(names(events[0]?.[1])).toContain('张伟')
  expect(events[1]).toEqual(['on-check', []])
  await fill('请输入查找人员名称', '张伟')
  await sees('张伟')
  const row = find('张伟')
  await fill('请输入查找人员名称', '应急')
  await sees('应急调度组')
  // A finger may still be on it.
  expect(row?.textContent).toContain('张伟')
  await tap('应急调度组')
  expect(names(events[2]?.[1])).not.toContain('张伟')
  await fill('请输入查找人员名称', '查无此人')
  await sees('暂无数据')
})

test('an emptied member list is reported at once, and with "确认"', async () => {
  const selectedList = ['王一', '王二'].map((name, id) => ({ id, name, showIcon: 0 }))
  const { events } = await openWidget(selected, { selectedList }, { edition: 'manager', closedBy: 'ListBack' })
  await removeMarked('确认删除已选人员？')
  await sees('暂无数据')
  await tap('确认')
  await sees('已关闭')
  expect(events.map(([name]) => name)).toEqual(['deleteListItem', 'deleteListItem', 'ListBack'])
  expect(events[0]?.[1]).toEqual([])
})

test('rows that are removed leave the very list of the screen', async () => {
  const selectedList = ['王一', '王二', '王三'].map((name, id) => ({ id, name, showIcon: 0 }))
  await openWidget(selected, { selectedList })
  for (const left of ['王一,王二', '王一']) {
    await tap('删除')
    expect(names(selectedList)).toBe(left)
    await expect.poll(() => document.querySelectorAll('.remove').length).toBe(selectedList.length)
  }
})

async function removeMarked(question: string) {
  await expect.poll(() => find('删除')).toBeTruthy()
  document.querySelector<HTMLElement>('.van-button--danger')?.click()
  await sees(question)
  await tap('确认')
  await expect.poll(screenText).not.toContain(question)
}
