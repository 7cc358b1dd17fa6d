import { preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    /** Address of the built pages, with the stand-ins behind them. */
    site: string
  }
}

export default async function serveBuiltPages(project: TestProject) {
  // The pages are opened some hundred times: only the first time their scripts are fetched.
  const server = await preview({ preview: { port: 0, headers: { 'Cache-Control': 'max-age=3600' } }, logLevel: 'warn' })
  project.provide('site', server.resolvedUrls?.local[0] ?? '')
  return () => server.close()
}
