import type { Rolldown } from 'vite'
import { path } from './folders.ts'

/**
 * A screen stands on some sixty small modules: each in a file of its own, they would be long in coming.
 * What the page opens with is one file, what many other screens share is another.
 */
export function chunksOf(edition: string): Rolldown.CodeSplittingOptions {
  const first = new Set<string>()
  const nameFirst: Rolldown.CodeSplittingNameFunction = (id, graph) => {
    const collect = (module: string): void => {
      if (first.has(module)) return
      first.add(module)
      // The kit's index names all its parts, also those that no first screen shows.
      if (!module.endsWith('/vant/es/index.mjs')) graph.getModuleInfo(module)?.importedIds.forEach(collect)
    }
    if (!first.size) {
      collect(path(`src/editions/${edition}/main.ts`))
      graph.getModuleInfo(path(`src/editions/${edition}/first-routes.ts`))?.dynamicallyImportedIds.forEach(collect)
    }
    return first.has(id) ? 'first' : null
  }
  return {
    groups: [
      { name: nameFirst, debugName: 'first', priority: 1 },
      { name: 'shared', minShareCount: 4 },
    ],
  }
}
