import { gzipSync } from 'node:zlib'
import type { Page, Response } from 'playwright'
import { preview } from 'vite'
import { bench, describe } from 'vitest'
import { addressOf, browser } from './open'

/** A page of the same framework with one word on it; `npm run bench` has built it. */
const bareServer = await preview({ root: 'tests/pages/bare', preview: { port: 0 } })
const bare = bareServer.resolvedUrls?.local[0] ?? ''
const phone = await (await browser()).newContext()

/** Opens a page with an empty cache, as on a slow connection. */
async function open(address: string): Promise<Page> {
  const page = await phone.newPage()
  const network = await phone.newCDPSession(page)
  await network.send('Network.setCacheDisabled', { cacheDisabled: true })
  const speed = { latency: 100, downloadThroughput: 500_000, uploadThroughput: 500_000 }
  await network.send('Network.emulateNetworkConditions', { offline: false, ...speed })
  await page.goto(address)
  await page.locator('main, .screen > *').first().waitFor()
  return page
}

/** Everything that a page asks for until it has come to rest, in compressed kilobytes. */
async function sizeOf(address: string): Promise<number> {
  const bodies: Promise<Buffer>[] = []
  const note = (response: Response) => void bodies.push(response.body())
  phone.on('response', note)
  const page = await open(address)
  await page.waitForLoadState('networkidle')
  const sizes = (await Promise.all(bodies)).map((body) => gzipSync(body).length)
  phone.off('response', note)
  await page.close()
  return sizes.reduce((sum, size) => sum + size) / 1000
}

const login = `${addressOf('enterprise')}#/login`
const size = await sizeOf(login)
const times = size / (await sizeOf(bare))

describe(`login page, ${size.toFixed()} KB or ${times.toFixed(1)} times a bare page`, () => {
  const few = { iterations: 5, time: 0, warmupIterations: 1, warmupTime: 0 }
  bench('login page', async () => (await open(login)).close(), few)
  bench('bare page', async () => (await open(bare)).close(), few)
})
