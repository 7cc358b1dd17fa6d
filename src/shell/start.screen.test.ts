import { afterEach, expect, test } from 'vitest'
import { closeApp, openApp } from '../../tests/screens/harness'

afterEach(closeApp)

test.each(['enterprise', 'manager', 'dispatch'] as const)('the %s edition opens on its start screen', async (edition) => {
  await openApp('/', { edition })
  await expect.poll(() => document.querySelector('.start img')).toBeTruthy()
})
