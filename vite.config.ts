import { existsSync, readdirSync, readFileSync, renameSync, rmSync } from 'node:fs'
import { extname, posix, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import pxtorem from 'postcss-pxtorem'
import components from 'unplugin-vue-components/vite'
import { defineConfig, type EnvironmentOptions, type Plugin } from 'vite'
import { standinServices } from './stand-ins/vitePlugin.ts'

const path = (name: string) => fileURLToPath(new URL(name, import.meta.url))
/** Each edition and where its page stands, in the build as in development. */
const home = { enterprise: '', manager: 'Manager-H5/', dispatch: 'Driver-H5/' }
const editions = Object.keys(home) as (keyof typeof home)[]

/** The kit's icon font (30 KB) and its characters: the theme draws the signs that the kit uses. */
const withoutIconFont = {
  postcssPlugin: 'without-icon-font',
  AtRule: { 'font-face': (rule: { toString(): string; remove(): void }) => void (rule.toString().includes('vant-icon') && rule.remove()) },
  Rule: (rule: { selector: string; remove(): void }) => void (/^\.van-icon-[\w-]+:before$/.test(rule.selector) && rule.remove()),
}

/** What the login shows, so that the first screen needn't fetch all icons. */
const firstIcons = ['cross', 'eye', 'eye-off', 'lock', 'person', 'server', 'swap', 'user']

/** Icons as modules, by file name: a request for each would slow every page in development. */
const iconModules: Plugin = {
  name: 'icons',
  resolveId: (id) => (/^virtual:(first-)?icons$/.test(id) ? `\0${id}` : undefined),
  load(id) {
    if (!/^\0virtual:(first-)?icons$/.test(id)) return undefined
    const folder = path('src/look/icons/')
    const names = id.includes('first') ? firstIcons : readdirSync(folder).map((file) => file.replace('.svg', ''))
    return `export default ${JSON.stringify(Object.fromEntries(names.map((name) => [name, readFileSync(`${folder}${name}.svg`, 'utf8')])))}`
  },
}

/** What screens import. Named here and not searched for, since a package found later reloads the page, in the midst of a test too. */
export const packages = [
  ...['vue', 'vue-router', 'pinia', 'vant', 'vant/es', 'virtua/vue', 'sortablejs', 'dompurify', 'gcoord', '@microsoft/signalr'],
  ...['echarts/core', 'echarts/charts', 'echarts/components', 'echarts/renderers', 'pdfjs-dist/legacy/build/pdf.mjs'],
  ...(readFileSync(path('src/widgets/attachments/for-old-web-views.ts'), 'utf8').match(/core-js[\w./-]+/g) ?? []),
]

/** What it takes to compile a screen, here and in the tests. */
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
}

const cmaps = path('node_modules/pdfjs-dist/cmaps/')
/** Files that a page loads by address, unbundled: address below `editions/` or `dist/` and source. */
const plainFiles = new Map([
  ...editions.map((edition): [string, string] => [`src/editions/${edition}/config.js`, path(`src/editions/${edition}/config.js`)]),
  ...readdirSync(cmaps).map((name): [string, string] => [`src/editions/manager/cmaps/${name}`, cmaps + name]),
])

const builtPhone = path('node_modules/.phone/')
const types: Record<string, string> = { html: 'text/html', js: 'text/javascript', css: 'text/css', svg: 'image/svg+xml' }

