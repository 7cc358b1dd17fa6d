import { type Component, defineComponent, h, shallowRef, toHandlerKey } from 'vue'
import { type OpenScreen, openApp } from './harness'

/** Opens a widget on a screen that writes down its events and takes it away at the one that closes it. */
export async function openWidget(
  widget: Component,
  inputs: object = {},
  { closedBy = '', ...options }: OpenScreen & { closedBy?: string } = {},
) {
  const events: unknown[][] = []
  const isOpen = shallowRef(true)
  const listeners = Object.fromEntries(
    ((widget as { emits?: string[] }).emits ?? []).map((name) => [
      toHandlerKey(name),
      (...payload: unknown[]) => {
        events.push([name, ...payload])
        if (name === closedBy) isOpen.value = false
      },
    ]),
  )
  const screen = defineComponent(
    () => () => h('main', { style: 'height: 100%' }, isOpen.value ? h(widget, { ...inputs, ...listeners }) : '已关闭'),
  )
  await openApp('/widget', { ...options, routes: [{ path: '/widget', component: screen }] })
  return { events, reopen: () => void (isOpen.value = true) }
}
