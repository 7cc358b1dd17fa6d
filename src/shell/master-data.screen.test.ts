import { afterEach, expect, test, vi } from 'vitest'
import { type HubMessage, SignalDom } from '@/clients/hub'
import { calls, troubles } from '../../stand-ins/answers'
import { closeApp, hostCalls, openApp, sent } from '../../tests/screens/harness'
import { keepMasterData } from './master-data'

afterEach(() => {
  vi.restoreAllMocks()
  closeApp()
})

/** Plays the hub; `say` sends the code of what has changed. */
function hub() {
  let say = (_: HubMessage) => {}
  const connect = vi.spyOn(SignalDom, 'connect').mockResolvedValue(true)
  vi.spyOn(SignalDom, 'on').mockImplementation((_, handler) => void (say = handler))
  return { connect, say: (msg: string | number) => say({ msg }) }
}

const written = () =>
  hostCalls
    .filter(({ name }) => name === 'native_SetInfoToAPP')
    .map(({ data }) => data as { key: string; value: string })
    .map(({ key, value }) => [key, Array.isArray(JSON.parse(value))])

test('the lists that the phone app keeps follow the server', async () => {
  const { connect, say } = hub()
  await openApp('/', { person: 'wang' })
  await keepMasterData()
  expect(connect).toHaveBeenCalledWith('token-wang')
  await expect.poll(written).toEqual([['ERP_CarList', true]])

  for (const code of ['1', 2, '3', '4', '5', '6']) say(code)
  await expect
    .poll(() => written().slice(1).sort())
    .toEqual([
      ['ERP_AllPersonList', true],
      ['ERP_CarTree', true],
      ['ERP_DeptTree', true],
      ['ERP_DriverList', true],
      ['ERP_LineList', true],
      ['ERP_PersonTree', false],
    ])
})

test('a refused or failed call leaves the list that the phone app has', async () => {
  const { say } = hub()
  await openApp('/', { person: 'wang' })
  troubles.push({ name: 'GetCarInfo', kind: 'refused' }, { name: 'LineManage', kind: 'broken' })
  await keepMasterData()
  say('6')
  say('2')
  await expect.poll(written).toEqual([['ERP_CarTree', true]])
  expect([sent('VehicleManager/GetCarInfo').length, sent('LineManage/List').length]).toEqual([1, 1])
})

test('the user may come from the phone app; without one nothing is asked', async () => {
  const { connect } = hub()
  await openApp('/')
  await keepMasterData()
  expect(connect).not.toHaveBeenCalled()
  expect(calls).toEqual([])

  // After a phone was bound the phone app may hold no more than the account.
  await openApp('/', { host: { native_getUserInfo: { user_name: 'wang', access_token: 'token-wang' } } })
  await keepMasterData()
  expect([connect.mock.calls, localStorage.getItem('DSUserInfo')]).toEqual([[], null])

  const user = '{"basic_info":{"i_id":1001,"c_name":"王建国"},"access_token":"token-wang"}'
  await openApp('/', { host: { native_getUserInfo: user } })
  await keepMasterData()
  expect(connect).toHaveBeenCalledWith('token-wang')
  expect(localStorage.getItem('DSUserInfo')).toBe(user)
})
