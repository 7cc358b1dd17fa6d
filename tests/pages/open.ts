import { type Browser, type BrowserContext, chromium, devices } from 'playwright'
import { afterAll, inject } from 'vitest'
import type { Edition } from '@/clients/runtime-config'
import { people } from '../../stand-ins/company/people'
import { loginContext } from '../../stand-ins/erp/account'

const pages: Record<Edition, string> = { enterprise: '', manager: 'Manager-H5/', dispatch: 'Driver-H5/' }
let browser: Promise<Browser> | undefined
afterAll(async () => (await browser)?.close())

export const addressOf = (edition: Edition): string => inject('site') + pages[edition]

/** A phone on which this person has signed in. */
export async function signedIn(account: string): Promise<BrowserContext> {
  browser ??= chromium.connect(inject('browser'))
  const context = await (await browser).newContext({ ...devices['Pixel 5'], locale: 'zh-CN' })
  const person = people.find((one) => one.account === account)
  if (!person) throw new Error(`Nobody is called ${account}`)
  await context.addInitScript(
    (info) => {
      localStorage.setItem('DSUserInfo', info)
      sessionStorage.setItem('login_userInfo', JSON.stringify(JSON.parse(info).access_token))
      window.hostBridge = {
        callHandler: (name, _data, answer) => void setTimeout(() => answer?.(name === 'native_getUserInfo' ? info : '')),
        registerHandler() {},
      }
    },
    JSON.stringify({ user_id: person.id, ...loginContext(person) }),
  )
  return context
}
