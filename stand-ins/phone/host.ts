import { reactive, shallowRef } from 'vue'
import { lines } from '../company/lines.ts'
import { phoneData } from '../company/phone-data.ts'
import { closeView, edition, hostStore, keepUser, openView, renewTab, say, signOut, takeOn, user } from './phone.ts'
import { fix, position, renewStations } from './position.ts'
import { screenOfRecord } from './record-screens.ts'
import type { Page, WebView } from './web-view.ts'

/** What the phone answers where a person or the device decides. */
export const choices = reactive({ face: 200, wifi: true, delay: 0 })

/** What the pages asked of the phone, newest first. */
export const log = shallowRef<readonly { id: number; name: string; data: string }[]>([])
let logged = 0

// biome-ignore lint/suspicious/noExplicitAny: each handler knows what its page sends
type Data = any
type Handler = (data: Data, view: WebView) => unknown

const stored = (key: string) => hostStore().getItem(key) ?? ''
const keep = (key: string, value: unknown) => hostStore().setItem(key, typeof value === 'string' ? value : JSON.stringify(value))

/** Screens that the phone knows by the title of an action. */
const ACTIONS: Record<string, string> = { 地图: 'mapMonitoring', 轨迹: 'track-playback', 班次: 'flight-information', 短信: 'sendSMS' }
const AGREEMENTS: Record<string, string> = { 'use-xy-test': 'use-xy-test', 'user-yh-text': 'user-yh-text', 用户协议: 'use-xy-test' }

function openForVehicle(text: string): void {
  if (AGREEMENTS[text]) {
    openView('协议', AGREEMENTS[text])
    return
  }
  const { title, parameter = {}, path = ACTIONS[title] } = JSON.parse(text)
  const { id = '', vehicle_code = '', startTime, endTime, e_id } = parameter
  const query = { vehicle_id: String(id), vehicle_code, ...(startTime && { startTime, endTime }), ...(e_id && { e_id }) }
  if (path) openView(title, path, query)
  else say(`手机打开“${title}” ${vehicle_code}`)
}

/** Screens about one line open with that of the dispatcher. */
const OWN_LINE: Record<string, Record<string, string>> = { 'abnormal-shift': { line_id: String(lines[0]?.id) } }

function openPage(text: string): void {
  const { title, subTitle, path } = JSON.parse(text)
  const name = subTitle || title
  const screen = typeof path === 'object' ? screenOfRecord(path) : { path, query: OWN_LINE[path] ?? {} }
  if (screen?.path) openView(name, screen.path, screen.query)
  else say(`手机打开“${name}”`)
}

interface Remembered {
  account?: string
  password?: string
  remember?: boolean
}
const logins = (key = 'logins'): Remembered[] => JSON.parse(stored(key) || '[]')
function forget(account: unknown): void {
  keep(
    'logins',
    logins().filter((one) => one.account !== account),
  )
}

function remember(text: string): void {
  const login: Remembered = JSON.parse(text)
  forget(login.account)
  if (login.remember !== false) keep('logins', [login, ...logins()])
}

/** A login; from any other screen, a changed record of the one who is signed in. */
function keepLogin(text: string, view: WebView): void {
  const login = view.route.value === '/login'
  keepUser(login ? text : JSON.stringify({ ...JSON.parse(user.value || '{}'), ...JSON.parse(text) }))
  if (edition.value === 'dispatch') rememberServerLogin(JSON.parse(user.value))
  if (login) takeOn()
}

function rememberServerLogin(context: Data): void {
  const key = `logins${context.i_type}`
  const name = context.i_type === '2' ? 'user_text' : 'user_name'
  const others = (logins(key) as Data[]).filter((one) => one[name] !== context[name])
  keep(key, [context, ...others])
}

const handlers: Record<string, Handler> = {
  // The web views
  native_goBack: (_, view) => closeView(view),
  native_pushNextVC: openPage,
  native_pushNextVCOfParameter: openForVehicle,
  native_abnormal_shift: (text) => {
    const { title, path, line_id } = JSON.parse(text)
    openView(title, path, { line_id })
  },

  // Who is signed in
  native_getUserInfo: () => user.value,
  native_getLogin: keepLogin,
  native_saveUserInfo: keepLogin,
  native_getLoginList: (type) => stored(edition.value === 'dispatch' ? `logins${type}` : 'logins') || 'null',
  native_getPassword: remember,
  native_removePassword: (text) => forget(JSON.parse(text).account),
  native_changePasswordAfter: (text) => {
    const { user_name, new_password } = JSON.parse(text)
    for (const key of ['logins', 'logins1', 'logins2'])
      keep(
        key,
        (logins(key) as Data[]).map((one) =>
          [one.account, one.user_name, one.user_text].includes(user_name) ? { ...one, password: new_password } : one,
        ),
      )
  },
  native_saveServer: (text) => keep('servers', text),
  native_getServer: () => stored('servers'),
  native_layout: signOut,
  cancellation_signOut: signOut,
  native_calltokenerr: signOut,
  native_calltokenoverdue: signOut,

  // What the phone keeps for the screens
  native_SetInfoToAPP: ({ key, value }) => keep(`cache.${key}`, value),
  native_GetAPPInfo: (key) => stored(`cache.${key}`),
  native_editCommonUseComplete: () => renewTab('功能列表'),
  native_saveFunctionList: (text) => {
    if (text !== 'native_readFunctionList') return keep('functions', text)
    const { myMenu = [], commonMenu = [] } = JSON.parse(stored('functions') || '{}')
    return [myMenu, commonMenu]
  },
  ...phoneData,
  native_getLineStation: async (wanted) => {
    await renewStations()
    return phoneData.native_getLineStation?.(wanted)
  },
  // Trips are changed at the service, and vehicles with them.
  native_getCarMessage: async (ids) => (await fetch(`/stand-ins/vehicles?${new URLSearchParams({ ids })}`)).text(),

  // The device
  native_GetDeviceTypeName: () => ({ brand: 'Demo', model: 'P1', system_version: '12' }),
  app_version: () => '1.0.0',
  native_getGPS: () => fix(),
  native_authLocation: () => (position.signal === 'weak' ? '信号弱' : ''),
  faceVerification: () => String(choices.face),
  getStateJS: () => (choices.wifi ? '1' : '0'),
  setStatusBar: (data) => (data === 'hidden' ? String(document.querySelector('.phone-screen')?.clientHeight ?? 0) : ''),

  // What the phone only does, or only hears of
  native_callSidebar: () => say('手机打开侧边菜单'),
  native_linkToPhone: (number) => say(`手机拨打 ${number}`),
  native_clockInComplete: () => {},
  native_Warranty: () => {},
}

/** Puts the phone app's bridge on a page. Calls are answered one after the other, as they came. */
export function connect(page: Page, view: WebView): void {
  page.hostBridge = {
    callHandler(name, data, answer) {
      const text = typeof data === 'string' ? data : JSON.stringify(data ?? '')
      log.value = [{ id: ++logged, name, data: text }, ...log.value].slice(0, 60)
      setTimeout(async () => {
        const value = await handlers[name]?.(data ?? '', view)
        if (!handlers[name]) say(`手机没有 ${name}`)
        else if (answer && value !== undefined) answer(typeof value === 'string' ? value : JSON.stringify(value))
        else if (name === 'native_getGPS') view.tell('js_getGPS', fix())
      }, choices.delay)
    },
    registerHandler: (name, handler) => void view.handlers.set(name, handler),
  }
}
