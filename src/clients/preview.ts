import { sendFields } from './dispatch/command'
import { answerOf } from './erp/request'
import { runtimeConfig } from './runtime-config'

/** Registers a file with the document preview service, which then shows it as a page. Never rejects. */
export const addTask = (url: string): Promise<unknown> =>
  answerOf(sendFields(`${runtimeConfig.addTaskURL}/addTask`, { url }, 'get', 60_000)).catch(() => undefined)

/** The page that shows a stored file. */
export function previewPage(file: string): string {
  const base64 = btoa(String.fromCharCode(...new TextEncoder().encode(file)))
  return `${runtimeConfig.addTaskURL}/onlinePreview?url=${encodeURIComponent(base64)}`
}
