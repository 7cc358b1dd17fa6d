import { existsSync, readFileSync } from 'node:fs'
import { extname, resolve } from 'node:path'
import type { Plugin } from 'vite'
import { builtPhone, editions, home } from './folders.ts'

const types: Record<string, string> = { html: 'text/html', js: 'text/javascript', css: 'text/css', svg: 'image/svg+xml' }

/** In development the pages stand where they will stand on the server: '/', '/Manager-H5/', '/Driver-H5/', and beside them '/phone/'. */
export const addresses: Plugin = {
  name: 'addresses',
  configureServer(server) {
    const { printUrls } = server
    server.printUrls = () => {
      for (const address of server.resolvedUrls?.local ?? []) console.log(`  ➜  Phone:   ${address}phone/`)
      printUrls()
    }
    server.middlewares.use((request, _, next) => {
      request.url = request.url?.replace(/^\/(phone|widgets)\/(?=$|\?)/, '/stand-ins/$1/index.html')
      for (const edition of editions)
        request.url = request.url?.replace(
          new RegExp(`^/${home[edition]}(index\\.html|config\\.js|(?:cmaps|wasm|hugerte)/[\\w./-]+)?(?=$|\\?)`),
          (_, file) => `/src/editions/${edition}/${file ?? 'index.html'}`,
        )
      next()
    })
  },
  configurePreviewServer({ middlewares }) {
    middlewares.use('/phone/', (request, response, next) => {
      const name = request.url?.replace(/^\/|\?.*/g, '') || 'index.html'
      const file = resolve(builtPhone, 'stand-ins/phone', name)
      if (!file.startsWith(builtPhone) || !existsSync(file)) return next()
      response.setHeader('Content-Type', types[extname(file).slice(1)] ?? '')
      response.end(readFileSync(file))
    })
  },
}
