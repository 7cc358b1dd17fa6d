import { afterEach, expect, test } from 'vitest'
import { type Component, defineComponent, h } from 'vue'
import type { Edition } from '@/clients/runtime-config'
import { closeApp, fill, openApp, screenText, sees, tap } from '../../../tests/screens/harness'
import DetailesItem from './detailesItem.vue'
import InputItem from './inputItem.vue'
import MyApplication from './myApplication.vue'

afterEach(closeApp)

const show = (component: Component, props: object, edition: Edition = 'enterprise') =>
  openApp('/cell', { edition, routes: [{ path: '/cell', component: defineComponent(() => () => h(component, props)) }] })

const record = {
  title: '王建国提交的公出',
  created_date: '2024-05-28 08:30:00',
  content_dic: { 公出地点: '市交通局' },
  state_name: '已撤销',
}
test.each<[Edition, number, string]>([
  ['enterprise', 4, '王建国提交的公出 已撤销 公出地点: 市交通局 2024-05-28'],
  ['enterprise', 1, '王建国提交的公出 经理审批中 公出地点: 市交通局 2024-05-28'],
  ['enterprise', 9, '王建国提交的公出 公出地点: 市交通局 2024-05-28'],
  ['manager', 4, '王建国提交的公出 2024-05-28 公出地点: 市交通局'],
])('the card of a record in the %s edition, state %i', async (edition, state, words) => {
  await show(MyApplication, { data: { ...record, state, state_child_name_one: '经理审批中' } }, edition)
  await expect.poll(screenText).toBe(words)
})

test('a form cell reports taps only with a place in its list, and typed text with it', async () => {
  const told: unknown[] = []
  const listen = { onDidchoseItem: (index: number) => told.push(index), onInputtext: (entered: object) => told.push(entered) }
  await show(InputItem, { left_title: '车辆', text: '', ...listen })
  await tap('点击选择')
  await show(InputItem, { left_title: '车辆', text: '', Index: 2, ...listen })
  await tap('点击选择')
  await show(InputItem, { left_title: '备注', text: '好', Index: 3, isinput: true, inputing: true, isEdit: false, ...listen })
  await expect.poll(() => document.querySelector('input')?.disabled).toBe(true)
  await show(InputItem, { left_title: '备注', Index: 3, isinput: true, inputing: true, ...listen })
  await fill('请输入', '行')
  await fill('请输入', '')
  await expect.poll(() => told).toEqual([2, ...['好', '行', ''].map((text) => ({ index: 3, text }))])
})

test('a detail cell shows what is still to choose', async () => {
  await show(DetailesItem, { left_title: '车辆', isinput: false })
  await sees('车辆 点击选择')
})
