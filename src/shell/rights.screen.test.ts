import { afterEach, expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { AccidentApi } from '@/clients/erp/accident'
import { closeApp, hostCalls, openApp, screenText, sees, sent, tap } from '../../tests/screens/harness'
import { openScreen } from './navigation'
import { $isPowerShow } from './power'

afterEach(closeApp)

const buttons = defineComponent(
  () => () =>
    h(
      'main',
      ['add', 'del'].map((key) => `${key}: ${$isPowerShow(key) ? 'yes' : 'no'} `),
    ),
)
const routes = [
  { path: '/accidents', component: buttons, meta: { code: '13010070' } },
  { path: '/open', component: buttons },
]
const rights = { 13010070: { code: '13010070', funcs: [{ key: 'add' }] }, 13010080: { code: '13010080', funcs: null } }

test('buttons appear when the phone app has told the rights', async () => {
  await openApp('/accidents', { routes, host: { native_GetAPPInfo: rights } })
  await sees('add: yes del: no')
  expect(hostCalls.filter(({ name }) => name === 'native_GetAPPInfo')).toHaveLength(1)

  await openApp('/accidents', { routes })
  await sees('add: no del: no')

  await openApp('/open', { routes, host: { native_GetAPPInfo: rights } })
  await sees('add: no del: no')
})

test('where neither page nor phone app knows the rights, the service is asked', async () => {
  await openApp('/accidents', { routes, person: 'wang', troubles: [{ name: 'SysMenu/GetMenuRecords', kind: 'broken', times: 1 }] })
  await expect.poll(() => sent('SysMenu/GetMenuRecords').length).toBe(1)
  await openScreen('/open')
  await openScreen('/accidents')
  await sees('add: yes del: yes')
})

test('two calls refused at once ask the manager once to sign in again', async () => {
  await openApp('/open', { routes, edition: 'manager' })
  const call = () => AccidentApi['LineManage/List']({ name: '', page_index: 1, page_size: 1 }).catch(() => {})
  await Promise.all([call(), call()])
  await sees('登录失效请重新登录。')
  expect(screenText().match(/登录失效/g)).toHaveLength(1)
  await tap('确认')
  await expect.poll(() => hostCalls.filter(({ name }) => name === 'native_calltokenerr')).toHaveLength(1)
})
