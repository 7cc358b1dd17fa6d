import { sendFields } from './dispatch/command'
import { answerOf } from './erp/request'
import { runtimeConfig } from './runtime-config'

/** Registers a file with the document preview service, which then shows it as a page. Never rejects. */
export const addTask = (url: string): Promise<unknown> =>
  answerOf(sendFields(`${runtimeConfig.addTaskURL}/addTask`, { url }, 'get', 60_000)).catch(() => undefined)
