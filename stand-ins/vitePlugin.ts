import { existsSync, readFileSync } from 'node:fs'
import type { Server, ServerResponse } from 'node:http'
import { resolve } from 'node:path'
import { Readable } from 'node:stream'
import { fileURLToPath } from 'node:url'
import type { Connect, Plugin } from 'vite'
import { hub } from './answers.ts'
import { formIcon } from './company/form-groups.ts'
import { iconOf } from './company/menu.ts'
import { HubStandin } from './hub.ts'
import { answer } from './services.ts'

/** In a web view of the phone page, the phone prepares the page before anything in it runs. */
const toPhone = 'parent.prepareWebView?.(window)'

/** Plays the outside parties beside the pages, in `vite` and in `vite preview`. */
export function standinServices(): Plugin {
  const standin = new HubStandin('/hub')
  hub.send = (target, msg) => standin.send(target, msg)
  hub.negotiate = (userId) => standin.negotiate(userId)

  async function reply(request: Connect.IncomingMessage): Promise<Response | undefined> {
    const url = new URL(`http://${request.headers.host}${request.originalUrl}`)
    return picture(decodeURIComponent(url.pathname)) ?? film(url.pathname, request.headers.range) ?? answer(toRequest(request, url))
  }

  async function serve(request: Connect.IncomingMessage, response: ServerResponse, next: Connect.NextFunction) {
    const found = await reply(request)
    if (!found) return next()
    response.writeHead(found.status, Object.fromEntries(found.headers))
    response.end(Buffer.from(await found.arrayBuffer()))
  }

  const install = (server: { middlewares: Connect.Server; httpServer: unknown }) => {
    server.middlewares.use((request, response, next) => void serve(request, response, next).catch(next))
    if (server.httpServer) standin.attach(server.httpServer as Server)
  }

  return {
    name: 'standin-services',
    configureServer: install,
    configurePreviewServer(server) {
      install(server)
      const { root, build } = server.config
      server.middlewares.use((request, response, next) => {
        const folder = /^\/((?:[\w-]+\/)?)(?:index\.html)?(?:\?|$)/.exec(request.url ?? '')?.[1]
        const page = resolve(root, build.outDir, folder ?? '', 'index.html')
        if (folder === undefined || !existsSync(page)) return next()
        response.setHeader('Content-Type', 'text/html')
        response.end(readFileSync(page, 'utf8').replace('<head>', `<head><script>${toPhone}</script>`))
      })
    },
    transformIndexHtml: (_html, { server }) => (server ? [{ tag: 'script', children: toPhone, injectTo: 'head-prepend' }] : []),
  }
}

/** What stands on the map, by the names under which a picture server holds it. */
const MARKERS: Record<string, string> = {
  startPoint: 'icons/pin',
  endPoint: 'icons/location',
  'markIcon-xl': 'icons/station',
  busmap: 'drawings/bus-moving',
}

/** Blue on a page, white on a form's colour. */
const COLOURS = '<style>svg{color:#0b62c4}@media(prefers-color-scheme:dark){svg{color:#fff}}</style>'

/** The picture servers of the map, the function tiles and the approval forms: our own drawings. */
function picture(pathname: string): Response | undefined {
  const [, folder, name = ''] = /^\/(weixin\/image|download\/功能列表|download\/审批单)\/(.+)\.png$/.exec(pathname) ?? []
  const icon = iconOf(name) ?? formIcon(name)
  const drawing = folder === 'weixin/image' ? MARKERS[name] : folder && icon && `icons/${icon}`
  if (!drawing) return undefined
  const svg = readFileSync(fileURLToPath(new URL(`../src/look/${drawing}.svg`, import.meta.url)), 'utf8')
  return new Response(svg.replace('>', `>${COLOURS}`), { headers: { 'Content-Type': 'image/svg+xml' } })
}

/** Study and alarm videos as a video server sends them: whole, or the part that a player jumps to. */
function film(pathname: string, range: string | undefined): Response | undefined {
  const [, name] = /^\/stand-ins\/media\/([\w-]+\.mp4)$/.exec(pathname) ?? []
  if (!name) return undefined
  const film = readFileSync(fileURLToPath(new URL(`./media/${name}`, import.meta.url)))
  const headers = { 'Content-Type': 'video/mp4', 'Accept-Ranges': 'bytes' }
  const [, from = '', to = ''] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? []
  if (!from) return new Response(film, { headers })
  const end = to ? Math.min(Number(to), film.length - 1) : film.length - 1
  const part = { ...headers, 'Content-Range': `bytes ${from}-${end}/${film.length}` }
  return new Response(film.subarray(Number(from), end + 1), { status: 206, headers: part })
}

function toRequest(request: Connect.IncomingMessage, url: URL): Request {
  const hasBody = request.method !== 'GET' && request.method !== 'HEAD'
  return new Request(url, {
    method: request.method ?? 'GET',
    headers: request.headers as Record<string, string>,
    ...(hasBody && { body: Readable.toWeb(request) as ReadableStream, duplex: 'half' }),
  })
}
