import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref, shallowRef } from 'vue'
import type { Id } from '@/clients/erp/types'
import { untilItComes } from '@/shell/missing'
import { useBackKey } from '@/shell/screen'
import { troubles } from '../../../stand-ins/answers'
import RecordForm from '../../../stand-ins/widgets/RecordForm.vue'
import { choose, flickWheel, setMoment } from '../../../tests/screens/choose'
import { closeApp, enter, fill, fromHost, holds, openApp, screenText, sees, tap } from '../../../tests/screens/harness'
import { area, type Choice, checklist, choice, FieldCard, line, loadChoices, minute, sheet, useOpenField } from '.'

afterEach(closeApp)

const duties = shallowRef<readonly Choice[]>([])

async function open(inputs: InstanceType<typeof RecordForm>['$props'] = {}) {
  const saved: object[] = []
  const screen = defineComponent(() => () => h(RecordForm, { ...inputs, onSave: (record: object) => void saved.push({ ...record }) }))
  await openApp('/form', { person: 'wang', routes: [{ path: '/form', component: screen }] })
  return saved
}

test('a record is filled in with all kinds of fields; the back key closes what one has opened', async () => {
  const saved = await open()
  await tap('自编号')
  await sees('选择车辆')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('选择车辆 ')
  await tap('自编号')
  await tap('自编号:0602')
  await holds('线路', '6路')

  await tap('事故责任')
  await tap('主责')
  // As a Chinese keyboard types it.
  await fill('经度', '11０。4')
  await tap('规定发车时间')
  await sees('选择规定发车时间')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('选择规定发车时间')

  await tap('保存')
  expect(saved).toMatchObject([{ i_vehicle_id: 2, i_accident_duty: '2', n_longitude: '110.4', n_latitude: '', dispatch_start_time: '' }])
})

test.each([
  ['choice', () => choice('事故责任', ref(null), '请选择', () => duties.value)],
  ['sheet', () => sheet('事故责任', ref(null), '请选择', () => duties.value)],
  [
    'checklist',
    () =>
      checklist(
        '事故责任',
        ref([]),
        '请选择',
        () => duties.value,
        () => '',
      ),
  ],
])('a %s without entries says why, and asks for them again', async (_kind, field) => {
  const form = defineComponent(() => {
    duties.value = []
    untilItComes(() => loadChoices('accident-zr', duties))
    return () => h(FieldCard, { fields: [field()] })
  })
  const refusal = { name: 'GetDictionary', kind: 'refused', text: '系统维护中' } as const
  await openApp('/form', { person: 'wang', routes: [{ path: '/form', component: form }], troubles: [refusal] })
  await tap('事故责任')
  await sees('系统维护中')
  troubles.length = 0
  await tap('重新加载')
  await sees('主责')
})

test('a stored text that is too long stays whole, and can only become shorter', async () => {
  const text = ref<string | null>('一二三四五六')
  const form = defineComponent(() => () => h(FieldCard, { fields: [area('备注', text, '请输入', { max: 5 })] }))
  await openApp('/form', { routes: [{ path: '/form', component: form }] })
  await sees('6/6')
  expect(text.value).toBe('一二三四五六')
  for (const [typed, kept] of [
    ['一二三四五六七', '一二三四五六'],
    ['一二三', '一二三'],
    ['一二三四五六', '一二三四五'],
  ] as const) {
    await enter('备注', typed)
    expect(text.value).toBe(kept)
  }
})

test.each([
  ['加1-2', '', '加3'],
  ['一二三四五六', '一二三四五', '一二三四五七'],
])('who replaces a part of the stored %s may first delete it', async (stored, without, corrected) => {
  const text = ref<string | null>(stored)
  const form = defineComponent(() => () => h(FieldCard, { fields: [line('任务号', text, '请输入', { type: 'digit', max: 5 })] }))
  await openApp('/form', { routes: [{ path: '/form', component: form }] })
  await holds('任务号', stored)
  document.querySelector('input')?.focus()
  for (const typed of [without, corrected]) {
    await fill('任务号', typed)
    await expect.poll(() => text.value).toBe(typed)
  }
})

test('a wheel confirms nothing while it is empty, and where it stands once its entries have come', async () => {
  const duty = ref<Id | null>(302)
  const form = defineComponent(() => {
    duties.value = []
    untilItComes(() => loadChoices('accident-zr', duties))
    return () => h(FieldCard, { fields: [choice('事故责任', duty, '请选择', () => duties.value, { stored: '主责' })] })
  })
  await openApp('/form', {
    person: 'wang',
    routes: [{ path: '/form', component: form }],
    troubles: [{ name: 'GetDictionary', kind: 'refused' }],
  })
  await choose('事故责任', '确认')
  await holds('事故责任', '主责')

  duty.value = null
  await tap('事故责任')
  await sees('重新加载')
  troubles.length = 0
  await tap('重新加载')
  await sees('全责')
  await choose('确认')
  await holds('事故责任', '全责')
})

