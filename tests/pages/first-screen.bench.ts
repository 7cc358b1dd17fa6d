import { gzipSync } from 'node:zlib'
import { preview } from 'vite'
import { bench, describe } from 'vitest'
import { addressOf, signedIn } from './open'

/** A page of the same framework with one word on it; `npm run bench` has built it. */
const bareServer = await preview({ root: 'tests/pages/bare', preview: { port: 0 } })
const bare = bareServer.resolvedUrls?.local[0] ?? ''
const phone = await signedIn('enterprise', 'liu')

/** Opens a page as on a slow connection, with an empty cache, until its first screen shows; tells the kilobytes sent, compressed. */
async function open(address: string): Promise<number> {
  const page = await phone.newPage()
  const network = await phone.newCDPSession(page)
  await network.send('Network.setCacheDisabled', { cacheDisabled: true })
  await network.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 100,
    downloadThroughput: 500_000,
    uploadThroughput: 500_000,
  })
  const sizes: Promise<number>[] = []
  page.on('response', (response) => sizes.push(response.body().then((body) => gzipSync(body).length)))
  await page.goto(address)
  await page.locator('main').waitFor()
  const all = await Promise.all(sizes)
  await page.close()
  return all.reduce((sum, size) => sum + size) / 1000
}

const [ownSize, bareSize] = [await open(addressOf('enterprise')), await open(bare)]

describe(`first screen, ${ownSize.toFixed()} KB or ${(ownSize / bareSize).toFixed(1)} times a bare page`, () => {
  const once = { iterations: 5, time: 0, warmupIterations: 1, warmupTime: 0 }
  bench('enterprise edition', () => open(addressOf('enterprise')).then(() => {}), once)
  bench('bare page', () => open(bare).then(() => {}), once)
})