const shipPlainFiles: Plugin = {
  name: 'ship-plain-files',
  configureServer(server) {
    const { printUrls } = server
    server.printUrls = () => {
      printUrls()
      for (const address of server.resolvedUrls?.local ?? []) console.log(`  ➜  Phone:   ${address}phone/`)
    }
    server.middlewares.use((request, response, next) => {
      request.url = request.url?.replace(/^\/(phone|widgets)\/(?=$|\?)/, '/stand-ins/$1/index.html')
      // The pages stand where they will stand on the server: '/', '/Manager-H5/', '/Driver-H5/'.
      for (const edition of editions)
        request.url = request.url?.replace(
          new RegExp(`^/${home[edition]}(index\\.html|config\\.js|cmaps/[\\w.-]+)?(?=$|\\?)`),
          (_, file) => `/src/editions/${edition}/${file ?? 'index.html'}`,
        )
      const source = plainFiles.get(request.url?.slice(1) ?? '')
      if (source) response.end(readFileSync(source))
      else next()
    })
  },
  /** The phone page is no part of what is shipped, so it stands beside `dist`. */
  configurePreviewServer({ middlewares }) {
    middlewares.use('/phone/', (request, response, next) => {
      const name = request.url?.replace(/^\/|\?.*/g, '') || 'index.html'
      const file = resolve(builtPhone, 'stand-ins/phone', name)
      if (!file.startsWith(builtPhone) || !existsSync(file)) return next()
      response.setHeader('Content-Type', types[extname(file).slice(1)] ?? '')
      response.end(readFileSync(file))
    })
  },
  generateBundle() {
    for (const [fileName, source] of plainFiles)
      if (fileName.startsWith(`src/editions/${this.environment.name}/`))
        this.emitFile({ type: 'asset', fileName, source: readFileSync(source) })
  },
}

/** Routes name the screens of all editions. The bundler writes those that an edition leaves out too, though nothing leads there. */
const dropStrayFiles: Plugin = {
  name: 'drop-stray-files',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const byName = new Map(Object.values(bundle).map((file) => [posix.basename(file.fileName), file]))
      const needed = new Set(
        Object.values(bundle).filter((file) => !file.fileName.includes('/assets/') || (file.type === 'chunk' && file.isEntry)),
      )
      for (const file of needed)
        for (const name of String(file.type === 'chunk' ? file.code : file.source).match(/[\w.-]+\.\w+/g) ?? []) {
          const named = byName.get(name)
          if (named) needed.add(named)
        }
      for (const file of byName.values()) if (!needed.has(file)) delete bundle[file.fileName]
    },
  },
}

const environment = (edition: string): EnvironmentOptions => ({
  consumer: 'client',
  build: { assetsDir: `src/editions/${edition}/assets`, rolldownOptions: { input: path(`src/editions/${edition}/index.html`) } },
})

/** One for each folder that is built; in development one serves all pages. */
const outputs: Record<string, EnvironmentOptions> = {
  ...Object.fromEntries(editions.map((edition) => [edition, environment(edition)])),
  phone: {
    consumer: 'client',
    build: {
      outDir: builtPhone,
      emptyOutDir: true,
      assetsDir: 'stand-ins/phone/assets',
      rolldownOptions: {
        input: { phone: path('stand-ins/phone/index.html'), map: path('stand-ins/map/index.ts') },
        preserveEntrySignatures: 'exports-only',
        output: { entryFileNames: ({ name }) => `stand-ins/phone/${name === 'map' ? 'map' : 'assets/[name]-[hash]'}.js` },
      },
    },
  },
}

export default defineConfig(({ command }) => ({
  root: path('.'),
  base: './',
  appType: 'mpa',
  define: { __VUE_OPTIONS_API__: 'false' },
  ...screens,
  plugins: [screens.plugins, shipPlainFiles, dropStrayFiles, standinServices()],
  optimizeDeps: { noDiscovery: true, include: packages },
  worker: { format: 'iife' },
  build: { outDir: path('dist'), emptyOutDir: false, target: 'chrome64', modulePreload: { polyfill: false }, chunkSizeWarningLimit: 1500 },
  experimental: {
    // Keeps each edition's folder self-contained: it can be copied anywhere, under any name.
    renderBuiltUrl: (file, { hostId, hostType }) =>
      hostType === 'html' ? posix.relative(posix.dirname(hostId), file) : { relative: true },
  },
  environments: command === 'build' ? outputs : {},
  builder: {
    async buildApp(builder) {
      rmSync(path('dist'), { recursive: true, force: true })
      for (const environment of Object.values(builder.environments)) if (environment.name in outputs) await builder.build(environment)
      const built = path('dist/src/editions/')
      renameSync(`${built}manager`, path('dist/Manager-H5'))
      renameSync(`${built}dispatch`, path('dist/Driver-H5'))
      for (const name of readdirSync(`${built}enterprise`)) renameSync(`${built}enterprise/${name}`, path(`dist/${name}`))
      rmSync(path('dist/src'), { recursive: true })
    },
  },
}))
