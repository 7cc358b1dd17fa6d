import type { Server, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import type { Connect, Plugin } from 'vite'
import { HubStandin } from './hub.ts'
import { answer } from './services.ts'

/** Plays the outside parties beside the pages, in `vite` and in `vite preview`. */
export function standinServices(): Plugin {
  const hub = new HubStandin('/hub')

  async function reply(request: Connect.IncomingMessage): Promise<Response | undefined> {
    const url = new URL(request.originalUrl ?? '/', `http://${request.headers.host}`)
    if (url.pathname === '/hub/negotiate') return hub.negotiate()
    return answer(toRequest(request, url))
  }

  async function serve(request: Connect.IncomingMessage, response: ServerResponse, next: Connect.NextFunction) {
    const found = await reply(request)
    if (!found) return next()
    response.writeHead(found.status, Object.fromEntries(found.headers))
    response.end(Buffer.from(await found.arrayBuffer()))
  }

  const install = (server: { middlewares: Connect.Server; httpServer: unknown }) => {
    server.middlewares.use((request, response, next) => void serve(request, response, next).catch(next))
    if (server.httpServer) hub.attach(server.httpServer as Server)
  }

  return {
    name: 'standin-services',
    configureServer: install,
    configurePreviewServer: install,
  }
}

function toRequest(request: Connect.IncomingMessage, url: URL): Request {
  const hasBody = request.method !== 'GET' && request.method !== 'HEAD'
  return new Request(url, {
    method: request.method ?? 'GET',
    headers: request.headers as Record<string, string>,
    ...(hasBody && { body: Readable.toWeb(request) as ReadableStream, duplex: 'half' }),
  })
}
