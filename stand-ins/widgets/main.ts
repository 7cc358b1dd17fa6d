import '@/look/first-kit.css'
import '@/look/kit.css'
import { type Edition, runtimeConfig } from '@/clients/runtime-config.ts'
import type { RouteEntry } from '@/shell/route-entry.ts'
import { startEdition } from '@/shell/start-edition.ts'
import ShowScreen from './ShowScreen.vue'
import TableScreen from './TableScreen.vue'

// Every widget at phone size, with its inputs and events. Only the development server has this page: /widgets/?edition=manager
const edition = (new URLSearchParams(location.search).get('edition') ?? 'enterprise') as Edition
const configs = import.meta.glob<string>('/src/editions/*/config.js', { query: '?raw', import: 'default', eager: true })
const routes = import.meta.glob<{ routes: RouteEntry[] }>('/src/editions/*/routes.ts')

// A script of its own, as in the page: it sets plain globals.
new Function(configs[`/src/editions/${edition}/config.js`] ?? '')()
Object.assign(runtimeConfig, { edition, access_token: 'token-wang' })

/** On a desk the same page, as large as a phone. */
function showInPhone() {
  const screen = document.createElement('iframe')
  screen.src = location.href
  screen.title = document.title
  screen.style.cssText = 'display: block; width: 375px; height: min(100vh, 760px); margin: 0 auto; border: 0'
  document.body.replaceChildren(screen)
}

if (innerWidth > 500) showInPhone()
else
  startEdition({
    first: [
      { path: '/', component: TableScreen },
      { path: '/show', component: ShowScreen, meta: { index: 1 } },
    ],
    others: () => routes[`/src/editions/${edition}/routes.ts`]?.() ?? Promise.resolve({ routes: [] }),
  })
