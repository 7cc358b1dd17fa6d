import { ask } from './dispatch/command'
import { runtimeConfig } from './runtime-config'

/** Registers a file with the document preview service, which then shows it as a page. Never rejects. */
export const addTask = (url: string) => ask(`${runtimeConfig.addTaskURL}/addTask`, { url }, 'get', 60_000)
