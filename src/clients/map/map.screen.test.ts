import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { runtimeConfig } from '../runtime-config'
import { type LngLat, loadMap, loadMapUI, type MapPoint, toMapCoordinates } from '.'

let area: HTMLElement
beforeEach(() => {
  runtimeConfig.mapServiceURL = '/phone/map.js'
  area = document.createElement('div')
  area.style.cssText = 'width:300px;height:400px'
  document.body.append(area)
})
afterEach(() => {
  area.remove()
  vi.unstubAllGlobals()
})

const icon = { src: 'data:,', size: [20, 20] } as const
const centre = [115.5, 28] as const
const find = (selector: string) => area.querySelector<HTMLElement>(selector)

test('satellite positions come to stand on the map, and no position stays none', () => {
  const { lat, lon } = toMapCoordinates('39.90734', 116.39123)
  expect([lat.toFixed(4), lon.toFixed(4)]).toEqual(['39.9087', '116.3975'])
  expect(toMapCoordinates(0, 0)).toEqual({ lat: 0, lon: 0 })
})

/** The map service as far as it shows points and texts: what it gets as text it takes for markup. */
function playMapService() {
  const events = new EventTarget()
  const edge = (lng: number, lat: number) => ({ getLng: () => lng, getLat: () => lat })
  const platform = { isComplete: true, east: 180, say: (event: string) => events.dispatchEvent(new Event(event)) }
  const show = (content: string | HTMLElement) => {
    const box = document.createElement('div')
    if (typeof content === 'string') box.innerHTML = content
    else box.append(content)
    area.append(box)
  }
  class PlatformMap {
    getBounds = () => (platform.isComplete ? { getSouthWest: () => edge(0, 0), getNorthEast: () => edge(platform.east, 90) } : undefined)
    on = (event: string, run: () => void) => events.addEventListener(event, run)
  }
  class Marker {
    constructor(readonly options: { content: HTMLElement }) {}
    on() {}
    setMap = () => show(this.options.content)
  }
  class InfoWindow {
    constructor(readonly options: { content: HTMLElement }) {}
    open = () => show(this.options.content)
  }
  class Geocoder {
    getAddress([lng]: LngLat) {
      if (Number.isNaN(lng)) throw new Error('Invalid Object: LngLat')
    }
  }
  vi.stubGlobal('AMap', { Map: PlatformMap, Marker, InfoWindow, Geocoder, Pixel: class {}, GeometryUtil: {} })
  vi.stubGlobal('mapKey', 'key')
  return platform
}

test('the map service gets its points as soon as it has a view, and more when the map grows', async () => {
  const platform = Object.assign(playMapService(), { isComplete: false, east: 116 })
  const map = (await loadMap()).open(area, { centre })
  const labels = () => area.innerText.split(/\s+/).filter(Boolean)
  map.points().set([90, 170].map((lng) => ({ key: String(lng), at: [lng, 28], icon, label: { lines: [`${lng}`] } })))
  map.bringOut(centre, 100)
  expect(labels()).toEqual([])
  platform.isComplete = true
  platform.say('complete')
  expect(labels()).toEqual(['90'])
  Object.assign(platform, { east: 180 })
  platform.say('resize')
  expect(labels().sort()).toEqual(['170', '90'])
})

test('an address that the map service never tells is none', async () => {
  playMapService()
  const service = await loadMap()
  vi.useFakeTimers()
  const address = service.addressOf(centre)
  vi.runAllTimers()
  vi.useRealTimers()
  expect(await address).toBeUndefined()
  expect(await service.addressOf([Number.NaN, 28])).toBeUndefined()
})

test.each(['the map service', 'its stand-in'])('%s shows names as they were typed, never as markup', async (which) => {
  if (which === 'the map service') playMapService()
  else vi.stubGlobal('mapKey', '')
  const map = (await loadMap()).open(area, { centre })
  const name = '<img src=x onerror=alert(1)>'
  map.points().set([{ key: '1', at: centre, icon, label: { lines: [name] } }])
  map.info(centre, [name])
  expect(area.textContent?.split(name)).toHaveLength(3)
  expect(find('[src=x]')).toBeNull()
})

