import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, onUnmounted, ref } from 'vue'
import { onBeforeRouteLeave, RouterView, useRoute } from 'vue-router'
import { closeApp, fromHost, hostCalls, openApp } from '../../tests/screens/harness'
import { cameFrom, handBack, takeBack } from './hand-back'
import { slide } from './keep-screens'
import { askForMissing, untilItComes, untilRowsCome } from './missing'
import { currentRoute, openScreen, stepBack } from './navigation'
import type { RouteEntry } from './route-entry'
import { onHide, onShow, useBackKey, useTimers } from './screen'

let log: string[] = []
const rest = (ms = 80) => new Promise((resolve) => setTimeout(resolve, ms))

/** A tall screen that tells what happens to it; `use` runs in its set-up. */
const screen = (name: string, use = () => {}) =>
  defineComponent(() => {
    log.push(`${name} built`)
    onShow(() => log.push(`${name} shown`))
    onHide(() => log.push(`${name} hidden`))
    onUnmounted(() => log.push(`${name} destroyed`))
    use()
    const route = useRoute()
    return () => h('main', { style: 'height: 3000px' }, `${name} at ${route.path}`)
  })

let ticks = 0
let timers: ReturnType<typeof useTimers>
const layer = ref(false)
const taken: unknown[] = []
const take = () => onShow(() => taken.push([cameFrom(), takeBack('list')]))

const routes: RouteEntry[] = [
  { path: '/', component: screen('start') },
  { path: '/Home', component: screen('home', take), meta: { index: 1, keepAlive: true } },
  { path: '/list', component: screen('list', take), meta: { index: 2 } },
  { path: '/month', component: screen('month'), meta: { index: 3, keepAlive: (next) => Number(next.meta.index) >= 4 } },
  { path: '/day', component: screen('day'), meta: { index: 4 } },
  { path: '/picker', component: screen('picker', () => onBeforeRouteLeave(() => handBack('list', [1]))) },
  {
    path: '/clock',
    component: screen('clock', () => {
      timers = useTimers()
      onShow(() => timers.every(5, () => ticks++))
    }),
    meta: { keepAlive: true },
  },
  { path: '/form', component: screen('form', () => useBackKey([layer], () => log.push('asked'))), meta: { keepAlive: true } },
  {
    path: '/steps',
    component: defineComponent(() => () => h(RouterView)),
    children: [
      { path: 'name', component: screen('name') },
      { path: 'code', component: screen('code') },
    ],
  },
]

beforeEach(() => document.documentElement.style.setProperty('--calm', '20ms'))
afterEach(closeApp)

/** Opens a path, or goes back, and tells what happened to the screens until they had come to rest. */
async function walk(to: string): Promise<string> {
  log = []
  const before = currentRoute()
  const [path = '', query] = to.split('?')
  if (to === 'back') {
    stepBack()
    await expect.poll(currentRoute).not.toBe(before)
  } else await openScreen(path, Object.fromEntries(new URLSearchParams(query)))
  await nextTick()
  await expect.poll(() => document.querySelectorAll('.screen').length).toBe(1)
  return log.join(', ')
}

test('a kept screen lives on; any other is built anew on each visit, also when only its query changes', async () => {
  await openApp('/home', { routes })
  const steps = [
    ['/list', 'list built, home hidden, list shown'],
    ['/list?a=1', 'list hidden, list built, list destroyed, list shown'],
    ['back', 'list hidden, list built, list destroyed, list shown'],
    ['back', 'list hidden, list destroyed, home shown'],
    ['/month', 'month built, home hidden, month shown'],
    ['/day', 'day built, month hidden, day shown'],
    ['back', 'day hidden, day destroyed, month shown'],
    ['/list', 'month hidden, list built, month destroyed, list shown'],
    ['/HOME?a=1', 'list hidden, list destroyed, home shown'],
    ['/home?a=2', ''],
  ]
  for (const [to = '', happens] of steps) expect([to, await walk(to)]).toEqual([to, happens])
})

test('steps below one path change within its frame', async () => {
  await openApp('/list', { routes })
  expect(await walk('/steps/name')).toBe('list hidden, name built, list destroyed, name shown')
  const frame = document.querySelector('.screen')
  expect(await walk('/steps/code?phone=1')).toBe('name hidden, code built, name destroyed, code shown')
  expect(document.querySelector('.screen')).toBe(frame)
  expect(await walk('back')).toBe('code hidden, name built, code destroyed, name shown')
  expect(await walk('back')).toBe('name hidden, list built, name destroyed, list shown')
})

test('a screen keeps its place and its route while another one covers it', async () => {
  await openApp('/home', { routes })
  const home = document.querySelector<HTMLElement>('.screen')
  home?.scrollTo(0, 500)
  await new Promise(requestAnimationFrame) // The page hears of it with the next frame.
  await walk('/list')
  expect(document.querySelector('.screen')?.scrollTop).toBe(0)
  expect(home?.innerText).toBe('home at /home')
  await walk('back')
  await expect.poll(() => document.querySelector('.screen')).toBe(home)
  expect(home?.scrollTop).toBe(500)
})

