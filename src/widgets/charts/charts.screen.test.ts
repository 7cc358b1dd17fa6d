import { afterEach, expect, test } from 'vitest'
import { defineComponent, h, shallowRef } from 'vue'
import { closeApp, openApp, sees } from '../../../tests/screens/harness'
import { ChartBox } from '.'
import { lines, ring } from './options'

afterEach(closeApp)

const canvas = () => document.querySelector('canvas')
/** One of them has no name. */
const parts = (...values: number[]) =>
  ring(
    '类型',
    [null as never, '柴油'].map((name, i) => ({ name, value: values[i] ?? 0 })),
  )

test('a finger that goes up or down on a chart scrolls the page; sideways it moves the chart', async () => {
  Object.assign(window, { ontouchstart: null }) // Charts hear fingers on phones only.
  const days = Array.from({ length: 30 }, (_, i) => `${i}`)
  const component = defineComponent(() => () => h('main', h(ChartBox, { option: lines(days, { 里程: days }, 50) })))
  await openApp('/chart', { routes: [{ path: '/chart', component }] })
  await expect.poll(canvas, { timeout: 30_000 }).not.toBeNull()
  const target = canvas() as HTMLElement
  const { left, top } = target.getBoundingClientRect()
  const touch = (type: string, x: number, y: number) => {
    const finger = new Touch({ identifier: 1, target, clientX: left + x, clientY: top + y })
    const touches = type === 'touchend' ? [] : [finger]
    const event = new TouchEvent(type, { touches, targetTouches: touches, changedTouches: [finger], bubbles: true, cancelable: true })
    target.dispatchEvent(event)
    return event.defaultPrevented ? 'chart' : 'page'
  }
  /** Who gets the finger's moves, from the middle of the plot and from the slider's first handle. */
  const swipe = (x: number, y: number) =>
    [
      [200, 80],
      [38, 178],
    ].map(([fromX = 0, fromY = 0]) => {
      touch('touchstart', fromX, fromY)
      const moves = [1, 2].map((step) => touch('touchmove', fromX + x * step, fromY + y * step))
      touch('touchend', fromX + 2 * x, fromY + 2 * y)
      return moves.join()
    })
  expect(swipe(3, -20)).toEqual(['page,page', 'page,page'])
  expect(swipe(20, 3)).toEqual(['chart,chart', 'chart,chart'])
})

test('a chart is drawn when it comes into sight, takes new data and gives way when there are none', async () => {
  const [shown, option, failed] = [shallowRef(false), shallowRef(parts(1, 1)), shallowRef(false)]
  const component = defineComponent(
    () => () => h('main', h('div', { hidden: !shown.value }, h(ChartBox, { option: option.value, failed: failed.value }))),
  )
  await openApp('/chart', { routes: [{ path: '/chart', component }] })
  expect(canvas()).toBeNull()

  shown.value = true
  await expect.poll(canvas, { timeout: 30_000 }).not.toBeNull()
  const [first, drawn] = [canvas(), canvas()?.toDataURL()]
  option.value = parts(1, 3)
  await expect.poll(() => canvas()?.toDataURL()).not.toBe(drawn)
  expect(canvas()).toBe(first)

  failed.value = true
  await sees('暂无数据')
})