test.each([
  ['number', '12.50公里', '13.50公里'],
  ['digit', '加1-2', '加1-3'],
] as const)('a text that is stored in a %s field stays, and can be corrected', async (type, stored, corrected) => {
  const value = ref<string | null>(stored)
  const form = defineComponent(() => () => h(FieldCard, { fields: [line('任务号', value, '请输入', { type })] }))
  await openApp('/form', { routes: [{ path: '/form', component: form }] })
  await holds('任务号', stored)
  expect(value.value).toBe(stored)
  await fill('任务号', corrected)
  expect(value.value).toBe(corrected)
})

test('a turned wheel stays where it is when its entries come anew', async () => {
  const duty = ref<Id | null>(null)
  const entries = ['全责', '主责', '次责'].map((name, at) => ({ id: at + 1, name }))
  duties.value = entries.slice(1)
  const field = choice('事故责任', duty, '请选择', () => duties.value)
  const form = defineComponent(() => () => h(FieldCard, { fields: [field] }))
  await openApp('/form', { routes: [{ path: '/form', component: form }] })
  const stands = (name: string) =>
    expect.poll(() => document.querySelector<HTMLElement>('.van-picker-column__item--selected')?.innerText).toBe(name)
  await choose('事故责任', '次责')
  await stands('次责')
  duties.value = entries
  await sees('全责')
  await choose('确认')
  await holds('事故责任', '次责')

  duty.value = 1
  await choose('事故责任', '主责')
  await stands('主责')
  await choose('取消', '事故责任')
  await stands('全责')
})

test('a form that is only shown opens nothing and takes no words', async () => {
  await open({ readOnly: true })
  await tap('事故责任')
  await tap('自编号')
  expect(screenText()).not.toMatch(/选择车辆 |主责/)
  expect([...document.querySelectorAll<HTMLInputElement>('input:not([type=checkbox]), textarea')].every((field) => field.readOnly)).toBe(
    true,
  )
})

test('on a narrow phone a finger finds every row and button as well', async () => {
  await page.viewport(320, 640)
  await open()
  await sees('规定发车时间')
  const heights = [...document.querySelectorAll('.van-cell, .van-button')].map((one) => one.getBoundingClientRect().height)
  await page.viewport(375, 667)
  expect(Math.min(...heights)).toBeGreaterThan(43.9)
})

test('a long text can be read to its end, also after it was changed', async () => {
  const readOnly = ref(false)
  const place = ref('')
  const screen = defineComponent(
    () => () => h(FieldCard, { title: '事故信息', readOnly: readOnly.value, fields: [line('事故地点', place, '请输入')] }),
  )
  await openApp('/form', { routes: [{ path: '/form', component: screen }] })
  await fill('事故地点', '滨江东路与沿江大道交叉口东北角公交专用道出口向南二十米处的非机动车道')
  readOnly.value = true
  const field = () => document.querySelector('textarea')
  await expect.poll(() => Number(field()?.clientHeight)).toBeGreaterThan(40)
  expect(field()?.scrollHeight).toBe(field()?.clientHeight)
})

test.each([
  [true, '2024'],
  [undefined, '2023'],
])('a wheel that was turned and left opens at its field’s moment: %s', async (opensAtValue, year) => {
  const moment = ref('2024-06-11 08:30')
  const field = minute('出车时间', moment, '请选择时间', { opensAtValue })
  await openApp('/form', {
    person: 'wang',
    routes: [{ path: '/form', component: defineComponent(() => () => h('main', [field() || ''])) }],
  })
  await setMoment('出车时间', '2023', '取消')
  await tap('出车时间')
  await expect.poll(() => document.querySelector<HTMLElement>('.van-picker-column__item--selected')?.innerText).toBe(year)
  expect(moment.value).toBe('2024-06-11 08:30')
})

test.each([
  ['by a tap beside it', () => document.querySelector<HTMLElement>('.van-overlay')?.click()],
  ['by the back key', () => fromHost('clickBack')],
])('a wheel that chooses while it turns counts where it stops, also when it is closed before, %s', async (_way, close) => {
  const state = ref<Id | null>(1)
  const states = [1, 2, 3].map((id) => ({ id, name: `状态${id}` }))
  const form = defineComponent(() => {
    useBackKey([useOpenField()])
    return () => h(FieldCard, { fields: [choice('状态', state, '请选择', () => states, { live: true })] })
  })
  await openApp('/form', { routes: [{ path: '/form', component: form }] })
  await tap('状态')
  await flickWheel()
  close()
  await holds('状态', '状态3')
})
