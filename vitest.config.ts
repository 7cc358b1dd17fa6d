import { playwright } from '@vitest/browser-playwright'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import type { Reporter } from 'vitest/node'
import { screens } from './build/screens.ts'
import { chromiumLaunch } from './tests/chromium.ts'

/** Closes the run with the plain line 'N passed, N failed'; a file that can't be loaded counts as failed. */
const countLine: Reporter = {
  onTestRunEnd(files, errors) {
    const tests = files.flatMap((file) => [...file.children.allTests()])
    const failed =
      tests.filter((test) => test.result().state === 'failed').length + files.flatMap((file) => file.errors()).length + errors.length
    console.log(`${tests.filter((test) => test.result().state === 'passed').length} passed, ${failed} failed`)
  },
}

/** Modules don't change during a run: a browser that has one needn't ask again for each test file. */
const keptModules: Plugin = {
  name: 'kept-modules',
  configureServer({ middlewares }) {
    middlewares.use((_, response, next) => {
      const setHeader = response.setHeader.bind(response)
      response.setHeader = (name, value) => setHeader(name, name === 'Cache-Control' && value === 'no-cache' ? 'max-age=3600' : value)
      next()
    })
  },
}

/** Maps of the packages' sources weigh more than the packages, and each test file would load them. */
const leanPackages: Plugin = {
  name: 'lean-packages',
  enforce: 'post',
  transform: (code, id) => (id.includes('/node_modules/') ? { code, map: { mappings: '' } } : undefined),
}

export default defineConfig({
  ...screens,
  test: {
    reporters: ['default', countLine],
    slowTestThreshold: 3000,
    // On a busy machine a screen may take its time to load.
    expect: { poll: { timeout: 5000 } },
    projects: [
      {
        extends: true,
        test: {
          name: 'rules',
          environment: 'node',
          pool: 'threads',
          testTimeout: 60_000,
          include: ['{src,stand-ins}/**/*.test.ts'],
          exclude: ['src/**/*.screen.test.ts'],
          benchmark: { include: ['src/**/*.bench.ts'], exclude: ['src/**/*.screen.bench.ts'] },
        },
      },
      {
        extends: true,
        plugins: [keptModules, leanPackages],
        test: {
          name: 'screens',
          include: ['src/**/*.screen.test.ts', 'tests/screens/**/*.test.ts'],
          benchmark: { include: ['src/**/*.screen.bench.ts'] },
          setupFiles: ['tests/screens/setup.ts'],
          // A loaded machine draws late, and loads a screen later still; a good test doesn't wait this long.
          testTimeout: 60_000,
          expect: { poll: { timeout: 15_000 } },
          browser: {
            enabled: true,
            headless: true,
            // Else each page would hold the test runner's own as well.
            ui: false,
            // Other tools that read this file need no browser.
            provider: playwright({ launchOptions: process.env.VITEST ? chromiumLaunch() : {} }),
            instances: [{ browser: 'chromium', viewport: { width: 375, height: 667 } }],
            screenshotFailures: false,
          },
        },
      },
      {
        extends: true,
        test: {
          name: 'pages',
          environment: 'node',
          include: ['tests/pages/**/*.test.ts'],
          benchmark: { include: ['tests/pages/**/*.bench.ts'] },
          globalSetup: ['tests/pages/setup.ts'],
          // Each web view loads the application anew, which takes a loaded machine far longer than what happens on a screen.
          testTimeout: 180_000,
          expect: { poll: { timeout: 30_000 } },
        },
      },
    ],
  },
})
