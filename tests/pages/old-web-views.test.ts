import { readdirSync, readFileSync } from 'node:fs'
import { parse } from 'acorn'
import { expect, test } from 'vitest'

function fault(file: string): string | undefined {
  // Chrome 64 knows `import()` and `import.meta`, which came with a later edition of the language than the rest.
  const script = readFileSync(`dist/${file}`, 'utf8').replace(/\bimport(?=\(|\.meta)/g, 'import_')
  try {
    parse(script, { ecmaVersion: 2018, sourceType: 'module' })
    return undefined
  } catch (error) {
    return `${file}: ${error}`
  }
}

test('the built scripts hold no syntax that Chrome 64 doesn’t know', () => {
  const scripts = readdirSync('dist', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.js'))
  expect(scripts.length).toBeGreaterThan(3)
  expect(scripts.map(fault).filter(Boolean)).toEqual([])
})
