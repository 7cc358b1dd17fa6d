import { expect, test } from 'vitest'
import type { MenuNode } from '@/clients/erp/types'
import { permissionMap } from '@/shell/permission-map'
import { dispatchContext, ownServer, serverNamed } from './dispatch-servers'
import { deviceText } from './erp-login'

const node = (code: string, key?: string, children?: MenuNode[]): MenuNode => ({
  code,
  name: code,
  funcs: key ? [{ key }] : null,
  children,
})

test.each<[string, MenuNode[], string[]]>([
  ['a node with functions', [node('1', 'add')], ['1']],
  ['a child, though its parent has no functions', [node('1', '', [node('2', 'add')])], ['2']],
  ['nothing beneath a node without a code', [node('', 'add', [node('2', 'add')])], []],
])('rights hold %s', (_, menu, codes) => {
  expect(Object.keys(permissionMap(menu))).toEqual(codes)
})

test('of two menu nodes with one code the later one holds', () => {
  const later = node('1', 'del')
  expect(permissionMap([node('1', 'add'), later])['1']).toBe(later)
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