test('a page in a frame may take a step back for itself; the next one leaves the screen', async () => {
  await openApp('/home', { routes })
  await walk('/list')
  const frame = document.createElement('iframe')
  frame.src = URL.createObjectURL(new Blob(['<p>文件</p>'], { type: 'text/html' }))
  document.querySelector('.screen')?.append(frame)
  await new Promise((loaded) => frame.addEventListener('load', loaded))
  await rest(0) // While it loads it makes no steps of its own.
  const place = () => frame.contentWindow?.location.hash
  Object.assign(frame.contentWindow?.location ?? {}, { hash: 'next' })
  await expect.poll(place).toBe('#next')
  stepBack()
  await expect.poll(place).toBe('')
  const next = () => {
    stepBack()
    return currentRoute().path
  }
  await expect.poll(next).toBe('/home')
})

test('timers end with the screen and never start once it is gone', async () => {
  await openApp('/clock', { routes })
  await expect.poll(() => ticks).toBeGreaterThan(2)
  await walk('/list')
  const [then] = [ticks, timers.every(5, () => ticks++), timers.after(5, () => ticks++)]
  await rest()
  expect(ticks).toBe(then)
  await walk('back')
  await expect.poll(() => ticks).toBeGreaterThan(then)
})

test('records in a query are the same after going back; anything else is text', async () => {
  const detail = { id: 7 }
  await openApp('/list', { routes })
  await openScreen('/day', { detail, done: false, none: undefined })
  const { query } = currentRoute()
  expect(query.detail).toBe(detail)
  expect(query).toEqual({ detail, done: 'false' })
  await openScreen('/day', { detail: { id: 8 } })
  await walk('back')
  expect(currentRoute().query.detail).toBe(detail)
})

test('a choice reaches the screen entered next, once', async () => {
  await openApp('/home', { routes })
  await walk('/picker')
  taken.length = 0
  await walk('back')
  await walk('/list')
  await walk('back')
  expect(taken).toEqual([
    ['/picker', [1]],
    ['/home', undefined],
    ['/list', undefined],
  ])
})

test('the back key steps back and out, unless the screen has an answer of its own', async () => {
  await openApp('/list', { routes })
  await walk('/form')
  layer.value = true
  fromHost('clickBack')
  expect(layer.value).toBe(false)
  log = []
  // Neither a change of its own query nor a way that leads nowhere takes the key from it.
  await walk('/form?a=1')
  await walk('/form?a=1')
  fromHost('clickBack')
  expect(log).toEqual(['asked'])

  await walk('/day')
  fromHost('clickBack')
  await expect.poll(() => currentRoute().path).toBe('/form')
  await nextTick()
  fromHost('clickBack')
  expect(log.at(-1)).toBe('asked')

  await openApp('/day', { routes })
  fromHost('clickBack')
  expect(hostCalls.at(-1)).toEqual({ name: 'native_goBack', data: 'native_goBack' })
})

test('deeper screens come from the right, others from the left', async () => {
  await openApp('/list', { routes })
  const seen = []
  for (const to of ['/day', '/picker', '/month', '/home']) {
    await walk(to)
    seen.push(slide.value)
  }
  expect(seen).toEqual(['slide-left', 'slide-left', 'slide-left', 'slide-right'])
})

test('a screen that leaves by itself while the back key is at work is left once', async () => {
  await openApp('/home', { routes })
  await walk('/list')
  await walk('/day')
  fromHost('clickBack')
  stepBack()
  await expect.poll(() => currentRoute().path).toBe('/list')
  await rest()
  expect(currentRoute().path).toBe('/list')
  expect(await walk('back')).toContain('home shown')
})

test('hasty steps leave one screen, that of the address', async () => {
  document.documentElement.style.setProperty('--calm', '250ms')
  await openApp('/', { routes })
  const steps = [
    ['/home', 100],
    ['/picker', 100],
    ['back', 40],
    ['/list', 40],
    ['back', 20],
    ['/month', 0],
    ['/day', 0],
  ] as const
  for (const [path, ms] of steps) {
    if (path === 'back') stepBack()
    else void openScreen(path)
    await rest(ms)
  }
  const shown = () => [...document.querySelectorAll<HTMLElement>('.screen')].map((one) => one.innerText.split(' at ')[1])
  await rest(300)
  await expect.poll(() => shown().join() === currentRoute().path).toBe(true)
})

test('a list whose answer got lost keeps nobody from asking again after ten seconds', async () => {
  const answers: ((isHere: boolean) => void)[] = []
  const ask = () => new Promise<boolean>((resolve) => void answers.push(resolve))
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await openApp('/list', { routes: [{ path: '/list', component: screen('list', () => untilItComes(ask)) }] })
  const asked = async (after: number) => {
    await vi.advanceTimersByTimeAsync(after)
    askForMissing()
    return answers.length
  }
  expect([await asked(9000), await asked(1000)]).toEqual([1, 2])
  // The first answer is only late.
  answers[0]?.(true)
  expect(await asked(10_000)).toBe(2)
  vi.useRealTimers()
})

test('of two answers that bring other rows the first to come stays', async () => {
  const answers: ((rows: string[]) => void)[] = []
  const ask = () => new Promise<string[]>((resolve) => void answers.push(resolve))
  const taken: unknown[] = []
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const component = screen('list', () => untilRowsCome(ask, (rows) => void taken.push(rows)))
  await openApp('/list', { routes: [{ path: '/list', component }] })
  await vi.advanceTimersByTimeAsync(10_000)
  askForMissing()
  answers[1]?.(['second'])
  answers[0]?.(['first'])
  await vi.advanceTimersByTimeAsync(0)
  expect(taken).toEqual([['second']])
  vi.useRealTimers()
})
