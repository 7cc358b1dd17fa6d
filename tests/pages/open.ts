import { type Browser, type BrowserContext, chromium, devices, type FrameLocator, type Page } from 'playwright'
import { afterAll, inject } from 'vitest'
import type { Edition } from '@/clients/runtime-config'
import { people } from '../../stand-ins/company/people'
import { dispatchContext } from '../../stand-ins/dispatch/account'
import { loginContext } from '../../stand-ins/erp/account'
import { chromiumLaunch } from '../chromium'

const pages: Record<Edition, string> = { enterprise: '', manager: 'Manager-H5/', dispatch: 'Driver-H5/' }
const appNames: Record<Edition, string> = { enterprise: '企业版', manager: '经理版', dispatch: '调度版' }
/** On a loaded machine a page may take this long to come. */
const LOADED = 90_000
let started: Promise<Browser> | undefined
afterAll(async () => (await started)?.close())

/** The one browser of a test file. */
export const browser = (): Promise<Browser> => (started ??= chromium.launch(chromiumLaunch()))

export const addressOf = (edition: Edition): string => inject('site') + pages[edition]

/** Web views on which this person has signed in, without the phone page around them. */
export async function signedIn(edition: Edition, account: string): Promise<BrowserContext> {
  // Nobody looks at the pages: fine pixels would only take time.
  const context = await (await browser()).newContext({ ...devices['Pixel 5'], deviceScaleFactor: 1, locale: 'zh-CN' })
  context.setDefaultTimeout(LOADED)
  const person = people.find((one) => one.account === account)
  if (!person) throw new Error(`Nobody is called ${account}`)
  await context.addInitScript(
    (info) => {
      localStorage.setItem('DSUserInfo', info)
      sessionStorage.setItem('login_userInfo', JSON.stringify(JSON.parse(info).access_token ?? ''))
      window.hostBridge = {
        callHandler: (name, _data, answer) => void setTimeout(() => answer?.(name === 'native_getUserInfo' ? info : '')),
        registerHandler() {},
      }
    },
    JSON.stringify(edition === 'dispatch' ? dispatchContext(person, inject('site')) : loginContext(person)),
  )
  return context
}

/** The phone page as `npm start` shows it, with this person signed in, or nobody. `screen()` is the web view on top. */
export async function takePhone(edition: Edition, name?: string): Promise<{ phone: Page; screen: () => FrameLocator }> {
  const phone = await (await browser()).newPage({ viewport: { width: 1280, height: 900 }, locale: 'zh-CN' })
  phone.setDefaultTimeout(LOADED)
  await phone.goto(`${inject('site')}phone/`)
  // A new phone starts with the enterprise edition.
  if (edition !== 'enterprise') await phone.getByRole('button', { name: appNames[edition] }).click()
  if (name) await phone.getByRole('button', { name }).click()
  return { phone, screen: () => phone.locator('iframe').last().contentFrame() }
}
