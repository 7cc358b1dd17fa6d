import { readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import { editions, path } from './folders.ts'

const reader = path('node_modules/pdfjs-dist/')
/** The PDF reader fetches character maps, and what decodes scanned pages; scripts that do the same are for browsers without WebAssembly. */
const readerParts = ['cmaps', 'wasm'].flatMap((folder) =>
  readdirSync(reader + folder).flatMap((name) => (name.endsWith('.js') ? [] : `${folder}/${name}`)),
)

const editor = path('node_modules/hugerte/')
/** The editor of the announcements fetches its parts by their place beside it. */
const editorParts = [
  ...['hugerte.min.js', 'icons/default/icons.min.js', 'themes/silver/theme.min.js', 'models/dom/model.min.js'],
  ...['skins/ui/oxide/skin.min.css', 'skins/ui/oxide/content.min.css', 'skins/content/default/content.min.css'],
  ...['image', 'fullscreen', 'pagebreak', 'preview', 'quickbars', 'searchreplace', 'table', 'wordcount'].map(
    (plugin) => `plugins/${plugin}/plugin.min.js`,
  ),
]

/** Files that a page loads by address, unbundled: address and source. */
const files = new Map([
  ...editions.map((edition): [string, string] => [`src/editions/${edition}/config.js`, path(`src/editions/${edition}/config.js`)]),
  ...readerParts.map((name): [string, string] => [`src/editions/manager/${name}`, reader + name]),
  ...editorParts.map((name): [string, string] => [`src/editions/enterprise/hugerte/${name}`, editor + name]),
])

/** Settings, character maps and the editor stand beside the pages as they are. */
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