test('a new set of points keeps what stayed, moves what moved, and draws only what is near the view', async () => {
  vi.stubGlobal('mapKey', '')
  const map = (await loadMap()).open(area, { centre, zoom: 15 })
  const taps: string[] = []
  const layer = map.points({ onTap: (key) => taps.push(key) })
  const point = (key: string, east: number): MapPoint => ({ key, at: [centre[0] + east, centre[1]], icon })
  layer.set([point('a', 0), point('b', 0.001), point('far', 5)])
  const [a, b] = [find('[data-key=a]'), find('[data-key=b]')]
  const left = b?.getBoundingClientRect().left ?? 0
  expect(find('[data-key=far]')).toBeNull()

  layer.set([point('b', 0.002), point('c', 0)])
  expect(a?.isConnected).toBe(false)
  expect(find('[data-key=b]')).toBe(b)
  expect(b?.getBoundingClientRect().left).toBeGreaterThan(left + 10)
  b?.click()
  expect(taps).toEqual(['b'])

  layer.set([{ ...point('b', 0), label: { lines: ['b'] } }])
  layer.set([point('b', 0)])
  expect(find('img')?.getBoundingClientRect().width).toBe(20)
  expect(find('img')?.style.cssText).not.toContain('absolute')

  map.moveTo([centre[0] + 5, centre[1]])
  expect([...area.querySelectorAll('[data-key]')]).toEqual([])
  layer.set([point('far', 5)])
  expect(find('[data-key=far]')).toBeTruthy()
})

test('near enough, a stop shows its name also among parked vehicles', async () => {
  vi.stubGlobal('mapKey', '')
  const map = (await loadMap()).open(area, { centre, zoom: 17 })
  const label = { lines: ['客运站'], small: true }
  map.points().set([{ key: 'stop', at: centre, icon, label }])
  const parked = Array.from(
    { length: 25 },
    (_, i) => [centre[0] + ((i % 5) - 2) * 2e-4, centre[1] + (Math.floor(i / 5) - 2) * 2e-4] as const,
  )
  map.points().set(parked.map((at, i) => ({ key: `bus${i}`, at, icon, z: 201, label: { lines: [`${i}`] } })))
  expect(find('[data-key=stop]')?.textContent).toBe('客运站')
  map.moveTo(centre, 15)
  expect(find('[data-key=stop]')?.textContent).toBe('')
})

test('two fingers zoom, and what lies between them stays there', async () => {
  vi.stubGlobal('mapKey', '')
  const map = (await loadMap()).open(area, { centre, zoom: 12 })
  map.points().set([{ key: 'a', at: centre, icon }])
  const { left, top } = area.getBoundingClientRect()
  const finger = (type: string, pointerId: number, x: number) =>
    find('svg')?.dispatchEvent(new PointerEvent(type, { pointerId, clientX: left + x, clientY: top + 200, bubbles: true }))
  for (const [i, x] of [100, 200].entries()) finger('pointerdown', i, x)
  for (const [i, x] of [50, 250].entries()) finger('pointermove', i, x)
  for (const i of [0, 1]) finger('pointerup', i, 0)
  expect(Number(find('svg')?.dataset.zoom)).toBeCloseTo(13)
  expect(find('[data-key=a]')?.getBoundingClientRect().left).toBeCloseTo(left + 140, 0)
})

test('a position under what covers the foot of the map is brought out', async () => {
  vi.stubGlobal('mapKey', '')
  const map = (await loadMap()).open(area, { centre })
  map.points().set([{ key: 'a', at: centre, icon }])
  const height = () => (find('[data-key=a]')?.getBoundingClientRect().bottom ?? 0) - area.getBoundingClientRect().top
  map.bringOut(centre, 100)
  expect(height()).toBeCloseTo(210, 0)
  map.bringOut(centre, 250)
  expect(height()).toBeCloseTo(75 + 10, 0)
})

test('a path fills the view, and a traveller runs along it', async () => {
  vi.stubGlobal('mapKey', '')
  const map = (await loadMap()).open(area, { centre: [0, 0] })
  const traveller = { src: 'data:,', size: [16, 32] } as const
  const layer = (await loadMapUI()).layer(map, { z: 100, width: 5, color: '#00be4c', traveller })
  const points = [centre, [115.6, 28], [115.6, 28.1]] as const
  layer.set([{ name: '轨迹0', points }], true)
  const { left, right } = find('[data-name=轨迹0]')?.getBoundingClientRect() ?? { left: 0, right: 0 }
  expect(right - left).toBeGreaterThan(100)
  const place = () => find('image')?.getBoundingClientRect() ?? { left: 0, width: 0 }
  layer.travel(0, 0.5)
  expect(place().left + place().width / 2).toBeCloseTo((left + right) / 2, 0)
})
