import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { HubStandin } from '../../../stand-ins/hub'
import { type HubMessage, SignalDom } from '.'

const hub = new HubStandin('/hub')
const server = createServer(
  (_, response) =>
    void hub
      .negotiate(7)
      .text()
      .then((text) => response.end(text)),
)

beforeAll(async () => {
  hub.attach(server)
  await new Promise<void>((listening) => server.listen(0, listening))
  vi.stubGlobal('signalrURl', `http://localhost:${(server.address() as AddressInfo).port}/hub`)
})
afterAll(async () => {
  await SignalDom.connection?.stop()
  server.close()
})

test('messages arrive once, over one connection, from its opening on', async () => {
  const heard: HubMessage[] = []
  const hear = (message: HubMessage) => void heard.push(message)
  SignalDom.on('AppWaitCount', hear)
  expect(heard).toEqual([{ msg: '', state: 400 }])

  const open = await Promise.all([SignalDom.connect('token'), SignalDom.connect('token')])
  expect(open).toEqual([true, true])
  SignalDom.on('AppWaitCount', hear)
  SignalDom.on('AppWaitCount', hear)
  hub.send('AppWaitCount', 3)
  await expect.poll(() => heard.slice(1)).toMatchObject([{ msg: 3, user_id: 7 }])
  expect(SignalDom.outConnId()).toBe(heard[1]?.conn_id)

  await SignalDom.init('token')
  await SignalDom.start()
  SignalDom.on('AppWaitCount', hear)
  hub.send('AppWaitCount', 4)
  await expect.poll(() => heard.length).toBeGreaterThan(2)
  expect(heard.slice(2)).toMatchObject([{ msg: 4 }])
})
