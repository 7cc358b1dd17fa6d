import { bench, describe } from 'vitest'
import { createApp, h, shallowRef } from 'vue'
import { runtimeConfig } from '@/clients/runtime-config'
import type { TagKind } from './display-switches'
import VehicleTags from './strip/VehicleTags.vue'
import type { StripVehicle } from './strip/vehicle-tags'

const COUNT = 200
const STATIONS = 60

/** Where the vehicles of a long line stand at one moment: a little further each time. */
const answerAt = (time: number): StripVehicle[] =>
  Array.from({ length: COUNT }, (_, i) => {
    const at = 1 + ((i * 7.31 + time / 10) % (STATIONS - 2))
    return {
      ...{ vid: i + 1, vcode: String(1000 + i), idx: String(Math.floor(at)), rat: (at % 1).toFixed(2), on: i % 9 ? 2 : 0 },
      ...{ showonLine: '1', Operate: 0, record: undefined },
    }
  })
const answers = Array.from({ length: 10 }, (_, time) => answerAt(time))

runtimeConfig.edition = 'enterprise'
const vehicles = shallowRef(answerAt(0))
const shown = new Set<TagKind>(['offline', 'operating', 'idle'])
const [page, plain] = [document.createElement('div'), document.createElement('div')]
document.body.append(page, plain)
createApp(() => h(VehicleTags, { vehicles: vehicles.value, shown })).mount(page)

/** Until what changed has been drawn: so long the page answers to no tap. */
const drawn = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
let turn = 0

describe(`an answer with ${COUNT} vehicles on a line of ${STATIONS} stations`, () => {
  const times = { iterations: 20, time: 0, warmupIterations: 2, warmupTime: 0 }
  bench(
    'the strip',
    async () => {
      vehicles.value = answers[++turn % answers.length] ?? []
      await drawn()
    },
    times,
  )
  bench(
    'redrawing everything',
    async () => {
      plain.innerHTML = page.innerHTML
      await drawn()
    },
    times,
  )
})
