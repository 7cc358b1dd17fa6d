import { expect, test } from 'vitest'
import { dispatchContext, ownServer, serverNamed } from './dispatch-servers'
import { deviceText } from './erp-login'
import { type MenuNode, permissionMap } from './permission-map'

const funcs = [{ key: 'add' }]

test.each<[string, MenuNode[], string[]]>([
  ['a node with functions', [{ code: '1', funcs }], ['1']],
  ['a child, though its parent has no functions', [{ code: '1', children: [{ code: '2', funcs }] }], ['2']],
  ['nothing beneath a node without a code', [{ code: '', funcs, children: [{ code: '2', funcs }] }], []],
])('rights hold %s', (_, menu, codes) => {
  expect(Object.keys(permissionMap(menu))).toEqual(codes)
})

test('of two menu nodes with one code the later one holds', () => {
  const later = { code: '1', funcs: [{ key: 'del' }] }
  expect(permissionMap([{ code: '1', funcs }, later])['1']).toBe(later)
})

test.each([
  [{ brand: '甲', model: 'A1', system_version: '12' }, '型号甲A1系统版本12'],
  [{ model: 'A1', system_version: '12' }, '型号A1系统版本12'],
])('the phone says %j', (device, text) => expect(deviceText(device)).toBe(text))

test('a driver speaks with the user id of the server', () => {
  const server = { _server_id: '3', _server_name: '城东', _http_address_new: 'http://a/service.aspx', _user_id: '77' }
  const user = { user_id: 10000004, user_name: '刘洋' }
  expect(dispatchContext(user, server, '2', 'liu')).toMatchObject({ driver_id: 10000004, user_id: '77', user_text: 'liu', server_id: '3' })
  expect(dispatchContext(user, server, '1', 'liu')).toMatchObject({ user_id: 10000004, server_name: '城东' })
  expect(dispatchContext(user, server, '1', 'liu')).not.toHaveProperty('driver_id')
})

test('a server is found by its name, the last of several', () => {
  const servers = [
    { _server_name: '城东', _server_id: '1' },
    { _server_name: '城东', _server_id: '2' },
  ]
  expect(serverNamed(servers, '城东')?._server_id).toBe('2')
  expect(ownServer({ server_name: '城东' })).toBeUndefined()
})
