import { createPinia } from 'pinia'
import { bench, describe } from 'vitest'
import { cdp } from 'vitest/browser'
import { createApp, h } from 'vue'
import type { TrackReply } from '@/clients/dispatch/track'
import { runtimeConfig } from '@/clients/runtime-config'
import { SvgIcon } from '@/look/SvgIcon'
import PlaybackFrame from './PlaybackFrame.vue'
import { defaultOption } from './playback-option'
import { type Playback, usePlayback } from './use-playback'

const COUNT = 10_000
/** A day of a bus: to and fro on its line, never quite on the same spot. */
const rows = Array.from({ length: COUNT }, (_, i) => {
  const way = Math.abs(((i / 150) % 2) - 1)
  return {
    Lat: 28.06 + 0.01 * Math.sin(7 * way) + (i % 7) / 100_000,
    Lng: 115.5 + 0.09 * way,
    GpsTime: `2024-06-07 ${new Date(i * 8640).toISOString().slice(11, 19)}`,
    Speed: i % 50,
    Odometer: `${300_000 + i / 25}`,
    DriverName: '刘洋',
    NearStationName: '人民公园',
    RunState: '行驶',
  }
})
const answer = JSON.stringify({
  ...{ all_odometer: '402.1', avg_speed: '26.9', max_speed: 50, abnormal_offline_time: '' },
  ...{ timeline: [], overspeed_data: [], slow_data: [], tricks_data: rows },
})

const box = () => {
  const element = document.createElement('div')
  element.style.cssText = 'position:relative;height:640px'
  document.body.append(element)
  return element
}
Object.assign(runtimeConfig, { mapKey: '', mapServiceURL: '/phone/map.js', testServer: { head: {} }, serviceURL: '/none' })
let playback: Playback | undefined
const screen = box()
createApp({
  setup() {
    const own = usePlayback(defaultOption, false)
    playback = own
    return () => h(PlaybackFrame, { playback: own, carId: 1 })
  },
})
  .use(createPinia())
  .component('SvgIcon', SvgIcon)
  .mount(screen)
await new Promise((resolve) => setTimeout(resolve, 500))

const query = { id: 1, name: '', beginTime: '', endTime: '' }
const frame = () => new Promise<number>(requestAnimationFrame)
const shownTrack = () => screen.querySelector('[data-name="路线0"]')
async function load() {
  playback?.clear()
  playback?.take(JSON.parse(answer) as TrackReply, query)
  while (!shownTrack()) await frame()
  await frame()
}

const plain = box()
const map = '<svg width="375" height="400"><polyline fill="none" stroke="#087ec4" stroke-width="3"/><rect width="16" height="32"/></svg>'
const spots = rows.map(({ Lat, Lng }) => [(Lng - 115.5) * 4000, (28.08 - Lat) * 4000])
async function loadPlain() {
  JSON.parse(answer)
  plain.innerHTML = map
  plain.querySelector('polyline')?.setAttribute('points', spots.join(' '))
  await frame()
  await frame()
}

const slowDown = (rate: number) => async () => void (await cdp().send('Emulation.setCPUThrottlingRate', { rate }))
const times = (iterations: number, warmupIterations = 1) => ({
  ...{ iterations, time: 0, warmupIterations, warmupTime: 0 },
  ...{ setup: slowDown(4), teardown: slowDown(1) },
})

describe(`a track of ${COUNT} points comes onto the map at a quarter of this machine’s speed: 1000 ms at most`, () => {
  bench('playback', load, times(10))
  bench('a plain path', loadPlain, times(10))
})

describe('a frame of its replay: 50 ms at most', () => {
  let place = 0
  // Long enough for the map to follow the vehicle several times.
  bench(
    'playback',
    async () => {
      if (!playback?.replay.moving.value) playback?.replay.toggle()
      await frame()
    },
    times(400, 30),
  )
  bench(
    'a plain path',
    async () => {
      plain.querySelector('rect')?.setAttribute('transform', `translate(${spots[place++ % COUNT]})`)
      await frame()
    },
    times(400, 30),
  )
})
