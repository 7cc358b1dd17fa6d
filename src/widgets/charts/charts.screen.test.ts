import { afterEach, expect, test } from 'vitest'
import { defineComponent, h, shallowRef } from 'vue'
import { closeApp, openApp, sees } from '../../../tests/screens/harness'
import { ChartBox } from '.'

afterEach(closeApp)

const canvas = () => document.querySelector('canvas')
const ring = (...values: number[]) => ({ series: [{ type: 'pie' as const, data: values.map((value) => ({ name: `${value}`, value })) }] })

test('a chart is drawn when it comes into sight, takes new data and gives way when there are none', async () => {
  const [shown, option, failed] = [shallowRef(false), shallowRef(ring(1, 1)), shallowRef(false)]
  const component = defineComponent(
    () => () => h('main', h('div', { hidden: !shown.value }, h(ChartBox, { option: option.value, failed: failed.value }))),
  )
  await openApp('/chart', { routes: [{ path: '/chart', component }] })
  expect(canvas()).toBeNull()

  shown.value = true
  await expect.poll(canvas, { timeout: 12_000 }).not.toBeNull()
  const [first, drawn] = [canvas(), canvas()?.toDataURL()]
  option.value = ring(1, 3)
  await expect.poll(() => canvas()?.toDataURL()).not.toBe(drawn)
  expect(canvas()).toBe(first)

  failed.value = true
  await sees('暂无数据')
})
