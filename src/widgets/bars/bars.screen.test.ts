import { afterEach, expect, test } from 'vitest'
import { type Component, defineComponent, h } from 'vue'
import type { Edition } from '@/clients/runtime-config'
import { closeApp, find, fromHost, hostCalls, openApp, sees, tap } from '../../../tests/screens/harness'
import { departmentHeader, FormNavHead, headerBack } from '.'

afterEach(closeApp)

/** Opens a bar and writes down its events. */
async function open(bar: Component, inputs: Record<string, unknown>, edition: Edition = 'enterprise') {
  const events: unknown[] = []
  const listeners = Object.fromEntries(
    ['CloseSelect', 'ClickEditTxt', 'BusDetails', 'GoBack'].map((name) => [
      `on${name}`,
      (...payload: unknown[]) => events.push([name, ...payload]),
    ]),
  )
  const screen = defineComponent(() => () => h('main', h(bar, { ...inputs, ...listeners })))
  const next = defineComponent(() => () => h('main', '下一页'))
  const paths = ['/add-accident', '/application-Record', '/BorrowCarRecord']
  await openApp('/bar', {
    edition,
    person: 'wang',
    routes: [{ path: '/bar', component: screen }, ...paths.map((path) => ({ path, component: next }))],
  })
  return events
}
const tapArrow = () => document.querySelector<HTMLElement>('.van-nav-bar__left')?.click()

test('an arrow tells the screen first and then moves on', async () => {
  const events = await open(headerBack, { title: '车辆详情信息' })
  tapArrow()
  await sees('下一页')
  expect(events).toEqual([['CloseSelect']])
  expect(location.hash).toBe('#/add-accident?type=0')
})

test('a bar that always closes its web view does so under a picker’s title too', async () => {
  const events = await open(headerBack, { title: '选择车辆', backClickType: 0 })
  tapArrow()
  expect(hostCalls.map(({ name }) => name)).toContain('native_goBack')
  expect(events).toEqual([])
})

test('a menu reports only the entries that have a meaning, and leaves the words beside it alone', async () => {
  const list = [
    { id: '1', name: '审批单' },
    { id: 5, name: '其他' },
  ]
  const events = await open(headerBack, { title: '事故编辑', list })
  for (const { name } of list) {
    document.querySelector<HTMLElement>('[aria-label=菜单]')?.click()
    await tap(name)
  }
  await tap('完成')
  expect(events).toEqual([
    ['BusDetails', 1],
    ['ClickEditTxt', '完成'],
  ])
})

test('the back key closes an open menu first', async () => {
  await open(headerBack, { title: '还车申请单', list: [{ id: 0, name: '审批单' }] })
  const dots = document.querySelector<HTMLElement>('[aria-label=菜单]')
  dots?.click()
  await sees('审批单')
  expect(dots?.compareDocumentPosition(find('预约记录') as Node)).toBe(Node.DOCUMENT_POSITION_FOLLOWING)
  fromHost('clickBack')
  await expect.poll(() => find('审批单')).toBeUndefined()
})

test('editing and saving take turns', async () => {
  const events = await open(departmentHeader, { title: '稽查详情' })
  await tap('编辑')
  await tap('保存')
  expect(events).toEqual([
    ['ClickEditTxt', '保存'],
    ['ClickEditTxt', '编辑'],
  ])
})

test.each([
  ['报销单', 1100, '/application-Record', 'object=1100&title=报销单'],
  ['借车申请单', 20, '/BorrowCarRecord', 'user_id=1001'],
])('%s leads to its records', async (title, code, path, query) => {
  await open(FormNavHead, { title, code })
  document.querySelector<HTMLElement>('[aria-label=菜单]')?.click()
  await tap('查看记录')
  await sees('下一页')
  expect(decodeURIComponent(location.hash)).toContain(path)
  expect(decodeURIComponent(location.hash)).toContain(query)
})

test('a form without records in this edition has no menu', async () => {
  await open(FormNavHead, { title: '报销单', code: 1100 }, 'manager')
  await sees('报销单')
  expect(find('查看记录') ?? document.querySelector('[aria-label=菜单]')).toBeFalsy()
})
