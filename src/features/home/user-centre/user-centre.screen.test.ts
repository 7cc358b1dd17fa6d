import { afterEach, expect, test } from 'vitest'
import { keepMasterData } from '@/shell/master-data'
import { closeApp, hostCalls, openApp, screenText, sees, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

test('signing out leaves nothing of the user on the device', async () => {
  await openApp('/user-center', { person: 'wang' })
  await sees('综合办公室')
  expect(screenText()).not.toContain('在线学习')
  // A hasty user taps twice.
  await tap('隐私协议')
  await tap('隐私协议')
  expect(hostCalls.filter(({ name }) => name === 'native_pushNextVCOfParameter')).toHaveLength(1)
  sessionStorage.setItem('i_id', '1001')
  await tap('退出')
  expect(hostCalls.at(-1)?.name).toBe('native_layout')
  // On a slow network what the page does after its start comes only now; the phone app still names the user.
  await keepMasterData()
  expect([localStorage.length, sessionStorage.length]).toEqual([0, 0])
})

test('the manager edition forgets the login and keeps settings', async () => {
  await openApp('/user-center', { edition: 'manager', person: 'chen' })
  localStorage.setItem('DSMapSetting', '[]')
  // What the next page would go on with.
  sessionStorage.setItem('held-shared', '{}')
  await tap('退出')
  expect([localStorage.getItem('DSUserInfo'), localStorage.getItem('DSMapSetting'), sessionStorage.length]).toEqual([null, '[]', 0])
})
