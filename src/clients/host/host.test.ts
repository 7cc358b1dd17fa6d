import { beforeEach, expect, test, vi } from 'vitest'
import type { HostBridge } from './bridge'

const log: unknown[] = []
const handlers = new Map<string, Parameters<HostBridge['registerHandler']>[1]>()
const bridge: HostBridge = {
  callHandler(name, data, answer) {
    log.push([name, data])
    answer?.(name === 'native_getAllLine' ? '[{"ID":1,"Name":"1路"}]' : '')
  },
  registerHandler: (name, handler) => void handlers.set(name, handler),
}

beforeEach(() => {
  log.length = 0
  vi.resetModules()
  vi.stubGlobal('window', {})
  vi.stubGlobal('document', new EventTarget())
})

function arrive(): void {
  window.hostBridge = bridge
  document.dispatchEvent(new Event('hostBridgeReady'))
}

test('what is said before the phone app is there follows in its order', async () => {
  const { callHandler, closeWebView, readHost } = await import('.')
  const lines = readHost('native_getAllLine', [])
  callHandler('native_SetInfoToAPP', { key: 'ERP_CarList', value: '[]' })
  closeWebView()
  expect(log).toEqual([])
  arrive()
  expect(log).toEqual([
    ['native_getAllLine', ''],
    ['native_SetInfoToAPP', { key: 'ERP_CarList', value: '[]' }],
    ['native_goBack', 'native_goBack'],
  ])
  expect(await lines).toEqual([{ ID: 1, Name: '1路' }])
  expect(await readHost('native_getCarMessage', [], '1,2')).toEqual([])
})

test('the screen that registered last has the back key, and the phone app its answer first', async () => {
  const { registerHandler } = await import('.')
  registerHandler('clickBack', 'first', () => log.push('first runs'))
  arrive()
  registerHandler('clickBack', 'second', (data) => log.push(`second runs with ${data}`))
  handlers.get('clickBack')?.('key', (text) => log.push(`answer ${text}`))
  expect(log).toEqual(['answer second', 'second runs with key'])
})
