import { readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import { path } from './folders.ts'

/** What the login shows, so that the first screen needn't fetch all icons. */
const firstIcons = ['cross', 'eye', 'eye-off', 'lock', 'person', 'server', 'swap', 'user']

/** Icons as modules, by file name: a request for each would slow every page in development. */
export const iconModules: Plugin = {
  name: 'icons',
  resolveId: (id) => (/^virtual:(first-)?icons$/.test(id) ? `\0${id}` : undefined),
  load(id) {
    if (!/^\0virtual:(first-)?icons$/.test(id)) return undefined
    const folder = path('src/look/icons/')
    const names = id.includes('first') ? firstIcons : readdirSync(folder).map((file) => file.replace('.svg', ''))
    return `export default ${JSON.stringify(Object.fromEntries(names.map((name) => [name, readFileSync(`${folder}${name}.svg`, 'utf8')])))}`
  },
}
