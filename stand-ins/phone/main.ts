import '@/look/theme.css'
import '@/look/first-shapes.css'
import '@/look/shapes.css'
import './phone.css'
import { createApp } from 'vue'
import { SvgIcon } from '@/look/SvgIcon.ts'
import { connect } from './host.ts'
import PhonePage from './PhonePage.vue'
import { pageStore, startApp, views } from './phone.ts'
import type { Page } from './web-view.ts'

declare global {
  interface Window {
    /** Each page in a web view calls this before anything else in it runs. */
    prepareWebView?: (page: Page) => void
  }
}

window.prepareWebView = (page) => {
  const view = views.value.find(({ id }) => `view${id}` === page.frameElement?.id)
  if (!view) return
  Object.defineProperty(page, 'sessionStorage', { value: view.session })
  Object.defineProperty(page, 'localStorage', { value: pageStore() })
  view.ownHistory(page)
  connect(page, view)
  page.addEventListener('load', () => view.watchRoute(page))
}

// As on a phone of this width, so that the shapes keep their measures.
document.documentElement.style.fontSize = '37.5px'
startApp()
createApp(PhonePage).component('SvgIcon', SvgIcon).mount('#phone')
