import { readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import { editions, path } from './folders.ts'

const cmaps = path('node_modules/pdfjs-dist/cmaps/')

/** Files that a page loads by address, unbundled: address and source. */
const files = new Map([
  ...editions.map((edition): [string, string] => [`src/editions/${edition}/config.js`, path(`src/editions/${edition}/config.js`)]),
  ...readdirSync(cmaps).map((name): [string, string] => [`src/editions/manager/cmaps/${name}`, cmaps + name]),
])

/** Settings and character maps stand beside the pages as they are. */
export const plainFiles: Plugin = {
  name: 'plain-files',
  configureServer({ middlewares }) {
    middlewares.use((request, response, next) => {
      const source = files.get(request.url?.slice(1) ?? '')
      if (source) response.end(readFileSync(source))
      else next()
    })
  },
  generateBundle() {
    for (const [fileName, source] of files)
      if (fileName.startsWith(`src/editions/${this.environment.name}/`))
        this.emitFile({ type: 'asset', fileName, source: readFileSync(source) })
  },
}
