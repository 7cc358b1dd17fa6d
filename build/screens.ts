import { readFileSync } from 'node:fs'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import pxtorem from 'postcss-pxtorem'
import components from 'unplugin-vue-components/vite'
import { path } from './folders.ts'
import { iconModules } from './icons.ts'

/** The kit's icon font (30 KB) and its characters: the theme draws the signs that the kit uses. */
const withoutIconFont = {
  postcssPlugin: 'without-icon-font',
  AtRule: { 'font-face': (rule: { toString(): string; remove(): void }) => void (rule.toString().includes('vant-icon') && rule.remove()) },
  Rule: (rule: { selector: string; remove(): void }) => void (/^\.van-icon-[\w-]+:before$/.test(rule.selector) && rule.remove()),
}

/** What it takes to compile a screen, for the pages and in the tests. */
export const screens = {
  resolve: {
    alias: [
      { find: '@', replacement: path('src') },
      // The settings name this address; built, it stands beside the phone page.
      { find: /^\/phone\/map\.js/, replacement: path('stand-ins/map/index.ts') },
    ],
  },
  plugins: [iconModules, vue(), components({ dirs: [], dts: false, resolvers: [VantResolver({ importStyle: false })] })],
  css: { postcss: { plugins: [withoutIconFont, pxtorem({ rootValue: 37.5, propList: ['*'], minPixelValue: 2 })] } },
  optimizeDeps: {
    // Named here and not searched for, since a package found later reloads the page, in the midst of a test too.
    noDiscovery: true,
    include: [
      ...['vue', 'vue-router', 'pinia', 'vant', 'vant/es', 'virtua/vue', 'sortablejs', 'dompurify', 'gcoord', '@microsoft/signalr'],
      ...['echarts/core', 'echarts/charts', 'echarts/components', 'echarts/renderers', 'pdfjs-dist/legacy/build/pdf.mjs'],
      ...(readFileSync(path('src/widgets/attachments/for-old-web-views.ts'), 'utf8').match(/core-js[\w./-]+/g) ?? []),
    ],
  },
}
