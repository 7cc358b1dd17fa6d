import { chromium } from 'playwright'
import { preview } from 'vite'
import type { TestProject } from 'vitest/node'
import { chromiumLaunch } from '../chromium'

declare module 'vitest' {
  interface ProvidedContext {
    /** Address of the built pages, with the stand-ins behind them. */
    site: string
    /** Where the one browser of all page tests is reached. */
    browser: string
  }
}

export default async function serveBuiltPages(project: TestProject) {
  const browser = await chromium.launchServer(chromiumLaunch())
  // The pages are opened some hundred times: only the first time their scripts are fetched.
  const server = await preview({ preview: { port: 0, headers: { 'Cache-Control': 'max-age=3600' } }, logLevel: 'warn' })
  project.provide('site', server.resolvedUrls?.local[0] ?? '')
  project.provide('browser', browser.wsEndpoint())
  return async () => {
    await browser.close()
    await server.close()
  }
}
