import { expect, test } from 'vitest'
import { allRoutes } from '../../tests/all-routes'

const twice = (all: string[]) => all.map((one) => one.toLowerCase()).filter((one, i, lower) => lower.indexOf(one) !== i)

test.each(allRoutes)('no screen of the %s edition hides another: a path is found whatever its case', (_, routes) => {
  expect(twice(routes.map(({ path }) => path))).toEqual([])
  expect(twice(routes.map(({ name }) => name ?? ''))).toEqual([])
})
