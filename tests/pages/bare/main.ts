import { createPinia } from 'pinia'
import { createApp, h } from 'vue'
import { createRouter, createWebHashHistory, RouterView } from 'vue-router'

const routes = [{ path: '/', component: { render: () => h('main', '公交') } }]
createApp(RouterView)
  .use(createPinia())
  .use(createRouter({ history: createWebHashHistory(), routes }))
  .mount('#app')
