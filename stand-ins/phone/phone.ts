import { shallowRef } from 'vue'
import type { Edition } from '@/clients/runtime-config.ts'
import { permissionMap } from '@/shell/permission-map.ts'
import { menuOf } from '../company/menu.ts'
import type { Person } from '../company/people.ts'
import { lineRecords, personRecords, vehicleRecords } from '../company/records.ts'
import { departmentTree, erpVehicleTree, organisation } from '../company/trees.ts'
import { dispatchContext } from '../dispatch/account.ts'
import { loginContext } from '../erp/account.ts'
import { partOf } from './storage.ts'
import { WebView } from './web-view.ts'

/** Each edition is an app of its own on the phone, and stores apart from the others. */
export const pages: Record<Edition, { name: string; address: string }> = {
  enterprise: { name: '企业版', address: '../' },
  manager: { name: '经理版', address: '../Manager-H5/' },
  dispatch: { name: '调度版', address: '../Driver-H5/' },
}

export const edition = shallowRef<Edition>('enterprise')
export const views = shallowRef<readonly WebView[]>([])
/** The login context that the phone holds, as text; '' when nobody has signed in. */
export const user = shallowRef('')
/** What the phone says it would do now. */
export const notice = shallowRef('')

/** What the application keeps on the phone, and what the phone app itself keeps. */
export const pageStore = (): Storage => partOf(localStorage, `phone.${edition.value}.page.`)
export const hostStore = (): Storage => partOf(localStorage, `phone.${edition.value}.host.`)

let fading = 0
export function say(text: string): void {
  notice.value = text
  clearTimeout(fading)
  fading = window.setTimeout(() => void (notice.value = ''), 8000)
}

export const top = (): WebView | undefined => views.value.at(-1)
export const personName = (): string => {
  const context = user.value ? JSON.parse(user.value) : {}
  return context.basic_info?.user_name ?? context.user_text ?? context.user_name ?? ''
}

/** What the phone app adds to every address. */
function hostParameters(): Record<string, string> {
  if (!user.value) return {}
  const { basic_info, user_id, server_id, http_address, access_token, driver_id } = JSON.parse(user.value)
  const all = {
    user_id: basic_info?.i_id ?? user_id,
    server_id: server_id ?? 1,
    http_address: http_address ?? `${location.origin}/service.aspx`,
    access_token,
    driver_id,
  }
  return Object.fromEntries(Object.entries(all).flatMap(([key, value]) => (value ? [[key, String(value)]] : [])))
}

/** Opens a screen of the application in a web view of its own, over the others. */
export function openView(title: string, path: string, query: Record<string, string> = {}): void {
  const address = `${pages[edition.value].address}#/${path.replace(/^\//, '')}`
  const parameters = new URLSearchParams({ ...query, ...hostParameters() })
  notice.value = ''
  views.value = [...views.value, new WebView(title, `${address}${address.includes('?') ? '&' : '?'}${parameters}`)]
}

/** The phone app's own ways to its main screens: each stands right over the home screen. */
export const tabs: Record<Edition, [title: string, path?: string][]> = {
  enterprise: [['首页'], ['功能列表', 'menu'], ['我的', 'user-center']],
  manager: [['首页'], ['功能列表', 'menu'], ['我的', 'user-center']],
  dispatch: [['首页'], ['功能列表', 'menu']],
}
/** Where the home screen stands: at the bottom, or for a while over the login page that led to it. */
const home = () => views.value.findIndex(({ title }) => title === '首页')

export function openTab(title: string, path?: string): void {
  views.value = views.value.slice(0, home() + 1)
  if (path) openView(title, path)
  else top()?.back(Number.POSITIVE_INFINITY)
}

/** Shows a main screen anew, under the others. */
export function renewTab(tab: string): void {
  views.value = views.value.map((view) => (view.title === tab ? new WebView(tab, view.address) : view))
}

export function closeView(view = top()): void {
  if (view && views.value.indexOf(view) > Math.max(home(), 0)) views.value = views.value.filter((one) => one !== view)
  else say('已经是最底层的页面')
}

export function pressBack(): void {
  const view = top()
  // The function list leaves the key to the phone.
  if (tabs[edition.value].some(([title, path]) => path && title === view?.title)) openTab('首页')
  else if (view?.missing.value ? !view.back() : !view?.tell('clickBack')) closeView(view)
}

/** Starts the app of an edition, as whoever signed in there last; none: the app that was open last. */
export function startApp(chosen = (localStorage.getItem('phone.edition') as Edition | null) ?? 'enterprise'): void {
  edition.value = chosen
  localStorage.setItem('phone.edition', chosen)
  user.value = hostStore().getItem('user') ?? ''
  views.value = []
  if (user.value) openView('首页', 'home')
  else openView('登录', 'login')
}

export function keepUser(text: string): void {
  user.value = text
  hostStore().setItem('user', text)
}

/** After a login the home screen comes. The login page lives on a little: it is still fetching the menu. */
export function takeOn(): void {
  const old = views.value
  openView('首页', 'home')
  setTimeout(() => void (views.value = views.value.filter((view) => !old.includes(view))), 3000)
}

export function signOut(): void {
  keepUser('')
  // The person's own menus go too; the company's lists stay.
  for (const key of ['cache.setMenuList', 'cache.setsidebarMain', 'functions']) hostStore().removeItem(key)
  startApp(edition.value)
}

/** What the phone keeps for the screens after some days of use. */
function fillCache(person: Person): void {
  const menu = menuOf(person, edition.value === 'manager' ? 'manager' : undefined)
  const cache = {
    setMenuList: menu,
    setsidebarMain: permissionMap(menu),
    ERP_CarTree: [erpVehicleTree()],
    ERP_PersonTree: departmentTree(true)[0],
    ERP_DeptTree: organisation(),
    ERP_DriverList: personRecords(true),
    ERP_AllPersonList: personRecords(),
    ERP_LineList: lineRecords(),
    ERP_CarList: vehicleRecords(),
  }
  for (const [key, value] of Object.entries(cache)) hostStore().setItem(`cache.${key}`, JSON.stringify(value))
}

export const emptyCache = (): void => partOf(localStorage, `phone.${edition.value}.host.cache.`).clear()

/** Signs a person in at once and leaves on the phone what the login screen would. */
export function signIn(person: Person): void {
  const store = pageStore()
  store.clear()
  keepUser(JSON.stringify(edition.value === 'dispatch' ? dispatchContext(person, location.origin) : loginContext(person)))
  store.setItem('DSUserInfo', user.value)
  if (person.driverId) {
    store.setItem('dd_driver_id', String(person.driverId))
    store.setItem('is_driver', '1')
  }
  fillCache(person)
  startApp(edition.value)
}
