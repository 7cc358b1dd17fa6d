import { posix } from 'node:path'
import { defineConfig } from 'vite'
import { addresses } from './build/addresses.ts'
import { path } from './build/folders.ts'
import { buildApp, dropStrayFiles, outputs } from './build/outputs.ts'
import { plainFiles } from './build/plain-files.ts'
import { screens } from './build/screens.ts'
import { standinServices } from './stand-ins/vitePlugin.ts'

/** In development one server has all pages; each edition is built into a folder of its own. */
export default defineConfig(({ command }) => ({
  ...screens,
  root: path('.'),
  base: './',
  appType: 'mpa',
  define: { __VUE_OPTIONS_API__: 'false' },
  plugins: [screens.plugins, addresses, plainFiles, dropStrayFiles, standinServices()],
  worker: { format: 'iife' },
  build: { outDir: path('dist'), emptyOutDir: false, target: 'chrome64', modulePreload: { polyfill: false }, chunkSizeWarningLimit: 1500 },
  experimental: {
    // Keeps each edition's folder self-contained: it can be copied anywhere, under any name.
    renderBuiltUrl: (file, { hostId, hostType }) =>
      hostType === 'html' ? posix.relative(posix.dirname(hostId), file) : { relative: true },
  },
  environments: command === 'build' ? outputs : {},
  builder: { buildApp },
}))
