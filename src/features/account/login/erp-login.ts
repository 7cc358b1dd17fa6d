import type { ErpLoginContext } from '@/clients/erp/auth'
import { callHandler } from '@/clients/host'
import { byEdition, runtimeConfig } from '@/clients/runtime-config'
import { keepText } from '@/clients/settings'
import { takeToken } from '@/shell/host-parameters'
import { forgetLastUser } from '@/shell/last-user'
import { forgetRights, loadRights } from '@/shell/power'

/** What the phone says of itself: `DeviceModel`. */
export interface DeviceModel {
  brand?: string
  model?: string
  system_version?: string
}

/** A login that the phone keeps. `ErpRequest` adds `server_id` when the login is sent. */
export interface RememberedLogin {
  account: string
  password: string
  version?: string
  server_id?: string
  remember?: boolean
}

/** How the two editions with an ERP login differ. */
const ERP_LOGIN = {
  enterprise: {
    /** The user must accept the agreements; in the other edition signing in does it. */
    asksConsent: true,
    /** The phone's model goes out with the login, and the menu comes back for the rights. */
    tellsDevice: true,
    keepsRights: true,
    removesRemembered: true,
    agreements: [
      { text: '《隐私协议》', page: 'use-xy-test' },
      { text: '《服务协议》', page: 'user-yh-text' },
    ],
  },
  manager: {
    asksConsent: false,
    tellsDevice: false,
    keepsRights: false,
    removesRemembered: false,
    agreements: [{ text: '《服务协议及隐私协议》', page: '用户协议' }],
  },
}
export const erpLogin = () => byEdition(ERP_LOGIN)

export const deviceText = ({ brand, model, system_version }: DeviceModel): string =>
  ['型号', brand, model, '系统版本', system_version].join('')

/** The service writes "code:reason:…"; the enterprise edition shows the reason alone. */
export function refusalText(describle: string): string {
  return erpLogin().keepsRights ? (describle.split(':')[1] ?? describle) : describle
}

/** A full store takes nothing new: then it names nobody, and not the user before. */
function keepAnew(key: string, text: string, store = localStorage): void {
  store.removeItem(key)
  keepText(key, text, store)
}

/** Keeps the login on the device and tells the phone, which then takes the user on. */
export function keepLogin(context: ErpLoginContext, login: RememberedLogin, remember: boolean): void {
  const { keepsRights } = erpLogin()
  const text = JSON.stringify(context)
  forgetLastUser()
  keepAnew('login_userInfo', JSON.stringify(context.access_token), sessionStorage)
  takeToken(context.access_token)
  if (keepsRights) {
    keepAnew('i_id', JSON.stringify(context.basic_info.i_id), sessionStorage)
    forgetRights()
  }
  if (context.driver_id) {
    // Each edition has its own form of this key; whoever reads it takes both.
    keepAnew('dd_driver_id', keepsRights ? JSON.stringify(context.driver_id) : String(context.driver_id))
    if (keepsRights) keepAnew('is_driver', JSON.stringify(context.is_driver))
  }
  callHandler('native_getLogin', text)
  const { account, password, server_id } = login
  callHandler('native_getPassword', JSON.stringify(keepsRights ? { ...login, remember } : { account, password, server_id }))
  keepAnew('DSUserInfo', text)
  runtimeConfig.DriverServer.head.driver_id = context.driver_id ?? ''
  if (keepsRights) void loadRights()
}
