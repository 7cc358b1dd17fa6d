import { readdirSync, renameSync, rmSync } from 'node:fs'
import { posix } from 'node:path'
import type { BuilderOptions, EnvironmentOptions, Plugin } from 'vite'
import { chunksOf } from './chunks.ts'
import { builtPhone, editions, path } from './folders.ts'

const edition = (name: string): EnvironmentOptions => ({
  consumer: 'client',
  build: {
    assetsDir: `src/editions/${name}/assets`,
    rolldownOptions: {
      checks: { pluginTimings: false },
      input: path(`src/editions/${name}/index.html`),
      output: { codeSplitting: chunksOf(name) },
    },
  },
})

/** One for each folder that is built. */
export const outputs: Record<string, EnvironmentOptions> = {
  ...Object.fromEntries(editions.map((name) => [name, edition(name)])),
  phone: {
    consumer: 'client',
    build: {
      outDir: builtPhone,
      emptyOutDir: true,
      assetsDir: 'stand-ins/phone/assets',
      rolldownOptions: {
        checks: { pluginTimings: false },
        input: { phone: path('stand-ins/phone/index.html'), map: path('stand-ins/map/index.ts') },
        preserveEntrySignatures: 'exports-only',
        output: { entryFileNames: ({ name }) => `stand-ins/phone/${name === 'map' ? 'map' : 'assets/[name]-[hash]'}.js` },
      },
    },
  },
}

/** Builds them all at once and puts the editions where they stand on a server. */
export const buildApp: BuilderOptions['buildApp'] = async (builder) => {
  rmSync(path('dist'), { recursive: true, force: true })
  await Promise.all(Object.values(builder.environments).map((one) => one.name in outputs && builder.build(one)))
  const built = path('dist/src/editions/')
  renameSync(`${built}manager`, path('dist/Manager-H5'))
  renameSync(`${built}dispatch`, path('dist/Driver-H5'))
  for (const name of readdirSync(`${built}enterprise`)) renameSync(`${built}enterprise/${name}`, path(`dist/${name}`))
  rmSync(path('dist/src'), { recursive: true })
}

/** Routes name the screens of all editions. The bundler writes those that an edition leaves out too, though nothing leads there. */
export const dropStrayFiles: Plugin = {
  name: 'drop-stray-files',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const byName = new Map(Object.values(bundle).map((file) => [posix.basename(file.fileName), file]))
      const needed = new Set(
        Object.values(bundle).filter((file) => !file.fileName.includes('/assets/') || (file.type === 'chunk' && file.isEntry)),
      )
      for (const file of needed)
        for (const name of String(file.type === 'chunk' ? file.code : file.source).match(/[\w.-]+\.\w+/g) ?? []) {
          const named = byName.get(name)
          if (named) needed.add(named)
        }
      for (const file of byName.values()) if (!needed.has(file)) delete bundle[file.fileName]
    },
  },
}
