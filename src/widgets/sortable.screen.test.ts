import { afterEach, expect, test } from 'vitest'
import { defineComponent, h, shallowRef, useTemplateRef } from 'vue'
import { closeApp, drag, openApp } from '../../tests/screens/harness'
import { useSortable } from './useSortable'

afterEach(closeApp)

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
