import { bench, describe } from 'vitest'
import { createApp, h, shallowRef } from 'vue'
import type { Id, VehicleLiveRecord } from '@/clients/dispatch/records'
import { PointElement } from '@/clients/map/elements'
import { NEAR } from '@/clients/map/label-places'
import { runtimeConfig } from '@/clients/runtime-config'
import { SvgIcon } from '@/look/SvgIcon'
import type { LineSource } from '@/widgets/map'
import { sortVehicles } from './arrange'
import List from './List.vue'
import MapShow from './MapShow.vue'
import { vehiclePoints } from './map-points'
import { mapSwitches } from './monitor-settings'
import { DISPATCHER } from './monitors'
import { describeVehicle, type LiveVehicle } from './vehicle-state'

const COUNT = 3000
const CENTRE = [115.5, 28] as const

/** What the service answers at one moment: vehicles all over a city of 50 km, a little further each time. */
const answerAt = (time: number) =>
  JSON.stringify(
    Array.from({ length: COUNT }, (_, i) => ({
      id: i + 1,
      vehicle_code: `测A·${10_000 + i}D`,
      self_code: String(10_000 + i),
      line_id: i % 150,
      line_name: `${i % 150}路`,
      group_name: '第一分公司',
      Ownername: '王建国(13800000001)',
      current_dispatch_time: '08:20',
      station_name: '人民公园',
      speed: String((i + time) % 40),
      gps_time: `2024-06-07 08:42:${10 + time}`,
      online: i % 20 ? '1' : '0',
      VehicleState: i % 16,
      VideoId: 'V1',
      VideoOnTime: '2024/06/07 08:42:00',
      angle: i % 360,
      lng_abc: CENTRE[0] + ((i * 7919) % 5000) / 10_000 - 0.25 + time / 10_000,
      lat_abc: CENTRE[1] + ((i * 104_729) % 5000) / 10_000 - 0.25,
    })),
  )
const answers = Array.from({ length: 10 }, (_, time) => answerAt(time))

const read = (text: string) => {
  const now = new Date(2024, 5, 7, 8, 43)
  const vehicles: LiveVehicle[] = JSON.parse(text)
  for (const vehicle of vehicles) Object.assign(vehicle, describeVehicle(vehicle as VehicleLiveRecord, now))
  return sortVehicles(vehicles, { sorts: '正序排序', properties: '速度' })
}

const cars = shallowRef<LiveVehicle[]>(read(answers[0] ?? ''))
/** The ways and stations of 150 lines right through the city, so that every vehicle is in the view. */
const through = (line: Id, count: number) =>
  Array.from({ length: count }, (_, i) => {
    const [east, north] = [i / (count - 1) - 0.5, ((Number(line) * 31) % 100) / 100 - 0.5 + Math.sin(i + Number(line)) / 20]
    return [CENTRE[0] + east / 2, CENTRE[1] + north / 2] as const
  })
const lines: LineSource = {
  path: async (line) => through(line, 100),
  stations: async (line) => through(line, 20).map((at) => ({ at, name: '人民公园', info: [] })),
}
const monitor = { ...DISPATCHER.enterprise, lines }
const lineList = Array.from({ length: 150 }, (_, line) => line)
const screen = () =>
  h('main', { style: 'display:flex;flex-direction:column;height:100%' }, [
    h(MapShow, { listItem: cars.value, lineList, monitor }),
    h(
      'div',
      { style: 'height:300px;overflow:auto' },
      h(List, { listItem: cars.value, monitor, unfolded: new Set<number>(), refresh: async () => true }),
    ),
  ])
Object.assign(runtimeConfig, { mapKey: '', mapServiceURL: '/phone/map.js' })
const page = document.createElement('div')
page.style.height = '667px'
document.body.append(page)
createApp(screen).component('SvgIcon', SvgIcon).mount(page)
while (document.querySelectorAll('[data-key]').length < COUNT) await new Promise((resolve) => setTimeout(resolve, 100))

const plain = document.createElement('div')
document.body.append(plain)
/** Until what changed has been drawn: so long the page answers to no tap. */
const drawn = () =>
  new Promise((resolve) =>
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = resolve
      port2.postMessage('')
    }),
  )
let turn = 0
const next = () => read(answers[++turn % answers.length] ?? '')
const switches = mapSwitches()

describe(`an answer with ${COUNT} vehicles, all in the view of the map, with their lines, and on the list`, () => {
  const times = (iterations: number) => ({ iterations, time: 0, warmupIterations: 1, warmupTime: 0 })
  bench(
    'monitoring',
    async () => {
      cars.value = next()
      await drawn()
    },
    times(20),
  )
  bench(
    'redrawing everything',
    async () => {
      const vehicles = next()
      const entry = document.querySelector('article')?.outerHTML ?? ''
      plain.innerHTML = vehicles.map(() => entry).join('')
      for (const point of vehiclePoints(vehicles, { switches, byPlate: true })) {
        const element = new PointElement(point)
        element.putLabel(point.label, { x: 1, y: 0, away: NEAR, slide: 0 })
        plain.append(element.box)
      }
      await drawn()
    },
    times(3),
  )
})
