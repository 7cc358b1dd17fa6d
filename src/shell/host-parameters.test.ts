import { readFileSync } from 'node:fs'
import { afterEach, expect, test, vi } from 'vitest'
import { type Edition, type RuntimeConfig, runtimeConfig } from '@/clients/runtime-config'
import { trustServers } from '@/clients/service-address'
import { takeHostParameters } from './host-parameters'

afterEach(() => vi.unstubAllGlobals())

/** Sets the globals of an edition's own page. */
function open(edition: Edition): string[] {
  const script = readFileSync(new URL(`../editions/${edition}/config.js`, import.meta.url), 'utf8')
  const names = [...script.matchAll(/^(\w+) =/gm)].map(([, name]) => name as string)
  for (const name of names) vi.stubGlobal(name, undefined)
  new Function(script)()
  vi.stubGlobal('edition', edition)
  return names
}

/** Every value of the configuration that equals one of the given texts, by its place. */
function placesOf(names: string[], texts: string[]): string[] {
  const leaves = (value: unknown, path: string): [string, unknown][] =>
    value && typeof value === 'object' ? Object.entries(value).flatMap(([key, part]) => leaves(part, `${path}.${key}`)) : [[path, value]]
  return names
    .flatMap((name) => leaves(runtimeConfig[name as keyof RuntimeConfig], name))
    .filter(([, value]) => texts.includes(value as string))
    .map(([path, value]) => `${path.replace('.head', '')} ${value}`)
    .sort()
}

const query = { user_id: 'u', server_id: 's', driver_id: 'd', http_address: 'https://bus.example/service.aspx', access_token: 't' }
const everywhere = ['LineServer.server_id s', 'LineServer.user_id u', 'Server.server_id s', 'Server.user_id u']

test.each<[Edition, string[]]>([
  [
    'enterprise',
    [
      ...everywhere,
      ...['testServer.server_id s', 'testServer.user_id u', 'testServer.driver_id d', 'DriverServer.driver_id d', 'onlineServer.user_id d'],
      ...['serviceURL https://bus.example/service.aspx', 'access_token t'],
    ],
  ],
  [
    'manager',
    [
      ...everywhere,
      ...['testServer.server_id s', 'testServer.user_id u', 'DriverServer.driver_id d'],
      ...['serviceURL https://bus.example/service.aspx', 'access_token t'],
    ],
  ],
  [
    'dispatch',
    [
      ...everywhere,
      ...['testServer.server_id s', 'testServer.user_id u'],
      ...['DriverServer.server_id s', 'DriverServer.user_id u', 'DriverServer.driver_id d'],
      ...['serviceURL', 'WBtestUrl', 'busLine', 'lineBusURL', 'StationMessageURL'].map((name) => `${name} ${query.http_address}`),
    ],
  ],
])('the %s edition takes over what the phone app sends along, and no empty value', (edition, expected) => {
  const names = open(edition)
  takeHostParameters(query)
  takeHostParameters({ user_id: '', http_address: '', access_token: '' })
  expect(placesOf(names, Object.values(query))).toEqual(expected.sort())
})

test.each([
  ['https://bus.example/service.aspx', true],
  ['https://listed.example/service.aspx', true],
  ['https://login.example/other.aspx', true],
  ['https://other.example/service.aspx', false],
  ['https://bus.example@other.example/service.aspx', false],
  ['https://bus.example.other.example/service.aspx', false],
  ['//bus.example/service.aspx', false],
  ['javascript:alert(1)', false],
])('commands may go to %s: %s', (http_address, allowed) => {
  open('dispatch')
  runtimeConfig.trustedServiceOrigins = ['https://bus.example']
  vi.stubGlobal('localStorage', { getItem: () => '{"_http_address_new":"https://login.example/service.aspx"}' })
  trustServers(['https://listed.example/service.aspx'])
  takeHostParameters({ http_address })
  expect(runtimeConfig.serviceURL === http_address).toBe(allowed)
})
