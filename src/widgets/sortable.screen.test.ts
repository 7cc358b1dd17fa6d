import { afterEach, expect, test } from 'vitest'
import { defineComponent, h, shallowRef, useTemplateRef } from 'vue'
import { closeApp, find, openApp } from '../../tests/screens/harness'
import { useSortable } from './useSortable'

afterEach(closeApp)

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** A finger that rests on `from` for `rest` milliseconds and then moves to `to`. */
async function drag(from: string, to: string, rest: number) {
  const [start, end] = [find(from), find(to)].map((element) => (element as HTMLElement).getBoundingClientRect())
  const point = (type: string, box?: DOMRect) => {
    const [clientX, clientY] = [(box?.left ?? 0) + 10, (box?.top ?? 0) + 10]
    const target = document.elementFromPoint(clientX, clientY) ?? document
    target.dispatchEvent(
      new PointerEvent(type, { clientX, clientY, pointerType: 'touch', isPrimary: true, bubbles: true, cancelable: true }),
    )
  }
  point('pointerdown', start)
  await pause(rest)
  for (let step = 0; step < 3; step++) {
    point('pointermove', end)
    await pause(60)
  }
  point('pointerup', end)
  await pause(200)
}

test('a rested finger moves an element, a quick one doesn’t', async () => {
  const items = shallowRef(['甲', '乙', '丙'])
  const component = defineComponent(() => {
    useSortable(useTemplateRef<HTMLElement>('box'), items)
    return () =>
      h(
        'main',
        { ref: 'box' },
        items.value.map((name) => h('p', { key: name, style: 'height:60px' }, name)),
      )
  })
  await openApp('/sort', { routes: [{ path: '/sort', component }] })
  await drag('甲', '丙', 0)
  expect(items.value).toEqual(['甲', '乙', '丙'])
  await drag('甲', '丙', 150)
  expect(items.value).toEqual(['乙', '丙', '甲'])
  expect(document.querySelector('main')?.innerText.replace(/\s/g, '')).toBe('乙丙甲')
})
